/*
 * Holds the tables of gem bundles and packs, and turns a delivered product into goods of the
 * account. Three ProductGrant objects tie the product ids to their grants. For a pack,
 * ContentsOfPack replaces ships and drones that are already owned, WithStonesDrawn settles the
 * random stones, and GrantPack announces the result, books it and reports it to analytics. Cards
 * use the same ContentsOfPack, but without the drawing. The first-purchase marks of the bundles
 * and the no-ads mark are numbers in the account's data.
 */
#include "game/state/shop/store/products.h"

#include "engine/object/game.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/net/session/reports.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/ships/ship_upgrade.h"
#include "game/state/shop/store/in_app_manager.h"

namespace game::shop {
namespace product_tables {

using enum RewardItem;
using enum ShopID;
using Pos = ConsumeGemPos;
using services::TrackingManager;

constexpr char kNoAds[] = "NoAds";

// The gem amounts are the plain ones; GrantBundle doubles them for a first purchase.
constexpr ConfigGemIAP kBundles[] = {{gem099, 80, Pos::IAP_GEM099},     {gem499, 500, Pos::IAP_GEM499},
                                     {gem999, 1200, Pos::IAP_GEM999},   {gem1999, 2500, Pos::IAP_GEM1999},
                                     {gem4999, 6500, Pos::IAP_GEM4999}, {gem9999, 14000, Pos::IAP_GEM9999}};

// Part of a key in saved account data, so the spelling must stay: under another key the marks
// already stored would not be found.
std::string FirstBuyKey(ShopID bundle) { return engine::NameOf(bundle) + "FistBuy"; }

// One row of kPacks. A row may leave out its last members; it then reports its goods to analytics,
// gives no gem reason and is announced through recordPack.
struct Pack {
  enum class Offer { Recorded, Frozen };                    // which event tells the offers of it
  enum class Tracked { Goods, Ship, HangarShip, Nothing };  // what analytics hears of
  // Several ids may sell the same goods. The first one stands for the pack when
  // handleBuyPackFrozen is raised.
  std::vector<ShopID> products;
  rewards::Rewards goods;
  Tracked tracked = Tracked::Goods;
  ConsumeGemPos reason = Pos::NONE;
  Offer offer = Offer::Recorded;
};
using enum Pack::Tracked;
using enum Pack::Offer;

// clang-format off
const Pack kPacks[] = {
    {{starterpack1}, {{Stone4, 5}, {ship_4, 1}, {ReviveItemUI, 2}}, Ship},
    {{starterpack2}, {{Stone5, 5}, {ship_5, 1}, {KeyRare, 2}}, Ship},
    {{starterpack3}, {{Stone6, 5}, {ship_6, 1}, {KeyMyth, 2}}, Ship},
    {{bosspack1}, {{Gem, 200}, {SpinTicket, 3}, {Gold, 20000}}, Goods, Pos::IAP_BOSSPACK_1},
    {{bosspack2}, {{Stone4, 4}, {Gem, 600}, {Gold, 50000}}, Goods, Pos::IAP_BOSSPACK_2},
    {{bosspack3}, {{Stone5, 5}, {Gem, 1200}, {Gold, 70000}}, Goods, Pos::IAP_BOSSPACK_3},
    {{bosspack4}, {{Gem, 2500}, {ReviveItem, 5}, {Stone6, 5}}, Goods, Pos::IAP_BOSSPACK_4},
    {{bosspack5}, {{Stone7, 7}, {Gem, 2500}, {KeyMyth, 2}}, Goods, Pos::IAP_BOSSPACK_5},
    {{bosspack6}, {{Gem, 2500}, {Stone8, 8}, {D_Gear, 10}}, Goods, Pos::IAP_BOSSPACK_6},
    {{bosspack7}, {{Gem, 3500}, {KeyMyth, 5}, {Stone5, 10}, {Stone6, 10}, {Stone7, 10}, {Stone8, 10}},
     Goods, Pos::IAP_BOSSPACK_7},
    {{bosspack8}, {{Gem, 4500}, {ReviveItem, 20}, {Stone6, 10}, {Stone7, 10}, {Stone8, 10}},
     Goods, Pos::IAP_BOSSPACK_8},
    {{dailysale1}, {{Power, 5}, {Super, 5}, {Shield, 5}, {Gold, 10000}}, Nothing},
    {{dailysale2}, {{Gem, 500}, {Gold, 100000}, {Bomb, 5}, {Shield, 5}}, Nothing, Pos::IAP_DAILYPACK_2},
    {{dailysale3}, {{StoneRandom, 3}, {Gem, 1000}, {Gold, 200000}}, Goods, Pos::IAP_DAILYPACK_3},
    {{dailysale4}, {{KeyRare, 5}, {KeyMyth, 5}}, Nothing},
    {{frozenpack}, {{ship_7, 1}, {Drone_2, 1}, {Drone_3, 1}, {Stone7, 10}}, Ship, Pos::NONE, Frozen},
    {{stonepack1, stonepack1real}, {{Stone1, 7}, {Stone2, 7}, {Stone3, 7}}, Goods, Pos::NONE, Frozen},
    {{stonepack2, stonepack2real}, {{Stone4, 7}, {Stone5, 7}, {Stone6, 7}}, Goods, Pos::NONE, Frozen},
    {{stonepack3, stonepack3real}, {{Stone7, 7}, {Stone8, 7}}, Goods, Pos::NONE, Frozen},
    {{newbiepack, newbiepackreal}, {{Gem, 300}, {Gold, 10000}, {KeyRare, 3}, {KeyMyth, 3}},
     Goods, Pos::IAP_NEWBIEPACK},
    {{unlockship4}, {{ship_4, 1}}, HangarShip},
    {{unlockship5}, {{ship_5, 1}}, HangarShip},
    {{unlockship6}, {{ship_6, 1}}, HangarShip},
    {{unlockship7}, {{ship_7, 1}}, HangarShip},
    {{unlockship8}, {{ship_8, 1}}, HangarShip}};
// clang-format on

const Pack* PackOf(ShopID product) {
  // Looks through all ids of a pack, so stonepack1real finds the row of stonepack1. Null for
  // products that are no packs, such as gem099.
  const auto found = std::ranges::find_if(
      kPacks, [product](const Pack& pack) { return std::ranges::count(pack.products, product) > 0; });
  return found == std::end(kPacks) ? nullptr : found;
}

// For a ship or a drone that the buyer has, he gets what unlocking it costs; of a drone's price, the gears.
rewards::Rewards WithPriceOfOwned(const rewards::Rewards& goods) {
  const drones::PlayerDroneDataManager& drones = *drones::PlayerDroneDataManager::Instance();
  rewards::Rewards now;
  for (const rewards::RewardBonus& entry : goods) {
    // The drone's index, counted from Drone_0, which needs the drone items to be consecutive in
    // RewardItem. Items that stand before Drone_0 come out negative and skip the drone check.
    const int drone = static_cast<int>(entry.rewardItem) - static_cast<int>(Drone_0);
    const std::optional<ShipIndex> ship = rewards::ShipOf(entry.rewardItem);
    if (ship && ShipDataManager::GetShipUnlock(*ship)) {
      for (const rewards::RewardBonus& part : ships::ShipUpgrades::GetCostUnlock(*ship))
        rewards::AddUp(now, part);
    } else if (drone >= 0 && drones.IsOwnedOrOrdered(drone)) {
      rewards::AddUp(now, {D_Gear, drones.GetCurrencyToUnlockDrone(drone).GetAmountInPack(D_Gear)});
    } else {
      rewards::AddUp(now, entry);
    }
  }
  return now;
}

// A pack's random stones are each one of the first seven kinds, all equally likely.
rewards::Rewards WithStonesDrawn(const rewards::Rewards& goods) {
  rewards::Rewards drawn;
  for (const rewards::RewardBonus& entry : goods) {
    if (entry.rewardItem != StoneRandom) {
      drawn.push_back(entry);
      continue;
    }
    // Seven entries with amount 0 go to the end of the list, and the draws below count them up.
    // Kinds that were not drawn stay in the list with 0.
    for (const RewardItem stone : {Stone1, Stone2, Stone3, Stone4, Stone5, Stone6, Stone7})
      drawn.push_back({stone, 0});
    // Counts back from the last entry, so a draw of 0 means Stone7 and 6 means Stone1. For the 3
    // stones of dailysale3, draws of 0, 0 and 4 give two Stone7 and one Stone3.
    for (int i = 0; i < entry.amount; ++i)
      ++drawn[drawn.size() - 1 - engine::App().random.Range(0, 7)].amount;
  }
  return drawn;
}

// With Goods, only gems, gold and stones are reported. Otherwise only a ship is, so the stones and
// revives of starterpack1 go unreported.
void Track(Pack::Tracked tracked, const rewards::RewardBonus& entry) {
  TrackingManager& tracking = *TrackingManager::Instance();
  const auto [item, amount] = entry;
  if (tracked == Goods) {
    if (item == Gem) tracking.EarnGem(services::EarnGemPos::IAP, amount);
    if (item == Gold) tracking.EarnGold(services::EarnGoldPos::IAP, amount);
    // The range test and the index both need Stone1 to Stone8 to be consecutive; Stone4 is
    // reported as 3.
    if (item >= Stone1 && item <= Stone8)
      tracking.CollectStone(static_cast<int>(item) - static_cast<int>(Stone1), services::StonePos::Inapp,
                            amount);
  } else if (const std::optional<ShipIndex> ship = rewards::ShipOf(item)) {
    using enum services::UnlockShipPos;
    tracking.UnlockShip(*ship, tracked == HangarShip ? Upgrade : Inapp);
  }
}

// Runs for the ids that AllPacks lists, so PackOf finds a row for each of them.
void GrantPack(ShopID product) {
  const Pack& pack = *PackOf(product);
  InAppManager::PurchaseEvents& events = InAppManager::Events();
  if (pack.offer == Recorded) events.recordPack.Raise(product);
  // Worked out in full before anything is booked. Otherwise a ship that this pack has just
  // unlocked would count as owned already and be replaced by its price.
  const rewards::Rewards goods = WithStonesDrawn(ContentsOfPack(product));
  // If the ship was owned already, the goods are its price and differ from the table, so the
  // reward dialog shows them after all.
  const bool isShip = pack.tracked == HangarShip && goods == pack.goods;  // which the hangar celebrates
  if (!isShip) events.showGoods.Raise(goods);
  for (const rewards::RewardBonus& entry : goods) {
    if (entry.amount == 0) continue;
    // The dialog gets ReviveItemUI, but the account counts revives under ReviveItem.
    const RewardItem owned = entry.rewardItem == ReviveItemUI ? ReviveItem : entry.rewardItem;
    CurrencyDataSystem::ChangeCurrency(owned, entry.amount, pack.reason);
    Track(pack.tracked, entry);
  }
  if (pack.offer == Frozen) events.handleBuyPackFrozen.Raise(pack.products.front());
}

// The amount is fixed before the first-purchase mark is cleared; the other way round it would not
// be doubled. The first gem099 brings 2 x 80 = 160 gems, later ones 80.
void GrantBundle(ShopID product) {
  const ConfigGemIAP& bundle = *std::ranges::find(kBundles, product, &ConfigGemIAP::shopID);
  const rewards::RewardBonus gems{Gem, bundle.gemValue * (bundle.isFirstBuy() ? 2 : 1)};
  if (bundle.isFirstBuy()) bundle.SetFirstBuyValue(false);
  CurrencyDataSystem::ChangeGem(gems.amount, bundle.reason);
  Track(Goods, gems);
  InAppManager::ShowPopupRewardAsync(Gem, gems.amount);
}

std::vector<ShopID> AllPacks() {
  std::vector<ShopID> all;
  for (const Pack& pack : kPacks) std::ranges::copy(pack.products, std::back_inserter(all));
  return all;
}

// Must stay below kPacks. Objects of one source file are initialized from top to bottom, and
// AllPacks reads the table while this one is being built.
const ProductGrant packGrant(AllPacks(), &GrantPack);
// Each id here needs a row in kBundles, because GrantBundle uses the row it looks up without
// testing for a miss.
const ProductGrant bundleGrant({gem099, gem499, gem999, gem1999, gem4999, gem9999}, &GrantBundle);
const ProductGrant noAdsGrant({skipads}, [](ShopID) { DataManager::SendSetDataAsync(kNoAds, 1); });

}  // namespace product_tables

// The stored number has the opposite sense: 0 while the first purchase is still to come, 1 once it
// was made.
bool ConfigGemIAP::isFirstBuy() const {
  return DataManager::GetDataInt(product_tables::FirstBuyKey(shopID)) == 0;
}

void ConfigGemIAP::SetFirstBuyValue(bool isFirst) const {
  DataManager::SendSetDataAsync(product_tables::FirstBuyKey(shopID), isFirst ? 0 : 1);
}

std::span<const ConfigGemIAP> configGemIAPs() { return product_tables::kBundles; }

// Depends on what the player owns at the time of the call, so the answer for one pack can change
// between two calls.
rewards::Rewards ContentsOfPack(ShopID pack) {
  const product_tables::Pack* found = product_tables::PackOf(pack);
  return found ? product_tables::WithPriceOfOwned(found->goods) : rewards::Rewards();
}

bool HasNoAds() { return DataManager::GetDataInt(product_tables::kNoAds) != 0; }

}  // namespace game::shop
