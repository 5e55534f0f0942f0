#include "game/state/liveops/daily/daily_gift_manager.h"

#include "engine/asset/config.h"
#include "game/net/session/ask.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/rewards/reward_tables.h"
#include "game/state/rewards/unlisted_claims.h"

namespace game::liveops {
namespace {

constexpr int kLoginClaimable = 1, kLoginClaimed = 2;

engine::Routine ShowGiftsWhenKnown(home::Hub& hub) {
  const auto isKnown = [] { return DailyGiftManager::Get().daysLoginAfterDailyGift != -1; };
  if (!isKnown()) co_await engine::Until(isKnown);
  const DailyGiftManager& gifts = DailyGiftManager::Get();
  home::SetBadge(home::Entry::DailyGift, !gifts.isReceived);
  hub.ShowButton(home::Entry::SevenDays, gifts.dayCounter7Day <= DailyGiftManager::kLoginDays);
  home::SetBadge(home::Entry::SevenDays, gifts.GetNOti7DayLogin());
}

const AfterLogin readDailyGift(LoginRead::DailyGift, [] { Ask(protocol::ReadDailyGift{}); });
const OnReply<protocol::ReadDailyGift> dailyGiftRead([](const auto&, const auto& told) {
  DailyGiftManager::Get().GetData(told);
});
const home::AtMoment dailyGiftAtHome(home::Moment::DailyGift,
                                     [](home::Hub& hub) { hub.Owner().Run(ShowGiftsWhenKnown(hub)); });

}  // namespace

DailyGiftManager& DailyGiftManager::Get() {
  static engine::Scoped<DailyGiftManager> manager(engine::Scope::Account);
  return *manager;
}

void DailyGiftManager::GetData(const protocol::DailyGiftData& told) {
  *this = {.isReceived = told.s == 1,
           .daysLoginAfterDailyGift = told.i,
           .dayCounter = told.c,
           .loginEventClaim = told.r,
           .dayCounter7Day = told.d};
}

// --- The gift ---

const rewards::Rewards& DailyGiftManager::Gifts() {
  return engine::Config<rewards::AllTypeOfGiftS0>("DailyGift/DailyGift").gifts;
}

std::optional<rewards::RewardBonus> DailyGiftManager::Waiting() const {
  if (isReceived || daysLoginAfterDailyGift < 1 || daysLoginAfterDailyGift > std::ssize(Gifts()))
    return std::nullopt;
  return Gifts()[daysLoginAfterDailyGift - 1];
}

bool DailyGiftManager::CanDouble(const rewards::RewardBonus& gift) {
  return gift.rewardItem != RewardItem::KeyMyth && !rewards::CheckIsEquipment(gift.rewardItem);
}

void DailyGiftManager::MarkAsReceived() {
  isReceived = true;
  rewards::ReportOnceKept([] { Report(protocol::ClaimDailyGift{}); });
  home::MenuHomeNotification::UpdateNoti();
  home::SetBadge(home::Entry::DailyGift, false);
}

// --- The seven days ---

const std::vector<rewards::NewReward>& DailyGiftManager::LoginRewards(int day) {
  return engine::Config<rewards::SO_ListListReward>("DailyGift/SevenDayLogin")
      .listList.at(day - 1)
      .listReward;
}

DailyGiftManager::LoginDay DailyGiftManager::StateOf(int day) const {
  if (day > dayCounter7Day) return LoginDay::Locked;
  const int code = day >= 1 && day <= std::ssize(loginEventClaim) ? loginEventClaim[day - 1] : 0;
  if (code == kLoginClaimable) return day == dayCounter7Day ? LoginDay::Today : LoginDay::Missed;
  return code == kLoginClaimed ? LoginDay::Claimed : LoginDay::Gone;
}

bool DailyGiftManager::GetNOti7DayLogin() const {
  return std::ranges::count(loginEventClaim, kLoginClaimable) > 0;
}

bool DailyGiftManager::Claim7DayLogin(int day) {
  if (StateOf(day) != LoginDay::Today && StateOf(day) != LoginDay::Missed) return false;
  if (!Report(protocol::Claim7DayLogin{.d = day})) return false;
  loginEventClaim[day - 1] = kLoginClaimed;
  for (const auto& [currency, amount] : LoginRewards(day))
    chapter::CurrencyConverter::ChangeCurrency(currency, amount);
  home::SetBadge(home::Entry::SevenDays, GetNOti7DayLogin());
  return true;
}

}  // namespace game::liveops
