// The event for new accounts: seven days of quests that give gems and points, eight chests that the points
// open, and an eighth day for collecting. The server counts and decides the day. Days count from 0.
#pragma once

#include "engine/event/event.h"
#include "engine/text/texts.h"
#include "game/state/liveops/claims/claim_track.h"
#include "game/state/liveops/events/told_seconds.h"
#include "protocol/messages/events.h"
#include "protocol/messages/quests.h"
#include "protocol/newbie_quests.h"

namespace game::liveops {

class NewbieEventManager : public engine::Referable {
 public:
  static constexpr int kChests = protocol::kNewbieChestPoints.size();
  static NewbieEventManager& Get();  // the open account's
  static bool IsOffered();           // the login has said that this account takes part

  struct Quest {
    int required = 0, counter = 0, status = protocol::kQuestOpen;
    int rewardPoint = 0, rewardGem = 0;
  };
  std::vector<std::vector<Quest>> Quests;                   // of each unlocked day
  ClaimTrack RewardStatus{&protocol::SaveNewbieReward::r};  // of the chests
  std::array<int, kChests> RewardPointRequired{};
  int TotalPoint = 0;
  int Day = -1;

  // --- From the notice ---
  ToldSeconds EndTimeSecond;  // -1 before it
  int EventFinish = -1;       // -1 not known, 0 running, 1 over
  engine::Event<> UpdateNoti;

  static void Read();  // the notice and the event
  void SetupData(const protocol::NewbieData& told);
  void SetupNoti(const protocol::NewbieNoti& told);
  void ClearCache();

  engine::Wording GetQuestName(int day, int quest) const;  // empty for one that there is not
  static const rewards::Rewards& ChestRewards(int chest);

  // Applied at once and reported. False if it is not claimable, or the server can't hear.
  bool ClaimQuest(int day, int quest);  // also pays its gems
  bool ClaimReward(int chest);          // records it; the claim flow grants

  void SelectDay(int day);  // it was looked at, so it needs no badge
  bool HasNotiOn(int day) const { return std::ranges::count(notClaimedQuest, day) > 0; }
  bool HaveNoti() const { return EventFinish == 0 && !(notClaimedReward.empty() && notClaimedQuest.empty()); }

 private:
  bool Has(int day, int quest) const;
  bool CanClaimOn(int day) const;
  int StatusOf(int day, int quest) const {
    return Has(day, quest) ? Quests[day][quest].status : protocol::kQuestOpen;
  }
  void TakeQuest(int day, int quest);  // without its gems

  std::vector<int> notClaimedReward, notClaimedQuest;  // chests, and days
};

}  // namespace game::liveops
