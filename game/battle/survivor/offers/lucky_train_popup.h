// The lucky train: a light runs round a ring of skills and stops on those that a box has granted. They are
// granted before it runs; the ring only shows them.
#pragma once

#include "game/battle/survivor/offers/skill_views.h"
#include "game/battle/survivor/screens/chapter_ui_controller.h"

namespace game {

class LuckyTrainPopUp : public Component, public RunPopup {
 public:
  Ref<ChapterUiController> uiController;
  Ref<FadeGroup> mainCg, spinCg, summaryCg;
  Ref<SceneObject> ring, summaryRows;  // slots in the light's order; at least three rows
  engine::Color highlight{1, 0.4417476f, 0};
  SoundFxToPlay sfxShow, sfxStep, sfxHit;

  bool WaitsForAnswer() const { return waitsForAnswer; }
  std::vector<int> Waiting() const;  // the levels in each box that was taken and is yet to be opened
  void ShowSummary();                // what was granted, with its new levels
  void OnContinueBtnClick();

  void ShowInTurn() override { Run(Show()); }
  void Created() override;

 private:
  struct Train {
    int count = 1;
    bool endsBossTurn = false;
  };

  void Register(int count);
  void MarkAsBossBox();
  int SlotCount() const { return static_cast<int>(ring->Children().size()); }
  SceneObject& Slot(int position) const;  // wraps around
  void FillRing(int first);
  void Light(int position, float toAlpha);
  Routine Show();
  Routine Spin(int first);

  std::deque<Train> trains;  // still to be shown
  Train shown;
  ShipSurvivorSkillManager::Skills listSkillTrain;
  bool waitsForAnswer = false;
  engine::Token still, shipStands;
};

}  // namespace game
