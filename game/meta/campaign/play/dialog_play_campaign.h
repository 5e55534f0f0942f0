// "DialogPlayCampaign": the difficulty, ship, drones and boosters for one level; then play, or a sweep.
#pragma once

#include "game/meta/campaign/play/battle_choices.h"
#include "game/state/progress/campaign/preparation.h"
#include "game/ui/popups/popup_arguments.h"

namespace game::campaign {

class DialogPlayCampaign : public BasePopupUI, public Takes<progress::LevelChoice> {
 public:
  std::vector<Ref<ToggleSelectPlayMode>> toggleSelectPlayModes;
  engine::Event<int> onShipChanged;  // the index of the ship in use: at each opening, and after a ship choice

  void SetUp(const progress::LevelChoice& choice) override;
  void ChooseDifficulty();
  void ShipChosen();
  void ShowShip();
  void PlayBtnEvent();
  void AutoPlayBtnClick();
  void AutoPlayBtnVideoClick();
  void InfoAutoPlayBtnClick();
  void UpdateAutoPlayBtn();
  void ClosePopup() override;

 private:
  int Passed() const;  // how many difficulties are passed
  bool IsReplay() const;
  void StartTutorials();
  engine::Routine PointAt(std::string control, std::string doneKey);
  engine::Routine PointAtShip();

  int currentLevel = 1;
  engine::Token backLock;
  engine::Token wayHome;  // in the first lesson, which opens by itself: back leaves the map at once
};

}  // namespace game::campaign
