// The fleet's products through the stand-in store.
#include "game/state/shop/store/products.h"

#include "engine/platform/transactions.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/data/files/account_file.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/shop/piggy/piggy_bank_manager.h"
#include "game/state/shop/store/in_app_manager.h"
#include "tests/game/online.h"

namespace game::shop {
namespace {

using Goods = std::map<std::string, int>;

// What a player owns, by short names; stones of all kinds are also summed up.
Goods Owned() {
  Goods owned;
  for (const char* key : {"crystal", "gold", "RVI", "CR", "CM", "DGEAR", "SpinTicket", "NoAds", "PigI"})
    owned[key] = DataManager::GetDataInt(key);
  for (int n = 1; n <= 8; ++n) {
    owned["s" + std::to_string(n)] = CurrencyDataSystem::GetStone(n);
    owned["ship" + std::to_string(n)] = ShipDataManager::GetShipUnlock(ShipIndex(n - 1));
  }
  for (const BoosterType type :
       {BoosterType::Power, BoosterType::Super, BoosterType::Bomb, BoosterType::Shield})
    owned[engine::NameOf(type)] = BoosterDataSystem::BoosterNumber(type);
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
    {"frozenpack", {{"ship7", 1}, {"s7", 10}}},
    {"stonepack1", {{"s1", 7}, {"s2", 7}, {"s3", 7}}}, {"stonepack1real", {{"s1", 7}, {"s2", 7}, {"s3", 7}}},
    {"stonepack2", {{"s4", 7}, {"s5", 7}, {"s6", 7}}}, {"stonepack2real", {{"s4", 7}, {"s5", 7}, {"s6", 7}}},
    {"stonepack3", {{"s7", 7}, {"s8", 7}}}, {"stonepack3real", {{"s7", 7}, {"s8", 7}}},
    {"newbiepack", {{"crystal", 300}, {"gold", 10000}, {"CR", 3}, {"CM", 3}}},
    {"newbiepackreal", {{"crystal", 300}, {"gold", 10000}, {"CR", 3}, {"CM", 3}}},
    {"piggy1", {{"crystal", 200}, {"PigI", 1}}}, {"piggy2", {{"crystal", 600}, {"PigI", 1}}},
    {"piggy3", {{"crystal", 1500}, {"PigI", 1}}}, {"piggy4", {{"crystal", 3000}}},
    {"skipads", {{"NoAds", 1}}}, {"unlockship8", {{"ship8", 1}}}};
// clang-format on

struct FleetStore : OnlineTest, engine::Referable {
  void SetUp() override { Begin(); }
  void Begin() {
    Purchases::Instance();
    static_cast<engine::DesktopStore&>(engine::Store::Get()).seconds = 0;
    ASSERT_TRUE(GoOnline());
    ASSERT_TRUE(
        TickUntil([] { return Purchases::IsInitialized() && engine::Transactions::Unfinished().empty(); }));
  }
  void Buy(const std::string& product) {
    bool isPaid = false;
    InAppManager::PurchaseProduct(engine::FromName<ShopID>(product).value(), {},
                                  {this, [&](PurchaseCallBack end) { isPaid = end.success; }});
    EXPECT_TRUE(TickUntil([&] { return isPaid; })) << product;
  }
  static Goods GainSince(const Goods& before, bool areStonesDrawn = false) {
    Goods gain;
    for (const auto& [name, now] : Owned()) {
      const bool isDrawn = areStonesDrawn && name.size() == 2 && name[0] == 's';
      if (now != before.at(name)) gain[isDrawn ? "drawn stones" : name] += now - before.at(name);
    }
    return gain;
  }
};

TEST_F(FleetStore, EachBringsItsGoodsAndTheServerHearsOfThem) {
  for (const auto& [product, goods] : kSold) {
    const Goods before = Owned();
    Buy(product);
    EXPECT_EQ(GainSince(before, goods.contains("drawn stones")), goods) << product;
  }
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("crystal"), CurrencyDataSystem::Gem());
  EXPECT_EQ(server.Number("kfir"), 1);
  EXPECT_EQ(server.Heard("d2").size(), std::size(kSold));
}

TEST_F(FleetStore, EachArrivesOnceWhereverTheGameWasKilled) {
  int receipts = 0;
  for (const auto& [product, goods] : kSold) {
    const Goods before = Owned();
    const engine::Purchase paid{product, engine::PurchaseEnd::Paid, "receipt" + std::to_string(++receipts)};
    // As Purchases leaves its ledger when the store is asked: the receipt is not in it. So the second round
    // is a game killed after the account was saved, and before the ledger was.
    PurchaseLedger ledger;
    ledger.askedBy[product] = "Fleet";
    for (const char* killed : {"before the grant", "before the completion"}) {
      QFile::SaveLocal(ledger);
      engine::Transactions::Add(paid);
      Restart();
      Begin();
      EXPECT_EQ(GainSince(before, goods.contains("drawn stones")), goods) << product << " " << killed;
    }
  }
}

TEST_F(FleetStore, ALateDeliveryRunsNoOtherProductsCallbacks) {
  std::vector<std::string> heard;
  InAppManager::Events().handleBuyPack.Add(this, [&](ShopID sku) {
    heard.push_back(engine::NameOf(sku) + " at tier " + std::to_string(PiggyBankManager::pigIndex()));
  });
  InAppManager::PurchaseProduct(ShopID::piggy1,
                                {this, [&](ShopID, PurchaseCallBack) { heard.push_back("before"); }},
                                {this, [&](PurchaseCallBack) { heard.push_back("result"); }});
  engine::Store::Get().ended.Raise({"bosspack1", engine::PurchaseEnd::Paid, "late"});
  TickUntil([&] { return heard.size() >= 4; });
  EXPECT_EQ(heard, (std::vector<std::string>{"bosspack1 at tier 0", "before", "piggy1 at tier 0", "result"}));
}

}  // namespace
}  // namespace game::shop
