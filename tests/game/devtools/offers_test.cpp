// Offer packs and the daily store by touch, in the whole game against the stand-in.
#include "engine/collision/collisions.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/data/currency/currency_data.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/shop/offers/offer_packs.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/driver.h"
#include "tests/game/online.h"

namespace game {
namespace {

struct OffersByTouch : OnlineTest {
  Driver ui{*game, Driver::Pace::WithServer};
  Driver alone{*game};

  void SetUp() override {
    game->Add<engine::Screen>(engine::ScreenOptions{});
    game->Add<engine::Collisions>();
    game->Add<engine::Touches>();
    PrepareApp(*game);
    game->Load("Empty");
    ASSERT_TRUE(GoOnline() && Settle());
    alone.Seconds(1.1f);
  }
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
    for (int drags = 0; drags < 12 && !ui.Sees(path); ++drags) {
      const float way = Driver::PlaceOf(*Driver::Find(path)).y < 600 ? 200 : -200;
      alone.Drag({360, 600}, {360, 600 + way});
    }
  }
};

TEST_F(OffersByTouch, TheMapSellsThePackOfABeatenBoss) {
  PassUpTo(7);
  const int gems = CurrencyDataSystem::Gem();
  game->Load("NEW_SelectLevel");
  alone.Seconds(4);
  if (ui.Find("DialogPlayCampaign")) ui.Back(), alone.Seconds(0.5f);
  Driver::Picture("map_boss_pack");
  ui.Tap("BossPack/Pack");
  ui.Tap("bosspack1/Buy");
  ui.Tap("Purchase/Yes");
  alone.Seconds(1);
  TakeGoods();
  EXPECT_EQ(CurrencyDataSystem::Gem(), gems + 200);
  EXPECT_FALSE(ui.Find("BossPack/Pack") || ui.Find("showpackinhome"));

  engine::Prefs().Set("FVBM", 1);
  ui.Tap("TabBar/Boss");
  alone.Seconds(1.5f);
  Driver::Picture("boss_mode_pack");
  EXPECT_TRUE(ui.Sees("BossPack/Pack"));
}

TEST_F(OffersByTouch, TheFrozenPackAppearsAtHomeLendsItsShipAndRunsOut) {
  PassUpTo(30);
  for (const char* seen : {"FPV", "FTL"}) server.Give(seen, 1);
  game->Load("NEW_SelectLevel");
  alone.Seconds(0.2f);
  game->Load("Home");
  ASSERT_TRUE(alone.Until([] { return Driver::Find("FrozenPack"); }, 10));
  for (int dialogs = 0; dialogs < 5 && !ui.Sees("FrozenPack"); ++dialogs) ui.Back(), alone.Seconds(1);
  Driver::Picture("home_offers");
  ui.Tap("FirstPurchase");
  alone.Seconds(0.5f);
  EXPECT_TRUE(ui.Find("DialogFirstIapReward"));
  ui.Back();
  ui.Tap("FrozenPack");
  alone.Seconds(2);
  Driver::Picture("frozen_pack");
  ui.Tap("ShipPack/Try");
  ASSERT_TRUE(alone.Until([] { return KtSceneSystem::IsScene(SceneName::NEW_Gameplay); }, 20));
  EXPECT_EQ(GameManager::Instance()->ShipUsingIndex(), ShipIndex(6));
  alone.Seconds(3);
  GameManager::Instance()->TryNowEndCallback.Raise();
  ASSERT_TRUE(alone.Until([] { return Driver::Find("FrozenPack"); }, 20));
  EXPECT_EQ(GameManager::Instance()->ShipUsingIndex(), ShipIndex(0));

  alone.PassTime(TimeSpan::Hours(72));
  alone.Seconds(1.1f);
  EXPECT_FALSE(ui.Find("FrozenPack"));
}

}  // namespace
}  // namespace game
