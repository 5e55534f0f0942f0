// The clear-enemy mission's row in a stage's play dialog: assets/templates/campaign/clear_enemy_row.json.
#pragma once

#include "game/app/game_manager.h"
#include "game/ui/kit/widgets/progress.h"

namespace game::campaign {

class ClearEnemyProcessUI : public engine::Component {
 public:
  engine::Ref<engine::Label> processText, rewardText, labelClearEnemies;
  engine::Ref<engine::SceneObject> tickObj;
  engine::Ref<kit::ProgressBar> processImg;

  void Setup(int process, TrialModePlay difficulty);  // the best share so far, in percent
  void ShowToastEvent();

 private:
  void ShowPercent(int percent);
  void ShowShare(float share) { processImg->SetShare(share); }
  bool isDone = false;
  int iCurrProgress = 0;
};

}  // namespace game::campaign
