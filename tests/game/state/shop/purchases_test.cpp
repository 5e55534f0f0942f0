/*
 * Follows a purchase from the request through the store to the shop that asked for it, across
 * restarts, log-outs, a full disk and a dead network. Three shops share one Purchases object: the
 * chapter's shop, whose grants show in Gems(), and the two sellers below, which count grants or
 * give gold to an account. A paid purchase stays among the unfinished transactions until its grant
 * is saved. Putting one back there and restarting therefore acts out a game that was killed
 * halfway.
 */
#include "engine/file/preferences.h"
#include "engine/platform/device.h"
#include "engine/platform/transactions.h"
#include "game/state/chapter/gear/equipment_manager.h"
#include "game/state/chapter/shop/chapter_shop_manager.h"
#include "game/state/shop/chapter_in_app_manager.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/online.h"

namespace game::shop {
namespace {

using chapter::ChapterShopID;
using engine::PurchaseEnd;

// The seller below lives as long as the program, so its count does too. The fixture sets it to 0
// for each test, and a restart within a test keeps it.
int otherShopsGrants = 0;
// Sells gem099 just as the chapter's shop does, so the product's id alone can't tell whose
// purchase it is.
const Seller otherShop(
    "Other",
    [] {
      return std::vector<engine::Product>{{.id = "gem099", .price = "$0.99"}, {.id = "noAds", .kept = true}};
    },
    [](const std::string&) { ++otherShopsGrants; });

// Its goods belong to an account, so a payment may be granted only to the player who made it.
const Seller accountShop(
    "Account", [] { return std::vector<engine::Product>{{.id = "starter", .kept = true}}; },
    [](const std::string&) { DataManager::SendChangeDataAsync("gold", 500); }, Seller::Goods::OfAccount);

struct Purchasing : OnlineTest, engine::Referable {
  Purchasing() { otherShopsGrants = 0; }

  static engine::DesktopStore& Store() { return static_cast<engine::DesktopStore&>(engine::Store::Get()); }
  static int Gems() { return chapter::ChapterCurrency::Get(chapter::CurrencyType::Crystal); }
  void Wait() {
    // Creates the object, which opens the store during the ticks that follow. A test that buys
    // without waiting first meets a closed store.
    Purchases::Instance();
    for (int tick = 0; tick < 60; ++tick) game->Tick();
  }
  // How it ended: "paid", "cancelled", "failed", or nothing.
  std::string Buy(ChapterShopID product) {
    std::string end;
    ChapterInAppManager::PurchaseProduct(
        product, {this, [&](PurchaseCallBack result) {
                    end = result.success ? "paid" : result.cancel ? "cancelled" : "failed";
                  }});
    Wait();
    return end;
  }
};

TEST_F(Purchasing, OnlyWhatIsPaidIsGrantedAndTheFirstBundleTwice) {
  EXPECT_EQ(Buy(ChapterShopID::gem099), "") << "the store is not open yet";
  // The endings are used up in order, after which the store takes the payment. The first paid
  // bundle is doubled to 160 and the second adds 80. The cancelled and the failed attempt must not
  // use up the doubling.
  Store().next = {PurchaseEnd::Cancelled, PurchaseEnd::Failed};
  for (const auto& [end, gems] : {std::pair("cancelled", 0), {"failed", 0}, {"paid", 160}, {"paid", 240}}) {
    EXPECT_EQ(Buy(ChapterShopID::gem099), end);
    EXPECT_EQ(Gems(), gems);
  }
  // The store does not carry this product, so no purchase begins, but a price can still be shown.
  Store().unknown = {"gem499"};
  EXPECT_EQ(Buy(ChapterShopID::gem499), "");
  EXPECT_EQ(ChapterInAppManager::GetPrice(ChapterShopID::gem499), "$4.99");
  EXPECT_EQ(otherShopsGrants, 0);
}

TEST_F(Purchasing, ADoubleTapBuysThePackOnce) {
  Wait();
  // No tick passes before the second tap, so it finds the first purchase still under way and
  // fails. The restart then shows that the pack is not granted again.
  ChapterInAppManager::PurchaseProduct(ChapterShopID::NewbiePack);
  EXPECT_EQ(Buy(ChapterShopID::NewbiePack), "failed");
  Restart();
  Wait();
  EXPECT_EQ(Gems(), 300);
  EXPECT_EQ(chapter::EquipmentManager::Instance()->equipmentData.weapons.size(), 2u);
}

TEST_F(Purchasing, AnInterruptedPurchaseReachesTheShopThatAskedOnce) {
  Wait();
  engine::Purchase paid;
  Store().ended.Add(this, [&](const engine::Purchase& purchase) { paid = purchase; });
  Purchases::Instance()->PurchaseProduct(otherShop, "gem099");
  Wait();
  // With the receipt that was already granted, only the completion is left to do and the count
  // stays at 1. A receipt the game has not seen is granted, which makes 2. The gems stay at 0,
  // since the chapter's shop did not ask.
  const auto deliverAfterRestart = [&](const std::string& receipt) {
    paid.receipt = receipt;
    engine::Transactions::Add(paid);
    Restart();
    Wait();
    EXPECT_TRUE(engine::Transactions::Unfinished().empty());
    return std::pair(otherShopsGrants, Gems());
  };
  EXPECT_EQ(deliverAfterRestart(paid.receipt), std::pair(1, 0)) << "killed before the completion";
  EXPECT_EQ(deliverAfterRestart("unknown"), std::pair(2, 0)) << "killed before the grant";
}

TEST_F(Purchasing, WhatIsPaidForAsThePlayerLogsOutWaitsForHimThoughTheNextOneBuysTheSame) {
  // An ASSERT inside a lambda leaves only the lambda, which is why each call is wrapped in
  // ASSERT_NO_FATAL_FAILURE.
  const auto logIn = [this](void (Login::*as)()) {
    if (Login::Get().IsOnline()) Login::Get().CreateForceLogout();
    ASSERT_TRUE(TickUntil([] { return !AccountInfomation::HaveLoginData(); }));
    (Login::Get().*as)();
    ASSERT_TRUE(TickUntil([] { return Login::Get().IsOnline(); }) && Settle());
    Wait();
  };
  const auto gold = [] { return DataManager::GetDataInt("gold"); };
  ASSERT_NO_FATAL_FAILURE(logIn(&Login::WithFacebook));
  // The long delay lets the payment end only after the first player has logged out.
  Store().seconds = 20;
  Purchases::Instance()->PurchaseProduct(accountShop, "starter");
  engine::Destroy(*Purchases::Instance()->object);  // as the restart after a log-out does
  ASSERT_NO_FATAL_FAILURE(logIn(&Login::AsGuest));
  // The guest's own purchase of the same product ends first. The other player's payment arrives
  // later and stays open, so the guest's gold must remain at 500 through restoring and a restart.
  Store().seconds = 0.5f;
  Purchases::Instance()->PurchaseProduct(accountShop, "starter");
  Wait();
  EXPECT_EQ(gold(), 500) << "his own";
  ASSERT_TRUE(TickUntil([] { return !engine::Transactions::Unfinished().empty(); }));
  Wait();
  EXPECT_EQ(gold(), 500);
  engine::Device::Get().system = "iOS 18";
  Purchases::Instance()->RestorePurchases();
  Wait();
  EXPECT_EQ(gold(), 500) << "restored";
  Restart();
  ASSERT_TRUE(GoOnline());
  Wait();
  EXPECT_EQ(gold(), 500);
  // Only now is the first player back, and his payment is granted and completed.
  ASSERT_NO_FATAL_FAILURE(logIn(&Login::WithFacebook));
  EXPECT_EQ(gold(), 500);
  EXPECT_TRUE(engine::Transactions::Unfinished().empty());
}

TEST_F(Purchasing, WhatIsBoughtBeforeTheFirstLoginIsForWhoeverLogsIn) {
  server.With([](standin::Accounts& all) {
    all.Make("guest " + engine::Device::Get().id).numbers["FTL"] =
        1;  // what he has played here will not count
  });
  GoOffline();
  Wait();
  // Nobody has logged in yet, so the payment has no owner. It waits and goes to the first account
  // that comes online.
  Purchases::Instance()->PurchaseProduct(accountShop, "starter");
  Wait();
  EXPECT_EQ(DataManager::GetDataInt("gold"), 0);
  ASSERT_TRUE(GoOnline());
  Wait();
  EXPECT_EQ(DataManager::GetDataInt("gold"), 500);
}

TEST_F(Purchasing, WhatIsPaidOnAFullDiskStaysOpenUntilItIsSaved) {
  const auto unfinished = [] { return engine::Transactions::Unfinished().size(); };
  Wait();
  {
    // Nothing can be saved inside this block. The gems show at once, but the transaction stays
    // open because a kill would lose them, and a second purchase is not even begun.
    const FullDisk full;
    const engine::LogCapture log;
    EXPECT_EQ(Buy(ChapterShopID::gem099), "paid");
    EXPECT_EQ(Buy(ChapterShopID::gem099), "") << "nobody pays for what can't be saved";
    EXPECT_EQ(std::pair(Gems(), unfinished()), std::pair(160, size_t{1}));
  }
  // With room on the disk again the save succeeds and the transaction is completed, without a
  // second grant.
  EXPECT_TRUE(TickUntil([&] { return unfinished() == 0; }));
  EXPECT_EQ(Gems(), 160);
}

TEST_F(Purchasing, TheGameGoesOnWhileTheDiskStillWritesWhatWasPaidFor) {
  const auto isOpen = [] { return !engine::Transactions::Unfinished().empty(); };
  Wait();
  ChapterInAppManager::PurchaseProduct(ChapterShopID::gem099);
  // The gems are there while the transaction is still open: the game does not stand still for the
  // disk, and completes the purchase only once the grant is written.
  EXPECT_TRUE(TickUntil([] { return Gems() == 160; }));
  EXPECT_TRUE(isOpen()) << "it has waited for the disk";
  EXPECT_TRUE(TickUntil([&] { return !isOpen(); }));
}

TEST_F(Purchasing, WhoeverPaysWhileHisPhoneFillsUpIsToldWhyNothingComes) {
  Wait();
  int told = 0;
  Login::Get().told.Add(this, [&](const LoginNews& news) { told += news.kind == LoginNews::Kind::NoRoom; });
  {
    const engine::LogCapture log;
    // Asked for while there is still room, so the purchase is accepted; the disk fills up before
    // the payment is dealt with.
    ChapterInAppManager::PurchaseProduct(ChapterShopID::gem099);
    const FullDisk full;
    // Gives the full disk something to write.
    engine::Prefs().Set("music", 1);
    Wait();
    EXPECT_EQ(std::pair(Gems(), told), std::pair(0, 1));
  }
  EXPECT_TRUE(TickUntil([] { return Gems() == 160; }));
}

TEST_F(Purchasing, RestoringGrantsNothingTwiceAndSwallowsNoNewPurchase) {
  engine::Device::Get().system = "iOS 18";
  Wait();
  Purchases::Instance()->PurchaseProduct(otherShop, "noAds");
  Wait();
  int restored = 0;
  Store().ended.Add(this, [&](const engine::Purchase& purchase) { restored += purchase.restored; });
  // The new purchase is still under way when restoring begins. The store then reports noAds again,
  // marked as restored, which must not raise the grants above 1, while the gems of the new
  // purchase must still come.
  ChapterInAppManager::PurchaseProduct(ChapterShopID::gem099);
  Purchases::Instance()->RestorePurchases();
  Wait();
  EXPECT_EQ(std::tuple(restored, otherShopsGrants, Gems()), std::tuple(1, 1, 160));
}

TEST_F(Purchasing, AStoreThatDidNotOpenIsTriedAgainWhenTheNetworkReturns) {
  auto& device = static_cast<engine::DesktopDevice&>(engine::Device::Get());
  device.SetReach(engine::Reach::None);
  Store().works = false;
  // Asked for while the store is closed. The answer stays open instead of failing, and the same
  // object holds the price at the end.
  const engine::Answer<std::string> price = Purchases::Instance()->GetPriceString("gem499");
  Wait();
  EXPECT_FALSE(Purchases::IsInitialized() || price.Came());

  Store().works = true;
  // The return of the network is what makes the game try the store again; nothing else asks it to.
  device.SetReach(engine::Reach::Local);
  Wait();
  EXPECT_EQ(Buy(ChapterShopID::gem099), "paid");
  EXPECT_EQ(*price, "$4.99");
}

TEST_F(Purchasing, WhatAnUnknownShopHasSoldStaysOpen) {
  Wait();
  // Buys past Purchases with a mark that belongs to no shop. Two shops sell gem099, so granting it
  // would be a guess, and the payment stays open instead.
  Store().Buy("gem099", "01234567-89ab-4cde-8f01-23456789abcd");
  Wait();
  EXPECT_EQ(std::tuple(Gems(), otherShopsGrants, engine::Transactions::Unfinished().size()),
            std::tuple(0, 0, size_t{1}));
}

TEST_F(Purchasing, TheStoreKeepsWhatNobodyHasTaken) {
  // The store is opened directly, before Purchases exists, so nobody takes the payment when it
  // ends. It is still there after the restart, and since it carries no shop's mark, the chapter's
  // shop grants it.
  Store().Open({{.id = "gem999"}});
  TickUntil([] { return Store().IsOpen(); });
  const engine::Answer<engine::Purchase> bought = Store().Buy("gem999");
  TickUntil([&] { return bought.Came(); });
  Restart();
  Wait();
  EXPECT_EQ(Gems(), 2400);
}

}  // namespace
}  // namespace game::shop
