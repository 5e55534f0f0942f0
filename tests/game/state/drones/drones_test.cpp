/*
 * Checks how drones are unlocked, upgraded and put into ship slots, on the device and on the
 * server. Purchases run through one pair of helpers that start a craft or an upgrade and keep its
 * answer as text, so a test can compare success, refusal and timeout alike. The server's numbers
 * for gold and gear then show what was really charged. The slot tests write saved data, restart
 * and look at what loading makes of it.
 */
#include "protocol/messages/drones.h"
#include "game/data/account/data_manager.h"
#include "game/data/currency/currency_data.h"
#include "game/data/files/account_file.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/online.h"
#include "tests/protocol/pinned.h"

using namespace game;
using namespace game::drones;

namespace {

// Begin starts a purchase and returns at once; Try also ticks until an answer is in. The callbacks
// are tied to this fixture and write into said, so one purchase at a time can be followed.
struct Drones : OnlineTest, engine::Referable {
  static PlayerDroneDataManager& Hangar() { return *PlayerDroneDataManager::Instance(); }

  using Purchase = void (PlayerDroneDataManager::*)(int, PlayerDroneDataManager::Done,
                                                    PlayerDroneDataManager::Failed);
  void Begin(Purchase purchase, int drone) {
    // Without this, Try would take the answer to an earlier purchase for the new one and not wait.
    said.clear();
    (Hangar().*purchase)(drone, {this, [this] { said = "done"; }},
                         {this, [this](const RequestResultFailed& why) { said = why.errMessage; }});
  }
  std::string Try(Purchase purchase, int drone) {
    Begin(purchase, drone);
    TickUntil([&] { return !said.empty(); });
    // Still empty if no answer came in the time that TickUntil allows.
    return said;
  }
  void Fund() {
    // Give sets the number and does not add to it, which is why a second Fund after a purchase
    // brings the server back to exactly kFunds.
    server.Give("gold", kFunds);
    server.Give("DGEAR", kFunds);
  }
  // Whether exactly this price has left the funds, on the server.
  bool Paid(const CurrencyPackGroup& price) {
    // Settle comes first, so that open orders have reached the server before its numbers are read.
    // A price of 300 gold and 20 gear must leave 99,700 and 99,980.
    return Settle() && server.Number("gold") == kFunds - price.GetAmountInPack(RewardItem::Gold) &&
           server.Number("DGEAR") == kFunds - price.GetAmountInPack(RewardItem::D_Gear);
  }

  static constexpr int kFunds = 100'000;
  static constexpr Purchase kCraft = &PlayerDroneDataManager::CraftDrone,
                            kUpgrade = &PlayerDroneDataManager::UpgradeDrone;
  std::string said;
};

TEST_F(Drones, PartsComeFromDropsAndFromTheCampaign) {
  Hangar().CollectDronePart(1, 2);
  DataManager::SetData("pL" + std::to_string(Hangar().GetDroneProfile(1)->bossLevelAcquired), 1);
  DataManager::SetData("DRL1", 5);
  EXPECT_EQ(Hangar().CountCollectedParts(1), 2);
  // The stored level 5 doesn't count while one of the three parts is missing.
  EXPECT_EQ(Hangar().GetDroneLv(1), 0) << "a level needs all three parts";
  EXPECT_EQ(Hangar().CountAllCollectedParts(), 3);

  Restart();
  ASSERT_TRUE(GoOnline() && Settle());
  // 4 is 1 << 2, for the dropped part 2 alone. The part from the campaign follows from the pL
  // entry and is not in this number.
  EXPECT_EQ(server.Number("DRP1"), 4) << "a part found offline is kept";
}

// The refusals also fix the order of the checks: with neither parts nor money, the missing parts
// are named first. Money is held when the order is made and leaves the server's funds once.
TEST_F(Drones, CraftingAndUpgradingArePaidOnConfirmation) {
  ASSERT_TRUE(GoOnline());
  EXPECT_EQ(Try(kCraft, 2), "Not enough drone parts");
  EXPECT_EQ(Try(kUpgrade, 2), "Drone is not unlocked");
  Hangar().CollectAllDroneParts(2);
  EXPECT_EQ(Try(kCraft, 2), "Not enough currency");
  Fund();
  Hangar().CraftDrone(2);
  EXPECT_LT(CurrencyDataSystem::GetCurrency(RewardItem::D_Gear), kFunds) << "its price is on hold";
  EXPECT_EQ(Try(kCraft, 2), "Server is processing. Please wait");
  ASSERT_TRUE(Settle());
  EXPECT_TRUE(Paid(Hangar().GetCurrencyToUnlockDrone(2)));
  EXPECT_EQ(Try(kCraft, 2), "Drone is already unlocked");

  Fund();
  // One below the highest level, so a single upgrade reaches it and the next is refused.
  server.Give("DRL2", 29);
  EXPECT_EQ(Try(kUpgrade, 2), "done");
  EXPECT_TRUE(Paid(Hangar().GetCurrencyToUpgradeDrone(29)));
  EXPECT_EQ(Try(kUpgrade, 2), "Drone level is maxed out");
  Pin(protocol::UpgradeDrone{.i = 2}, R"({"c":"asa","d":{"i":2}})");
}

// Three requests are made for the same upgrade: one times out, one is cut off by the restart and
// one is made offline. Together they may cost one price and raise the level from 1 to 2.
TEST_F(Drones, ALateConfirmationIsChargedOnceEvenAfterARestart) {
  ASSERT_TRUE(GoOnline());
  CurrencyDataSystem::ChangeCurrency(RewardItem::Drone_4, 1);
  ASSERT_TRUE(Settle());
  Fund();
  server.Ignore("u");
  EXPECT_EQ(Try(kUpgrade, 4), "Time out");
  EXPECT_EQ(Hangar().GetDroneLv(4), 1);
  Begin(kUpgrade, 4);

  Restart();
  server.Ignore("u", false);
  EXPECT_EQ(Try(kUpgrade, 4), "Time out") << "offline";
  ASSERT_TRUE(GoOnline() && Settle());
  EXPECT_TRUE(Paid(Hangar().GetCurrencyToUpgradeDrone(1)));
  EXPECT_EQ(Hangar().GetDroneLv(4), 2);
}

TEST_F(Drones, SavedSlotsComeBackWhereShipAndDroneAllowIt) {
  Hangar().UnlockDroneWithoutCondition(std::array{0, 1});
  // Levels 4, 9 and 10 open no slot, the first slot and both slots. Only drones 0 and 1 are
  // unlocked, so 5 and 99 turn into -1 while the slot beside them keeps its drone.
  const struct {
    int shipLevel;
    DroneUsingOnShip saved, loaded;
  } cases[] = {{4, {0, 1}, {-1, -1}},
               {9, {0, 1}, {0, -1}},
               {10, {0, 1}, {0, 1}},
               {10, {5, 0}, {-1, 0}},
               {10, {99, 1}, {-1, 1}}};
  for (const auto& c : cases) {
    ShipDataManager::SetShipLv(ShipIndex(0), c.shipLevel);
    // Written straight into the save, past the hangar's own checks, so the loading has to sort out
    // what is not allowed.
    DroneLocalDataSaveLoad::Data().shipEquipDrones = {c.saved};
    DroneLocalDataSaveLoad::Save();
    Restart();
    EXPECT_EQ(Hangar().GetDronesUsingOfShip(ShipIndex(0)), c.loaded);
  }

  Hangar().SetEquipDroneLeft(ShipIndex(0), 0, true);
  Hangar().SwapDrones(ShipIndex(0));
  Hangar().UnEquipDroneWithoutSaving(1);
  // The last case left {-1, 1}. Setting 0 on the left gives {0, 1}, the swap {1, 0}, and taking
  // off drone 1 gives {-1, 0}. Three digits stand for each slot and 999 for an empty one, hence
  // 999'000. The last step is not saved, so the restart brings back {1, 0}.
  EXPECT_EQ(Hangar().GetAllShipEquipDrone()[0], 999'000);
  Restart();
  EXPECT_EQ(DroneUsingOnShip::Decrypt(Hangar().GetAllShipEquipDrone()[0]), (DroneUsingOnShip{1, 0}));
  EXPECT_EQ(DroneUsingOnShip::Decrypt(Hangar().GetAllShipEquipDrone()[7]), DroneUsingOnShip());

  // A damaged file gives way to the one before, and that to empty slots.
  for (const DroneUsingOnShip left : {DroneUsingOnShip{1, 0}, DroneUsingOnShip()}) {
    // Cut off in the middle, so it can't be read as JSON.
    BrinJsonUtil::CreateFile("drone.dat", R"({"shipEquipDr)");
    Restart();
    EXPECT_EQ(Hangar().GetDronesUsingOfShip(ShipIndex(0)), left);
  }
}

}  // namespace
