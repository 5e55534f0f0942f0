// The seasonal event, as Halloween or as Christmas: a login track with a free and a paid line, missions that
// pay event points, and offers that take them. The server keeps all of it; each step is applied here and
// reported.
#pragma once

#include "engine/event/event.h"
#include "game/net/session/ask.h"
#include "game/state/liveops/claims/claim_track.h"
#include "game/state/liveops/events/event_list.h"
#include "protocol/messages/seasonal.h"

namespace game::liveops {

using protocol::HalloweenEventType;

// assets/config/SeasonalEvent.json
struct SeasonalEvent {
  HalloweenEventType type = HalloweenEventType::Noel;
  std::string firstDay, lastDay;  // months and days between which the server lets it begin
};

class HalloweenEventManager : public engine::Referable {
 public:
  static constexpr int kGemPriceUnlock = 100;
  static HalloweenEventManager& Get();  // the open account's
  HalloweenEventManager();

  HalloweenEventType type;
  int eventStatus = kEventOver;
  ToldSeconds endTimeSecond = 0;
  int day = -1;  // from 0; -1 without data
  int eventPoint = 0;
  int pointCounterInOneDay = 0;  // what battles may still drop today
  bool active = false;           // the paid line is bought
  bool haveNoti = false;
  std::vector<protocol::HalloweenQuest> questData;
  std::vector<protocol::HalloweenExchange> exchangeData;  // only offers that have a reward
  ClaimTrack loginFreeReward, loginPaidReward, questStatus;

  engine::Event<> ActiveCallback, UnlockDayCallback, ChangePoint;
  engine::Event<bool> UpdateNoti;

  const EventDetailSO& EventSO() const;
  int Days() const { return days; }  // of the login track
  static rewards::Rewards FreeLoginReward(int day) { return {EventRewards("Hlw/HlwLoginFree", day).at(0)}; }
  static const rewards::Rewards& PaidLoginReward(int day) { return EventRewards("Hlw/HlwLoginPaid", day); }
  static const rewards::Rewards& ExchangeRewards() { return EventRewards("Hlw/HlwExchange", 0); }

  engine::Outcome Read(Overlay overlay = Overlay::None);  // true once the reply is applied
  engine::RunningRoutine ReadUntilTold();
  void ReadNoti();

  // --- Steps. Each does nothing unless it may be done; the claim flow grants the rewards ---
  void ClaimFreeLogin(int index);
  void ClaimPaidLogin(int index);
  void ClaimQuest(int index);
  bool CanExchange(int offer) const;
  void ExchangeGift(int offer);
  void UnlockDay();  // also takes the gems for it
  void GrantPaidLine();
  void ActiveSuccess();  // opens the paid line up to the day
  void AddPoints(int points);

  // --- Battles ---
  bool MayDrop() const { return eventStatus == kEventRunning && pointCounterInOneDay > 0; }
  void CountDrop(int points) { pointCounterInOneDay -= points; }  // they are paid with the stage's result

  // --- Replies ---
  void Setup(protocol::HalloweenData told);
  void ChangeNotiData(bool on);

 private:
  // They add to a read what it does not list yet.
  void CatchUpDays(protocol::HalloweenData& told);
  void CatchUpPoints(protocol::HalloweenData& told);
  int LostSocks(int told) const;
  static int DaysAhead(const protocol::HalloweenData& told) { return told.d + (told.e - 1) / 86400; }

  void SetPoints(int points);
  void KeepPaidLine();
  engine::Routine ReadNotiOnce();

  int days = 0;
  int64_t roundEnd = 0;
  int daysAhead = 0;  // the day and those to come: more by each that was unlocked
  bool isNotiDue = false;
};

}  // namespace game::liveops
