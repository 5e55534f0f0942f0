#include "game/state/rewards/arrivals.h"

#include "game/data/account/account_data.h"
#include "game/state/rewards/reward_kinds.h"

namespace game::rewards {
namespace {
constexpr char kUnseen[] = "unseenGoods";  // a single value of the account, saved with its balances
}  // namespace

Claimed Arrivals::All() {
  const Json* unseen = AccountData::Now().assets.Find(kUnseen);
  return unseen ? protocol::Read<Claimed>(*unseen) : Claimed();
}

void Arrivals::Add(const Claimed& goods) {
  Claimed all = TakeAll();
  for (const RewardBonus& entry : goods.counted) AddUp(all.counted, entry);
  std::ranges::copy(goods.items, std::back_inserter(all.items));
  if (all.counted.empty() && all.items.empty()) return;
  AccountData::Now().assets[kUnseen] = protocol::Write(all);
  AccountData::Now().Changed();
}

Claimed Arrivals::TakeAll() {
  const Claimed all = All();
  if (AccountData::Now().assets.Remove(kUnseen)) AccountData::Now().Changed();
  return all;
}

std::optional<ShipIndex> Arrivals::Ship() {
  for (const RewardBonus& entry : All().counted) {
    if (const std::optional<ShipIndex> ship = ShipOf(entry.rewardItem)) return ship;
  }
  return {};
}

void Arrivals::Remove(const Claimed& seen) {
  Claimed rest = TakeAll();
  for (const auto& [kind, amount] : seen.counted) AddUp(rest.counted, {kind, -amount});
  std::erase_if(rest.counted, [](const RewardBonus& entry) { return entry.amount <= 0; });
  std::erase_if(rest.items, [&](const std::string& id) { return std::ranges::count(seen.items, id) > 0; });
  Add(rest);
  AccountData::Now().Keep();  // at once: a game killed now must not show them again
}

}  // namespace game::rewards
