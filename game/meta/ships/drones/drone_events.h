// The one place through which the drones' screens change drones and hear of changes. It stands above the two
// slots of the hangar or of a dialog before a battle, and is handed to the popups that they open.
#pragma once

#include "engine/object/scene_object.h"
#include "game/state/drones/player_drone_data_manager.h"

namespace game::ships {

using drones::kNoDrone;
using drones::SOPlayerDrone;

inline drones::PlayerDroneDataManager& OwnedDrones() { return *drones::PlayerDroneDataManager::Instance(); }

// One of a ship's two slots.
struct DroneSlot {
  ShipIndex ship;
  bool isRight = false;

  int RequiredLevel() const;
  bool IsOpen() const;  // the ship is owned and has that level
  int Drone() const;
  void Put(int drone, bool isSaving) const;
};

// Whether the player could craft or upgrade it now.
bool IsDroneWorthANotice(int drone);

class UIDroneDataEventsDistributor : public engine::Component {
 public:
  using Done = engine::Callback<>;
  using Failed = engine::Callback<const std::string&>;

  engine::Event<int> onCraftDrone, onUpgradeDrone;
  engine::Event<int> onReChargeDrone;  // its energy is back; nothing takes any yet
  engine::Event<> onStartCraftDrone, onFailedCraftDrone, onStartUpgradeDrone, onFailedUpgradeDrone;
  engine::Event<ShipIndex> onSwapDrones;
  engine::Event<int, ShipIndex> onDroneUnEquipped, onDroneEquipped;
  engine::Event<> onRefresh;

  bool IsProcessingOnServer() const { return OwnedDrones().IsProcessingServer(); }

  // These two need the server. They do nothing while another request waits.
  void CraftDrone(int drone, Done onSuccess = {}, Failed onFailed = {});
  void UpgradeDrone(int drone, Done onSuccess = {}, Failed onFailed = {});

  void SwapDronesOfShip(ShipIndex ship, Done onSuccess = {}, Failed onFailed = {});
  void UnEquipDrone(int drone, ShipIndex ship, Done onSuccess = {});
  // The drone leaves the slot that it had; whoever sat in the new one is taken off.
  void EquipOrChangeDrone(int drone, DroneSlot slot, Done onSuccess = {}, Failed onFailed = {});
  void Refresh() { onRefresh.Raise(); }

  // Calls back with the drone that was crafted, upgraded, recharged, put on or taken off.
  void WhenADroneChanges(engine::Referable* owner, std::function<void(int)> call);
  void RemoveListener(const engine::Referable* owner);  // from every event

  void Created() override;

 private:
  bool MayAskServer() const;
  drones::PlayerDroneDataManager::Failed Refusal(Failed onFailed, engine::Event<>& failed);
};

}  // namespace game::ships
