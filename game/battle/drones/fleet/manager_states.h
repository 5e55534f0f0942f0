// The rules by which drones come and go, one for each kind of battle.
#pragma once

#include "engine/event/ref.h"
#include "game/data/ship_id.h"
#include "game/state/drones/drone_file.h"

namespace game::drones {

class PlayerDroneGameplayManager;

enum class Side { Left, Right };
ENUM_NAMES(Side, Left, Right);
inline constexpr std::array kSides{Side::Left, Side::Right};

std::vector<int> CraftedDronesThatFly();  // what a pickup may bring

class PlayerDroneGameplayManagerState : public engine::Referable {
 public:
  void SetUp(PlayerDroneGameplayManager& manager) { context = &manager, OnSetUp(); }
  virtual void OnUpdate() {}
  virtual void OnDestroy() {}
  virtual void OnCollectedDroneBonusItem(int /*newDroneIndex*/) {}
  virtual void OnRemoveAllDrones() {}
  // Both in seconds.
  virtual float GetExistedTime(Side) const { return 0; }
  virtual float GetLifetimeRemained(Side) const { return -1; }

 protected:
  virtual void OnSetUp() {}
  static void AllowPickups(bool allowed);

  PlayerDroneGameplayManager* context = nullptr;  // owns the state
};

// No drones.
class PlayerDroneGameplayManagerStateTutorial : public PlayerDroneGameplayManagerState {};

class PlayerDroneGameplayManagerStateTryNowShipWithoutDrone : public PlayerDroneGameplayManagerState {
 public:
  void OnDestroy() override { AllowPickups(true); }

 protected:
  void OnSetUp() override { AllowPickups(false); }
};

// The drones that are tried stay for the whole battle, on any ship.
class PlayerDroneGameplayManagerStateTryNowDrone
    : public PlayerDroneGameplayManagerStateTryNowShipWithoutDrone {
 protected:
  void OnSetUp() override;
};

// The ship's own drones, and those of pickups, stay for their lifetime. It stands still while the ship is
// dead.
class PlayerDroneGameplayManagerStatePlayUsingLifeTimeMechanics : public PlayerDroneGameplayManagerState {
 public:
  explicit PlayerDroneGameplayManagerStatePlayUsingLifeTimeMechanics(bool spawnsEquipped)
      : isSpawnEquippedDroneOnChangeShip(spawnsEquipped) {}

  void OnUpdate() override;
  void OnDestroy() override { AllowPickups(true); }
  void OnCollectedDroneBonusItem(int newDroneIndex) override;
  void OnRemoveAllDrones() override;
  float GetExistedTime(Side side) const override;
  float GetLifetimeRemained(Side side) const override;

 private:
  struct Stay {
    double timeSpawn = 0;
    float lifetime = -1;  // without a drone
    int droneIndexBeforeDie = kNoDrone;
    float timeExistedBeforeDie = 0;
  };

  void OnSetUp() override;
  void OnChangedShip(ShipIndex ship);
  void OnPlayerDie();
  void OnPlayerRevive();
  void TryChangeDrone(Side side, int droneIndex);
  void Bring(Side side, int droneIndex, float existed = 0);
  static float LifetimeMultiplier();  // by what the ship wears now
  Side SideForPickup(int droneIndex) const;
  Stay& StayOf(Side side) { return stays[static_cast<int>(side)]; }
  const Stay& StayOf(Side side) const { return stays[static_cast<int>(side)]; }

  bool isSpawnEquippedDroneOnChangeShip;
  ShipIndex currentShipIndex;
  std::array<Stay, 2> stays;
};

}  // namespace game::drones
