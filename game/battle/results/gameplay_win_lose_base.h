// What both end screens of a stage share: the account's level bar, and the buttons that leave the battle.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "game/app/scene_names.h"
#include "game/battle/results/in_game_progress_manager.h"
#include "game/ui/kit/widgets/progress.h"

namespace game {

class GameplayWinLoseBase : public engine::Component {
 public:
  engine::Ref<engine::FadeGroup> lvProgressAndBestUserGroup;
  engine::Ref<engine::Label> expEarn, lvTxt;
  engine::Ref<kit::ProgressBar> lvProgressImg;
  engine::Ref<engine::SceneObject> lvUpParSys;
  bool gotoLogin = false;  // "next" restarts into the login screen

  void NextLevelEvent();
  void ReplayLevelEvent();
  void BackToHomeScene() {
    Unveil({this, [this] { Leave(SceneName::Home); }});
  }
  void BackToUpgradeScene() {
    Unveil({this, [this] { Leave(SceneName::Upgrade); }});
  }
  void OnPiggyBankBtnClick();

  static float GetAnimLevelTime() { return 1; }
  engine::Routine DoLevelAnim();  // only shows: experience and the level's reward are paid already

 protected:
  static InGameProgressManager& Stage() { return *InGameProgressManager::Instance(); }

 private:
  engine::Routine FillTo(float share, float seconds);
  void Unveil(engine::Callback<> then);
  void GoOn();
  void GoToMap();
  void Leave(SceneName scene);
};

}  // namespace game
