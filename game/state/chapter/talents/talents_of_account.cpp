/*
 * Compares the device's unlocked talents with the account's record and orders the difference from
 * the server, one level of one type at a time. A finished order updates the record, raises the
 * deed and looks for the next gap, until no type is ahead.
 */
#include "game/state/chapter/talents/talents_of_account.h"

#include "game/data/account/account_record.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/orders.h"
#include "game/net/session/reports.h"
#include "game/state/chapter/account_prizes.h"
#include "game/state/chapter/talents/talent_manager.h"
#include "protocol/messages/talents.h"

namespace game::chapter {

namespace {

// The level that the server has heard of, by type.
const AccountRecord<protocol::TalentMap> toldTalents("toldTalents");

void WinCores(int cores) {
  WinForDevice(rewards::NewCurrency::TalentCore, cores);
  Report(protocol::BuyTalentCore{cores});
}
const RewardHandler coreRoute(RewardItem::TalentCore, &WinCores);

void MarkAsTold(const protocol::TalentMap& unlocked) {
  // Only the first entry is read, which is enough because TellUnlockedTalents puts a single type
  // into each order.
  const auto [type, level] = *unlocked.begin();
  protocol::TalentMap told = toldTalents.Get();
  told[type] = level;
  toldTalents.Set(told);
  deeds::Raise(deeds::TalentUnlocked{level});
  TellUnlockedTalents();
}
const OrderKind<protocol::RequestPushSaveTalent> unlocks(
    "talent", {.what = OrderFor::Unasked, .done = [](const auto& order) { MarkAsTold(order.asked.d); }});

}  // namespace

void TellUnlockedTalents() {
  if (!unlocks.OpenOrders().empty()) return;
  protocol::TalentMap told = toldTalents.Get();
  for (const TalentType type : engine::AllValues<TalentType>()) {
    // With 2 told and 4 unlocked, this orders level 3. Level 4 follows when that order is done.
    const int index = static_cast<int>(type), next = told[index] + 1;
    if (TalentManager::Instance()->CountUnlocked(type) < next) continue;
    unlocks.Place({.d = {{index, next}}}, {}, {}, Overlay::None);
    return;
  }
}

}  // namespace game::chapter
