// The ways to a new ship: offered or given after a battle, bought with money, tried out.
#include "game/app/game_manager.h"
#include "game/data/currency/booster_data.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/shop/ship_products.h"
#include "game/ui/popups/canvas_popup.h"
#include "tests/game/meta/ships/hangar.h"

namespace game::ships {
namespace {

// Shows the popups at a battle's end directly through CanvasPopup, with a ShipChoice that carries
// a ship and a callback, then drives them by touch. The first test counts the callback's runs to
// tell when the dialog has really closed. The second follows an offer from its stage condition
// into the hangar and checks the purchase in the game and on the server.
TEST_F(Hangar, AWonShipsDialogCannotBeClosedWhileItFliesIn) {
  int wentOn = 0;
  CanvasPopup::instance()->Show("ShowUnlockedNewShipEndGame",
                                ShipChoice{ShipIndex(2), {&*game, [&] { ++wentOn; }}});
  ASSERT_TRUE(ui.Until([] { return Driver::Find("unlockedNewShipEndGame"); }, 0.5f));
  ui.Back();
  ui.Seconds(1.4f);
  ui.Picture("hangar_gift");
  EXPECT_EQ(wentOn, 0);
  ui.Tap("Context/Close");
  ui.Seconds(0.5f);
  EXPECT_EQ(wentOn, 1);
}

TEST_F(Hangar, AnOfferedShipIsFetchedInTheHangarAndBoughtWithMoney) {
  PassStages(31);
  // With 31 stages passed, the offer depends on LevelPlay: 21 gives none, while 31, the last stage
  // passed, gives ship index 4.
  GameManager::Instance()->LevelPlay = 21;
  EXPECT_FALSE(UpgradeSceneManager::IsNewShipAvailable().available) << "a replay";
  GameManager::Instance()->LevelPlay = 31;
  const auto [ship, available] = UpgradeSceneManager::IsNewShipAvailable();
  ASSERT_TRUE(available && ship == ShipIndex(4));

  // The callback fails the test if it runs, because GetNow has to lead into the hangar instead.
  CanvasPopup::instance()->Show("ShowNewShipEndGamePopUp", ShipChoice{ship, {&*game, [] { ADD_FAILURE(); }}});
  ui.Seconds(1);
  ui.Picture("hangar_offer");
  ui.Tap("GetNow");
  ASSERT_TRUE(ui.WaitFor("BuyShip"));
  EXPECT_EQ(Scene().CurrentShip(), ship);
  ui.Tap("BuyShip");
  ui.Tap("Yes");
  ASSERT_TRUE(ui.WaitFor("UpgradeShip"));
  EXPECT_EQ(GameManager::ShipUsing(), ship.Number());
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("shse"), ship.Number().value) << "also after a restart";
  EXPECT_EQ(BoosterDataSystem::GetShipTicket(ship.Number()), 0);
  EXPECT_FALSE(UpgradeSceneManager::IsNewShipAvailable().available);
  ui.Tap("Durability");
  ui.Seconds(1);
  ui.Picture("hangar_durability");
}

}  // namespace
}  // namespace game::ships
