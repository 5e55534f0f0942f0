// Choosing, unlocking, upgrading and trying ships.
#include "game/app/game_manager.h"
#include "game/data/account/event_configs.h"
#include "game/data/currency/booster_data.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/scene/kt_upgrade_scene.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/ship_upgrade.h"
#include "tests/game/meta/ships/hangar.h"

namespace game::ships {
namespace {

using ShipDataManager::GetShipLv;

// Drives the hangar by touch and compares what the screen shows with the game's own data and,
// after Settle or LogInAgain, with the server's numbers. The usual order is to give money and
// stones, open the hangar with Enter, tap, and let time pass before reading. Ship indexes and the
// server's SL keys count from 0, while ShipNumber and the widget names count from 1: index 1 is
// SL1 and Ship2.
TEST_F(Hangar, FillsAWindowThatGrows) {
  Enter();
  const engine::ScrollView& page = *ui.Find("Safe/Page")->Get<engine::ScrollView>();
  engine::Screen::Get().Resize(720, 1640);
  ui.Seconds(0.1f);
  EXPECT_NEAR(page.content->Height(), page.Get<engine::Frame>()->Height(), 1);
}

TEST_F(Hangar, ArrowsIconsAndSwipesTurnTheCarousel) {
  Enter();
  const auto expectShown = [&](int index) {
    // The wait lets the carousel come to rest before the place is measured; x = 360 is the middle
    // of a window 720 wide.
    ui.Seconds(0.6f);
    EXPECT_EQ(ui.TextOf("ShipName"), ShipDataManager::GetShipNameTxt(ShipIndex(index)));
    EXPECT_NEAR(ui.PlaceOf(*ui.Find("Slide" + std::to_string(index + 1))).x, 360, 1);
  };
  ui.Picture("hangar_first");
  // The carousel is a ring: one step back from index 0 shows index 7, and one step forward from
  // there shows 0 again.
  ui.Tap("PreviousShip");
  expectShown(7);
  ui.Picture("hangar_locked");
  ui.Tap("NextShip");
  expectShown(0);
  ui.Tap("Icons/Ship4");
  expectShown(3);
  // A drag of 90 to the left is too short and the page falls back to index 3; the one of 110 below
  // turns it to index 4.
  ui.Drag({400, 940}, {310, 940});
  expectShown(3);
  ui.Drag({400, 940}, {290, 940});
  expectShown(4);

  ui.Tap("InventoryTab");
  ui.Tap("Light/Beam");
  EXPECT_EQ(UpgradeUIController::TabCurrent(), Tab::Spaceship);
}

TEST_F(Hangar, OpensAfterSixSecondsIfTheEquipmentNeverComes) {
  // With drop at 1 no reply arrives, and the cleared flag says that the items are still to be
  // fetched. Enter waits up to 10 seconds for the scene to take over the ship, which leaves room
  // for the six.
  server.Behave({.drop = 1});
  EquipmentWSExtension::IsFetchedItems() = false;
  Enter(Tab::Spaceship, ShipIndex(2));
  EXPECT_TRUE(ui.WaitFor("UnlockShip"));
  EXPECT_EQ(Scene().CurrentShip(), ShipIndex(2));
}

TEST_F(Hangar, ShowsLevelsThatComeLateOrFromElsewhere) {
  const NetworkTrouble troubles;
  server.Give("gold", 50000), server.Give("Stone1", 50);
  Enter();
  // Only messages with the code "u" go unanswered, so the upgrade stays open for 10 seconds. Once
  // the guide is cleared, the new level has to appear within 15 seconds without another tap.
  server.Guide([](const std::string& code) { return standin::Passage{.isAnswered = code != "u"}; });
  ui.Tap("UpgradeShip");
  ui.Seconds(10);
  server.Guide({});
  EXPECT_TRUE(ui.Until([&] { return ui.TextOf("ShipLevel") == "Lv.2/50"; }, 15));

  GoOffline();
  // Changes the level in the account while the game is offline, so the game can learn of it only
  // from the next login, with the hangar already open.
  server.AsPlayer([](standin::Context& c) { c.account.numbers["SL0"] = 9; });
  ASSERT_TRUE(GoOnline());
  ui.Seconds(0.1f);
  EXPECT_EQ(ui.TextOf("ShipLevel"), "Lv.9/50");
}

TEST_F(Hangar, BuyNowNeedsTheServerButNoStageAndPaysOnce) {
  server.Give("gold", 45000);
  CurrencyDataSystem::ChangeStone(2, 25);
  Enter(Tab::Spaceship, ShipIndex(1));
  engine::Clone(*engine::TemplateRef("gallery/parts/hangar_controls#Ship"),
                {.parent = ui.Find("Pages/Ship")});
  GoOffline();
  // Level -1 means that the ship is not owned, so the offline tap must have bought nothing. Online
  // the same tap succeeds although SetUp passed only stage 3.
  ui.Tap("BuyNow");
  EXPECT_EQ(GetShipLv(ShipIndex(1)), -1);
  LogInAgain();
  ui.Tap("BuyNow");
  ui.Tap("BuyNow");
  EXPECT_EQ(ui.TextOf("ShipLevel"), "Lv.1/50");
  // One purchase takes 20,000 of the 45,000. The rest would have paid for a second one, so a
  // double charge would show here as 5,000.
  EXPECT_EQ(CurrencyDataSystem::Gold(), 25000);
}

TEST_F(Hangar, AShipIsUnlockedOnceForItsPriceAfterItsStage) {
  const ShipIndex second(1);
  server.Give("gold", 45000);
  CurrencyDataSystem::ChangeStone(2, 25);
  Enter(Tab::Spaceship, second);
  ui.Tap("UnlockShip");
  EXPECT_EQ(GetShipLv(second), -1) << "stage 5 is not passed";

  PassStages(5);
  const int tickets = BoosterDataSystem::GetShipTicket(second.Number());
  // The place is taken before the tap, while the button can still be found. The two blind taps
  // then land on whatever follows it; if one counted as an upgrade, SL1 would be above 1 below.
  const engine::Vec2 place = Driver::PlaceOf(*ui.Find("UnlockShip"));
  ui.Tap("UnlockShip");
  for (int again = 0; again < 2; ++again) ui.Seconds(0.15f), ui.TapAt(place);  // where "Upgrade" appears
  ui.Seconds(0.3f);
  ui.Picture("hangar_unlocked");
  EXPECT_FALSE(ShipUpgrades::UnlockShip(second));
  LogInAgain();
  EXPECT_EQ(server.Number("SL1"), 1);
  EXPECT_EQ(server.Number("gold"), 25000);
  EXPECT_EQ(CurrencyDataSystem::GetStone(2), 15);
  EXPECT_EQ(BoosterDataSystem::GetShipTicket(second.Number()), tickets + 3);
  EXPECT_EQ(ui.TextOf("Ship2/Level"), "Lv.1/50");
}

TEST_F(Hangar, AShipThatIsBeingBoughtForMoneyCostsNoGems) {
  const ShipIndex fourth(3);
  server.Give("crystal", 600);
  CurrencyDataSystem::ChangeStone(4, 30);
  PassStages(21);
  Enter(Tab::Spaceship, fourth);
  auto& store = static_cast<engine::DesktopStore&>(engine::Store::Get());
  // The store pays without asking but takes 2 seconds, so the unlock for gems is tapped while the
  // purchase is still running.
  store.asksPlayer = false;
  store.seconds = 2;
  ui.Tap("BuyShip");
  ui.Tap("Actions/UnlockShip");
  EXPECT_TRUE(ui.Until([&] { return GetShipLv(fourth) == 1; }, 6));
  EXPECT_EQ(CurrencyDataSystem::Gem(), 600);
}

TEST_F(Hangar, EachLevelIsPaidOnceOnABadLineAndOffline) {
  server.Give("gold", 50000);
  Enter();
  const NetworkTrouble slow = MakeLineBad();
  // Each round asks for the same level twice, by touch and by a direct call, and waits for exactly
  // one level more.
  for (int level = 2; level <= 3; ++level) {
    ui.Tap("UpgradeShip");
    ShipUpgrades::Upgrade({});  // while the first is on its way
    ASSERT_TRUE(TickUntil([&] { return GetShipLv({}) == level; }));
    ui.Seconds(0.7f);
  }
  GoOffline();
  ui.Tap("UpgradeShip");
  EXPECT_EQ(ui.TextOf("ShipLevel"), "Lv.4/50");
  LogInAgain();
  const std::vector<int>& costs = ShipUpgrades::GetSO({}).costUpgrade;
  EXPECT_EQ(server.Number("SL0"), 4);
  // costUpgrade is indexed by the level that is left and counts thousands of gold. Going from 1 to
  // 4 therefore costs entries 1, 2 and 3, and a step paid twice would break the sum.
  EXPECT_EQ(server.Number("gold"), 50000 - 1000 * (costs[1] + costs[2] + costs[3]));
  EXPECT_EQ(CurrencyDataSystem::Gold(), server.Number("gold"));

  // Takes away all stones that are left, so the next tap has to open the offer and leave the level
  // at 4.
  CurrencyDataSystem::ChangeStone(1, -CurrencyDataSystem::GetStone(1));
  ui.Seconds(0.7f);
  ui.Tap("UpgradeShip");
  ASSERT_TRUE(ui.WaitFor("Yes"));
  EXPECT_EQ(ui.TextOf("Panel/Title"), "Buy More Stones");
  EXPECT_EQ(GetShipLv({}), 4);
}

TEST_F(Hangar, TheLastLevelCostsGemsAndEndsTheUpgrades) {
  server.Give("SL0", 49);
  server.Give("crystal", 1000);
  CurrencyDataSystem::ChangeStone(1, 8);
  Enter();
  ui.Tap("UpgradeShip");
  ASSERT_TRUE(ui.WaitFor("UpgradeShip/Max"));
  ui.Seconds(1.5f);
  ui.Picture("hangar_max");
  // This tap comes at level 50, the last. The crystals must have been paid once only, at ten times
  // entry 49, the step from 49 to 50.
  ui.Tap("UpgradeShip");
  ASSERT_TRUE(Settle());
  EXPECT_EQ(server.Number("SL0"), 50);
  EXPECT_EQ(server.Number("crystal"), 1000 - 10 * ShipUpgrades::GetSO({}).costUpgrade[49]);
  EXPECT_EQ(CurrencyDataSystem::GetStone(1), 4);
  EXPECT_EQ(server.Heard("as4").size(), 1u);
}

TEST_F(Hangar, ATryOutLeadsBackToTheTriedShipAndLeavesTheOwnOneInUse) {
  Enter(Tab::Spaceship, ShipIndex(5));
  ui.Tap("TryShip");
  GameManager& setup = *GameManager::Instance();
  EXPECT_EQ(setup.modePlay, GamePlayMode::TryNow);
  EXPECT_EQ(setup.ShipUsing(), ShipNumber(6));
  // Raising the callback ends the try-out without playing a battle. The override is cleared once
  // the hangar has opened again and taken over the tried ship.
  setup.TryNowEndCallback.Raise();
  ASSERT_TRUE(ui.Until([] { return !UpgradeSceneManager::Get().OverrideShipIndex; }));
  EXPECT_EQ(Scene().CurrentShip(), ShipIndex(5));
  EXPECT_EQ(setup.ShipUsing(), ShipNumber(1));
}

TEST_F(Hangar, ATryOutWhoseBattleNeverComesGivesTheOwnShipBack) {
  const engine::LogCapture failedLoad;
  for (const char* instead : {"NoSuchScene", "Empty"}) {
    Enter(Tab::Spaceship, ShipIndex(5));
    // TryOut puts the tried ship in use, but another scene is then loaded in place of the battle.
    // Ship number 1 must be back within 2 seconds, whether that load fails or succeeds.
    UpgradeSceneManager::TryOut(ShipIndex(5), SceneName::Upgrade, Tab::Spaceship);
    WaitScene::Instance()->LoadScene(instead);
    EXPECT_TRUE(ui.Until([] { return GameManager::ShipUsing() == ShipNumber(1); }, 2)) << instead;
  }
}

TEST_F(Hangar, TheTutorialLeadsFromTheUpgradeToTheInventory) {
  server.Give("gold", 5000);
  KtEventConfigs::Instance()->tutorialType = KtEventConfigs::TutorialType::Equipment;
  // The inventory and ship index 2 are asked for, yet the tutorial has to start with the upgrade
  // of the own ship: the tap below raises index 0.
  Enter(Tab::Inventory, ShipIndex(2));  // after a battle in a hired ship
  int handedOver = 0;
  KtUpgradeScene::Instance()->onShowTutInventory.Add(&*game, [&] { ++handedOver; });
  ui.Picture("hangar_tutorial");
  EXPECT_FALSE(ui.Sees("DroneTab"));
  ui.Tap("UpgradeShip");
  ASSERT_TRUE(ui.Until([] { return GetShipLv({}) == 2; }));
  ui.Seconds(0.5f);
  ui.Tap("InventoryTab");
  EXPECT_EQ(UpgradeUIController::TabCurrent(), Tab::Inventory);
  EXPECT_EQ(KtEventConfigs::Instance()->tutStep, 2);
  EXPECT_EQ(handedOver, 1);
}

TEST_F(Hangar, TheTutorialOpensNoOfferForAnUpgradeThatIsTooDear) {
  // Without gold the upgrade cannot be paid, so the tutorial has to move on to step 2 with no
  // popup in its way.
  server.Give("gold", 0);
  KtEventConfigs::Instance()->tutorialType = KtEventConfigs::TutorialType::Equipment;
  Enter(Tab::Spaceship, {});
  ui.Tap("KtTutCanvas/InventoryTab");
  EXPECT_EQ(KtEventConfigs::Instance()->tutStep, 2);
  EXPECT_EQ(BackSystem::Instance()->getPopupAliveCount(), 0);
}

}  // namespace
}  // namespace game::ships
