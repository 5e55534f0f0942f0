/*
 * Decides which chest of a map page comes next and grants it at once, before the server has heard
 * of it. Claim works out which account numbers the reward changed and attaches those gains to the
 * order that marks the chest. When the order is done, they are taken back if the chest turns out
 * to have been marked before.
 */
#include "game/state/progress/campaign/star_chests.h"

#include "engine/asset/config.h"
#include "engine/value/format.h"
#include "game/data/account/account_data.h"
#include "game/net/session/orders.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/reward_tables.h"
#include "protocol/messages/session.h"

namespace game::progress {
namespace {
// Slide 1 with chest 2 gives "CSSC12".
std::string ChestKey(MapPage page, int chest) { return engine::Format("CSSC{0}{1}", page.Slide(), chest); }

struct Gained {
  Numbers numbers;
  FIELDS(numbers);
};
// Two devices may claim the same chest while one of them is offline. The later one finds its mark set, and
// gives back what it has gained.
void KeepOrGiveBack(const DoneOrder<protocol::SetAsset2Req, Gained>& order) {
  // The trace holds the mark as MarkOf read it. Without a reply nothing is taken back.
  const bool wasMarked = order.reply && order.trace == Json(1);
  if (!wasMarked) return;
  for (const auto& [key, gain] : order.note.numbers) DataManager::SendChangeDataAsync(key, -gain);
}
Json MarkOf(const protocol::SetAsset2Req& claim) { return DataManager::GetDataInt(claim.d.begin()->key); }
const OrderKind<protocol::SetAsset2Req, Gained> claims("starChest", {.what = OrderFor::Claim,
                                                                     .done = &KeepOrGiveBack,
                                                                     .trace = &MarkOf});
}  // namespace

bool StarChests::GetChestClaim(int chest) const {
  const std::string key = ChestKey(page, chest);
  // An order still under way counts as claimed, so the chest can't be claimed twice while offline.
  return DataManager::GetDataInt(key) != 0 || IsOrdered(key);
}
int StarChests::Next() const { return !GetChestClaim(0) ? 0 : !GetChestClaim(1) ? 1 : 2; }

const rewards::Rewards& StarChests::GetReward() const {
  const rewards::Level& chests =
      engine::Config<rewards::SO_RewardByMode>("ChestBonus/Chest10StarReward").rewardByLevel.at(page.Slide());
  return Next() == 0 ? chests.rewardNormal : Next() == 1 ? chests.rewardHard : chests.rewardCrazy;
}

rewards::Rewards StarChests::Claim() const {
  const Json::Map& numbers = AccountData::Now().numbers;
  // This must be a copy: the reference above follows the live numbers, which the claim is about to
  // change.
  const Json::Map before = numbers;
  rewards::Rewards came;
  const auto granted = [&](const rewards::Claimed& claimed) {
    came = claimed.counted;
    rewards::Arrivals::Add(claimed);
  };
  rewards::Claim(GetReward(), ConsumeGemPos::NONE, {&AccountData::Now(), granted});
  Gained gained;
  for (const auto& [key, now] : numbers) {
    const Json* had = before.Find(key);
    // A number going from 500 to 700 is noted as 200, and one that did not exist counts from 0.
    if (!had || *had != now) gained.numbers[key] = now.Number() - (had ? had->Number() : 0);
  }
  // Placed last, because the order makes Next() move on to another chest than the one just
  // granted.
  claims.Place({.des = "sd2", .d = {{ChestKey(page, Next()), 1}}}, gained, {}, Overlay::None);
  return came;
}

}  // namespace game::progress
