// The daily gift and the seven-day login, as the server told them at the launch or on the last new day. It
// alone decides when a new day has come. Days count from 1.
#pragma once

#include "game/state/liveops/claims/claim_track.h"
#include "protocol/messages/daily_gift.h"

namespace game::liveops {

struct DailyGiftManager {
  static constexpr int kLoginDays = 7;
  // A day that was missed is claimed after a video.
  enum class LoginDay { Locked, Today, Missed, Claimed, Gone };

  bool isReceived = false;
  int daysLoginAfterDailyGift = -1;  // today's gift; -1 until the server has answered
  int dayCounter = -1;
  ClaimTrack loginEventClaim{&protocol::Claim7DayLogin::d, 1};
  int dayCounter7Day = -1;

  static DailyGiftManager& Get();  // the open account's
  static engine::Event<>& Told();  // the server has told it anew
  void GetData(const protocol::DailyGiftData& told);

  // --- The gift ---
  static const rewards::Rewards& Gifts();               // by day
  std::optional<rewards::RewardBonus> Waiting() const;  // today's, until it is received
  static bool CanDouble(const rewards::RewardBonus& gift);
  void MarkAsReceived();  // tells the server; whoever calls it grants the gift

  // --- The seven days ---
  static const std::vector<rewards::NewReward>& LoginRewards(int day);
  LoginDay StateOf(int day) const;
  bool GetNOti7DayLogin() const { return loginEventClaim.Count(ClaimTrack::Status::Claimable) > 0; }
  // Pays into the chapter's wallet. False, and nothing happens, unless it is claimable.
  bool Claim7DayLogin(int day);
};

}  // namespace game::liveops
