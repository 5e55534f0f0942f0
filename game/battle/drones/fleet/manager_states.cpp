/*
 * Keeps the two slots filled by asking the manager for a drone or for none. SetUp hands a state
 * its manager and then runs OnSetUp, where a state settles pickups and its first drones. In the
 * lifetime state each change of a slot goes through Bring, which starts the clock once the drone
 * appears, and OnUpdate empties a side whose clock has run out. Death stores the drone and its
 * elapsed time for each side, and revival passes both back to Bring.
 */
#include "game/battle/drones/fleet/manager_states.h"

#include "game/app/game_manager.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/player/player.h"
#include "game/state/drones/player_drone_data_manager.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/ship_data_manager.h"

namespace game::drones {

using LifetimeState = PlayerDroneGameplayManagerStatePlayUsingLifeTimeMechanics;

// A drone counts with a level of at least 1 and an entity object to spawn. The result is in rising
// index order and is empty if none qualifies.
std::vector<int> CraftedDronesThatFly() {
  const PlayerDroneDataManager& owned = *PlayerDroneDataManager::Instance();
  std::vector<int> crafted;
  for (int index = 0; index < owned.NumDronesAvailable(); ++index) {
    if (owned.GetDroneLv(index) >= 1 && owned.GetDroneEntityObject(index)) crafted.push_back(index);
  }
  return crafted;
}

void PlayerDroneGameplayManagerState::AllowPickups(bool allowed) {
  // Without a drop manager there is nothing to switch. OnDestroy comes through here too, when that
  // manager may already be gone.
  if (!DropBonusManager::IsExistInstance()) return;
  DropBonusManager& drops = *DropBonusManager::Instance();
  allowed ? drops.AllowDrop(DropBoosterType::Drone) : drops.PreventDrop(DropBoosterType::Drone);
}

// Pickups stay shut out until the inherited OnDestroy lets them in again.
void PlayerDroneGameplayManagerStateTryNowDrone::OnSetUp() {
  AllowPickups(false);
  const PlayerDroneDataManager& tried = *PlayerDroneDataManager::Instance();
  context->ChangeDrone(Side::Left, tried.droneIndexToTryNowL, context->droneLevelToTry);
  context->ChangeDrone(Side::Right, tried.droneIndexToTryNowR, context->droneLevelToTry);
}

// --- Drones with a lifetime ---

void LifetimeState::OnSetUp() {
  Player& player = *Player::Instance();
  player.DieAction.Add(this, &LifetimeState::OnPlayerDie);
  player.ReviveAction.Add(this, &LifetimeState::OnPlayerRevive);
  player.playerController->ChangeShipAction.Add(this, &LifetimeState::OnChangedShip);
  // The ship already in use raises no change event here, so it is handled by hand once.
  OnChangedShip(GameManager::Instance()->ShipUsingIndex());
}

void LifetimeState::OnChangedShip(ShipIndex ship) {
  currentShipIndex = ship;
  const int slots = SOPlayerDrone::GetNumSlotUnlocked(ShipDataManager::GetShipLv(ship));
  AllowPickups(slots > 0);
  // Pickups and currentShipIndex are settled before this return. Without the flag, a change of
  // ship leaves the flying drones as they are.
  if (!isSpawnEquippedDroneOnChangeShip) return;
  const DroneUsingOnShip equipped = PlayerDroneDataManager::Instance()->GetDronesUsingOfShip(ship);
  // With one unlocked slot the left side gets its drone and the right is emptied; with none, both
  // are emptied.
  TryChangeDrone(Side::Left, slots > 0 ? equipped.droneIndexLeft : kNoDrone);
  TryChangeDrone(Side::Right, slots > 1 ? equipped.droneIndexRight : kNoDrone);
}

// The drone that is there already begins its lifetime anew.
void LifetimeState::TryChangeDrone(Side side, int droneIndex) {
  // The test for a negative index keeps an empty slot from matching a request for no drone.
  if (droneIndex >= 0 && droneIndex == context->At(side).droneIndex) {
    StayOf(side).timeSpawn = engine::Time().time;
  } else {
    Bring(side, droneIndex);
  }
}

void LifetimeState::Bring(Side side, int droneIndex, float existed) {
  // Until the drone appears, the side has no running lifetime: OnUpdate skips it and
  // GetExistedTime gives 0.
  StayOf(side).lifetime = -1;
  if (droneIndex < 0) return context->ChangeDrone(side, kNoDrone);
  const int level = PlayerDroneDataManager::Instance()->GetDroneLv(droneIndex);
  const auto beginLifetime = [=, this] {
    const int seconds = PlayerDroneDataManager::Instance()->GetDroneProfile(droneIndex)->GetLifeTime(level);
    StayOf(side).lifetime = LifetimeMultiplier() * static_cast<float>(seconds);
    // The start is moved back by the time already spent. A drone with 20 seconds that was out for
    // 8 before the ship died has 12 left.
    StayOf(side).timeSpawn = engine::Time().time - existed;
  };
  context->ChangeDrone(side, droneIndex, level, {this, beginLifetime});
}

float LifetimeState::LifetimeMultiplier() {
  // The skill value is a percentage on top: 100 doubles the lifetime.
  return 1 + ships::ItemEquippedDataManager::GetSkillValue(ships::ItemSkill::IncreaseDroneTime) / 100;
}

void LifetimeState::OnUpdate() {
  for (const Side side : kSides) {
    const Ref<PlayerDroneEntity>& drone = context->At(side).drone;
    // An empty side has -1 remaining, so the lifetime must be tested as well. A special attack is
    // allowed to finish, and the remaining time just sinks further below zero meanwhile.
    if (drone && StayOf(side).lifetime > 0 && GetLifetimeRemained(side) < 0 &&
        !drone->IsPerformingSpecialAttack()) {
      Bring(side, kNoDrone);
    }
  }
}

void LifetimeState::OnCollectedDroneBonusItem(int newDroneIndex) {
  const int slots = SOPlayerDrone::GetNumSlotUnlocked(ShipDataManager::GetShipLv(currentShipIndex));
  // A single slot is the left one, whatever it holds; without a slot the pickup does nothing.
  if (slots > 0) TryChangeDrone(slots == 1 ? Side::Left : SideForPickup(newDroneIndex), newDroneIndex);
}

// Where that drone is, else an empty slot, else the one whose drone would leave first.
Side LifetimeState::SideForPickup(int droneIndex) const {
  for (const Side side : kSides) {
    if (context->At(side).droneIndex == droneIndex) return side;
  }
  for (const Side side : kSides) {
    if (!context->At(side).drone) return side;
  }
  // With 3 seconds left on the left and 7 on the right, the left is replaced. A tie goes to the
  // right.
  return GetLifetimeRemained(Side::Left) < GetLifetimeRemained(Side::Right) ? Side::Left : Side::Right;
}

// This also forgets what was stored at death, so a later revival brings nothing back.
void LifetimeState::OnRemoveAllDrones() { stays = {}; }

void LifetimeState::OnPlayerDie() {
  for (const Side side : kSides) {
    const PlayerDroneGameplayManager::Slot& slot = context->At(side);
    StayOf(side).droneIndexBeforeDie = slot.drone ? slot.droneIndex : kNoDrone;
    // Must be read before Bring, which clears the lifetime and would make this 0.
    StayOf(side).timeExistedBeforeDie = GetExistedTime(side);
    Bring(side, kNoDrone);
  }
}

void LifetimeState::OnPlayerRevive() {
  for (const Side side : kSides) {
    const Stay stay = StayOf(side);
    if (stay.droneIndexBeforeDie >= 0) Bring(side, stay.droneIndexBeforeDie, stay.timeExistedBeforeDie);
  }
}

float LifetimeState::GetExistedTime(Side side) const {
  return StayOf(side).lifetime > 0 ? static_cast<float>(engine::Time().time - StayOf(side).timeSpawn) : 0;
}
float LifetimeState::GetLifetimeRemained(Side side) const {
  return StayOf(side).lifetime - GetExistedTime(side);
}

}  // namespace game::drones
