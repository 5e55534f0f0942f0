// Rewards for the seconds that the game has run today: each tier pays once for free and once for a video.
#pragma once

#include "game/state/shop/free/day_keeper.h"
#include "game/state/shop/free/prizes.h"

namespace game::shop {

struct OnlineTimeConfig {
  int targetSeconds;
  float fillTarget;  // how full the bar is at that time
  rewards::RewardBonus reward, rewardVideo;
};

struct OnlineTimeRewardData {
  std::vector<int> indexsClaimNormal, indexsClaimVideo;  // tiers, in the order of their claims
};

class OnlineRewardTimeManager : public DayKeeper<OnlineRewardTimeManager> {
 public:
  enum class Way { Normal, Video };
  static const std::array<OnlineTimeConfig, 9> onlineTimeConfigs;  // the last one only closes the bar

  int secondsOnlineTime = 0;
  OnlineTimeRewardData onlineTimeRewardData;
  engine::Event<> changed;  // every second, and after a claim

  int GetSecondsOnline() const { return secondsOnlineTime; }
  float GetProgress() const;
  bool IsReached(int tier) const { return secondsOnlineTime >= onlineTimeConfigs.at(tier).targetSeconds; }
  bool IsClaimed(int tier, Way way) const;
  bool CanClaim(int tier, Way way) const { return IsReached(tier) && !IsClaimed(tier, way); }
  static rewards::Rewards Draw(int tier, Way way);
  void MarkClaimed(int tier, Way way);
  void ResetIndexOnlineClaimed();   // all can be claimed again
  void SaveTimeOnlineReward();      // nothing while no account's seconds are counted
  void CalculatorShowNoti() const;  // sets the home's badge

  void Init() override;
  void UserLogOutEvent() override;
  void Start() override { Every(1, &OnlineRewardTimeManager::CountSecond, engine::TimeKind::Real); }

 private:
  void CountSecond();
  void TakeStoredSeconds();  // another device may have added some
  void SaveClaims() const;

  int countedDay = 0;     // a DayStamp; 0 while no account's seconds are counted
  int storedSeconds = 0;  // how many of the seconds the account's data holds
};

}  // namespace game::shop
