#include "game/state/rewards/arrivals.h"

#include "game/data/account/account_data.h"
#include "game/state/rewards/reward_kinds.h"

namespace game::rewards {
namespace {
constexpr char kUnseen[] = "unseenGoods";  // a single value of the account, saved with its balances
}  // namespace

void Arrivals::Add(const Claimed& goods) {
  Claimed all = TakeAll();
  for (const RewardBonus& entry : goods.counted) AddUp(all.counted, entry);
  std::ranges::copy(goods.items, std::back_inserter(all.items));
  if (all.counted.empty() && all.items.empty()) return;
  AccountData::Now().assets[kUnseen] = protocol::Write(all);
  AccountData::Now().Changed();
}

Claimed Arrivals::TakeAll() {
  AccountData& account = AccountData::Now();
  const Json* unseen = account.assets.Find(kUnseen);
  if (!unseen) return {};
  const Claimed all = protocol::Read<Claimed>(*unseen);
  account.assets.Remove(kUnseen);
  account.Changed();
  return all;
}

std::optional<ShipIndex> Arrivals::TakeShip() {
  Claimed rest = TakeAll();
  const auto found = std::ranges::find_if(
      rest.counted, [](const RewardBonus& entry) { return ShipOf(entry.rewardItem).has_value(); });
  std::optional<ShipIndex> ship;
  if (found != rest.counted.end()) {
    ship = ShipOf(found->rewardItem);
    rest.counted.erase(found);
  }
  Add(rest);
  return ship;
}

void Arrivals::Remove(const Claimed& shown) {
  Claimed rest = TakeAll();
  for (const auto& [kind, amount] : shown.counted) AddUp(rest.counted, {kind, -amount});
  std::erase_if(rest.counted, [](const RewardBonus& entry) { return entry.amount <= 0; });
  std::erase_if(rest.items, [&](const std::string& id) { return std::ranges::count(shown.items, id) > 0; });
  Add(rest);
}

}  // namespace game::rewards
