// Deals with ships, drones, equipment and chests.
#pragma once

#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/chests/chest_manager.h"
#include "game/state/ships/equipment/catalog.h"
#include "game/state/ships/equipment/equipment_requests.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/equipment/recycling.h"
#include "game/state/ships/ship_upgrade.h"
#include "standin/server/messages/equipment.h"
#include "standin/server/messages/tally.h"
#include "tests/game/devtools/deals/deal.h"

namespace game::deals {
namespace {

using namespace ships;
using namespace ships::EquipmentWSExtension;
using standin::Act;

// --- Chests ---

Deal ChestDeal(const std::string& name, const ChestOrder& order, const std::string& currency, int price) {
  // Price and currency are given apart from the order and have to agree with it. For a key the
  // order names no price, and the price is 1 "CR"; for a video it is 0, so nothing is taken.
  return {.name = name,
          .messages = {order.box == ChestBox::Set ? "a_" : "a&"},
          .prepare = [=](TestServer& server) { server.Give(currency, price); },
          .tap =
              [=](engine::Component& screen) {
                // Opening runs on the screen's component, and only if the order can be paid.
                if (ChestManager::CanPay(order)) screen.Run(ChestManager::Get().Open(order));
              },
          .moves =
              [=] {
                // The count is exact, so ten chests must give 10 items. The co and gold that come
                // along vary, and kSome stands for an amount that is not fixed.
                return Holdings{{currency, -price}, {"items", order.count}, {"co", kSome}, {"gold", kSome}};
              },
          .isEarned = order.pay == ChestPay::Video};
}
const Deals chestDeals{
    ChestDeal("a rare chest for gems", {ChestBox::Rare, 1, ChestPay::Gem, 100}, "crystal", 100),
    ChestDeal("a rare chest for a key", {ChestBox::Rare, 1, ChestPay::Key}, "CR", 1),
    ChestDeal("a rare chest for a video", {ChestBox::Rare, 1, ChestPay::Video}, "CR", 0),
    ChestDeal("ten mythical chests", {ChestBox::Mythical, 10, ChestPay::Gem, 2680}, "crystal", 2680),
    ChestDeal("a set chest", {ChestBox::Set, 1, ChestPay::Gem, 300}, "crystal", 300)};

// --- Ships and drones ---

Deal ShipLevelDeal(const std::string& name, ShipIndex ship) {
  return {.name = name,
          .messages = {"u", "as4"},
          .prepare =
              [=](TestServer& server) {
                // The ship is put at level 1 and given what its next level costs. The tap should
                // then use up that price and raise the level by one.
                server.Give(ShipDataManager::GetShipLevelString(ship), 1);
                GivePrice(server, ShipUpgrades::GetNeededUpgradeResource(ship));
              },
          .tap = [=](engine::Component&) { ShipUpgrades::Upgrade(ship); },
          .moves =
              [=] {
                // The factor -1 turns the price into a loss. It comes from the same function as
                // the price given above, so a changed cost needs no change here.
                return Worth(ShipUpgrades::GetNeededUpgradeResource(ship), -1) +
                       Holdings{{ShipDataManager::GetShipLevelString(ship), 1}};
              }};
}

const Deals shipDeals{
    ShipLevelDeal("a level of the first ship", ShipIndex(0)),
    ShipLevelDeal("a level of the second ship", ShipIndex(1)),
    {.name = "a level of a drone",
     .messages = {"u", "asa"},
     .prepare =
         [](TestServer& server) {
           drones::PlayerDroneDataManager& hangar = *drones::PlayerDroneDataManager::Instance();
           server.Give("DRP1", 7), server.Give("DRL1", 1);
           // The upgrade may cost several kinds of things, so each pack of its price is given
           // under the name that the holdings use.
           for (const auto& [item, amount] : hangar.GetCurrencyToUpgradeDrone(1).packs)
             server.Give(NameOf(item), amount);
         },
     .tap = [](engine::Component&) { drones::PlayerDroneDataManager::Instance()->UpgradeDrone(1); },
     .moves =
         [] {
           Holdings moves{{"DRL1", 1}, {"counted", 1}};
           // Subtracting, not assigning, lets two packs of the same item add up. The "counted"
           // entry belongs to the marks, which follow the tally of upgraded drones.
           for (const auto& [item, amount] :
                drones::PlayerDroneDataManager::Instance()->GetCurrencyToUpgradeDrone(1).packs)
             moves[NameOf(item)] -= amount;
           return moves;
         },
     .marks = CountedAs(Act::DroneUpgraded)}};

// --- Items ---

// Gives so many cannons. Their modifier is a whole 8, which comes back from the disk as 8, not 8.0: the item
// must not look changed.
auto Cannons(int count) {
  return [=](TestServer& server) {
    server.AsPlayer([=](standin::Context& c) {
      for (int i = 0; i < count; ++i) {
        standin::GiveItem(c, {.t = 0, .sT = 0, .r = 1, .tr = 0});
        // The item just given is the last in the list, and it must have at least one modifier for
        // this.
        c.Kept<standin::Inventory>().items.back().m.front().v = {8};
      }
    });
    // The items were put straight into the server's inventory. The game has to fetch them before
    // Cannon can find them by index.
    Await(CreateFetchItemReq(Overlay::None));
  };
}
// The index counts in the game's present list, so the same index may mean another item once some
// are gone. Past the end, at() throws.
std::string Cannon(int index) { return InventoryRuntimeManager::GetAllItems().at(index)->data.id; }

Deal ItemLevelDeal(const std::string& name, int item) {
  return {
      .name = name,
      .messages = {"a`"},
      .prepare =
          [](TestServer& server) {
            // Two cannons are made whichever one is to be raised, so both item deals start from
            // the same inventory.
            Cannons(2)(server);
            const UpgradeItemCost cost = EquipmentDataSOProvider::GetUpgradeItemCostByLevel(1);
            server.Give("gold", cost.gold), server.Give("recipeW", cost.recipe);
          },
      .tap =
          [=](engine::Component&) { UpgradeItem(InventoryRuntimeManager::GetItemByID(Cannon(item))->data); },
      .moves =
          [] {
            const UpgradeItemCost cost = EquipmentDataSOProvider::GetUpgradeItemCostByLevel(1);
            return Holdings{{"gold", -cost.gold}, {"recipeW", -cost.recipe}, {"item levels", 1}};
          }};
}

// One with six modifiers, and the cores to change them once.
void ImmortalArmor(TestServer& server) {
  server.Give("co", 30);
  // Waits for the armor, because Armor takes the first item of the game's list and needs one to be
  // there.
  Await(ClaimItemByModifier(ItemTier::TierSS, 1, {215, 213}));
}
const ItemData& Armor() { return InventoryRuntimeManager::GetAllItems().front()->data; }

const Deals itemDeals{
    ItemLevelDeal("a level of an item", 0),
    ItemLevelDeal("a level of another item", 1),
    {.name = "recycling",
     .messages = {"a!"},
     .prepare = Cannons(3),
     .tap =
         [](engine::Component&) {
           BurnItemReq({Cannon(0), Cannon(1)});
         },
     .moves =
         [] {
           // Has to be worked out while the cannons still exist: with two of three burnt, index 1
           // would be past the end.
           return Worth(RecycleYield({Cannon(0), Cannon(1)})) + Holdings{{"items", -2}};
         }},
    {.name = "fusion",
     .messages = {"a~"},
     .prepare = Cannons(3),
     .tap = [](engine::Component&) { FusionItemReq(Cannon(0), Cannon(1), Cannon(2)); },
     .moves =
         [] {
           // Three cannons become one, so two items go. Summed over the items, r falls from 1 + 1
           // + 1 = 3 to 2 if the new one is a step higher, which is the -1.
           return Holdings{{"items", -2}, {"item rarities", -1}};
         }},
    {.name = "other values of modifiers",
     .messages = {"a#"},
     .prepare = &ImmortalArmor,
     .tap = [](engine::Component&) { RollModReq(Armor()); },
     .moves =
         [] {
           // This uses up all 30 co from ImmortalArmor, so a second change could not be paid from
           // them.
           return Holdings{{"co", -30}};
         }},
    {.name = "other modifiers",
     .messages = {"a@"},
     .prepare = &ImmortalArmor,
     .tap = [](engine::Component&) { RenewModReq(Armor()); },
     .moves =
         [] {
           return Holdings{{"co", -30}};
         }},
    {.name = "wearing an item",
     .messages = {"a9"},
     .prepare = Cannons(1),
     .tap =
         [](engine::Component&) {
           ItemEquippedDataManager::EquipItem(*InventoryRuntimeManager::GetItemByID(Cannon(0)),
                                              ShipNumber(1));
         },
     .moves = [] { return Holdings(); }},
    {.name = "swapping the equipment of two ships",
     .messages = {"a="},
     .prepare =
         [](TestServer& server) {
           // The cannon is put on ship 1 beforehand, so that the swap has something to move. As
           // with wearing, nothing is gained or lost, and moves is empty.
           Cannons(1)(server);
           ItemEquippedDataManager::EquipItem(*InventoryRuntimeManager::GetItemByID(Cannon(0)),
                                              ShipNumber(1));
         },
     .tap = [](engine::Component&) { ItemEquippedDataManager::SwapEquipment(ShipNumber(1), ShipNumber(2)); },
     .moves = [] { return Holdings(); }},
    {.name = "an item that an enemy drops",
     .messages = {"a*"},
     .tap = [](engine::Component&) { CreateGetItemdop(0, 12); },
     .moves =
         [] {
           // One drop is one item. As the deal cannot repeat, ExpectNoFaults leaves out the mishap
           // with two taps.
           return Holdings{{"items", 1}};
         },
     .canRepeat = false}};

}  // namespace
}  // namespace game::deals
