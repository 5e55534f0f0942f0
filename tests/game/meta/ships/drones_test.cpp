// The hangar's drone tab and a drone's details.
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/drones/drone_events.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/meta/ships/hangar.h"
#include "tests/game/screen_faults.h"

namespace game::ships {
namespace {

// Takes drones from their parts to the top level, places them in the two slots of a ship and tries
// them out, on good, slow and broken lines. The fixture passes stage five first, because the tab
// is locked until then. Tests prepare their state on the server or directly in the client's stores
// of drones and currency. Where both are used, Settle stands between the client's changes and the
// server behaviour that follows. Results are read from the labels, from the slot pair of a ship
// and, after a new login, from what was kept.
struct DroneHangar : Hangar {
  using Pair = drones::DroneUsingOnShip;

  void SetUp() override {
    Hangar::SetUp();
    PassStages(5);
  }
  // Ships are counted from 0. The pair names the left slot first and then the right, with kNoDrone
  // for an empty one.
  static Pair On(int ship) { return OwnedDrones().GetDronesUsingOfShip(ShipIndex(ship)); }
  static int Gears() { return CurrencyDataSystem::GetCurrency(RewardItem::D_Gear); }
  void Look(const std::string& name) {
    ui.Seconds(0.6f);
    ui.Picture("drones_" + name);
    // English comes last, because the tests go on to compare English texts such as "FREE" and
    // "MAXED OUT".
    for (const char* language : {"de", "ar", "en"}) {
      engine::Texts::Get().SetLanguage(language);
      ui.Seconds(0.05f);
      for (const char* screen : {"droneDetailPopup", "Pages/Drones", "DroneSlots"}) {
        // One call serves the tab as well as the details, so a part that is not open is passed
        // over.
        if (!ui.Find(screen)) continue;
        EXPECT_EQ(ScreenFaults::Of(*ui.Find(screen)), std::vector<std::string>()) << name;
      }
    }
  }
  // Works for crafted drones, as the buttons it taps lie under Crafted in the details. These need
  // not be open before, but the list must be.
  void Use(const std::string& drone, const std::string& button) {
    ui.Tap("DroneList/" + drone);
    ui.Tap("Crafted/" + button);
  }
};

// Built on the plain Hangar, since the fixture above would already have passed stage five.
TEST_F(Hangar, TheDroneTabIsLockedUntilStageFiveIsPassed) {
  PassStages(4);
  Enter();
  ui.Tap("DroneTab");
  ui.Seconds(0.3f);
  ui.Picture("drones_tab_locked");
  EXPECT_EQ(UpgradeUIController::TabCurrent(), Tab::Spaceship);
  PassStages(5);
  Enter();
  ui.Tap("DroneTab");
  EXPECT_TRUE(ui.WaitFor("DroneList/Drone7"));
}

TEST_F(DroneHangar, ADroneIsCraftedOnceItHasItsPartsAndUpgradedToTheTop) {
  server.Give("gold", 29500);
  CurrencyDataSystem::ChangeCurrency(RewardItem::D_Gear, 70);
  // Two of the three parts are enough to make drone 1 the one that the craft button opens, but not
  // enough to craft it.
  for (const int part : {0, 1}) OwnedDrones().CollectDronePart(1, part);
  Enter(Tab::Drone);
  ui.Tap("Actions/CraftDrone");
  EXPECT_EQ(ui.TextOf("Panel/Title"), "Halo") << "it has the most parts";
  // Paging wraps round: from drone 1 back to 0, then on to the last one. The next two steps
  // forward lead over the free drone 0 to drone 1 again.
  for (int step = 0; step < 2; ++step) ui.Tap("PreviousDrone");
  EXPECT_EQ(ui.TextOf("Panel/Title"), "Knuckle");
  ui.Tap("NextDrone");
  EXPECT_EQ(ui.TextOf("Craft/Gears"), "FREE");
  ui.Tap("NextDrone");
  // With a part missing this tap must change nothing; the count still reads 2/3 afterwards.
  ui.Tap("Controls/Craft");
  Look("locked");
  EXPECT_EQ(ui.TextOf("Display/Locked/Count"), "2/3");

  OwnedDrones().CollectAllDroneParts(1);
  ui.Tap("Controls/Craft");
  ASSERT_TRUE(ui.WaitFor("Crafted/Upgrade"));
  Look("crafted");
  EXPECT_EQ(ui.TextOf("Drone1/Level"), "Lv. 1");
  // Crafting took 10 of the 70 gears, and the first upgrade asks for 2.
  EXPECT_EQ(ui.TextOf("Upgrade/Gears"), "60/2");
  ui.Tap("Crafted/Equip");
  EXPECT_EQ(On(0), Pair()) << "the ship has no slot yet";

  ASSERT_TRUE(Settle());
  // Set to 29 on the server, the level needs one upgrade to reach the top. A step costs 1000 gold
  // and 2 gears times the current level: 29000 of the 29500 gold, and 58 of the 60 gears, which
  // leaves the 2 checked below.
  server.Give("DRL1", 29);
  ui.Tap("Crafted/Upgrade");
  ASSERT_TRUE(ui.Until([&] { return ui.TextOf("Upgrade/Text") == "MAXED OUT"; }));
  Look("top");
  EXPECT_EQ(ui.TextOf("Display/Level"), "Level 30/30");
  EXPECT_EQ(ui.TextOf("LifeTime/Value"), "02:00");
  EXPECT_EQ(Gears(), 2);

  const auto backdrop = [&] { return ui.Find("Panel/Body/Display")->Get<engine::Image>()->picture.name; };
  const engine::Name ofCrafted = backdrop();
  ui.Tap("NextDrone");
  EXPECT_NE(backdrop(), ofCrafted) << "it is locked";
  ui.Tap("PreviousDrone");
  EXPECT_EQ(backdrop(), ofCrafted);
}

TEST_F(DroneHangar, ADescriptionOfThreeLinesKeepsClearOfThePlatesEdge) {
  OwnedDrones().CollectAllDroneParts(3);
  server.Give("DRL3", 29);
  Enter(Tab::Drone);
  for (const std::string language : {"de", "ru", "ko"}) {
    engine::Texts::Get().SetLanguage(language);
    ui.Tap("DroneList/Drone3");
    ASSERT_TRUE(ui.WaitFor("droneDetailPopup/Panel/Close"));
    const engine::SceneObject& about = *ui.Find("SpecialSkill/About");
    constexpr float kEdge = 10;
    // The laid-out text may fill its plate except for 10 units above and 10 below. The dialog is
    // opened anew for each language, so the text is laid out for it.
    EXPECT_LE(about.Get<engine::Label>()->Laid().covered.height,
              about.Parent()->Get<engine::Frame>()->Size().y - 2 * kEdge)
        << language;
    ui.Tap("droneDetailPopup/Panel/Close");
    ui.Seconds(0.5f);
  }
}

TEST_F(DroneHangar, BadgesPointAtWhatCanBeCraftedButOfflineNothingIs) {
  OwnedDrones().CollectAllDroneParts(0);  // it is free
  OwnedDrones().CollectAllDroneParts(1);  // its gears are lacking
  Enter();
  EXPECT_TRUE(ui.Sees("DroneTab/Badge"));
  ui.Tap("DroneTab");
  EXPECT_TRUE(ui.WaitFor("Drone0/Badge"));
  // The tab's own badge goes once the tab is open. Drone 1 has its parts but not the gears, and
  // drone 2 has no parts.
  for (const char* badge : {"DroneTab/Badge", "Drone1/Badge", "Drone2/Badge"})
    EXPECT_FALSE(ui.Sees(badge)) << badge;

  ui.Tap("Drone0");
  GoOffline();
  ui.Tap("Controls/Craft");
  ui.Seconds(0.1f);
  // A level below 1 means that the drone has not been crafted.
  EXPECT_LT(OwnedDrones().GetDroneLv(0), 1);
}

TEST_F(DroneHangar, ACraftWithoutAnAnswerLeavesTheDetailsUsable) {
  OwnedDrones().CollectAllDroneParts(0);
  ASSERT_TRUE(Settle());
  Enter(Tab::Drone);
  ui.Tap("Drone0");
  // Set after Settle, so that the loss hits the craft and not an earlier message.
  server.Behave({.drop = 1});
  const NetworkTrouble expected;
  ui.Tap("Controls/Craft");
  ui.Seconds(0.8f);
  ui.Picture("drones_waiting");
  // The client has to give up waiting by itself. Until then the details are still busy with the
  // request.
  ASSERT_TRUE(ui.Until([] { return !OwnedDrones().IsProcessingServer(); }, 20));
  ui.Seconds(0.25f);
  ui.Picture("drones_failed");
  EXPECT_LT(OwnedDrones().GetDroneLv(0), 1);
  EXPECT_TRUE(ui.WaitFor("NextDrone"));
}

TEST_F(DroneHangar, DronesAreEquippedSwappedMovedAndTakenOff) {
  OwnedDrones().UnlockDroneWithoutCondition(std::vector{0, 2, 5});
  // At level 10 the first ship has both slots open; at level 9 the second one has just the left.
  ShipDataManager::SetShipLv(ShipIndex(0), 10);
  ShipDataManager::SetShipLv(ShipIndex(1), 9);
  Enter(Tab::Drone);
  Use("Drone0", "Equip");
  Use("Drone2", "Equip");
  EXPECT_EQ(On(0), Pair(0, 2));
  ui.Tap("SwapDrones");
  EXPECT_EQ(ui.TextOf("LeftSlot/Name"), "Lancet Lv.1");
  // After the swap the pair is (2, 0). With the left slot chosen, drone 5 replaces 2 and leaves 0
  // where it is.
  ui.Tap("LeftSlot");
  Use("Drone5", "Equip");
  EXPECT_EQ(On(0), Pair(5, 0)) << "into the chosen slot";
  Look("tab");

  ui.Tap("RightSlot");
  ui.Tap("NextShip");
  ui.Tap("RightSlot");
  EXPECT_FALSE(ui.Find("LeftSlot/Stats"));
  ui.Tap("Drone0");
  Look("move");
  // The change takes drone 0 from the first ship, whose right slot becomes empty. On the second
  // ship it lands on the left, although the right slot was tapped, and the swap below has nowhere
  // to put it.
  ui.Tap("Crafted/Change");
  ui.Tap("SwapDrones");
  EXPECT_EQ(On(1), Pair(0, kNoDrone)) << "its right slot is locked";
  EXPECT_EQ(On(0), Pair(5, kNoDrone));

  // The mark on a drone leads to the ship that carries it, so the Unequip below concerns the first
  // ship.
  ui.Tap("Drone5/ShipMark");
  EXPECT_EQ(Scene().CurrentShip(), ShipIndex(0));
  ui.Tap("Crafted/Unequip");
  LogInAgain();
  EXPECT_EQ(On(0), Pair());
  EXPECT_EQ(On(1), Pair(0, kNoDrone));
}

TEST_F(DroneHangar, ATryOutLeadsBackToTheDronesOnlyFromADronesDetails) {
  for (const bool fromDetails : {true, false}) {
    SCOPED_TRACE(fromDetails);
    Enter(Tab::Drone, ShipIndex(5));
    ui.Tap("DroneList/Drone2");
    if (!fromDetails) ui.Back();
    ui.Tap(fromDetails ? "Panel/Try" : "TryDrone");
    EXPECT_EQ(OwnedDrones().droneIndexToTryNowL, 2);
    // Neither outcome is this tab, so a change away from it shows that the return has taken place.
    UpgradeUIController::TabCurrent() = Tab::Spaceship;
    // Raising the event stands for the end of the flight, which the test does not play.
    GameManager::Instance()->TryNowEndCallback.Raise();
    ASSERT_TRUE(ui.Until([] { return UpgradeUIController::TabCurrent() != Tab::Spaceship; }, 10));
    ui.Seconds(0.6f);
    EXPECT_EQ(UpgradeUIController::TabCurrent(), fromDetails ? Tab::Drone : Tab::Inventory);
    EXPECT_EQ(Scene().CurrentShip(), fromDetails ? ShipIndex(5) : ShipIndex(0));
    EXPECT_FALSE(OwnedDrones().isInTryNowMode);
  }
}

TEST_F(DroneHangar, OnABadLineEveryLevelIsPaidOnce) {
  server.Give("gold", 50000);
  CurrencyDataSystem::ChangeCurrency(RewardItem::D_Gear, 100);
  OwnedDrones().CollectAllDroneParts(1);
  ASSERT_TRUE(Settle());
  Enter(Tab::Drone);
  ui.Tap("Drone1");
  ui.Seconds(0.5f);
  // The place is taken once and tapped blindly, so the taps also fall while a request is running
  // or something covers the button.
  const engine::Vec2 button = ui.PlaceOf(*ui.Find("Controls")) + engine::Vec2{100, 0};  // Craft, then Upgrade
  const NetworkTrouble slow = MakeLineBad();
  for (int tap = 0; tap < 40 && OwnedDrones().GetDroneLv(1) < 5; ++tap) {
    ui.TapAt(button);
    ui.Seconds(0.3f);
  }
  EXPECT_TRUE(ui.Until([] { return !OwnedDrones().IsProcessingServer(); }, 6));

  LogInAgain();
  // The level reached depends on the line, so the costs are derived from it. Level 4 makes 4 * 3 /
  // 2 = 6 steps: 6000 gold, and 12 gears besides the 10 for crafting, which leaves 44000 and 78.
  const int level = OwnedDrones().GetDroneLv(1), steps = level * (level - 1) / 2;
  EXPECT_GE(level, 1);
  EXPECT_EQ(server.Number("DRL1"), level);
  EXPECT_EQ(server.Number("gold"), 50000 - 1000 * steps);
  EXPECT_EQ(CurrencyDataSystem::Gold(), 50000 - 1000 * steps);
  EXPECT_EQ(Gears(), 90 - 2 * steps);
}

}  // namespace
}  // namespace game::ships
