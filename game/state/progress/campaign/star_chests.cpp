#include "game/state/progress/campaign/star_chests.h"

#include "engine/asset/config.h"
#include "engine/value/format.h"
#include "game/data/account/account_data.h"
#include "game/net/session/orders.h"
#include "game/state/rewards/claim.h"
#include "game/state/rewards/reward_tables.h"
#include "protocol/messages/session.h"

namespace game::progress {
namespace {
std::string ChestKey(MapPage page, int chest) { return engine::Format("CSSC{0}{1}", page.Slide(), chest); }

struct Gained {
  Numbers numbers;
  FIELDS(numbers);
};
// Another device may have claimed the chest while one of them was offline. Whoever finds its mark set gives
// back what he has gained.
const OrderKind<protocol::SetAsset2Req, Gained> claims(
    "starChest", {.what = OrderFor::Claim,
                  .done =
                      [](const auto& order) {
                        if (!order.reply || order.trace != Json(1)) return;  // it is his
                        for (const auto& [key, gain] : order.note.numbers)
                          DataManager::SendChangeDataAsync(key, -gain);
                      },
                  .trace =
                      [](const protocol::SetAsset2Req& mark) {
                        return Json(DataManager::GetDataInt(mark.d.begin()->key));
                      }});
}  // namespace

bool StarChests::GetChestClaim(int chest) const {
  const std::string key = ChestKey(page, chest);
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
  const Json::Map before = numbers;
  rewards::Rewards came;
  const auto granted = [&](const rewards::Claimed& claimed) { came = claimed.counted; };
  rewards::Claim(GetReward(), ConsumeGemPos::NONE, {&AccountData::Now(), granted});
  Gained gained;
  for (const auto& [key, now] : numbers) {
    const Json* had = before.Find(key);
    if (!had || *had != now) gained.numbers[key] = now.Number() - (had ? had->Number() : 0);
  }
  claims.Place({.des = "sd2", .d = {{ChestKey(page, Next()), 1}}}, gained, {}, Overlay::None);
  return came;
}

}  // namespace game::progress
