// The arguments of the dialogs that show rewards. Those dialogs grant nothing.
//
//   CanvasPopup::instance()->Show("ShowDialogRewardInfo", RewardsShown{.rewards = chest.contents});
#pragma once

#include "engine/text/texts.h"
#include "game/state/rewards/claim.h"
#include "game/state/rewards/gift_data.h"
#include "game/state/ships/equipment/item.h"

namespace game::kit {

// "ShowDialogReward", "ShowDialogRewardBigger", and "ShowDialogRewardInfo", which shows only the rewards.
struct RewardsShown {
  engine::Wording title = engine::Wording::Key("claim-title");
  rewards::Rewards rewards = {};
  std::vector<ships::ItemData> items = {};

  rewards::Rewards Totals() const;  // each kind once, and none with a count of 0
  rewards::Claimed Goods() const;   // as rewards/arrivals.h lists them
};

struct DronePartChoice {
  int droneIndex = -1, partIndex = -1;
};

// "ShowDialogItemInfo" and "ShowDialogItemInfoDronePart".
struct ItemInfoChoice {
  RewardItem rewardItem = RewardItem::Gold;
  DronePartChoice dronePart = {};  // which one, if the kind is DronePart
};

// "ShowChapterDialogReward", "ShowDialogLevelReward" and "ShowDialogRewardBrin".
struct GiftsShown {
  std::vector<rewards::GiftData> gifts;
};

}  // namespace game::kit
