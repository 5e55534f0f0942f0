/*
 * Holds the state of the purchase event and the gem spending event. Replies go to each manager's
 * Setup, which takes the status, the time left and the state of the rewards. Between replies the
 * spending event also counts by itself: it listens to crystal changes, marks the milestones it
 * passes and raises SetNoti. Totals counted here last only until the next reply overwrites them.
 */
#include "game/state/liveops/events/limited_events.h"

#include "engine/asset/config.h"
#include "engine/object/game.h"
#include "game/data/currency/currency_events.h"
#include "game/net/session/ask_until_told.h"
#include "game/state/rewards/reward_tables.h"

namespace game::liveops {
namespace {

const AfterLogin readPurchaseEvent(LoginRead::PurchaseEvent,
                                   [] { AskUntilTold(protocol::GetPurchaseEvent{}); });
const OnReply<protocol::GetPurchaseEvent> purchaseEventRead([](const auto&, const auto& told) {
  EventPurchaseManager::Get().Setup(told);
});
const OnReply<protocol::GetSpendGemEvent> spendGemEventRead([](const auto&, const auto& told) {
  EventSpendGemManager::Get().Setup(told);
});
const ReadIfUnlisted<protocol::ClaimSpendGemEvent> spendGemClaims([] {
  AskUntilTold(protocol::GetSpendGemEvent{});
});

}  // namespace

// --- Purchases ---

EventPurchaseManager& EventPurchaseManager::Get() {
  static engine::Scoped<EventPurchaseManager> manager(engine::Scope::Account);
  return *manager;
}

// An event that is over updates only data and eventStatus, so check eventStatus before reading the
// other fields.
void EventPurchaseManager::Setup(const protocol::EventPurchaseData& told) {
  data = told;
  eventStatus = told.s;
  if (eventStatus == kEventOver) return;
  constexpr int64_t kLongest = 1'000'000'000'000;  // some thirty years
  // told.e is a moment in milliseconds here, while the spending event's told.e is already the
  // seconds left. The clamp comes before the subtraction, so an extreme number can't overflow it.
  // An end that is 90,500 ms ahead becomes 90.
  endTime = (std::clamp<int64_t>(told.e, 0, kLongest) - engine::Time().Local().Millisecond()) / 1000;
  eachStatus.Setup(told.r, std::max<int64_t>(endTime, 0));
  totalPurchase = told.c;
}

void EventPurchaseManager::ClearCache() {
  eventStatus = kEventUnknown;
  data.reset();
  // Empty braces give the default of ToldSeconds, which is kEndless and not zero.
  endTime = {};
  totalPurchase = 0;
  eachStatus.Clear();
}

// --- Spent gems ---

EventSpendGemManager& EventSpendGemManager::Get() {
  static engine::Scoped<EventSpendGemManager> manager(engine::Scope::Account);
  return *manager;
}

EventSpendGemManager::EventSpendGemManager() {
  CurrencyDataSystem::crystalChangeListner().Add(this, &EventSpendGemManager::IncreaseGemCounter);
}

void EventSpendGemManager::Setup(const protocol::SpendGemData& told) {
  // Cleared ahead of the status check, so an event that is over keeps no milestones and UpdateNoti
  // finds nothing to claim.
  rewardStatus.Clear();
  rewardMilestone.clear();
  eventStatus = told.s;
  if (eventStatus == kEventOver) return UpdateNoti();
  // Stops at the shorter of the two lists, so each kept index has both a milestone and a reward.
  // With 6 told and 5 in the table, 5 are kept.
  const size_t rewarded = engine::Config<rewards::SO_RewardEndBonus>(kRewards).GetBonus().size();
  std::vector<int> statuses;
  for (size_t i = 0; i < std::min(told.r.size(), rewarded); ++i) {
    statuses.push_back(told.r[i].s);
    rewardMilestone.push_back(told.r[i].m);
  }
  rewardStatus.Setup(statuses, told.e);
  counterGem = told.c;
  endTimeSecond = told.e;
  UpdateNoti();
}

void EventSpendGemManager::IncreaseGemCounter(int change) {
  // Spending arrives as a negative change, and gains are skipped. At a counter of 80, a change of
  // -30 gives 110 and so reaches a milestone of 100.
  if (change >= 1) return;
  counterGem -= change;
  // Stops at the first milestone above the counter, which is right only while rewardMilestone
  // rises.
  for (int i = 0; i < std::ssize(rewardMilestone) && rewardMilestone[i] <= counterGem; ++i)
    rewardStatus.Reach(i);
  UpdateNoti();
}

void EventSpendGemManager::ClaimReward(int index) {
  rewardStatus.Claim(index);
  UpdateNoti();
}

void EventSpendGemManager::ClearCache() {
  eventStatus = kEventUnknown;
  endTimeSecond = counterGem = 0;
  rewardMilestone.clear();
  rewardStatus.Clear();
  SetNoti.Clear();
}

}  // namespace game::liveops
