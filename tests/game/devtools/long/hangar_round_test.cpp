// One player's way through the whole hangar and into the sky, on a good line and on a bad one.
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/gear/weapons/base_weapon_ship.h"
#include "game/battle/gear/wings.h"
#include "game/battle/player/player.h"
#include "game/data/currency/currency_data.h"
#include "game/meta/ships/drones/drone_events.h"
#include "game/meta/ships/equipment/inventory_ui.h"
#include "game/state/rewards/shop_choice.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wing_evolution.h"
#include "game/ui/popups/canvas_popup.h"
#include "standin/server/messages/equipment.h"
#include "tests/game/meta/ships/hangar.h"

namespace game::ships {
namespace {

// The fixture prepares a player who can afford every step, and its methods are the steps, written
// as taps on the real controls. Hangar already brings the test base, so only the parameter
// interface is added: true stands for the bad line. Each step builds on what the steps before it
// left behind, so their order matters.
struct HangarRound : Hangar, testing::WithParamInterface<bool> {
  static constexpr WingType kWing = WingType::WingHeal;
  static constexpr int kDrone = 1;
  static constexpr float kLongestWait = 30;
  const ShipIndex second{1};
  std::vector<std::string> cannons;
  std::string armor, chip;
  // Noted before the wing evolves, for the sum of crystals at the end.
  int wingPrice = 0;

  void SetUp() override {
    Hangar::SetUp();
    PassStages(5);
    // These items are made on the server, and their ids are kept to find their cells later. The
    // three cannons are alike because Craft fuses them into one.
    server.AsPlayer([this](standin::Context& c) {
      for (int i = 0; i < 3; ++i) cannons.push_back(GiveItem(c, {.t = 0, .sT = 0, .r = 2, .tr = 0}).id);
      armor = GiveItem(c, {.t = 2, .sT = 0, .r = 1}).id;
      chip = GiveItem(c, {.t = 3, .sT = 0, .r = 1}).id;
    });
    for (const char* key : {"Stone1", "Stone2", "Stone3", "recipeW"}) server.Give(key, 100);
    server.Give("gold", 200'000);
    server.Give("crystal", 5000);
    server.Give("CR", 1);
    WingManager::CollectWing(kWing);
    wingPrice = CostToEvolve(kWing).gems;
    // The wing must have been used often enough before it may evolve, so the uses are counted up
    // to just that number.
    for (int use = 0; use < CostToEvolve(kWing).uses; ++use) WingManager::IncreaseTimeUseWing(kWing);
    CurrencyDataSystem::ChangeCurrency(RewardItem::RecipeWing, CostToEvolve(kWing).recipes);
    CurrencyDataSystem::ChangeCurrency(RewardItem::D_Gear, 100);
    OwnedDrones().CollectAllDroneParts(kDrone);
    // The wing, recipes and drone parts were changed in the game, the items and stones on the
    // server. The game's side is settled first, then a new login brings both together.
    ASSERT_TRUE(Settle());
    LogInAgain();
    // OpenChests needs the chest event, so the round does not begin before it is online.
    ASSERT_TRUE(ui.Until([] { return ChestManager::Get().EventOnline(); }));
  }

  // --- A patient player: whatever the line does, the next control must come within reach ---

  void Tap(const std::string& path, Driver::Where where = Driver::Where::current()) {
    if (ui.WaitFor(path, kLongestWait, where)) ui.Tap(path, where);
  }
  void TapItem(const std::string& id) {
    ui.Seconds(0.7f);
    const ElementInventoryUI* cell = InventoryUI::Instance()->GetElementByItemId(id);
    // A failed ASSERT leaves only this method, not the step that called it. The test itself asks
    // HasFailure after each step and stops there.
    ASSERT_TRUE(cell) << id;
    ui.TapAt(ui.PlaceOf(*cell->object));
  }
  void WaitForServer() {
    // Being online is not enough: an order still in the list has not been answered yet.
    const auto isDone = [] { return Login::Get().IsOnline() && AccountData::Now().changes.orders.empty(); };
    EXPECT_TRUE(ui.Until(isDone, 10 * kLongestWait));
    ui.Seconds(0.7f);
  }
  // Closes the dialog or show that a reply has brought, if one came.
  void ReturnTo(const std::string& control) {
    WaitForServer();
    const auto isBack = [&] {
      if (ui.Sees(control)) return true;
      const char* onward = nullptr;
      // It does not matter which of the three is seen, as the tap below goes to the same place for
      // all.
      for (const char* way : {"Skip", "Continue", "CloseHint"}) {
        if (ui.Sees(way)) onward = way;
      }
      if (onward) {
        ui.TapAt({360, 60});
      } else if (!BackSystem::Instance()->isBackSystemFree() && !ui.Find("Prizes")) {
        // Back is pressed only if something is open to be closed, and not while chest prizes are
        // shown, which SkipChests taps away.
        ui.Back();
      }
      ui.Seconds(0.4f);
      return false;
    };
    // The lambda does the work and the loop only counts. Sixty tries with 0.4 seconds each give a
    // reply's dialogs about 24 seconds to go away.
    for (int tries = 0; tries < 60 && !isBack(); ++tries) continue;
    ui.WaitFor(control, 0);
  }

  // --- The round ---

  void Craft() {
    Tap("InventoryTab");
    Tap("Header/Craft");
    // The fused cannon keeps the id of the first one, which FitOut and the checks at the end rely
    // on.
    for (const std::string& id : cannons) TapItem(id);
    Tap("Fuse");
    ReturnTo("Leave");
    Tap("RecyclingTab");
    TapItem(chip);
    Tap("RecyclingPage/Recycle");
    ReturnTo("Leave");
    Tap("MergeTab");
    Tap("MergePage/Stone3");
    Tap("MergePage/Merge");
    ReturnTo("Leave");
    Tap("Leave");
  }
  void FitOut() {
    TapItem(cannons[0]);
    Tap("Controls/Upgrade");
    // The upgrade has to be answered before the cannon is put on, so that the two orders do not
    // overlap.
    WaitForServer();
    Tap("Controls/Equip");
    TapItem(armor);
    Tap("Controls/Equip");
    Tap("WingSlot");
    Tap("WingList/WingHeal");
    Tap("Controls/Equip");
    Tap("ShipTab");
    Tap("WingSlot/Wing");
    Tap("Evolve");
    ReturnTo("ShipTab");
  }
  // It gets its first drone slot at level 5.
  void RaiseSecondShip() {
    Tap("NextShip");
    Tap("UnlockShip");
    ReturnTo("UpgradeShip");
    // On a bad line a tap may come to nothing, so the loop goes by the level reached and not by
    // the number of taps. Eight tries keep it from running forever.
    for (int tries = 0; tries < 8 && ShipDataManager::GetShipLv(second) < 5; ++tries) {
      Tap("UpgradeShip");
      WaitForServer();
    }
    Tap("PreviousShip");
    Tap("InventoryTab");
    // The swap hands what FitOut put on the first ship to the second, where the test expects
    // cannon and armor in the end.
    Tap("Header/Swap");
    Tap("Ships/Ship2");
    Tap("Confirm");
  }
  void RaiseDrone() {
    Tap("DroneTab");
    Tap("DroneList/Drone1");
    for (int tries = 0; tries < 8 && OwnedDrones().GetDroneLv(kDrone) < 2; ++tries) {
      // At level 0 the drone is crafted, at level 1 it is upgraded, and at level 2 the loop ends.
      // On a good line that takes two taps, the other six are for lost ones.
      Tap(OwnedDrones().GetDroneLv(kDrone) < 1 ? "Controls/Craft" : "Crafted/Upgrade");
      WaitForServer();
    }
    Tap("Crafted/Equip");
  }
  void OpenChests() {
    CanvasPopup::instance()->Show("ShowDialogIAP", rewards::ShopChoice{rewards::ShopChoice::kChests});
    WaitForServer();
    Tap("RareChest/Key");
    for (const std::string ten : {"Ten/OpenTen", "SetChest/OpenTen"}) {
      // The prizes of the chest before still cover the shop, so they are tapped away before the
      // next button is looked for.
      SkipChests();
      ui.ScrollTo(ten);
      Tap(ten);
      // Only the first of the two asks for a confirmation.
      if (ten == "Ten/OpenTen") Tap("Yes");
    }
    SkipChests();
    ui.Back();
  }
  void SkipChests() {
    WaitForServer();
    // Each tap moves the show on by a bit, and the limit of 100 ends the loop if the prizes never
    // go.
    for (int taps = 0; taps < 100 && ui.Find("Prizes"); ++taps) ui.TapAt({360, 60}), ui.Seconds(0.35f);
  }

  void ExpectTheServerAgrees() {
    std::vector<ItemData> items;
    for (const Item* item : InventoryRuntimeManager::GetAllItems()) items.push_back(item->data);
    // Both lists are compared as JSON, so every written field and also the order of the items must
    // agree.
    EXPECT_EQ(engine::ToJson(items).Write(),
              engine::ToJson(ConvertItemData(server.Kept<standin::Inventory>().items)).Write());
    EXPECT_EQ(CurrencyDataSystem::ChaosCore(), server.Number("co"));
    for (const auto& [key, value] : AccountData::Now().numbers) {
      if (key == "dD") continue;  // the next heroic stage has a default that only the game stores
      EXPECT_EQ(value.Number(), server.Number(key)) << key;
    }
  }
};

TEST_P(HangarRound, EndsWithTheShipFlyingAllThatItWasGiven) {
  const bool isLineBad = GetParam();
  Enter();
  // Held in a variable to the end of the test, so it also spans the second login and the flight.
  const NetworkTrouble slow = isLineBad ? MakeLineBad() : NetworkTrouble();
  // FitOut needs the fused cannon, and RaiseSecondShip moves what FitOut has put on. A step that
  // failed would only drag the later ones along, hence the stop after each.
  for (const auto step : {&HangarRound::Craft, &HangarRound::FitOut, &HangarRound::RaiseSecondShip,
                          &HangarRound::RaiseDrone, &HangarRound::OpenChests}) {
    (this->*step)();
    ASSERT_FALSE(HasFailure());
  }
  // Exact results can be asked only of a good line. On a bad one an order may be lost, so just the
  // checks after this block apply.
  if (!isLineBad) {
    ASSERT_TRUE(Settle());
    ExpectTheServerAgrees();
    const ItemData& cannon = InventoryRuntimeManager::GetItemByID(cannons[0])->data;
    EXPECT_EQ(cannon.rarity, ItemRarity::Mythical);
    EXPECT_EQ(cannon.level, 2);
    EXPECT_EQ(InventoryRuntimeManager::GetItemByID(armor)->data.shipEquipt, second.Number());
    EXPECT_EQ(OwnedDrones().GetDroneLv(kDrone), 2);
    EXPECT_EQ(cannon.shipEquipt, second.Number());
    // Left are the fused cannon and the armor, as the chip was recycled. The chests add 1 + 10 +
    // 10 = 21 items.
    EXPECT_EQ(InventoryRuntimeManager::GetAllItems().size(), 2u + 21u);
    EXPECT_EQ(server.Number("crystal"), 5000 - 1800 - 2680 - wingPrice);
  }
  LogInAgain();
  ExpectTheServerAgrees();
  // An order that was lost leaves more crystals than planned, one that was paid twice would leave
  // fewer. So the planned rest is the lower bound, on either line.
  EXPECT_GE(server.Number("crystal"), 5000 - 1800 - 2680 - wingPrice) << "nothing is paid twice";
  EXPECT_EQ(WingManager::GetWingLevel(kWing), 2);

  // A lost message may have left an item where it was.
  const ItemEquippedOnShipList& loadout = ItemEquippedDataManager::GetItemEquippedDataByShip(second.Number());
  // What is expected in the sky is read from the loadout as it is now, so the same checks hold
  // wherever the items have ended up.
  const Item* weapon = loadout.Worn(ItemType::Weapon);
  ShipDataManager::SetFavShip(second);
  game->Load("TestShip");
  ui.Seconds(9);
  ui.Picture(isLineBad ? "hangar_round_bad" : "hangar_round");
  EXPECT_EQ(Player::Instance()->playerController->CurrentShipIndex(), second);
  EXPECT_EQ(gear::WingGameplayManager::Instance()->CurrentWing(), kWing);
  // The special weapon object must exist exactly if a Mythical weapon is worn: too many is as
  // wrong as none.
  EXPECT_EQ(engine::Objects().FindFirst<gear::BaseWeaponShip>() != nullptr,
            weapon && weapon->data.rarity == ItemRarity::Mythical);
  EXPECT_EQ(Player::Instance()->HealthMax(), ShipDataManager::GetShipHp(second) + loadout.totals.hp);
  const auto flying = drones::PlayerDroneGameplayManager::Instance()->Flying();
  // An ASSERT, because the next lines read the first drone.
  ASSERT_EQ(flying.size(), 1u);
  EXPECT_EQ(flying[0]->droneIndex, kDrone);
  EXPECT_EQ(flying[0]->DroneLevel(), OwnedDrones().GetDroneLv(kDrone));
}

INSTANTIATE_TEST_SUITE_P(On, HangarRound, testing::Bool(),
                         [](const auto& info) { return info.param ? "ABadLine" : "AGoodLine"; });

}  // namespace
}  // namespace game::ships
