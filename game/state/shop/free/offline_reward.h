// Gold for a long absence. The home offers it until it is claimed.
#pragma once

namespace game::shop {

// What "ShowDialogOfflineReward" is opened with.
struct OfflineReward {
  static constexpr int kLeastMinutes = 417, kMostMinutes = 1440;
  static constexpr int kMinuteStep = 5, kGoldPerFiveMinute = 6, kVideoFactor = 3;

  int minuteOffline = 0;

  int Gold() const { return minuteOffline / kMinuteStep * kGoldPerFiveMinute; }
  static int MinutesOnOffer();  // 0 if there is no offer
  static void SaveTime();       // call it when the reward was claimed
};

}  // namespace game::shop
