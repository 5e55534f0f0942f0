/*
 * Recycles a fixed set of ground groups. Each is either waiting in disableList or moving in
 * enableList: Enter picks a waiting one at random, and LateUpdate moves the active ones down and
 * returns those that have passed yDisable.
 */
#include "game/battle/backdrop/battle_field_layer.h"

#include "game/battle/backdrop/bg_manager.h"

namespace game {

using namespace engine;

DESCRIBE(BattleFieldLayer, groups, speed, ySpawn, yDisable, spawnCD);

void BattleFieldLayer::Start() {
  for (const Ref<SceneObject>& group : groups) {
    group->SetActive(false);
    disableList.push_back({group});
  }
  // The first group starts partway down, so the field is not empty at first: with ySpawn 10 it
  // appears between 3 and 6.
  Enter(ySpawn - App().showRandom.Within(4, 7));
  spawnTimeCD = spawnCD + App().showRandom.Range(0.f, 3.f);
}

void BattleFieldLayer::LateUpdate() {
  const float step = speed * BGManager::SpeedMultCommon() * Time().delta;
  // The index advances only past a group that stays; erasing one moves the next into its place.
  for (size_t i = 0; i < enableList.size();) {
    SceneObject& group = *enableList[i].object;
    Vec3 at = group.WorldPosition();
    at.y -= step * enableList[i].factor;
    group.SetWorldPosition(at);
    if (at.y >= yDisable) {
      ++i;
      continue;
    }
    group.SetActive(false);
    disableList.push_back(enableList[i]);
    enableList.erase(enableList.begin() + static_cast<long>(i));
  }
  spawnTimeCD -= Time().delta;
  // With no group waiting, the countdown runs on below zero, and the next one to retire reenters
  // in the same tick.
  if (spawnTimeCD <= 0 && !disableList.empty()) {
    Enter(ySpawn);
    spawnTimeCD = isTransition ? kWarpPause : spawnCD + App().showRandom.Range(0.f, 3.5f);
  }
}

void BattleFieldLayer::Enter(float y) {
  if (disableList.empty()) return;
  const int chosen = App().showRandom.Below(static_cast<int>(disableList.size()));
  Group group = disableList[chosen];
  disableList.erase(disableList.begin() + chosen);
  // A group may have retired while slowed or sped up.
  group.factor = 1;
  group.object->SetWorldPosition(Vec3{group.object->WorldPosition().x, y});
  group.object->SetActive(true);
  enableList.push_back(group);
}

BattleFieldLayer::Group* BattleFieldLayer::Find(int group) {
  for (Group& one : enableList) {
    if (one.object->Id() == group) return &one;
  }
  return nullptr;
}

void BattleFieldLayer::NormalSpeed(int group) {
  if (Group* found = Find(group)) found->factor = 1;
}

Routine BattleFieldLayer::ChangeFactor(int group, float perSecond, float to) {
  // The product is positive while the factor is still short of its goal, in either direction: from
  // 1 to 0.5 at -1 a second takes half a second. The group is looked up again each tick because
  // changes to enableList invalidate the pointer, and the routine ends once the group retires.
  for (Group* found = Find(group); found && (to - found->factor) * perSecond > 0; found = Find(group)) {
    found->factor += perSecond * Time().delta;
    co_await NextTick();
  }
}

void BattleFieldLayer::SetNewSpeed(float newVal, float transitionTime) {
  Tween(this).To(&BattleFieldLayer::speed, newVal, transitionTime);
}

Routine BattleFieldLayer::ChangeSpeedInsideTime(float newSpeed, float duration, float transitionTime) {
  const float before = speed;
  SetNewSpeed(newSpeed, transitionTime);
  // The duration counts from the end of the first transition: with 3 and 1, the speed changes for
  // one second, holds for three, then takes one to return.
  co_await Seconds(duration + transitionTime);
  SetNewSpeed(before, transitionTime);
}

}  // namespace game
