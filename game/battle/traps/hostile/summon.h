// The trap that marks a place, summons the hostile copy of one of the player's drones there, and ends with
// it. An opponent's card writes the four drone fields itself, and sets it up with a record without
// parameters.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/traps/hostile/hostile_drone.h"

namespace game::traps {

class TrapSummonHostileDrone : public TrapGeneralBase {
 public:
  enum : size_t { INT_DRONE_INDEX, INT_LEVEL_DRONE, INT_NUM_ATTACKS, INT_NUM_PARAMS };
  enum : size_t { FLOAT_DIFFICULTY, FLOAT_NUM_PARAMS };

  Ref<engine::Sprite> spriteDemo;  // a placeholder for editing
  int droneIndex = 0, droneLevel = 1, numAttacks = 5;
  float difficulty = 1, speed = 1;
  Ref<Effect> vfxlSummon;
  SoundFxToPlay sfxStartSummon;
  float delayAppear = 3;

  TrapType Type() const override { return TrapType::HostileDrone; }
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  void Disabled() override;

 private:
  void OnExplosion() override { Leave(); }
  void ClampValues();
  void SpawnDrone();
  void PlaceDrone(const engine::Asset<engine::Template>& loaded);

  LifeRef<HostileDrone> spawnedDrone;
};

}  // namespace game::traps
