// The shop, the energy dialog and the piggy bank, by touch.
#include "engine/file/preferences.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "game/app/hub.h"
#include "game/data/currency/currency_data.h"
#include "game/data/deeds.h"
#include "game/meta/shop/store/inapp_button.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/progress/energy/restore_energy.h"
#include "game/state/progress/stages/end_offers.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/shop/energy/energy_refill.h"
#include "game/state/shop/piggy/piggy_bank_manager.h"
#include "game/state/shop/purchases.h"
#include "game/ui/kit/widgets/currency_ui.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/engine/file/full_disk.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game::shop {
namespace {

using CurrencyDataSystem::Energy;
using CurrencyDataSystem::Gem;
using CurrencyDataSystem::Gold;
using engine::TimeSpan;

// Walks through the shop, the energy dialog, the first purchase reward and the piggy bank by
// touch, and compares the balances with worked sums. SetUp leaves the player online with an
// initialised store, and one test calls it again after Kill to stand for the next start of the
// game. A purchase usually runs from a Buy button over the desktop store's Purchase/Yes to a
// reward dialog, which DismissGoods must close before the next tap can reach the page. Other tests
// raise store events or move the clock directly, where touch alone cannot bring the case about.
struct StoreScreens : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};

  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    ASSERT_TRUE(ui.Until(&Purchases::IsInitialized));
  }
  // The entry picks a place within the tab and counts from 0, as entry 2 of the stones is
  // stonepack3. The half second after the tab appears lets the page come to rest before it is
  // tapped or pictured.
  void OpenShop(int tab, int entry = 0) {
    CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{tab, entry});
    ui.WaitFor("ResourcesTab");
    ui.Seconds(0.5f);
  }
  // Waits up to 10 seconds for the goods, then until Back is unlocked, since a Back pressed too
  // early would not close the dialog. A failed ASSERT in here leaves only this helper, and the
  // test itself goes on.
  void DismissGoods() {
    ASSERT_TRUE(ui.Until([] { return Driver::Find("dialogreward"); }, 10));
    ASSERT_TRUE(ui.Until([] { return !BackSystem::Instance()->isLock(); }));
    ui.Seconds(1.5f);
    ui.Back();
    ASSERT_TRUE(ui.Until([] { return !Driver::Find("dialogreward"); }));
  }
  // Watch can only play a video that is already loaded, so this comes before each tap on it.
  void AwaitAd() {
    ASSERT_TRUE(ui.Until([] { return services::AdsManager::Instance()->IsRewardVideoAvailable(); }));
    ui.Seconds(0.1f);
  }
};

TEST_F(StoreScreens, EachEntryShowsItsSection) {
  // Pairs the tab asked for with an object that must then be free to touch. Obstacle gives an
  // empty text if nothing is in the way, otherwise the check prints what it found.
  for (const auto& [tab, section] : {std::pair{2, "DailyStore/Slot0/Buy"},
                                     {0, "gem099/Buy"},
                                     {1, "GoldExchange/Free"},
                                     {6, "RareChest/Info"},
                                     {3, "NoAds/Buy"}}) {
    OpenShop(tab);
    EXPECT_EQ(Driver::Obstacle(section), "") << section;
    Driver::Picture("shop" + std::to_string(tab));
  }
  OpenShop(4);
  Driver::Picture("shop4");
  OpenShop(rewards::ShopChoice::kStones, 2);
  Driver::Picture("shop5");
  EXPECT_EQ(Driver::Obstacle("stonepack3/Buy"), "");
  // The stones have a page of their own, without the objects of the other pages.
  EXPECT_FALSE(Driver::Find("NoAds") || Driver::Find("gem099"));
  ui.Tap("ResourcesTab");
  ui.WaitFor("gem099/Buy");
  OpenShop(rewards::ShopChoice::kChests);
  ui.Tap("ResourcesTab");
  EXPECT_EQ(Driver::Obstacle("gem099/Buy"), "") << "the open page's own tab leads back to the gems";
  ui.Seconds(0.5f);
  ui.Back();
  EXPECT_TRUE(ui.Until([] { return !Driver::Find("ResourcesTab"); }));
}

TEST_F(StoreScreens, ABoughtBundleLosesItsBadgeAndEarnsTheFirstReward) {
  OpenShop(0);
  ui.Tap("gem499/Buy");
  ui.Tap("Purchase/Yes");
  DismissGoods();
  // The badge goes from the bundle that was bought and stays on the others, such as gem099.
  EXPECT_FALSE(Driver::Find("gem499/Double"));
  EXPECT_TRUE(Driver::Find("gem099/Double"));
  ui.Tap("PacksTab");
  ui.Tap("NoAds/Buy");
  ui.Tap("Purchase/Yes");
  EXPECT_TRUE(ui.Until([] { return !Driver::Find("NoAds"); }));

  CanvasPopup::instance()->Show("ShowDialogFirstIAPReward");
  ui.Seconds(0.4f);
  Driver::Picture("first_purchase");
  ui.Tap("DialogFirstIapReward/Claim");
  DismissGoods();
  // The sum of the gem bundle and the first purchase reward together; NoAds adds nothing to these
  // three.
  EXPECT_EQ(std::tuple(Gem(), Gold(), ships::InventoryRuntimeManager::GetAllItems().size()),
            std::tuple(1100, 15000, 1u));
  CanvasPopup::instance()->Show("ShowDialogFirstIAPReward");
  ui.WaitFor("DialogFirstIapReward/Close");
  // Once claimed, the dialog offers neither the reward nor the way to the shop.
  EXPECT_FALSE(Driver::Find("DialogFirstIapReward/Claim") || Driver::Find("GoToShop"));
}

TEST_F(StoreScreens, WhatTheStoreDeliversLateIsShownInTheNextMenuAndNotOverADialog) {
  CanvasPopup::instance()->Show("ShowDialogFirstIAPReward");
  ASSERT_TRUE(ui.WaitFor("DialogFirstIapReward/Close"));
  // Raised by hand, like a payment from an earlier run which the store reports when nobody has
  // asked for anything.
  engine::Store::Get().ended.Raise(
      {.product = "newbiepack", .end = engine::PurchaseEnd::Paid, .receipt = "of yesterday"});
  ui.Seconds(1);
  // The gems count at once, but the dialog that shows them waits: one popup is alive, the one
  // opened above. Opening the shop then brings the reward dialog.
  EXPECT_GT(Gem(), 0);
  EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 1);
  ui.Back();
  OpenShop(0);
  EXPECT_TRUE(ui.WaitFor("dialogRewardBigger"));
}

TEST_F(StoreScreens, AGameKilledAtThePaymentShowsTheGoodsOnceAfterItsStart) {
  CanvasPopup::instance()->Show("ShowPiggyBank");
  ui.Tap("piggybank/Buy");
  ui.Tap("Purchase/Yes");
  // The kill must fall after the gems are booked and before their dialog has been closed.
  ASSERT_TRUE(ui.Until([] { return Gem() > 0; }));
  Kill();
  SetUp();
  EXPECT_GT(Gem(), 0);
  OpenShop(0);
  ASSERT_TRUE(ui.WaitFor("dialogRewardBigger"));
  ui.Seconds(1);
  ui.Back();
  // Gives a second showing the time to appear, because the goods may be shown only once.
  ui.Seconds(3);
  EXPECT_FALSE(Driver::Find("dialogRewardBigger"));
}

TEST_F(StoreScreens, TheTutorialEndsWithTheRareKey) {
  server.Give("CR", 1);
  Tutorial& tutorial = VelmManager::Instance()->tutorial;
  tutorial.StartTutorialShop();
  // Goods that would otherwise be shown as soon as a menu opens. During the tutorial they have to
  // wait.
  rewards::Arrivals::Add({.counted = {{RewardItem::Gold, 5}}});
  CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{rewards::ShopChoice::kChests});
  ASSERT_TRUE(ui.Until([] { return Driver::Find("RareChest/Key"); }));
  // Long enough for the reward dialog to come up if nothing held it back.
  ui.Seconds(2);
  EXPECT_FALSE(Driver::Find("dialogRewardBigger")) << "it would lie between the key and its light";
  EXPECT_FALSE(Driver::Sees("PacksTab"));
  Driver::Picture("shop_tutorial");
  ui.Tap("RareChest/Key");
  EXPECT_FALSE(tutorial.isTutorial);
  EXPECT_TRUE(ui.Until([] { return !ships::InventoryRuntimeManager::GetAllItems().empty(); }));
}

TEST_F(StoreScreens, ThePlusButtonsLeadToTheirGoods) {
  using kit::CurrencyType;
  for (const auto& [currency, goods] : {std::pair{CurrencyType::Gold, "GoldExchange/Free"},
                                        {CurrencyType::Crystal, "gem099/Buy"},
                                        {CurrencyType::Energy, "ByGem/Buy"}}) {
    // Raises the event directly, so it does not matter which screen shows the plus button.
    kit::CurrencyUI::OnBuyMore().Raise(currency);
    ui.WaitFor(goods);
  }
}

TEST_F(StoreScreens, AFailedPaymentAndAFailedRestoreAreTold) {
  // Compares the words of each label without asking whether it is switched on.
  const auto isTold = [this](const std::string& text) {
    return ui.Until([&] {
      return std::ranges::count(engine::Objects().FindAll<engine::Label>(), text, &engine::Label::Words) > 0;
    });
  };
  OpenShop(1);
  // A plain buy button is put next to Restore and given gem099, so that both failures can be
  // tapped on one page.
  engine::Clone(*engine::TemplateRef("shop/buy_button"), {.parent = Driver::Find("Service")});
  InappButton& button = *Driver::Find("Service")->GetBelow<InappButton>();
  button.SetProduct(ShopID::gem099);
  // Sets the outcome of the next purchase beforehand, so no Purchase/Yes follows the tap.
  static_cast<engine::DesktopStore&>(engine::Store::Get()).next = {engine::PurchaseEnd::Failed};
  // The name is read from the clone itself, as it is not chosen here.
  ui.Tap("Service/" + button.object->name.Text());
  EXPECT_TRUE(isTold("Payment Failed!"));
  ui.Tap("Service/Restore");
  EXPECT_TRUE(isTold("We're sorry, your purchases couldn't be restored!"));
  EXPECT_EQ(Gem(), 0);
  ui.Back();
  // The desktop store's restore fails, so a success is raised by hand to see its text.
  Purchases::Instance()->restored.Raise(true);
  EXPECT_TRUE(isTold(engine::Texts::Of("shop-restored")));
}

TEST_F(StoreScreens, GoldComesFreeThenForAVideoThenForGemsAndAnewNextDay) {
  server.Give("crystal", 50);
  OpenShop(1);
  ui.Tap("GoldExchange/Free");
  DismissGoods();
  AwaitAd();
  ui.Tap("GoldExchange/Watch");
  DismissGoods();
  ui.Tap("GoldExchange/Buy");
  ui.Tap("Yes");
  DismissGoods();
  // The three portions of gold add up to 7500, and the last of them took all 50 gems.
  EXPECT_EQ(std::pair(Gold(), Gem()), std::pair(7500, 0));
  ui.Back();
  ui.PassTime(TimeSpan::Days(1));
  OpenShop(1);
  EXPECT_TRUE(Driver::Sees("GoldExchange/Free"));
}

TEST_F(StoreScreens, AFullPhoneSellsNothingAndGivesNoFreeGoldWhichHisOtherPhoneWouldGiveAgain) {
  server.Give("crystal", 99);
  // The 99 gems must be settled before the disk fills up, or their arrival would be part of the
  // fault.
  ASSERT_TRUE(Settle());
  const engine::LogCapture log;
  const FullDisk full;
  // The first write that fails brings up a note, which has to be closed before the shop can be
  // tapped.
  engine::Prefs().Set("music", 1);
  ui.Tap("Note/Ok");
  OpenShop(1);
  ui.Tap("GoldExchange/Free");
  // Nothing is given that cannot be written down: no free gold here, and below no energy, so the
  // 99 gems stay.
  EXPECT_EQ(Gold(), 0);
  CanvasPopup::instance()->Show("ShowDialogBuyEnergy");
  ui.Tap("ByGem/Buy");
  EXPECT_EQ(CurrencyDataSystem::Gem(), 99);
}

TEST_F(StoreScreens, EnergyIsSoldForGemsAndForAVideoWithAPause) {
  server.Give("crystal", 99);
  const int before = Energy();
  CanvasPopup::instance()->Show("ShowDialogBuyEnergy");
  ui.Tap("ByGem/Buy");
  DismissGoods();
  AwaitAd();
  Driver::Picture("energy");
  EXPECT_EQ(Driver::TextOf("Wallet/Gems/Amount"), "49");
  ui.Tap("ByVideo/Watch");
  DismissGoods();
  EXPECT_FALSE(Driver::Find("ByVideo/Watch"));
  EXPECT_TRUE(Driver::TextOf("ByVideo/Pause").ends_with("  <sprite=10>"));
  Driver::Picture("energy_pause");
  EXPECT_GT(EnergyRefill::SecondsToVideo(), 0);
  // Ten hours back, the time noted for the last video lies in the future. The pause must then
  // count as over instead of lasting ten hours longer.
  PassTime(TimeSpan::Hours(-10));
  EXPECT_LE(EnergyRefill::SecondsToVideo(), 0) << "noted on a clock further east";
  PassTime(TimeSpan::Hours(10));
  // A refill costs 50 gems and 49 are left, so this time a question comes up, and its Yes leads to
  // the gem packs.
  ui.Tap("ByGem/Buy");
  ui.Tap("Yes");
  ui.WaitFor("gem099/Buy");
  // The 120 energy come from one refill for gems and one video; the second tap on the refill added
  // nothing.
  EXPECT_EQ(std::pair(Energy() - before, Gem()), std::pair(120, 49));
}

TEST_F(StoreScreens, EnergyComesBackWhileAwayAndWhilePlaying) {
  progress::RestoreEnergy& restore = *progress::RestoreEnergy::Instance();
  // Energy held, minutes passed, energy afterwards. A point takes 5 minutes: 17 minutes give 3 and
  // 4 give none. 600 minutes would give 120, but filling stops at 100, while 130 is not cut down.
  // A clock set back takes nothing away.
  for (const auto& [had, minutes, has] :
       {std::tuple{50, 17, 53}, {50, 4, 50}, {10, 600, 100}, {130, 600, 130}, {50, -600, 50}}) {
    CurrencyDataSystem::SetEnergy(had);
    PassTime(TimeSpan::Minutes(minutes));
    restore.CatchUp();
    EXPECT_EQ(Energy(), has) << minutes;
  }
  CurrencyDataSystem::SetEnergy(50);
  PassTime(TimeSpan::Minutes(17));
  // The points due are added before the cost is taken: 50 + 3 - 10 = 43.
  CurrencyDataSystem::ChangeEnergy(-10);
  EXPECT_EQ(Energy(), 43) << "spent before a display has collected it";
  CurrencyDataSystem::SetEnergy(10);
  PassTime(TimeSpan::Minutes(150));
  // 150 minutes are worth 30 points, so 10 becomes 40 merely because the game runs.
  ui.Seconds(1.5f);
  EXPECT_EQ(Energy(), 40) << "no display has collected it";
  restore.Init();  // a second login
  CurrencyDataSystem::SetEnergy(99);
  // One second is left to the next point, so 99 reaches 100 in the time below, and at 100 the
  // counter must stop.
  restore.timeCount = 1;
  ui.Seconds(2.5f);
  EXPECT_EQ(std::pair(Energy(), restore.isTimeCounter), std::pair(100, false));
}

TEST_F(StoreScreens, ThePiggyBankFillsFromWinsAndIsBought) {
  // If a second Init listened to the stages again, each win would count twice.
  PiggyBankManager::Instance()->Init();  // a second login
  deeds::Raise(deeds::StageEnded{.won = false, .exp = 10});
  deeds::Raise(deeds::StageEnded{.won = true, .exp = 10});
  EXPECT_EQ(PiggyBankManager::currGem(), 250);
  // Far more than the bank can take. It stops at 500, as the marker and the gems paid out below
  // show.
  PiggyBankManager::Instance()->EarnExp(999);
  EXPECT_TRUE(progress::PiggyBankFill::OfAccount().IsFull());

  CanvasPopup::instance()->Show("ShowPiggyBank");
  ui.Seconds(1.6f);
  EXPECT_EQ(Driver::TextOf("Marker/Count"), "<sprite=1> 500");
  Driver::Picture("piggy");
  ui.Tap("piggybank/Buy");
  ui.Tap("Purchase/Yes");
  DismissGoods();
  // Buying pays out the 500 and moves on to the next bank, which begins with 600.
  EXPECT_EQ(std::tuple(Gem(), PiggyBankManager::pigIndex(), PiggyBankManager::currGem()),
            std::tuple(500, 1, 600));
}

}  // namespace
}  // namespace game::shop
