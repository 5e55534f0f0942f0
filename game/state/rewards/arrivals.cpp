/*
 * Keeps granted but unseen goods in one account record. Changes take the whole record out, edit
 * the copy and put back what is left, so an empty record is never stored.
 */
#include "game/state/rewards/arrivals.h"

#include "game/data/account/account_record.h"
#include "game/state/rewards/reward_kinds.h"

namespace game::rewards {
namespace {
const AccountRecord<Claimed> unseenGoods("unseenGoods");
}  // namespace

Claimed Arrivals::All() { return unseenGoods.Get(); }
Claimed Arrivals::TakeAll() { return unseenGoods.Take(); }

void Arrivals::Add(const Claimed& goods) {
  Claimed all = TakeAll();
  for (const RewardBonus& entry : goods.counted) AddUp(all.counted, entry);
  std::ranges::copy(goods.items, std::back_inserter(all.items));
  if (!all.counted.empty() || !all.items.empty()) unseenGoods.Set(all);
}

std::optional<ShipIndex> Arrivals::Ship() {
  for (const RewardBonus& entry : All().counted) {
    if (const std::optional<ShipIndex> ship = ShipOf(entry.rewardItem)) return ship;
  }
  return {};
}

void Arrivals::Remove(const Claimed& seen) {
  Claimed rest = TakeAll();
  // Seen amounts are subtracted: 5 held and 3 seen leave 2. Entries at zero or below are then
  // dropped, so goods that were added meanwhile stay.
  for (const auto& [kind, amount] : seen.counted) AddUp(rest.counted, {kind, -amount});
  std::erase_if(rest.counted, [](const RewardBonus& entry) { return entry.amount <= 0; });
  std::erase_if(rest.items, [&](const std::string& id) { return std::ranges::count(seen.items, id) > 0; });
  // The record is empty here, so adding the rest simply stores it.
  Add(rest);
  AccountData::Now().Keep();  // at once: a game killed now must not show them again
}

}  // namespace game::rewards
