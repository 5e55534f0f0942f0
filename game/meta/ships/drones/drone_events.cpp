/*
 * Carries out what the drones' screens ask for and tells their listeners afterwards. Crafting and
 * upgrading are requests to the server: a start event, then one for success or failure. Slots are
 * changed on the spot. There the data changes first, then the caller's callback runs and then the
 * event is raised, so listeners that read OwnedDrones() find the new state.
 */
#include "game/meta/ships/drones/drone_events.h"

#include "game/net/login/login.h"
#include "game/state/ships/ship_data_manager.h"
#include "game/ui/notices/toasts.h"

namespace game::ships {

DESCRIBE(UIDroneDataEventsDistributor, Refresh);

int DroneSlot::RequiredLevel() const {
  return isRight ? SOPlayerDrone::SHIP_LEVEL_UNLOCK_DRONE_RIGHT_SLOT
                 : SOPlayerDrone::SHIP_LEVEL_UNLOCK_DRONE_LEFT_SLOT;
}

bool DroneSlot::IsOpen() const {
  return ShipDataManager::GetShipUnlock(ship) && ShipDataManager::GetShipLv(ship) >= RequiredLevel();
}

int DroneSlot::Drone() const {
  const drones::DroneUsingOnShip pair = OwnedDrones().GetDronesUsingOfShip(ship);
  return isRight ? pair.droneIndexRight : pair.droneIndexLeft;
}

void DroneSlot::Put(int drone, bool isSaving) const {
  isRight ? OwnedDrones().SetEquipDroneRight(ship, drone, isSaving)
          : OwnedDrones().SetEquipDroneLeft(ship, drone, isSaving);
}

bool IsDroneWorthANotice(int drone) {
  const drones::PlayerDroneDataManager& owned = OwnedDrones();
  const int level = owned.GetDroneLv(drone);
  // Below level 1 both the parts and the price count; from level 1 on only the price does, and it
  // is not looked up at the maximum level.
  if (level < 1) return owned.CanCraft(drone) && owned.GetCurrencyToUnlockDrone(drone).IsPlayerOwnEnough();
  return level < SOPlayerDrone::MAX_UPGRADE_LEVEL &&
         owned.GetCurrencyToUpgradeDrone(level).IsPlayerOwnEnough();
}

using DroneEvents = UIDroneDataEventsDistributor;

void DroneEvents::Created() { OwnedDrones().onReloadData.Add(this, &DroneEvents::Refresh); }

// The slot events also carry a ship, which the lambda drops to fit `call`. onSwapDrones names no
// drone and is left out, so whoever cares about swaps must add it separately.
void DroneEvents::WhenADroneChanges(engine::Referable* owner, std::function<void(int)> call) {
  for (auto* event : {&onCraftDrone, &onUpgradeDrone, &onReChargeDrone}) event->Add(owner, call);
  for (auto* event : {&onDroneEquipped, &onDroneUnEquipped})
    event->Add(owner, [call](int drone, ShipIndex) { call(drone); });
}

void DroneEvents::RemoveListener(const engine::Referable* owner) {
  const auto remove = [owner](auto&... events) { (events.RemoveOwner(owner), ...); };
  // A new event must be added here by hand, or a removed owner would still be called by it.
  remove(onCraftDrone, onUpgradeDrone, onReChargeDrone, onStartCraftDrone, onFailedCraftDrone,
         onStartUpgradeDrone, onFailedUpgradeDrone, onSwapDrones, onDroneUnEquipped, onDroneEquipped,
         onRefresh);
}

// --- With the server ---

bool DroneEvents::MayAskServer() const { return !IsProcessingOnServer() && RequireOnline(); }

// `failed` is held by reference and must outlive the request, so pass only a member event of this
// object.
drones::PlayerDroneDataManager::Failed DroneEvents::Refusal(Failed onFailed, engine::Event<>& failed) {
  return {this, [onFailed, &failed](const drones::RequestResultFailed& result) {
            onFailed(result.errMessage);
            ToastManager::Refuse(result.errMessage);
            failed.Raise();
          }};
}

void DroneEvents::CraftDrone(int drone, Done onSuccess, Failed onFailed) {
  // Returns without calling onSuccess or onFailed, so a caller must not wait for either.
  if (!MayAskServer()) return;
  // Raised before the request is sent, so listeners see the start ahead of any answer.
  onStartCraftDrone.Raise();
  OwnedDrones().CraftDrone(drone, {this, [=, this] { onSuccess(), onCraftDrone.Raise(drone); }},
                           Refusal(onFailed, onFailedCraftDrone));
}

void DroneEvents::UpgradeDrone(int drone, Done onSuccess, Failed onFailed) {
  if (!MayAskServer()) return;
  onStartUpgradeDrone.Raise();
  OwnedDrones().UpgradeDrone(drone, {this, [=, this] { onSuccess(), onUpgradeDrone.Raise(drone); }},
                             Refusal(onFailed, onFailedUpgradeDrone));
}

// --- Slots ---

void DroneEvents::SwapDronesOfShip(ShipIndex ship, Done onSuccess, Failed onFailed) {
  if (!DroneSlot{ship, true}.IsOpen()) return onFailed("ship must have 2 unlocked slots to swap");
  OwnedDrones().SwapDrones(ship);
  onSuccess();
  onSwapDrones.Raise(ship);
}

void DroneEvents::UnEquipDrone(int drone, ShipIndex ship, Done onSuccess) {
  // Picks the side by asking the right slot: with 7 on the right, drone 4 is taken to be on the
  // left. A drone in neither slot would empty the left one, so `ship` must be its holder.
  DroneSlot{ship, DroneSlot{ship, true}.Drone() == drone}.Put(kNoDrone, true);
  onSuccess();
  onDroneUnEquipped.Raise(drone, ship);
}

void DroneEvents::EquipOrChangeDrone(int drone, DroneSlot slot, Done onSuccess, Failed onFailed) {
  if (!slot.IsOpen())
    return onFailed(slot.isRight ? "Right slot is not unlocked" : "Left slot is not unlocked");
  // Read before anything moves. If drone 4 leaves ship 1 for a slot of ship 2 that holds 7,
  // listeners hear that 4 left ship 1, 7 left ship 2, and 4 joined ship 2.
  const int occupant = slot.Drone();
  if (const std::optional<ShipIndex> holder = OwnedDrones().GetShipUsingDrone(drone))
    UnEquipDrone(drone, *holder);
  if (occupant != kNoDrone) {
    // Not saved here, because the Put of the new drone below saves.
    slot.Put(kNoDrone, false);
    onDroneUnEquipped.Raise(occupant, slot.ship);
  }
  slot.Put(drone, true);
  onSuccess();
  onDroneEquipped.Raise(drone, slot.ship);
}

}  // namespace game::ships
