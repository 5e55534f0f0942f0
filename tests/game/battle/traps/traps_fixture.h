// A battle with the traps' managers, and a ship that only counts.
#pragma once

#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/player/player.h"
#include "game/battle/traps/groups/spawn_manager.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

namespace game::traps {

struct TrapsTest : EnemiesTest {
  Ref<TrapSpawnManager> groups;

  void SetUp() override {
    EnemiesTest::SetUp();
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    manager->modeData.isAddTrap = true;
    groups = engine::Clone(*TemplateRef("battle/traps")).Get<TrapSpawnManager>();
  }

  // In place of the one that only counts.
  Player& RealShip() {
    engine::Destroy(*ship->object);
    game.Tick();
    Player& player = *engine::Clone(*TemplateRef("player/ship"), {.position = Vec3{0, -5}}).Get<Player>();
    game.Tick();
    return player;
  }
  void AddPoolFor(const TrapData& record) {
    const int id = EnemyUtils::GetEnemyID(record);
    manager->poolInstance.AddPool(id, *manager->chapter->TemplateOf(id), 0);
  }
  // As a level brings it, but at once.
  TrapBase& Bring(const TrapData& record) {
    AddPoolFor(record);
    auto& trap = *manager->poolInstance.GetInstance(EnemyUtils::GetEnemyID(record))->Get<TrapBase>();
    trap.SetUp(record);
    return trap;
  }
  bool Until(const std::function<bool()>& done, float seconds) {
    for (int tick = 0; tick < seconds * 60 && !done(); ++tick) game.Tick();
    return done();
  }
  template <class T>
  static int Count() {
    return static_cast<int>(engine::Objects().FindAll<T>().size());
  }
};

}  // namespace game::traps
