// The battle's one way to call a trap group, and the library of groups (assets/config/traps).
//
//   manager->SetUpMetric({.duration = 8, .damage = 20, .health = 300});
//   const int id = manager->SpawnTrapGroup(TrapType::Meteorite);      ... manager->StopSpawnTrapGroup(id);
#pragma once

#include "engine/asset/config.h"
#include "game/battle/traps/groups/spawner_base.h"
#include "game/core/singletons.h"

namespace game::traps {

// One design of a group.
struct SOTrapGroupSpawnerConfig {
  int id = 0;
  std::string name, description;
  std::vector<TemplateRef> prefabSpawners;

  TemplateRef GetRandomPrefabSpawner() const;  // none if it has none
};
using SpawnerConfigRef = engine::ConfigRef<SOTrapGroupSpawnerConfig>;

// Its choices give an empty reference where there is nothing to choose.
struct SOTrapGroupSpawnerLibrary {
  struct SpecificSpawnerGroup {
    TrapType trapType = TrapType::Rocket;
    std::vector<SpawnerConfigRef> spawnerConfigs;
    std::vector<float> eachSpawnerRandomWeights;  // a short list repeats its last weight
    float groupRandomWeight = 0;
  };
  std::vector<SpawnerConfigRef> allSpawnerConfigs;  // level files choose by the place in this list
  std::vector<SpecificSpawnerGroup> specificSpawnerGroups;

  SpawnerConfigRef GetRandomSOSpawner() const;
  SpawnerConfigRef GetRandomSOSpawnerOfType(TrapType type) const;
  static SpawnerConfigRef GetRandomSOSpawnerOfGroup(const SpecificSpawnerGroup& group);
  std::vector<std::string> TrapSpawnerNames() const;
};

class TrapSpawnManager : public TessarSingleton<TrapSpawnManager> {
 public:
  engine::ConfigRef<SOTrapGroupSpawnerLibrary> trapGroupSpawnerLibrary;

  // For all groups from now on.
  void SetUpMetric(const TrapGroupSpawnerMetric& metric) { spawnerMetric = metric; }
  void SetUpMetric(float duration, float trapDurability, float trapDamage, float trapSpeed,
                   float difficulty) {
    spawnerMetric = {duration, trapDamage, trapDurability, trapSpeed, difficulty};
  }

  // They return the group's id, or -1 if there is no such group. The callback gets the
  // id when the group's last trap is gone; for a duration of 0 that is within the call.
  int SpawnTrapGroup(engine::Callback<int> onAllTrapsDisappeared = {});
  int SpawnTrapGroup(TrapType type, engine::Callback<int> onAllTrapsDisappeared = {});
  int SpawnTrapGroup(SpawnerConfigRef config, engine::Callback<int> onAllTrapsDisappeared = {});
  bool IsLive(int id) const { return dictSpawnerUsing.contains(id); }

  // Only the emitting stops: traps that are out go on.
  void StopSpawnTrapGroup(int id);
  void StopSpawnAllTrapGroup();

 private:
  int GetAutoIdOfNewSpawner();

  std::map<int, Ref<TrapGroupSpawnerBase>> dictSpawnerUsing;
  int autoSpawerId = 0;
  TrapGroupSpawnerMetric spawnerMetric = TrapGroupSpawnerMetric::DefaultMetric();
};

}  // namespace game::traps
