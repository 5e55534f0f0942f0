// The two events that run for some days and reward spending: money in the store, and gems.
#pragma once

#include "engine/event/event.h"
#include "game/state/liveops/claims/claim_track.h"
#include "game/state/liveops/events/told_seconds.h"
#include "protocol/messages/events.h"

namespace game::liveops {

class EventPurchaseManager : public engine::Referable {
 public:
  static constexpr int kPointsPerDollar = 10;
  static EventPurchaseManager& Get();  // the open account's

  std::optional<protocol::EventPurchaseData> data;  // the last reply
  int eventStatus = kEventUnknown;
  ToldSeconds endTime;
  int totalPurchase = 0;  // dollars
  ClaimTrack eachStatus{&protocol::ClaimPurchaseEvent::r};

  static const rewards::Rewards& RewardOf(int index) { return EventRewards("RewardEventPurchase", index); }
  void Setup(const protocol::EventPurchaseData& told);
  void ClaimEvent(int index) { eachStatus.Claim(index); }
  void ClearCache();
};

class EventSpendGemManager : public engine::Referable {
 public:
  static EventSpendGemManager& Get();  // the open account's
  EventSpendGemManager();

  int eventStatus = kEventUnknown;
  ToldSeconds endTimeSecond = 0;
  int counterGem = 0;
  std::vector<int> rewardMilestone;  // gems, rising; only those that have a reward
  ClaimTrack rewardStatus{&protocol::ClaimSpendGemEvent::r};
  engine::Event<bool> SetNoti;  // whether a milestone can be claimed

  static const rewards::Rewards& RewardOf(int index) { return EventRewards(kRewards, index); }
  void Setup(const protocol::SpendGemData& told);
  void IncreaseGemCounter(int change);
  void UpdateNoti() { SetNoti.Raise(rewardStatus.Count(ClaimTrack::Status::Claimable) > 0); }
  void ClaimReward(int index);
  void ClearCache();

 private:
  static constexpr char kRewards[] = "RewardEventSpendGem";
};

}  // namespace game::liveops
