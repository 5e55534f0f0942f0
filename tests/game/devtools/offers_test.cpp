// Offer packs and the daily store by touch, in the whole game against the stand-in.
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/shop/offers/pack_buttons.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {

// Both drivers work the same game. Taps mostly go through ui, which keeps pace with the server;
// waits, drags and leaps in time go through alone.
struct OffersByTouch : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};
  Driver alone{*game};

  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline() && Settle());
    alone.Seconds(1.1f);
  }
  // This is the game's own list, so what a test changes in it takes effect at once.
  static shop::InappPackList& Packs() { return shop::InappPackReqManager::Instance()->inappPackData; }
  static void PassUpTo(int last) {
    for (int level = 1; level <= last; ++level)
      progress::LevelDataRuntime::SetPassLevelData(level, TrialModePlay::NORMAL);
  }
  void OpenShop(rewards::ShopChoice choice = {}) {
    CanvasPopup::instance()->Show("ShowDialogIAP", choice);
    alone.Seconds(1.5f);
  }
  // Closes the dialog that shows what was bought.
  void TakeGoods() {
    ASSERT_TRUE(Settle());
    alone.Seconds(3);
    ui.Back();
    alone.Seconds(0.6f);
  }
  // The rows of cards scroll sideways themselves, so the page is dragged instead.
  void Reach(const std::string& path) {
    // Each drag moves the page by 200 towards the side where the target lies, for 12 drags at
    // most. The target must already exist in the scene, if out of sight. Giving up is silent, and
    // the tap or check that follows fails instead.
    for (int drags = 0; drags < 12 && !ui.Sees(path); ++drags) {
      const float way = Driver::PlaceOf(*Driver::Find(path)).y < 600 ? 200 : -200;
      alone.Drag({360, 600}, {360, 600 + way});
    }
  }
};

TEST_F(OffersByTouch, TheDailyStoreGivesGemsThriceAndSellsASlotOnce) {
  // Brings the gold to exactly 8000 whatever the account had, so that the purchase in slot 3 must
  // leave zero.
  CurrencyDataSystem::ChangeGold(8000 - CurrencyDataSystem::Gold());
  const int gems = CurrencyDataSystem::Gem();
  OpenShop();
  Reach("DailyStore/Heading");
  Driver::Picture("daily_store");
  // The total gained after each tap. The first two give 20 each; the second 40 is a tap during the
  // rest, which must give nothing; the last comes after five minutes and gives 20 again.
  for (const int gained : {20, 40, 40, 60}) {
    if (gained == 60) alone.PassTime(TimeSpan::Seconds(300));
    // Only in the third round are the gems already at the expected sum, so only there must the
    // slot show its rest.
    const bool isResting = CurrencyDataSystem::Gem() == gems + gained;
    EXPECT_EQ(ui.Sees("Slot0/Rest"), isResting);
    ui.Tap("Slot0/Buy");
    if (isResting) {
      Driver::Picture("daily_store_resting");
    } else {
      ui.Until([&] { return CurrencyDataSystem::Gem() == gems + gained; }, 15);
      TakeGoods();
    }
    EXPECT_EQ(CurrencyDataSystem::Gem(), gems + gained);
  }
  // After the third gift the slot is used up, rather than resting again.
  EXPECT_TRUE(ui.Sees("Slot0/Done"));

  Reach("Slot3/Buy");
  ui.Tap("Slot3/Buy");
  ui.Tap("Yes");
  TakeGoods();
  EXPECT_EQ(CurrencyDataSystem::Gold(), 0);
  EXPECT_TRUE(ui.Sees("Slot3/Done"));
  Driver::Picture("daily_store_used");
}

TEST_F(OffersByTouch, ABoughtCardLeavesAndAStoneSaleLastsAnHour) {
  OpenShop({.tab = rewards::ShopChoice::kStones});
  Reach("stonepack1/Buy");
  Driver::Picture("stone_sale");
  const std::string cheap = ui.TextOf("stonepack1/Buy"), full = ui.TextOf("stonepack1/Was");
  EXPECT_NE(cheap, full);
  // When the hour is over, the price on the button must be the one that was shown as the former
  // price.
  alone.PassTime(TimeSpan::Hours(1));
  EXPECT_EQ(ui.TextOf("stonepack1/Buy"), full);

  Reach("StarterPacks/Next");
  Driver::Picture("packs");
  // The drag moves the row on without the arrows, which still count from the first card. So
  // Previous leads to newbiepack, and Next from there to starterpack1.
  const engine::Vec2 card = ui.PlaceOf(*ui.Find("newbiepack"));
  alone.Drag(card, card - engine::Vec2{400, 0});
  ui.Tap("StarterPacks/Previous");
  alone.Seconds(0.5f);
  EXPECT_TRUE(ui.Sees("newbiepack/Buy")) << "the arrows don't know of the drag";
  ui.Tap("StarterPacks/Next");
  ui.Tap("starterpack1/Buy");
  ui.Tap("Purchase/Yes");
  alone.Seconds(1);
  TakeGoods();
  // The bought card is gone from the row, and its neighbour has to come into view without a touch.
  EXPECT_FALSE(ui.Find("starterpack1"));
  EXPECT_TRUE(ui.Sees("newbiepack/Buy"));
}

TEST_F(OffersByTouch, TheMapSellsThePackOfABeatenBoss) {
  PassUpTo(7);
  const int gems = CurrencyDataSystem::Gem();
  game->Load("NEW_SelectLevel");
  alone.Seconds(4);
  // A campaign dialog may have opened over the map and would take the taps.
  if (ui.Find("DialogPlayCampaign")) ui.Back(), alone.Seconds(0.5f);
  Driver::Picture("map_boss_pack");
  ui.Tap("BossPack/Pack");
  ui.Tap("bosspack1/Buy");
  ui.Tap("Purchase/Yes");
  alone.Seconds(1);
  TakeGoods();
  EXPECT_EQ(CurrencyDataSystem::Gem(), gems + 200);
  // Both the button on the map and the dialog it opened must go with the purchase.
  EXPECT_FALSE(ui.Find("BossPack/Pack") || ui.Find("showpackinhome"));

  engine::Prefs().Set("FVBM", 1);
  ui.Tap("TabBar/Boss");
  alone.Seconds(1.5f);
  Driver::Picture("boss_mode_pack");
  // The boss tab still has a pack to offer, though the one on the map has been sold.
  EXPECT_TRUE(ui.Sees("BossPack/Pack"));
}

TEST_F(OffersByTouch, TheFrozenPackAppearsAtHomeLendsItsShipAndRunsOut) {
  PassUpTo(30);
  for (const char* seen : {"FPV", "FTL", "kfir"}) server.Give(seen, 1);
  // The detour through the map makes Home load anew, with the passed levels and the server's
  // values in place.
  game->Load("NEW_SelectLevel");
  alone.Seconds(0.2f);
  game->Load("Home");
  ASSERT_TRUE(alone.Until([] { return Driver::Find("FrozenPack"); }, 10));
  // Other dialogs may lie over Home at first. They are closed one by one, five at most, until the
  // pack can be seen.
  for (int dialogs = 0; dialogs < 5 && !ui.Sees("FrozenPack"); ++dialogs) ui.Back(), alone.Seconds(1);
  Driver::Picture("home_offers");
  EXPECT_TRUE(ui.Sees("FirstPurchase/Badge"));
  ui.Tap("FirstPurchase");
  ui.Tap("DialogFirstIapReward/Claim");
  TakeGoods();
  EXPECT_FALSE(ui.Find("FirstPurchase"));
  ui.Tap("FrozenPack");
  alone.Seconds(2);
  Driver::Picture("frozen_pack");
  EXPECT_FALSE(ui.Find("ShipPack/Gears"));
  GoOffline();
  // The account is changed while the game is offline, so the game can learn of it only by going
  // online again.
  server.AsPlayer([](standin::Context& c) { c.account.numbers["DRP2"] = 7, c.account.numbers["DRL2"] = 1; });
  ASSERT_TRUE(GoOnline());
  EXPECT_TRUE(ui.Find("ShipPack/Gears")) << "for the drone that another phone has built meanwhile";
  ui.Tap("ShipPack/Try");
  ASSERT_TRUE(alone.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }, 20));
  EXPECT_EQ(GameManager::Instance()->ShipUsingIndex(), ShipIndex(6));
  alone.Seconds(3);
  // Ends the trial flight by hand, without playing it out. The lent ship must then give way to the
  // player's own, index 0.
  GameManager::Instance()->TryNowEndCallback.Raise();
  ASSERT_TRUE(alone.Until([] { return Driver::Find("FrozenPack"); }, 20));
  EXPECT_EQ(GameManager::Instance()->ShipUsingIndex(), ShipIndex(0));

  alone.Seconds(1);
  // The prefix fits 2 days 23:50 to 23:59, so up to ten minutes of the three days may have passed.
  EXPECT_TRUE(ui.TextOf("FrozenPack/Note").starts_with("2D 23:5"));
  EXPECT_TRUE(ui.Sees("FrozenPack") && ui.Sees("BlackMarket") && ui.Sees("PiggyBank"));
  const float lowest = Driver::PlaceOf(*Driver::Find("BlackMarket")).y;

  alone.PassTime(TimeSpan::Hours(72));
  alone.Seconds(4);
  EXPECT_FALSE(ui.Find("FrozenPack"));
  // The button below must not stay shifted once the pack has left the screen.
  EXPECT_NEAR(Driver::PlaceOf(*Driver::Find("BlackMarket")).y, lowest, 2);
}

TEST_F(OffersByTouch, ARowCollapsesWithItsLastCardAndALockedPackIsNotSold) {
  using enum shop::ShopID;
  // With the three starter packs expired, newbiepack is alone in its row, which therefore has no
  // arrows.
  for (const shop::ShopID pack : {starterpack1, starterpack2, starterpack3}) Packs().onExpiredPack(pack);
  OpenShop({.tab = rewards::ShopChoice::kStones});
  Reach("bosspack1/Buy");
  ui.Tap("bosspack1/Buy");
  alone.Seconds(0.3f);
  // No level has been passed, so the boss pack is locked and the tap must not lead to the question
  // of purchase.
  EXPECT_FALSE(ui.Find("Purchase/Yes"));
  Driver::Picture("pack_locked");
  Reach("newbiepack/Buy");
  EXPECT_FALSE(ui.Find("StarterPacks/Next"));
  ui.Tap("newbiepack/Buy");
  ui.Tap("Purchase/Yes");
  alone.Seconds(1);
  TakeGoods();
  // The row stays in the scene after its last card is sold, so the check is for a height of zero
  // and not for its absence.
  EXPECT_EQ(Driver::Find("StarterPacks")->Get<engine::Frame>()->Height(), 0);
  Driver::Picture("row_collapsed");
}

TEST_F(OffersByTouch, TheBlackMarketStandsUntilADailySaleEndsAndThenRisesAgain) {
  PassUpTo(10);
  // The sale is put in before Home loads, as a configuration together with its record.
  Packs().inAppPackConfigs.push_back({shop::ShopID::dailysale1, {shop::EInappPackReq::loginday}, {}, {}});
  Packs().dictInappPackDynamicData[shop::ShopID::dailysale1] = {.iA = true, .iBA = true};
  game->Load("NEW_SelectLevel");
  alone.Seconds(0.2f);
  game->Load("Home");
  const auto height = [] {
    return Driver::Find("FrameBotRight")->Get<engine::Frame>()->AnchoredPosition().y;
  };
  // Waits for a change that must not come: while the sale runs, the frame has to stay at 203 for
  // four seconds.
  EXPECT_FALSE(alone.Until([&] { return height() != 203; }, 4));
  alone.PassTime(TimeSpan::Hours(25));
  // The end of the sale shows as a dip below 200, after which the frame must come back to exactly
  // 203.
  EXPECT_TRUE(alone.Until([&] { return height() < 200; }, 1.1f));
  alone.Seconds(0.6f);
  EXPECT_EQ(height(), 203);
}

TEST_F(OffersByTouch, ThePiggyBankKeepsItsPlaceWhenTheStoreDeliversTwoPacksAtOnce) {
  PassUpTo(10);
  game->Load("NEW_SelectLevel");
  alone.Seconds(0.2f);
  game->Load("Home");
  alone.Seconds(4);
  const float height = Driver::PlaceOf(*Driver::Find("PiggyBank")).y;
  // Without the question both purchases can be started in the same tick, and their deliveries fall
  // together.
  static_cast<engine::DesktopStore&>(engine::Store::Get()).asksPlayer = false;
  for (const shop::ShopID pack : {shop::ShopID::stonepack1, shop::ShopID::stonepack2})
    engine::Store::Get().Buy(engine::NameOf(pack));
  EXPECT_TRUE(alone.Until([&] { return Driver::PlaceOf(*Driver::Find("PiggyBank")).y < height; }));
  alone.Seconds(1);
  // An exact comparison: if the second delivery took a height in mid-movement for the resting
  // place, the bank would end up elsewhere.
  EXPECT_EQ(Driver::PlaceOf(*Driver::Find("PiggyBank")).y, height);
}

TEST_F(OffersByTouch, BuyingAShipClosesItsOffer) {
  CanvasPopup::instance()->Show("ShowDialogStarterPackInHome", shop::OfferChoice{shop::ShopID::starterpack1});
  ui.Tap("ShipPack/Buy");
  ui.Tap("Purchase/Yes");
  alone.Seconds(1);
  TakeGoods();
  EXPECT_FALSE(ui.Find("ShipPack"));
  EXPECT_FALSE(Packs().RecordOf(shop::ShopID::starterpack1).iA);
}

TEST_F(OffersByTouch, DailySalesSnapToACardSellAndCloseTheShopWithTheDay) {
  using enum shop::ShopID;
  for (const shop::ShopID sale : {dailysale1, dailysale2}) {
    Packs().inAppPackConfigs.push_back({sale, {shop::EInappPackReq::loginday}, {}, {}});
    Packs().dictInappPackDynamicData[sale] = {.iA = true, .iBA = true};
  }
  OpenShop({.tab = rewards::ShopChoice::kStones});
  Reach("dailysale1/Buy");
  const engine::Vec2 card = Driver::PlaceOf(*Driver::Find("dailysale1"));
  // The drag need not match the width of a card: the row snaps, so the second card must come to
  // rest where the first one was.
  alone.Drag({620, card.y}, {100, card.y});
  alone.Seconds(0.5f);
  EXPECT_NEAR(Driver::PlaceOf(*Driver::Find("dailysale2")).x, card.x, 1);
  Driver::Picture("daily_sales");
  ui.Tap("dailysale2/Buy");
  alone.Seconds(0.5f);
  // The payment fails while the question is still open. The sale must survive that, so that the
  // next attempt can buy it.
  static_cast<engine::DesktopStore&>(engine::Store::Get()).Decide(engine::PurchaseEnd::Failed);
  alone.Seconds(1);
  EXPECT_TRUE(Packs().RecordOf(dailysale2).iA) << "its payment has failed";
  ui.Tap("dailysale2/Buy");
  ui.Tap("Purchase/Yes");
  alone.Seconds(1);
  TakeGoods();
  EXPECT_FALSE(Packs().RecordOf(dailysale2).iA);

  // The sold card keeps its place in the row until the day is over; then the whole row goes.
  EXPECT_TRUE(ui.Sees("dailysale2/Buy"));
  alone.PassTime(TimeSpan::Hours(25));
  alone.Seconds(1);
  EXPECT_FALSE(ui.Find("DailySales"));
}

TEST_F(OffersByTouch, AHomeCardClosesTheDialogThatHoldsIt) {
  for (const char* look : {"offers/home_card#starter", "offers/home_card#daily_sale"}) {
    SCOPED_TRACE(look);
    CanvasPopup::instance()->Show("ShowDialogZarnPackInHome", shop::OfferChoice{shop::ShopID::bosspack1});
    alone.Seconds(0.5f);
    engine::SceneObject& replaced = *Driver::Find("bosspack1");
    // The dialog's own card is hidden and the other look put under the same parent, so that a card
    // made for Home has to find and close the dialog around it.
    replaced.SetActive(false);
    engine::SceneObject& card = engine::Clone(*engine::TemplateRef(look), {.parent = replaced.Parent()});
    card.SetActive(true);
    auto& button = *card.Get<shop::BaseInappPackButton>();
    button.SetInfoShop(true);
    const shop::ShopID pack = button.shopReal;
    alone.Seconds(0.5f);
    Driver::Picture("home_card_" + engine::NameOf(pack));
    ui.Tap("showpackinhome/Buy");
    ui.Tap("Purchase/Yes");
    alone.Seconds(1);
    // Checked before TakeGoods, whose step back could close the dialog by itself and hide a
    // failure.
    EXPECT_FALSE(ui.Find("showpackinhome"));
    TakeGoods();
  }
}

}  // namespace
}  // namespace game
