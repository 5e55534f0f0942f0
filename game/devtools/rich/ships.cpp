// The rich account's hangar: every ship, wing and drone, and a bag of equipment.
#include <numeric>

#include "game/devtools/rich/rich_account.h"
#include "game/net/login/login.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/state/ships/wings.h"

namespace game {
namespace {

const RichShare allShipsAndWings([] {
  for (const ShipIndex ship : kAllShips) {
    if (!ShipDataManager::GetShipUnlock(ship)) ShipDataManager::UnlockShipButNotSelect(ship);
    // A ship already above level 30 keeps its level.
    if (ShipDataManager::GetShipLv(ship) < 30) ShipDataManager::SetShipLv(ship, 30);
  }
  for (const ships::WingType wing : engine::AllValues<ships::WingType>()) {
    // Each enum value but WingBase is collected, so a wing added to the enum comes along by
    // itself.
    if (wing != ships::WingType::WingBase) ships::WingManager::CollectWing(wing);
  }
});

const RichShare allDrones([] {
  drones::PlayerDroneDataManager& owned = *drones::PlayerDroneDataManager::Instance();
  // One entry for each available drone, numbered from 0. The whole list is handed over if even one
  // drone is missing, those already unlocked included.
  std::vector<int> indexes(owned.NumDronesAvailable());
  std::iota(indexes.begin(), indexes.end(), 0);
  if (owned.CountUnlockedDrone() < std::ssize(indexes)) owned.UnlockDroneWithoutCondition(indexes);
});

// Equipment is the server's. Offline, test items stand in, and the next login drops them.
const RichShare bagOfEquipment([] {
  // A single item of any kind is enough to stop here; without this, each login would put another
  // 32 into the bag.
  if (!ships::InventoryRuntimeManager::GetAllItems().empty()) return;
  const rewards::Rewards bag = {{RewardItem::CommonItemRandom, 6}, {RewardItem::RareItemRandom, 6},
                                {RewardItem::EpicItemRandom, 6},   {RewardItem::MythItemRandom, 6},
                                {RewardItem::UniqueItemRandom, 4}, {RewardItem::LegendaryItemRandom, 4}};
  // The cast drops what Claim returns, so that this path returns nothing, like the others in the
  // lambda.
  if (Login::Get().IsOnline()) return void(rewards::Claim(bag, ConsumeGemPos::NONE));
  // As many as the bag above holds: 4 * 6 + 2 * 4 = 32. Their kinds are left to Random, which
  // generate calls once for each item.
  std::vector<ships::ItemData> items(32);
  std::ranges::generate(items, &ships::ItemData::Random);
  ships::InventoryRuntimeManager::AddItemsToInventory(items);
});

}  // namespace
}  // namespace game
