// Buying and opening chests.
#include "engine/platform/ads.h"
#include "game/data/currency/currency_data.h"
#include "game/services/ads/ads_manager.h"
#include "game/state/rewards/arrivals.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/ui/kit/top_bar/tips.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/meta/ships/hangar.h"
#include "tests/game/toasts.h"

namespace game::ships {
namespace {

struct ChestShopTest : Hangar {
  void OpenShop() {
    // The chests are usable only once their event is online, so the shop is not opened earlier.
    ASSERT_TRUE(ui.Until([] { return ChestManager::Get().EventOnline(); }));
    CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{rewards::ShopChoice::kChests});
    ui.WaitFor("RareChest/Info");
  }
  void SkipShow() {
    ui.Tap("Skip");
    ui.Tap("Continue");
  }
  static size_t Items() { return InventoryRuntimeManager::GetAllItems().size(); }
};

TEST_F(ChestShopTest, ARareChestTakesTheKeyFirstThenGemsAndPlaysToItsEnd) {
  server.Give("CR", 1);
  server.Give("crystal", 100);
  OpenShop();
  ui.Seconds(1.2f);
  ui.Picture("chests_shop");
  // There is no key for this chest, so the tap must buy nothing. The two items counted at the end
  // are both from the rare chest.
  ui.Tap("MythChest/Key");
  ui.Tap("RareChest/Key");
  // Skip is not touched here, so the opening has to reach Continue by itself within 8 seconds.
  ASSERT_TRUE(ui.WaitFor("Continue", 8));
  ui.Picture("chests_rare");
  const ItemSO& won = *InventoryRuntimeManager::GetAllItems().at(0)->so;
  ui.TapAt(ui.PlaceOf(*ui.Find("Prizes/Place0")));
  ASSERT_TRUE(ui.WaitFor("itemDetailPopup/Title"));
  EXPECT_EQ(ui.TextOf("itemDetailPopup/Title"), won.itemNameStr);
  ui.Back();
  ui.Tap("Continue");
  ui.Tap("RareChest/Gems");
  SkipShow();
  // A rare chest costs 80 gems: 100 leave 20, too few for another. After the new login there are
  // still two items and 20 gems.
  ui.Tap("RareChest/Gems");  // 20 are left
  EXPECT_TRUE(ui.TextOf("MythChest/About").starts_with("Get"));

  LogInAgain();
  EXPECT_EQ(Items(), 2u);
  EXPECT_EQ(server.Number("CR"), 0);
  EXPECT_EQ(server.Number("crystal"), 20);
  EXPECT_GE(server.Number("gold"), 200);
}

TEST_F(ChestShopTest, TheHiddenMythicalGemButtonSellsOneChest) {
  server.Give("crystal", 300);
  OpenShop();
  // The button is hidden and cannot be reached by a touch, so its click is raised directly.
  kit::View(ui.Find("MythChest")).Get<engine::Button>("Gems").onClick.Raise();
  ASSERT_TRUE(ui.Until([] { return Items() == 1; }));
  EXPECT_LT(CurrencyDataSystem::Gem(), 300);
}

TEST_F(ChestShopTest, TenChestsShowTheirItemsInOrderAndCostOnce) {
  // 1800 are for the ten chests and 300 for the single one after them. The balance must end at
  // exactly 0 although the exchange is doubled by twice.
  server.Give("crystal", 1800 + 300);
  OpenShop();
  server.Behave({.twice = 1});
  ui.Seconds(0.5f);  // the page has faded in
  ui.ScrollTo("Ten/OpenTen");
  ui.Tap("Ten/OpenTen");
  ui.Tap("Yes");
  for (int chest = 0; chest < 10; ++chest) {
    ASSERT_TRUE(ui.WaitFor("Skip"));
    EXPECT_EQ(ui.TextOf("Prizes/Count"), std::to_string(chest + 1) + "/10");
    // Each item leaves the arrivals only when its chest has been shown: 10 wait during the first
    // chest and 1 during the last.
    EXPECT_EQ(std::ssize(rewards::Arrivals::All().items), 10 - chest)
        << "if the game is killed, these are shown later";
    ui.Tap("Skip");
    // The items are compared by position, so the chests must be shown in the order in which the
    // inventory received them.
    const ItemName name = InventoryRuntimeManager::GetAllItems().at(chest)->data.name;
    EXPECT_TRUE(ui.Find("Rewards/" + std::string(engine::NameOf(name))));
    ui.Tap("Continue");
  }
  ui.Seconds(0.5f);
  EXPECT_TRUE(rewards::Arrivals::TakeAll().counted.empty()) << "all has been shown";
  ui.ScrollTo("SetChest/OpenOne");
  ui.Tap("SetChest/OpenOne");
  SkipShow();
  EXPECT_TRUE(ui.TextOf("MythChest/About").starts_with("Open"));
  EXPECT_TRUE(ui.TextOf("Guarantee").starts_with("Get"));
  // Read on the client before the new login, so that it can be compared with the server's own
  // number afterwards.
  const int cores = CurrencyDataSystem::ChaosCore();

  LogInAgain();
  EXPECT_EQ(Items(), 11u);
  EXPECT_EQ(server.Number("crystal"), 0);
  EXPECT_EQ(server.Number("co"), cores);
}

TEST_F(ChestShopTest, AChestThatIsClosedBeforeItOpensStillShowsWhatItHeld) {
  server.Give("CR", 1);
  OpenShop();
  ui.Seconds(1.2f);
  ui.Tap("RareChest/Key");
  ASSERT_TRUE(ui.WaitFor("Skip"));
  // Leaves while the chest is still closed. Its item is already in the inventory and has to appear
  // in the plain reward dialog instead.
  ui.Back();
  ASSERT_TRUE(ui.WaitFor("dialogRewardBigger/Panel/Close"));
  EXPECT_TRUE(ui.Find("Grid/Content/" +
                      std::string(engine::NameOf(InventoryRuntimeManager::GetAllItems().at(0)->data.name))));
}

TEST_F(ChestShopTest, ALostReplyCostsNothingAndLeavesTheShopUsable) {
  server.Give("CM", 2);
  OpenShop();
  server.Behave({.drop = 1});
  const NetworkTrouble expected;
  ui.Tap("MythChest/Key");
  ASSERT_TRUE(ui.WaitFor("MythChest/Key", 40));
  // Of the two keys one is held back while the outcome is unknown. The new login settles it: both
  // are back, and opening a chest then leaves 1 on the server.
  EXPECT_EQ(ChestManager::ChestMythCount(), 1) << "the key is on hold";

  LogInAgain();
  ASSERT_TRUE(ui.Until([] { return ChestManager::ChestMythCount() == 2; }));
  EXPECT_TRUE(ui.Until([] { return ToastSays(engine::Texts::Of("notice-not-done")); }));
  ui.Tap("MythChest/Key");
  SkipShow();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("CM"), 1);
}

TEST_F(ChestShopTest, AReplyAfterTheTimeOutIsStillPaidOnce) {
  server.Give("CM", 2);
  OpenShop();
  // The answer takes 12 seconds, longer than the shop waits, and comes doubled. One item and one
  // key spent are the proof that it was counted once.
  server.Behave({.seconds = 12, .twice = 1});
  const NetworkTrouble expected;
  ui.Tap("MythChest/Key");
  ASSERT_TRUE(ui.Until([] { return Items() == 1; }, 40));
  EXPECT_TRUE(ui.WaitFor("dialogRewardBigger/Close")) << "the shop shows what has come at last";
  LogInAgain();
  EXPECT_EQ(server.Number("CM"), 1);
  EXPECT_GE(server.Number("gold"), 400);
}

TEST_F(ChestShopTest, WhatComesLateWaitsUntilNothingLiesOverTheShop) {
  server.Give("CR", 1);
  server.Give("crystal", 1000);
  OpenShop();
  const struct {
    std::string buy, over, shown;
  } cases[] = {{"RareChest/Key", "RareChest/Info", "chestOpen"},
               {"Slot1/Buy", "Slot1/Goods", "dialogRewardBigger"}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.buy);
    server.Behave({.seconds = 6});
    ui.ScrollTo(c.buy);
    ui.Tap(c.buy);
    if (c.buy == "Slot1/Buy") ui.Tap("Yes");
    // The reply needs 6 seconds but the waiting overlay goes earlier. In that gap another window
    // is opened over the shop.
    ui.WaitFor(c.over, 5);  // the overlay has gone
    ui.Tap(c.over);
    ASSERT_TRUE(Settle());
    ui.Seconds(1);
    // The reply is in by now, yet nothing may open on top of the other window. Going back frees
    // the shop, and only then does the reward appear.
    EXPECT_FALSE(Driver::Find(c.shown));
    ui.Back();
    EXPECT_TRUE(ui.WaitFor(c.shown));
    ui.Seconds(8);  // the chest is open
    ui.Back();
    ui.Seconds(1);
  }
}

TEST_F(ChestShopTest, AChestWhoseReplyIsLostStillShowsAllThatItHeld) {
  server.Give("CM", 1);
  OpenShop();
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "a&"}; });
  const NetworkTrouble expected;
  ui.Tap("MythChest/Key");
  ASSERT_TRUE(ui.WaitFor("dialogRewardBigger/Close", 40));
  EXPECT_GT(server.Number("co"), 0);
  EXPECT_EQ(ui.TextOf("ChaosCore/Amount"), engine::Format("x{0}", server.Number("co")));
}

TEST_F(ChestShopTest, AVideoOpensARareChestOnceADay) {
  const auto topBarTells = [] {
    // The notices take turns, so one call proves little. Fifty without a chest among them count as
    // none.
    for (int notice = 0; notice < 50; ++notice) {
      if (kit::TopBarTipManager::GetNoticeString().go == kit::TipGoType::Chest) return true;
    }
    return false;
  };
  OpenShop();
  EXPECT_TRUE(topBarTells());
  ASSERT_TRUE(ui.Until([] { return services::AdsManager::Instance()->IsRewardVideoAvailable(); }, 20));
  ui.Tap("RareChest/Video");
  ASSERT_TRUE(ui.WaitFor("Skip", 40));
  SkipShow();
  ui.WaitFor("RareChest/FreeIn");
  // The wait has just begun, so a full day already reads as 23h 59m. The mythical chest below has
  // a longer one.
  EXPECT_EQ(ui.TextOf("RareChest/FreeIn"), "Free in: 23h 59m");
  EXPECT_FALSE(topBarTells()) << "only one chest is free";
  ui.PassTime(engine::TimeSpan::Days(1));
  EXPECT_TRUE(ui.WaitFor("RareChest/Video"));

  ASSERT_TRUE(ui.Until([] { return services::AdsManager::Instance()->IsRewardVideoAvailable(); }, 20));
  ui.Tap("MythChest/Video");
  ASSERT_TRUE(ui.WaitFor("Skip", 40));
  SkipShow();
  ui.WaitFor("MythChest/FreeIn");
  EXPECT_EQ(ui.TextOf("MythChest/FreeIn"), "Free in: 2 day(s)");
}

TEST_F(ChestShopTest, NoVideoIsWatchedForNothingWhileAnotherChestIsStillToCome) {
  server.Give("CR", 1);
  OpenShop();
  ASSERT_TRUE(ui.Until([] { return services::AdsManager::Instance()->IsRewardVideoAvailable(); }, 20));
  // Delays only the code "a&", by 9 seconds, so the key's chest is still on its way when the video
  // is tapped.
  server.Guide([](const std::string& code) { return standin::Passage{.seconds = code == "a&" ? 9.f : 0.f}; });
  const NetworkTrouble expected;
  ui.Tap("RareChest/Key");
  ui.Seconds(2.5f);  // the shop is no longer covered
  ui.Tap("RareChest/Video");
  // No video may start while the first chest is open business; the waiting state shows that the
  // tap was taken all the same.
  EXPECT_EQ(dynamic_cast<engine::DesktopAds&>(engine::Ads::Get()).showing, "");
  EXPECT_TRUE(ServerProcessUI::Instance()->waitingUIState) << "the touch was heard";

  ui.Back();
  OpenShop();
  ui.Tap("RareChest/Video");
  // Two items mean that the video's chest was paid and the late one from the key was not lost.
  EXPECT_TRUE(ui.Until([] { return Items() == 2; }, 20)) << "the shop has forgotten the first one";
}

}  // namespace
}  // namespace game::ships
