// The level-up offer: the battle stops, and the player takes one of three skills. With no skill left it is
// gold or healing.
#pragma once

#include "game/battle/survivor/offers/skill_views.h"
#include "game/battle/survivor/screens/chapter_ui_controller.h"

namespace game {

class SelectSkillPopUp;

// A card's stars. The one that the skill would gain blinks.
struct SkillStarControl {
  std::vector<Ref<Image>> on;

  void SetStar(int lastIndex);  // the blinking one, after those that shine
  void ClearStar();
  void SetImage(const std::string& star);
};

// One card.
class EachSelectSkill : public Component {
 public:
  Ref<SelectSkillPopUp> selectSkillPopUp;
  float startHeight = 315, endHeight = 500;  // before and after its details are revealed
  std::vector<engine::PictureRef> type;      // what RandomSkillImg flickers through
  SkillStarControl starControl;

  void Setup(const Skill& offered);
  void StartRandom() { Run(Reveal()); }
  Routine RandomSkillImg();
  Routine ShowDetail();  // the card grows, and sparkles
  void HideDetail();
  void PickedSkill();
  void DisableWhenPickedSkill(const EachSelectSkill& picked);
  const Skill* Offered() const { return skill; }

 private:
  void ShowEvolveHint(kit::View card) const;
  Routine Reveal();

  const Skill* skill = nullptr;
};

class SelectSkillPopUp : public Component, public RunPopup {
 public:
  enum class RerollState { Free, Video, None };
  static constexpr int kVideoRerolls = 2, kVideoRerollFromLevel = 10;

  Ref<ChapterUiController> uiController;
  Ref<FadeGroup> mainCg, skillCg, goldAndHealCg;
  Ref<engine::Frame> skillPanel;
  float startHeight = 0, endHeight = 0;  // of the panel
  std::vector<Ref<EachSelectSkill>> eachSelect;
  int goldReward = 200;
  float healReward = 0.3f;  // share of the full health
  SoundFxToPlay sfxShow, sfxPick;

  bool WaitsForAnswer() const { return waitsForAnswer; }
  void Pick(EachSelectSkill& card);
  void TakeGold();
  void TakeHeal();
  void OnRollBtnClick();
  void OnVideRollBtnClick();

  Routine RealShow();  // draws an offer and shows it
  Routine Hide();      // the run goes on

  void ShowInTurn() override { Run(Show()); }
  void Created() override;
  void Start() override;

 private:
  void Register();
  RerollState RollState() const;
  void ShowRerollButtons(bool offered);
  void VideoWatched();
  void Reroll();
  bool Answer();  // false if there is none to give now
  Routine Show();

  int freeRollNumber = 0, vidRollNumber = kVideoRerolls;  // of the whole run
  bool waitsForAnswer = false;
  engine::Token still, shipStands, noClicks;
};

}  // namespace game
