// A boss of a template, in its first phase, whose attacks the test starts one at a time.
#pragma once

#include "game/battle/bosses/framework/boss_main_entity.h"
#include "tests/game/battle/fight/fight_fixture.h"

namespace game::bosses {

struct SingleAttackTest : FightTest {
  static constexpr int kHealth = 10000;
  Ref<BossMainEntity> entity;

  void Bring(const char* key) {
    entity = Clone(*TemplateRef(key)).Get<BossMainEntity>();
    entity->Setup(kHealth, 10, 0);
    const EnemyState* fight = entity->phaseConfigs[0].stateInsidePhase.Get();
    ASSERT_TRUE(Until([&] { return entity->CurrentState() == fight; }, 30));
    entity->forceNextState = &entity->object->Add<EnemyState>();  // which does nothing, and takes hits
    game.Tick();
  }
  template <class T>
  T& Part(const char* path) {
    return *entity->object->Find(path)->Get<T>();
  }
  float ShipDamage() const { return ship->HealthMax() - ship->health; }
  EnemyAttackBase& Begin(const char* path, float difficulty = 1) {
    auto& attack = Part<EnemyAttackBase>(path);
    attack.SetUpMetric(10, 1, difficulty);
    attack.StartAction();
    return attack;
  }
  template <class T>
  static std::vector<T*> All() {
    return Objects().FindAll<T>();
  }
  // For classes that have no header.
  static std::vector<Component*> Active(const std::string& className) {
    std::vector<Component*> all = All<Component>();
    std::erase_if(all, [&](const Component* one) { return !one->On() || one->Class().name != className; });
    return all;
  }
  bool RunsToItsEnd(const EnemyAttackBase& attack) {
    return Until([&] { return !attack.IsDoing(); }, 60);
  }
};

}  // namespace game::bosses
