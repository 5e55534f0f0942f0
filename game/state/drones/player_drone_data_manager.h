// The open account's drones: their parts, their levels, and the slots in which ships carry them.
//
//   PlayerDroneDataManager::Instance()->CraftDrone(2, {this, &Detail::Celebrate}, {this, &Detail::SayWhy});
//
// Parts and levels are numbers of the account ("DRP2", a bit for each part; "DRL2"); slots are kept on the
// device. What is found or granted counts at once, also offline. What is bought needs the server, and is paid
// when that has confirmed it: once, also after the time-out or a restart.
#pragma once

#include <span>

#include "engine/time/routine.h"
#include "game/data/ship_id.h"
#include "game/state/drones/drone_file.h"
#include "game/state/drones/drone_profile.h"
#include "protocol/record.h"

namespace game::drones {

struct RequestResultFailed {
  std::string errMessage;
};

// A drone's level 1 is its crafting.
struct DroneStep {
  int drone = 0, level = 0;
  FIELDS(drone, level);
};

class PlayerDroneDataManager : public engine::Referable {
 public:
  using Done = engine::Callback<>;
  using Failed = engine::Callback<const RequestResultFailed&>;

  static engine::Ref<PlayerDroneDataManager> Instance();  // it ends with the account
  PlayerDroneDataManager();

  // --- The catalog ---
  int NumDronesAvailable() const;
  const SOPlayerDrone* GetDroneProfile(int droneIndex) const;      // nullptr if there is no such drone
  engine::TemplateRef GetDroneEntityObject(int droneIndex) const;  // empty then
  engine::PictureRef GetSpriteShipUsingDrone(ShipIndex ship) const;
  // Outside their tables these give the nearest entry.
  const CurrencyPackGroup& GetCurrencyToUnlockDrone(int droneIndex) const;
  const CurrencyPackGroup& GetCurrencyToUpgradeDrone(int droneLevel) const;  // to leave that level

  // --- Parts and levels ---
  // A part is also owned once the drone's boss level was passed on the part's difficulty.
  bool IsDronePartCollected(int droneIndex, int partIndex) const;
  int CountCollectedParts(int droneIndex) const;
  int CountAllCollectedParts() const;
  bool CanCraft(int droneIndex) const { return CountCollectedParts(droneIndex) == SOPlayerDrone::NUM_PARTS; }
  int GetDroneLv(int droneIndex) const;  // 0: not crafted
  bool IsOwnedOrOrdered(int droneIndex) const;
  int CountUnlockedDrone() const;
  std::vector<int> GetAllDroneLevels() const;

  void CollectDronePart(int droneIndex, int partIndex, Done onSuccess = {}, Failed onFailed = {});
  void CollectAllDroneParts(int droneIndex, Done onSuccess = {}, Failed onFailed = {});
  // Unlocks these drones without a price or parts. Drones that the player already has don't change. The call
  // comes at the end of the tick.
  void UnlockDroneWithoutCondition(std::span<const int> droneIndexes, Done onSuccess = {});
  void CraftDrone(int droneIndex, Done onSuccess = {}, Failed onFailed = {});
  void UpgradeDrone(int droneIndex, Done onSuccess = {}, Failed onFailed = {});
  bool IsProcessingServer() const { return isAwaitingServer; }

  // --- Slots ---
  // Callers check that the ship's level has opened a slot; a login empties those that it has not.
  DroneUsingOnShip GetDronesUsingOfShip(ShipIndex ship) const;
  std::optional<ShipIndex> GetShipUsingDrone(int droneIndex) const;
  std::vector<int> GetAllShipEquipDrone() const;  // packed, for the public profile
  void SetEquipDroneLeft(ShipIndex ship, int droneIndex, bool isSaving);
  void SetEquipDroneRight(ShipIndex ship, int droneIndex, bool isSaving);
  void SwapDrones(ShipIndex ship);
  void UnEquipDroneWithoutSaving(int droneIndex);
  void SaveListDroneUsing();

  // --- The drones of a try-now battle ---
  bool isInTryNowMode = false;
  int droneIndexToTryNowL = kNoDrone, droneIndexToTryNowR = kNoDrone;
  void SetTryDrone(int droneIndexL, int droneIndexR);
  void StopTryDrone() { isInTryNowMode = false; }

  void ClearData();  // for developers: no parts, levels or slots
  void LoadAll();
  engine::Event<> onReloadData;  // after a login, and when the server has confirmed a level

 private:
  bool Exists(int droneIndex) const { return droneIndex >= 0 && droneIndex < NumDronesAvailable(); }
  void Buy(int droneIndex, int level, Done onSuccess, Failed onFailed);
  engine::Routine AwaitLevel(DroneStep step, Done onSuccess, Failed onFailed);
  void LoadDroneUsing();
  void Equip(ShipIndex ship, int DroneUsingOnShip::*slot, int droneIndex, bool isSaving);
  void SaveShipEquipDrone(ShipIndex ship);

  std::array<DroneUsingOnShip, kShipCount> droneUsingOnShips;
  bool isAwaitingServer = false;
};

}  // namespace game::drones
