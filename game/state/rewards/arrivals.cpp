#include "game/state/rewards/arrivals.h"

#include "game/data/account/account_data.h"

namespace game::rewards {
namespace {
constexpr char kUnseen[] = "unseenGoods";  // a single value of the account, saved with its balances
}  // namespace

void Arrivals::Add(const Claimed& goods) {
  Claimed all = TakeAll();
  for (const RewardBonus& entry : goods.counted) AddUp(all.counted, entry);
  std::ranges::copy(goods.items, std::back_inserter(all.items));
  if (!all.counted.empty() || !all.items.empty()) AccountData::Now().assets[kUnseen] = protocol::Write(all);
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

}  // namespace game::rewards
