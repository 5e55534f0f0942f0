/*
 * Waits out a warning, then loads and places a hostile drone whose attack decides how long the
 * trap lasts. StartMove checks the values and shows the effect, SpawnDrone looks up the drone's
 * profile after delayAppear, and PlaceDrone runs when the load has ended. The drone gets Explosion
 * as its callback, so its end is the trap's; a missing profile or a failed load ends the trap in
 * the same way.
 */
#include "game/battle/traps/hostile/summon.h"

#include "engine/object/pool.h"
#include "game/data/assets/loading.h"
#include "game/state/drones/player_drone_data_manager.h"

namespace game::traps {

using drones::PlayerDroneDataManager;

DESCRIBE(TrapSummonHostileDrone, spriteDemo, droneIndex, droneLevel, numAttacks, difficulty, speed,
         vfxlSummon, sfxStartSummon, delayAppear);

void TrapSummonHostileDrone::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  // The base is told not to start, as the fields below have to be filled first.
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  if (HasBlock(data, INT_NUM_PARAMS, FLOAT_NUM_PARAMS)) {
    droneIndex = data.paramsInt[INT_DRONE_INDEX];
    droneLevel = data.paramsInt[INT_LEVEL_DRONE];
    numAttacks = data.paramsInt[INT_NUM_ATTACKS];
    difficulty = data.paramsFloat[FLOAT_DIFFICULTY];
  }
  speed = timeMove;
  Place(data);
  object->SetWorldAngle(0);
  if (start) StartMove();
}

void TrapSummonHostileDrone::StartMove() {
  constexpr float kLeastSpeed = 0.1f;
  // 0.05 is refused, while 0.1 and negative speeds pass.
  if (speed >= 0 && speed < kLeastSpeed) return Reject("its drone would stand still");
  ClampValues();
  if (spriteDemo) spriteDemo->SetEnabled(false);
  ParticleSystemExtension::PlayIfExisted(vfxlSummon.Get());
  sfxStartSummon.PlaySound();
  After(delayAppear, &TrapSummonHostileDrone::SpawnDrone);
}

// They may come from an opponent. A negative count or factor stays: the drone takes it for 1.
void TrapSummonHostileDrone::ClampValues() {
  constexpr int kMostAttacks = 30;
  constexpr float kMostDifficulty = 10;  // it multiplies the volleys of an attack
  const auto values = [this] { return std::tuple(droneIndex, droneLevel, numAttacks, difficulty); };
  const auto given = values();
  // The lower bound is applied last: with no drones available the upper bound is -1, and the index
  // still comes out as 0. std::clamp must not be given such crossed bounds.
  droneIndex =
      std::max(0, std::min(droneIndex, PlayerDroneDataManager::Instance()->NumDronesAvailable() - 1));
  droneLevel = std::clamp(droneLevel, 1, drones::SOPlayerDrone::MAX_UPGRADE_LEVEL);
  numAttacks = std::min(numAttacks, kMostAttacks);
  difficulty = std::min(difficulty, kMostDifficulty);
  if (values() != given)
    engine::LogWarning("The values of a hostile drone are out of range, and are clamped: " + Describe());
}

void TrapSummonHostileDrone::SpawnDrone() {
  const auto* profile = PlayerDroneDataManager::Instance()->GetDroneProfile(droneIndex);
  if (!profile || !profile->hostileDroneAssetRef) return Explosion();
  AddressableUtils::LoadAssetByReference(
      engine::AssetRef<engine::Template>(profile->hostileDroneAssetRef.Key()),
      {this, &TrapSummonHostileDrone::PlaceDrone});
}

void TrapSummonHostileDrone::PlaceDrone(const engine::Asset<engine::Template>& loaded) {
  if (!loaded) return Explosion();
  ParticleSystemExtension::StopIfExisted(vfxlSummon.Get());
  spawnedDrone = engine::Spawn(loaded->Root(), {.inWorld = object->WorldPosition()}).Get<HostileDrone>();
  // Comes before StartAttack, so that the attack begins with these values.
  spawnedDrone->SetUpMetric(droneLevel, numAttacks, static_cast<float>(damage), speed, difficulty);
  spawnedDrone->StartAttack({this, &TrapGeneralBase::Explosion});
}

// However the trap ends, it takes its drone with it.
void TrapSummonHostileDrone::Disabled() {
  SwitchOff({vfxlSummon.Get()});
  // There is no drone yet if the trap ends during the warning or the load.
  if (spawnedDrone && !engine::App().Closing()) {
    spawnedDrone->CancelAttack();
    spawnedDrone->object->SetActive(false);
  }
  TrapGeneralBase::Disabled();
}

}  // namespace game::traps
