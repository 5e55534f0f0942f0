#include "game/battle/backdrop/battle_field_layer.h"

#include "game/battle/backdrop/bg_manager.h"

namespace game {

using namespace engine;

DESCRIBE(BattleFieldLayer, groups, speed, ySpawn, yDisable, spawnCD);

void BattleFieldLayer::Start() {
  for (const Ref<SceneObject>& group : groups) {
    group->SetActive(false);
    waiting.push_back({group});
  }
  Enter(ySpawn - App().showRandom.Within(4, 7));
  spawnTimeCD = spawnCD + App().showRandom.Range(0.f, 3.f);
}

void BattleFieldLayer::LateUpdate() {
  const float step = speed * BGManager::SpeedMultCommon() * Time().delta;
  for (size_t i = 0; i < passing.size();) {
    SceneObject& group = *passing[i].object;
    Vec3 at = group.WorldPosition();
    at.y -= step * passing[i].factor;
    group.SetWorldPosition(at);
    if (at.y >= yDisable) {
      ++i;
      continue;
    }
    group.SetActive(false);
    waiting.push_back(passing[i]);
    passing.erase(passing.begin() + static_cast<long>(i));
  }
  spawnTimeCD -= Time().delta;
  if (spawnTimeCD <= 0 && !waiting.empty()) {
    Enter(ySpawn);
    spawnTimeCD = isTransition ? kWarpPause : spawnCD + App().showRandom.Range(0.f, 3.5f);
  }
}

void BattleFieldLayer::Enter(float y) {
  if (waiting.empty()) return;
  const int chosen = App().showRandom.Below(static_cast<int>(waiting.size()));
  Group group = waiting[chosen];
  waiting.erase(waiting.begin() + chosen);
  group.factor = 1;
  const Vec3 at = group.object->WorldPosition();
  group.object->SetWorldPosition({at.x, y, at.z});
  group.object->SetActive(true);
  passing.push_back(group);
}

BattleFieldLayer::Group* BattleFieldLayer::Find(int group) {
  for (Group& one : passing) {
    if (one.object->Id() == group) return &one;
  }
  return nullptr;
}

void BattleFieldLayer::SetFactor(int group, float to) {
  if (Group* found = Find(group)) found->factor = to;
}

void BattleFieldLayer::SlowBySpecial(int group) {
  if (Group* found = Find(group)) found->factor = std::max(0.5f, found->factor - Time().delta);
}

void BattleFieldLayer::BoosterSpeedSpecial(int group) {
  if (Group* found = Find(group)) found->factor = std::min(1.1f, found->factor + Time().delta);
}

void BattleFieldLayer::SetNewSpeed(float newVal, float transitionTime) {
  Tween(this).To(&BattleFieldLayer::speed, newVal, transitionTime);
}

Routine BattleFieldLayer::ChangeSpeedInsideTime(float newSpeed, float duration, float transitionTime) {
  const float before = speed;
  SetNewSpeed(newSpeed, transitionTime);
  co_await Seconds(duration + transitionTime);
  SetNewSpeed(before, transitionTime);
}

}  // namespace game
