// The fleet's products through the stand-in store.
#include "game/state/shop/store/products.h"

#include "engine/platform/transactions.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/liveops/heroic/heroic_manager.h"
#include "game/state/liveops/seasonal/halloween_event_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/shop/piggy/piggy_bank_manager.h"
#include "game/state/shop/store/first_purchase.h"
#include "game/state/shop/store/in_app_manager.h"
#include "tests/game/online.h"

namespace game::shop {
namespace {

using Goods = std::map<std::string, int>;

// What a player owns, by short names.
Goods Owned(TestServer& server) {
  // The key has to exist even for an account without cores, because GainSince looks up each name
  // with at(), which throws if it is not there.
  Goods owned{{"cores", 0}};
  // These are read from the server's account, not from the game's own data, so they show a
  // purchase only after the server has dealt with it.
  server.AsPlayer([&](standin::Context& c) {
    if (const engine::Json* cores = c.account.features.Find("talentCores")) owned["cores"] = cores->Number();
    const engine::Json* arena = c.account.features.Find("arenaSeason");
    // A feature the account does not have yet counts as 0 instead of being left out, for the same
    // reason as the cores.
    owned["ArenaPlus"] = arena && arena->At("plus").Bool();
    owned["ArenaPremium"] = arena && arena->At("premium").Bool();
    const engine::Json* seasons = c.account.features.Find("seasonal");
    owned["Christmas"] = seasons && seasons->At("christmas").At("current").At("isPaid").Bool();
  });
  for (const char* key : {"crystal", "gold", "RVI", "CR", "CM", "DGEAR", "SpinTicket", "NoAds", "PigI"})
    owned[key] = DataManager::GetDataInt(key);
  for (int n = 1; n <= 8; ++n) {
    owned["s" + std::to_string(n)] = CurrencyDataSystem::GetStone(n);
    // The short names count ships from 1, the index from 0: ship4 is ShipIndex(3).
    owned["ship" + std::to_string(n)] = ShipDataManager::GetShipUnlock(ShipIndex(n - 1));
  }
  for (const BoosterType type :
       {BoosterType::Power, BoosterType::Super, BoosterType::Bomb, BoosterType::Shield})
    owned[engine::NameOf(type)] = BoosterDataSystem::BoosterNumber(type);
  // Added up over the five kinds, so a row can state how many recipes come without saying which.
  for (const char* key : {"recipeW", "recipeCE", "recipeA", "recipeC", "recipeWing"})
    owned["recipes"] += DataManager::GetDataInt(key);
  // Reduced to 0 or 1, because the rows only tell whether the track has been bought.
  for (const char* track : {"mainstage499", "mainstage999", "mainstage1499", "reachlv999", "reachlv1999"})
    owned[track] = DataManager::GetDataNumber(track) > 0;
  owned["heroicpass"] = liveops::HeroicManager::Get().Active();
  owned["points"] = liveops::HalloweenEventManager::Get().eventPoint;
  owned["items"] = static_cast<int>(ships::InventoryRuntimeManager::GetAllItems().size());
  for (const int drone : {2, 3})
    owned["drone" + std::to_string(drone)] = drones::PlayerDroneDataManager::Instance()->GetDroneLv(drone);
  return owned;
}

// clang-format off
const std::pair<std::string, Goods> kSold[] = {
    {"gem099", {{"crystal", 160}}}, {"gem099", {{"crystal", 80}}}, {"gem499", {{"crystal", 1000}}},
    {"gem999", {{"crystal", 2400}}}, {"gem1999", {{"crystal", 5000}}}, {"gem4999", {{"crystal", 13000}}},
    {"gem9999", {{"crystal", 28000}}},
    {"starterpack1", {{"s4", 5}, {"ship4", 1}, {"RVI", 2}}},
    {"starterpack2", {{"s5", 5}, {"ship5", 1}, {"CR", 2}}},
    {"starterpack3", {{"s6", 5}, {"ship6", 1}, {"CM", 2}}},
    {"bosspack1", {{"crystal", 200}, {"SpinTicket", 3}, {"gold", 20000}}},
    {"bosspack2", {{"crystal", 600}, {"s4", 4}, {"gold", 50000}}},
    {"bosspack3", {{"crystal", 1200}, {"s5", 5}, {"gold", 70000}}},
    {"bosspack4", {{"crystal", 2500}, {"RVI", 5}, {"s6", 5}}},
    {"bosspack5", {{"crystal", 2500}, {"CM", 2}, {"s7", 7}}},
    {"bosspack6", {{"crystal", 2500}, {"s8", 8}, {"DGEAR", 10}}},
    {"bosspack7", {{"crystal", 3500}, {"CM", 5}, {"s5", 10}, {"s6", 10}, {"s7", 10}, {"s8", 10}}},
    {"bosspack8", {{"crystal", 4500}, {"RVI", 20}, {"s6", 10}, {"s7", 10}, {"s8", 10}}},
    {"dailysale1", {{"Power", 5}, {"Super", 5}, {"Shield", 5}, {"gold", 10000}}},
    {"dailysale2", {{"crystal", 500}, {"Bomb", 5}, {"Shield", 5}, {"gold", 100000}}},
    {"dailysale3", {{"crystal", 1000}, {"drawn stones", 3}, {"gold", 200000}}},
    {"dailysale4", {{"CR", 5}, {"CM", 5}}},
    {"frozenpack", {{"ship7", 1}, {"s7", 10}, {"drone2", 1}, {"drone3", 1}}},
    {"frozenpack", {{"ship7", 1}, {"s7", 10}, {"DGEAR", 50}}},
    {"stonepack1", {{"s1", 7}, {"s2", 7}, {"s3", 7}}}, {"stonepack1real", {{"s1", 7}, {"s2", 7}, {"s3", 7}}},
    {"stonepack2", {{"s4", 7}, {"s5", 7}, {"s6", 7}}}, {"stonepack2real", {{"s4", 7}, {"s5", 7}, {"s6", 7}}},
    {"stonepack3", {{"s7", 7}, {"s8", 7}}}, {"stonepack3real", {{"s7", 7}, {"s8", 7}}},
    {"newbiepack", {{"crystal", 300}, {"gold", 10000}, {"CR", 3}, {"CM", 3}}},
    {"newbiepackreal", {{"crystal", 300}, {"gold", 10000}, {"CR", 3}, {"CM", 3}}},
    {"battlepass", {{"crystal", 300}}}, {"heroicpass", {{"heroicpass", 1}}}, {"arenaplus", {{"ArenaPlus", 1}}}, {"arenapremium", {{"ArenaPremium", 1}}},
    {"piggy1", {{"crystal", 200}, {"PigI", 1}}}, {"piggy2", {{"crystal", 600}, {"PigI", 1}}},
    {"piggy3", {{"crystal", 1500}, {"PigI", 1}}}, {"piggy4", {{"crystal", 3000}}},
    {"ndailysale1", {{"crystal", 150}, {"gold", 10000}, {"recipes", 10}}},
    {"ndailysale2", {{"crystal", 250}, {"gold", 15000}, {"RVI", 2}}},
    {"ndailysale3", {{"crystal", 500}, {"gold", 30000}, {"DGEAR", 5}}},
    {"ndailysale4", {{"crystal", 500}, {"gold", 30000}, {"drawn stones", 5}}},
    {"ndailysale5", {{"crystal", 1000}, {"gold", 50000}, {"CM", 3}}},
    {"nweeklysale1", {{"crystal", 320}, {"gold", 30000}, {"cores", 1}}},
    {"nweeklysale2", {{"crystal", 900}, {"gold", 60000}, {"RVI", 3}}},
    {"nweeklysale3", {{"crystal", 1600}, {"gold", 100000}, {"drawn stones", 10}}},
    {"nweeklysale4", {{"crystal", 3400}, {"gold", 200000}, {"cores", 3}}},
    {"nweeklysale5", {{"crystal", 3000}, {"gold", 150000}, {"CM", 10}}},
    {"nmonthlysale1", {{"crystal", 500}, {"gold", 50000}, {"drawn stones", 10}}},
    {"nmonthlysale2", {{"crystal", 2000}, {"gold", 130000}, {"CM", 5}}},
    {"nmonthlysale3", {{"crystal", 4000}, {"gold", 200000}, {"items", 2}}},
    {"nmonthlysale4", {{"crystal", 6000}, {"gold", 100000}, {"items", 1}}},
    {"nmonthlysale5", {{"crystal", 6000}, {"gold", 100000}, {"items", 1}}},
    {"neventpack1", {{"points", 100}}}, {"neventpack2", {{"points", 550}}}, {"neventpack3", {{"points", 1200}}},
    {"mainstage499", {{"mainstage499", 1}}}, {"mainstage999", {{"mainstage999", 1}}},
    {"mainstage1499", {{"mainstage1499", 1}}}, {"reachlv999", {{"reachlv999", 1}}},
    {"reachlv1999", {{"reachlv1999", 1}}}, {"signinevent999", {{"Christmas", 1}}},
    {"unlockship4", {{"ship4", 1}}}, {"unlockship5", {{"ship5", 1}}}, {"unlockship6", {{"ship6", 1}}},
    {"unlockship7", {{"ship7", 1}}}, {"unlockship8", {{"ship8", 1}}}, {"skipads", {{"NoAds", 1}}}};
// clang-format on

struct FleetStore : OnlineTest, engine::Referable {
  // Kept apart from Begin because a test that restarts the game has to open the store again
  // itself.
  void SetUp() override { Begin(); }
  void Begin() {
    // Called only so that the object exists; without it nobody would open the store or take what
    // it reports.
    Purchases::Instance();
    // The store answers without a delay, which keeps the long run through kSold short.
    static_cast<engine::DesktopStore&>(engine::Store::Get()).seconds = 0;
    ASSERT_TRUE(GoOnline());
    // Also waits until no transaction is open. After a restart this is the moment when interrupted
    // purchases have been granted and completed, so the goods may be counted.
    ASSERT_TRUE(
        TickUntil([] { return Purchases::IsInitialized() && engine::Transactions::Unfinished().empty(); }));
  }
  void Buy(const std::string& product) {
    bool isPaid = false;
    // The name must be one of ShopID, or value() throws.
    InAppManager::PurchaseProduct(engine::FromName<ShopID>(product).value(), {},
                                  {this, [&](PurchaseCallBack end) { isPaid = end.success; }});
    EXPECT_TRUE(TickUntil([&] { return isPaid; })) << product;
  }
  // Several products bring the same ship, so the player begins each without those that are sold.
  Goods OwnedWithoutSoldShips() {
    Settle();
    // Indices 3 to 7 are ship4 to ship8. Level 0 takes a ship away, so that starterpack1,
    // unlockship4 and the like each show a gain of 1.
    for (int ship = 3; ship < 8; ++ship) server.Give(ShipDataManager::GetShipLevelString(ShipIndex(ship)), 0);
    return Owned(server);
  }
  Goods GainSince(const Goods& before, const Goods& expected) {
    // Only goods that the server keeps or hands out are waited for. All others must be there as
    // soon as the purchase has ended, and an early Settle would hide that they came late.
    for (const char* ofServer : {"items", "cores", "heroicpass", "ArenaPlus", "ArenaPremium", "Christmas"}) {
      if (expected.contains(ofServer)) Settle();
    }
    // Which stones are drawn is not known beforehand, so their gains are put together: one more s2
    // and two more s5 become 3 drawn stones. Names such as ship4 are longer than two characters
    // and stay separate.
    const bool areStonesDrawn = expected.contains("drawn stones");
    Goods gain;
    for (const auto& [name, now] : Owned(server)) {
      const bool isDrawn = areStonesDrawn && name.size() == 2 && name[0] == 's';
      // Only changes are noted, but all of them, losses included. A good that no row mentions
      // therefore makes the comparison fail as well.
      if (now != before.at(name)) gain[isDrawn ? "drawn stones" : name] += now - before.at(name);
    }
    return gain;
  }
};

TEST_F(FleetStore, EachBringsItsGoodsAndTheServerHearsOfThem) {
  // The order of the rows matters, because the player keeps everything except the ships. The first
  // gem099 brings 160 crystals and the second 80. The first frozenpack brings both drones and the
  // second 50 DGEAR in their place. Each piggy bank has to come after the one before it.
  for (const auto& [product, goods] : kSold) {
    const Goods before = OwnedWithoutSoldShips();
    Buy(product);
    EXPECT_EQ(GainSince(before, goods), goods) << product;
  }
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("crystal"), CurrencyDataSystem::Gem());
  EXPECT_EQ(server.Number("kfir"), 1);
  EXPECT_TRUE(home::HasBadge(home::Entry::FirstPurchase));
  // One report for each row, repeated products included.
  EXPECT_EQ(server.Heard("d2").size(), std::size(kSold));
}

TEST_F(FleetStore, EveryOtherProductIsNeitherSoldNorCompleted) {
  size_t open = 0;
  for (const Seller* seller : Seller::All()) {
    if (seller->name != "Fleet") continue;
    for (const engine::Product& product : seller->catalogue()) {
      // What has a row is covered by the test above; here only the rest of the Fleet's catalogue
      // is tried.
      if (std::ranges::count(kSold, product.id, &std::pair<std::string, Goods>::first)) continue;
      InAppManager::PurchaseProduct(engine::FromName<ShopID>(product.id).value());
      ASSERT_FALSE(Purchases::Instance()->IsBuying()) << product.id << " is sold, and needs a row in kSold";
      // Acts as if the store had taken money for the product all the same. Nothing may be granted
      // or completed, so each such payment adds one to the open transactions.
      const engine::Purchase paid{product.id, engine::PurchaseEnd::Paid, "receipt of " + product.id};
      engine::Transactions::Add(paid);
      engine::Store::Get().ended.Raise(paid);
      EXPECT_EQ(engine::Transactions::Unfinished().size(), ++open) << product.id;
    }
  }
  // Without this the test would also pass if the catalogue held nothing but sold products.
  EXPECT_GT(open, 0u);
  EXPECT_EQ(InAppManager::FirstPurchaseState(), InAppManager::FirstPurchase::NotMade);
}

TEST_F(FleetStore, WhatIsDeliveredOfflineReachesTheServerAfterTheLogin) {
  const Goods before = Owned(server);
  GoOffline();
  // The payment is reported without a network. The gems are granted at once on the phone, while
  // the cores, which the server keeps, follow after the login.
  engine::Store::Get().ended.Raise({"nweeklysale4", engine::PurchaseEnd::Paid, "late"});
  EXPECT_EQ(CurrencyDataSystem::Gem(), 3400);
  ASSERT_TRUE(GoOnline());
  const Goods goods{{"crystal", 3400}, {"gold", 200000}, {"cores", 3}};
  EXPECT_EQ(GainSince(before, goods), goods);
  // The login must not report the purchase a second time.
  EXPECT_EQ(server.Heard("d2").size(), 1u);
}

TEST_F(FleetStore, TheFirstPurchasesArmorCountsOnceThoughItsAnswerIsLost) {
  int gains = 0;
  deeds::On<deeds::ItemGained>().Add(&*game, [&](const deeds::ItemGained&) { ++gains; });
  for (const bool isAnswered : {true, false}) {
    // In the second round the server handles the claim but its answer is withheld. The item still
    // has to arrive, and it must be counted neither twice nor not at all.
    server.Guide([=](const std::string& code) {
      return standin::Passage{.isAnswered = isAnswered || code != protocol::ClaimItem::kCode};
    });
    FirstPurchaseReward::Claim();
    ASSERT_TRUE(Settle());
    // The exchange sets the count back to 0 for the next round.
    EXPECT_EQ(std::exchange(gains, 0), 1) << isAnswered;
    EXPECT_EQ(rewards::Arrivals::TakeAll().items.size(), 1u) << isAnswered;
  }
}

TEST_F(FleetStore, EachArrivesOnceWhereverTheGameWasKilled) {
  engine::Purchase paid;
  // A real purchase is caught first, so that the replayed ones carry everything the shop puts into
  // it. Only the product and the receipt are replaced below.
  engine::Store::Get().ended.Add(this, [&](const engine::Purchase& purchase) { paid = purchase; });
  Buy("stonepack1");
  int receipts = 0;
  for (const auto& [product, goods] : kSold) {
    const Goods before = OwnedWithoutSoldShips();
    paid.product = product;
    // The receipt is what tells purchases apart, so each row gets its own, and both restarts of a
    // row share it.
    paid.receipt = "receipt" + std::to_string(++receipts);
    // In the first round the receipt is new and the goods are granted after the restart. The
    // second puts the same transaction back as if only its completion had been cut off. The gain
    // is measured from the same start, so the first gem499 must still show 1000 crystals, not
    // 2000.
    for (const char* killed : {"before the grant", "before the completion"}) {
      engine::Transactions::Add(paid);
      Restart();
      Begin();
      EXPECT_EQ(GainSince(before, goods), goods) << product << " " << killed;
    }
  }
}

TEST_F(FleetStore, ADroneThatIsBeingBuiltIsNotBoughtAsWell) {
  drones::PlayerDroneDataManager& drones = *drones::PlayerDroneDataManager::Instance();
  drones.CollectAllDroneParts(2);
  server.Give("DGEAR", 20);
  // The slow answer keeps the drone under construction while the pack is bought.
  server.Behave({.seconds = 1});
  drones.CraftDrone(2);
  Buy("frozenpack");
  ASSERT_TRUE(Settle());
  // The 20 DGEAR go into the building, and the pack brings 20 in place of the drone that is on its
  // way: 20 - 20 + 20.
  EXPECT_EQ(Owned(server)["DGEAR"], 20) << "it has cost as many";
  EXPECT_EQ(drones.GetDroneLv(2), 1);
}

TEST_F(FleetStore, ThePiggyBankHoldsWhatTwoDevicesHaveEarned) {
  // One device earns while it is offline and the account changes in the meantime, so the login has
  // to bring two amounts together.
  const auto earn = [&](int exp, int elsewhere) {
    GoOffline();
    PiggyBankManager::Instance()->EarnExp(exp);
    server.AsPlayer([&](standin::Context& c) { c.account.numbers["PigG"] = elsewhere; });
    ASSERT_TRUE(GoOnline() && Settle());
  };
  // Ten exp are worth 50 gems, and they are added to the 300 from elsewhere. Keeping only one side
  // would give 50 or 300.
  earn(10, 300);
  EXPECT_EQ(PiggyBankManager::currGem(), 350);
  EXPECT_EQ(server.Number("PigG"), 350);
  // Twenty exp would make 450 + 100 = 550, but the bank stops at 500.
  earn(20, 450);
  EXPECT_EQ(PiggyBankManager::currGem(), 500) << "no more than its tier holds";
  Buy("piggy1");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("PigG"), 600);
}

TEST_F(FleetStore, ALateDeliveryRunsNoOtherProductsCallbacks) {
  std::vector<std::string> heard;
  InAppManager::Events().handleBuyPack.Add(this, [&](ShopID sku) {
    heard.push_back(engine::NameOf(sku) + " at tier " + std::to_string(PiggyBankManager::pigIndex()));
  });
  // While piggy1 is being bought, a payment for bosspack1 comes in. It may raise the common event
  // but must not set off the callbacks that wait for piggy1.
  InAppManager::PurchaseProduct(ShopID::piggy1,
                                {this, [&](ShopID, PurchaseCallBack) { heard.push_back("before"); }},
                                {this, [&](PurchaseCallBack) { heard.push_back("result"); }});
  engine::Store::Get().ended.Raise({"bosspack1", engine::PurchaseEnd::Paid, "late"});
  TickUntil([&] { return heard.size() >= 4; });
  // The order counts too: the buy event of piggy1 comes between its two callbacks and still sees
  // tier 0, so the bank moves on only afterwards.
  EXPECT_EQ(heard, (std::vector<std::string>{"bosspack1 at tier 0", "before", "piggy1 at tier 0", "result"}));
}

}  // namespace
}  // namespace game::shop
