/*
 * Asks for the daily gift and the seven-day login after the login, and passes the answer on to the
 * home screen. A reply goes into the account's manager first; then the badges are set and Told is
 * raised, since both lead to reads of the manager. Claims are marked here at once and reported,
 * and the next reply is merged with those that it does not list yet.
 */
#include "game/state/liveops/daily/daily_gift_manager.h"

#include "engine/asset/config.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/chapter/account_prizes.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/rewards/reward_tables.h"

namespace game::liveops {
namespace {

// By its day and number: just after midnight the player may still claim yesterday's, and today's comes too.
int64_t GiftOfToday() { return Reports::RoundOfToday() + DailyGiftManager::Get().daysLoginAfterDailyGift; }

void ShowGiftBadges() {
  home::SetBadge(home::Entry::DailyGift, !DailyGiftManager::Get().isReceived);
  home::SetBadge(home::Entry::SevenDays, DailyGiftManager::Get().GetNOti7DayLogin());
}

engine::Routine ShowGiftsWhenKnown(home::Hub& hub) {
  const auto isKnown = [] { return DailyGiftManager::Get().daysLoginAfterDailyGift != -1; };
  // The home screen may open before the first reply, and the defaults would show a gift as
  // waiting.
  if (!isKnown()) co_await engine::Until(isKnown);
  ShowGiftBadges();
  // From the eighth day on the button is hidden.
  const auto showSevenDays = [&hub] {
    hub.ShowButton(home::Entry::SevenDays,
                   DailyGiftManager::Get().dayCounter7Day <= DailyGiftManager::kLoginDays);
  };
  showSevenDays();
  DailyGiftManager::Told().Add(&hub.Owner(), showSevenDays);  // midnight may pass
}

const AfterLogin readDailyGift(LoginRead::DailyGift, [] { AskUntilTold(protocol::ReadDailyGift{}); });
const OnReply<protocol::ReadDailyGift> dailyGiftRead([](const auto&, const auto& told) {
  // A reply that does not tell of today is dropped whole, and the earlier state stays.
  if (!Requests::Get().TellsOfToday()) return;
  DailyGiftManager::Get().GetData(told);
  ShowGiftBadges();
  DailyGiftManager::Told().Raise();
});
const ReadEachDay<protocol::ReadDailyGift> newDailyGift;
const home::AtMoment dailyGiftAtHome(home::Moment::DailyGift,
                                     [](home::Hub& hub) { hub.Owner().Run(ShowGiftsWhenKnown(hub)); });

}  // namespace

DailyGiftManager& DailyGiftManager::Get() {
  static engine::Scoped<DailyGiftManager> manager(engine::Scope::Account);
  return *manager;
}

engine::Event<>& DailyGiftManager::Told() {
  static engine::Scoped<engine::Event<>> event(engine::Scope::App);
  return *event;
}

void DailyGiftManager::GetData(const protocol::DailyGiftData& told) {
  isReceived = told.s == 1;
  daysLoginAfterDailyGift = told.i;
  dayCounter = told.c;
  dayCounter7Day = told.d;
  loginEventClaim.Setup(told.r);

  // GiftOfToday uses the day number set above, so this has to come after it. What is left over is
  // a claim of today's gift that the reply still shows as not received.
  const auto isSettled = [this](const auto&, int64_t gift) { return isReceived || gift != GiftOfToday(); };
  // Without this the gift would be offered a second time while its report is under way or lost.
  isReceived |= !Unlisted<protocol::ClaimDailyGift>(isSettled).empty();
}

// --- The gift ---

const rewards::Rewards& DailyGiftManager::Gifts() {
  return engine::Config<rewards::AllTypeOfGiftS0>("DailyGift/DailyGift").gifts;
}

std::optional<rewards::RewardBonus> DailyGiftManager::Waiting() const {
  // Day 1 is entry 0. The unanswered -1 and a day beyond the table give no gift.
  if (isReceived || daysLoginAfterDailyGift < 1 || daysLoginAfterDailyGift > std::ssize(Gifts()))
    return std::nullopt;
  return Gifts()[daysLoginAfterDailyGift - 1];
}

bool DailyGiftManager::CanDouble(const rewards::RewardBonus& gift) {
  return gift.rewardItem != RewardItem::KeyMyth && !rewards::CheckIsEquipment(gift.rewardItem);
}

void DailyGiftManager::MarkAsReceived() {
  isReceived = true;
  // The claim carries the gift's day and number, by which GetData finds it again. Whether the gift
  // was received before is not asked here; Waiting tells that.
  Report(protocol::ClaimDailyGift{}, GiftOfToday());
  home::MenuHomeNotification::UpdateNoti();
  home::SetBadge(home::Entry::DailyGift, false);
}

// --- The seven days ---

const std::vector<rewards::NewReward>& DailyGiftManager::LoginRewards(int day) {
  return engine::Config<rewards::SO_ListListReward>("DailyGift/SevenDayLogin")
      .listList.at(day - 1)
      .listReward;
}

// With the counter at 3, day 5 is Locked; while claimable, day 3 is Today and day 1 is Missed. A
// day up to 3 that is neither claimable nor claimed is Gone. Before the first reply the counter is
// -1, which locks all seven.
DailyGiftManager::LoginDay DailyGiftManager::StateOf(int day) const {
  if (day > dayCounter7Day) return LoginDay::Locked;
  if (loginEventClaim.CanClaim(day - 1)) return day == dayCounter7Day ? LoginDay::Today : LoginDay::Missed;
  return loginEventClaim[day - 1] == ClaimTrack::Status::Claimed ? LoginDay::Claimed : LoginDay::Gone;
}

bool DailyGiftManager::Claim7DayLogin(int day) {
  // The claim is recorded before anything is paid, so a second call for the same day stops here.
  if (day > dayCounter7Day || !loginEventClaim.Claim(day - 1)) return false;
  for (const auto& [currency, amount] : LoginRewards(day)) chapter::WinForDevice(currency, amount);
  home::SetBadge(home::Entry::SevenDays, GetNOti7DayLogin());
  return true;
}

}  // namespace game::liveops
