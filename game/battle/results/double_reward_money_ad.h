// The end screens' offer: more of the stage's main reward for a video, once.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/state/rewards/reward_bonus.h"
#include "game/ui/kit/cells/reward_cell.h"

namespace game {

class DoubleRewardMoneyAd : public engine::Component {
 public:
  engine::Ref<engine::Button> btn;
  // The screen sets these two: its collected rewards' cells, and its buttons.
  engine::Ref<engine::SceneObject> rewardGroup;
  engine::Ref<engine::FadeGroup> btnsCanvasGroup;
  // For coins that fly; the offer itself only counts.
  engine::Ref<engine::SceneObject> coinFather;
  std::vector<engine::Ref<engine::Frame>> allCoins;
  engine::Ref<engine::Label> rewardTxt;
  engine::Ref<engine::Image> rewardIconImg;
  engine::Event<> onGranted;  // when the count has ended

  void LoseUIDecideToShow();  // stays hidden if there is nothing to offer
  void OnDoubleRewardBtnClick();
  void DelayDouble();  // grants what is offered, once, and counts it up
  bool HasCell() const { return static_cast<bool>(rewardDestination); }  // that has counted it

 private:
  void FindCoinSheet(RewardItem item);
  engine::Routine CountUp(int from, int to);

  std::optional<rewards::RewardBonus> doubleReward;  // until it is granted
  engine::Ref<kit::ItemInfoIcon> rewardDestination;
};

}  // namespace game
