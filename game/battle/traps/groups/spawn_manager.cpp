/*
 * Draws a group's design, clones one of its spawners and keeps it under an id until its last trap
 * is gone. The calls by type or without a choice draw a config from the library and pass it to the
 * overload that does the spawning. The current metric is handed to a spawner just before it
 * starts, so it has to be set before the call. Canceling only ends the emitting; the id stays live
 * until the spawner reports that its traps are gone.
 */
#include "game/battle/traps/groups/spawn_manager.h"

#include "game/core/util/random_utility.h"

namespace game::traps {

DESCRIBE(SOTrapGroupSpawnerConfig, id, name, description, prefabSpawners);
DESCRIBE(SOTrapGroupSpawnerLibrary::SpecificSpawnerGroup, trapType, spawnerConfigs, eachSpawnerRandomWeights,
         groupRandomWeight);
DESCRIBE(SOTrapGroupSpawnerLibrary, allSpawnerConfigs, specificSpawnerGroups);
DESCRIBE(TrapSpawnManager, trapGroupSpawnerLibrary);

TemplateRef SOTrapGroupSpawnerConfig::GetRandomPrefabSpawner() const {
  return prefabSpawners.empty() ? TemplateRef() : Rules().Pick(prefabSpawners);
}

SpawnerConfigRef SOTrapGroupSpawnerLibrary::GetRandomSOSpawner() const {
  // Built in the order of the groups, so the drawn index fits both lists. A negative index means
  // that nothing could be drawn.
  std::vector<float> weights;
  for (const SpecificSpawnerGroup& group : specificSpawnerGroups) weights.push_back(group.groupRandomWeight);
  const int drawn = RandomUtility::GetWeightedRandomIndex(weights);
  return drawn < 0 ? SpawnerConfigRef() : GetRandomSOSpawnerOfGroup(specificSpawnerGroups[drawn]);
}

SpawnerConfigRef SOTrapGroupSpawnerLibrary::GetRandomSOSpawnerOfType(TrapType type) const {
  // Only the first group of a type is found, and its groupRandomWeight plays no part here.
  const auto group = std::ranges::find(specificSpawnerGroups, type, &SpecificSpawnerGroup::trapType);
  return group == specificSpawnerGroups.end() ? SpawnerConfigRef() : GetRandomSOSpawnerOfGroup(*group);
}

SpawnerConfigRef SOTrapGroupSpawnerLibrary::GetRandomSOSpawnerOfGroup(const SpecificSpawnerGroup& group) {
  std::vector<float> weights = group.eachSpawnerRandomWeights;
  const float last = weights.empty() ? 0 : weights.back();
  // Makes one weight for each config: three configs with weights 2 and 5 get 2, 5, 5. Surplus
  // weights are cut off, and with none given all become 0.
  weights.resize(group.spawnerConfigs.size(), last);
  const int drawn = RandomUtility::GetWeightedRandomIndex(weights);
  return drawn < 0 ? SpawnerConfigRef() : group.spawnerConfigs[drawn];
}

std::vector<std::string> SOTrapGroupSpawnerLibrary::TrapSpawnerNames() const {
  std::vector<std::string> names;
  // An empty entry keeps its place as an empty name, so that a name's index is still the config's
  // index.
  for (const SpawnerConfigRef& config : allSpawnerConfigs) names.push_back(config ? config->name : "");
  return names;
}

int TrapSpawnManager::SpawnTrapGroup(engine::Callback<int> onAllTrapsDisappeared) {
  if (!trapGroupSpawnerLibrary) return -1;
  return SpawnTrapGroup(trapGroupSpawnerLibrary->GetRandomSOSpawner(), std::move(onAllTrapsDisappeared));
}

int TrapSpawnManager::SpawnTrapGroup(TrapType type, engine::Callback<int> onAllTrapsDisappeared) {
  if (!trapGroupSpawnerLibrary) return -1;
  return SpawnTrapGroup(trapGroupSpawnerLibrary->GetRandomSOSpawnerOfType(type),
                        std::move(onAllTrapsDisappeared));
}

int TrapSpawnManager::SpawnTrapGroup(SpawnerConfigRef config, engine::Callback<int> onAllTrapsDisappeared) {
  const TemplateRef source = config ? config->GetRandomPrefabSpawner() : TemplateRef();
  if (!source) return -1;
  const int id = GetAutoIdOfNewSpawner();
  const Ref<TrapGroupSpawnerBase> spawner =
      engine::Clone(*source, {.parent = object, .inWorld = source->Position()}).Get<TrapGroupSpawnerBase>();
  // Entered before the start, because a group may end within StartSpawn and its callback must find
  // the entry to erase.
  dictSpawnerUsing[id] = spawner;
  spawner->SetUpMetric(spawnerMetric);
  spawner->StartSpawn({}, {}, {this, [this, id, spawner, onAllTrapsDisappeared] {
                                 // The entry goes first, so IsLive is already false for this id
                                 // when the caller's callback runs.
                                 dictSpawnerUsing.erase(id);
                                 engine::Destroy(*spawner->object);
                                 onAllTrapsDisappeared(id);
                               }});
  return id;
}

int TrapSpawnManager::GetAutoIdOfNewSpawner() {
  // Ids run from 1 to INT_MAX and then from 1 again, passing over those still in use.
  do {
    autoSpawerId = autoSpawerId == INT_MAX ? 1 : autoSpawerId + 1;
  } while (IsLive(autoSpawerId));
  return autoSpawerId;
}

void TrapSpawnManager::StopSpawnTrapGroup(int id) {
  const auto found = dictSpawnerUsing.find(id);
  if (found != dictSpawnerUsing.end() && found->second) found->second->CancelSpawn();
}

void TrapSpawnManager::StopSpawnAllTrapGroup() {
  const auto live = dictSpawnerUsing;  // a group without traps leaves the map as it is canceled
  // Each id is looked up again in the real map, so a group that left it during an earlier cancel
  // is passed over.
  for (const auto& [id, spawner] : live) StopSpawnTrapGroup(id);
}

}  // namespace game::traps
