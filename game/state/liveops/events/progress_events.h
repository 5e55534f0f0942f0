// The two events without an end, which reward campaign stages and account levels on tracks that are bought.
// A bought track is also a number of the account, under its product's id, so no read takes it away.
#pragma once

#include "engine/event/event.h"
#include "game/state/liveops/claims/claim_track.h"
#include "game/state/shop/store/shop_id.h"
#include "protocol/event_steps.h"
#include "protocol/messages/events.h"

namespace game::liveops {

enum class PopUpMainStageTab { Tab1, Tab2, Tab3 };

// A tab other than the three throws std::out_of_range.
class EventMainStageManager : public engine::Referable {
 public:
  using Tab = PopUpMainStageTab;
  static constexpr int kRows = protocol::kRewardRequired[0].size();
  static EventMainStageManager& Get();  // the open account's

  int eventActive = kEventUnknown;
  int counter = 0;  // stages
  engine::Event<> RefreshWhenBuy;

  static shop::ShopID ProductOf(Tab tab);
  static int RewardRequired(int index, Tab tab) {
    return protocol::kRewardRequired.at(size_t(tab)).at(index);
  }
  static const rewards::Rewards& RewardOf(int index, Tab tab);
  bool Active(Tab tab) const;  // it is bought
  const ClaimTrack& RewardStatus(Tab tab) const { return tracks.at(size_t(tab)); }
  bool CanClaim(int index, Tab tab) const { return Active(tab) && RewardStatus(tab).CanClaim(index); }
  bool HaveNoti() const;  // something can be claimed

  void Setup(const protocol::MainStageData& told);
  void Bought(Tab tab);
  void ClaimReward(int index, Tab tab);
  void ClearCache();

 private:
  std::array<ClaimTrack, 3> tracks{ClaimTrack(&protocol::ClaimMainStageReward::r1),
                                   ClaimTrack(&protocol::ClaimMainStageReward::r2),
                                   ClaimTrack(&protocol::ClaimMainStageReward::r3)};
  std::array<bool, 3> toldAsBought{};
};

enum class EventUserLevelType { Free, Active999, Active1999 };

class EventUserLevelManager : public engine::Referable {
 public:
  using Track = EventUserLevelType;
  static EventUserLevelManager& Get();  // the open account's

  int active = kEventUnknown;
  int counterLevel = 0;
  engine::Event<> RefreshUiWhenBuy;

  static shop::ShopID ProductOf(Track paid);
  static int GemsOf(Track track, int index);
  bool IsOpen(Track track) const;  // free, or bought
  const ClaimTrack& RewardStatus(Track track) const { return tracks.at(size_t(track)); }
  int GetLevelIndex() const;  // of the highest milestone reached, or -1

  void Setup(const protocol::UserLevelData& told);
  void Bought(Track paid);
  void ClaimReward(Track track, int index);
  void ClearCache();

 private:
  std::array<ClaimTrack, 3> tracks{ClaimTrack(&protocol::ClaimEventUserLevel::r0),
                                   ClaimTrack(&protocol::ClaimEventUserLevel::r1),
                                   ClaimTrack(&protocol::ClaimEventUserLevel::r2)};
  bool paid1 = false, paid2 = false;
};

}  // namespace game::liveops
