// The chapter mode's login rewards: a week of days, and a chest on every second of the first thirty days.
// Like the chapter's wallet they belong to the device. Days count from 1.
#pragma once

#include "engine/object/component.h"
#include "game/core/util/numbers.h"
#include "game/state/rewards/gift_data.h"

namespace game::liveops {

class DailyRewardManager : public engine::Component {
 public:
  static constexpr int kDays = 7, kChestDays = 30, kChestsInBlock = 5;

  static BrinUtil::UiState DailyRewardStatus(int day);
  static BrinUtil::UiState ChestRewardStatus(int day);
  static const std::vector<rewards::GiftData>& GiftsOfDay(int day);
  static const rewards::GiftData& GiftOfChest(int day);

  // Each pays what is available, and leaves anything else alone.
  static void ClaimDailyReward(int day);
  static void ClaimDailyChest(int day);

  static int MaxDayOfWeek();  // the last day of the current block of ten
  static bool GetNoti();

  static void IncreaseDay();  // makes the latest day and its chest claimable, unless they were claimed
  static void NewWeek();      // only the first day can be claimed

  // It is kept over all scenes: it listens before the first one is loaded, and looks at the date after it.
  void Created() override { Setup(); }
  void Start() override;

 private:
  void Setup();
};

}  // namespace game::liveops
