// A battle with the real enemies, a ship that only counts, and levels written in the test.
#pragma once

#include "engine/object/pool.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/attack/enemy_attack.h"
#include "game/battle/enemies/entity/diamond_enemy.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "tests/game/battle/test_ship.h"

namespace game {

// Base of the enemy tests. Each test gets its own game, ship and enemy manager, spawns what it
// needs and moves time on by hand with Seconds or game.Tick; nothing happens between these calls.
struct EnemiesTest : testing::Test {
  // Has to stay the first member: collisions is made from it during construction, and it is
  // destroyed after the members below.
  engine::Game game;
  engine::Collisions& collisions = game.Add<engine::Collisions>();
  TestShip* ship = nullptr;
  Ref<EnemyManager> manager;
  std::vector<std::string> events;  // of the level, as they came

  void SetUp() override {
    GameManager::Instance()->modePlay = GamePlayMode::PVP;  // the level comes from the test
    MakePlayArea();
    ship = &MakeShip({0, -5});
    // Cloned inactive, so that the manager has its chapter before SetActive(true) starts it.
    SceneObject& battle = engine::Clone(engine::Templates::Get().Read("battle/enemies"), {.active = false});
    manager = battle.Get<EnemyManager>();
    manager->chapter = engine::ConfigRef<EnemyChapterRuntimeDataSO>("chapters/test");
    battle.SetActive(true);
    for (const char* name :
         {KtCommonDatas::EnterTurn, KtCommonDatas::ExitTurn, EventString::ShowNormalWarning,
          EventString::ShowBossWarning, KtCommonDatas::LastBossDied, KtCommonDatas::LevelEnterWin,
          KtCommonDatas::LevelWin}) {
      // The listeners come after the activation, so events holds nothing that was sent before this
      // point.
      GameEventManager::StartListening(name, manager.Get(), [this, name] { events.push_back(name); });
    }
    Seconds(0.1f);
  }

  // Rounds to whole ticks of 1/60 s: 0.1 s gives 6 ticks, and less than half a tick gives none.
  void Seconds(float seconds) { game.Run(static_cast<int>(std::lround(seconds * 60))); }

  // The enemy gets no way to fly, so it stays where it is put until a test moves it. An enemy that
  // was set inactive may be handed out again by a later call.
  BaseEnemy& Spawn(const char* key, engine::Vec3 at = {0, 3}, float hp = 100) {
    auto& enemy = *engine::Spawn(*engine::TemplateRef(key)).Get<BaseEnemy>();
    enemy.object->SetWorldPosition(at);
    enemy.Health()->Setup(hp);
    return enemy;
  }

  // Writes down what it is told as words in the order of the calls, so one comparison covers both
  // which calls came and their order. Its own critical ratio is 0, which keeps the damage exact.
  struct Bullet : engine::Component, IBulletInfo {
    float damage = 10;
    std::string story;
    float GetDamage() const override { return damage; }
    float GetCritRatio() const override { return 0; }
    void OnInteractive(Vec3) override { story += "hit "; }
    void OnInteractiveWithEntity(Component&) override { story += "enemy "; }
    void OnKill(Vec3) override { story += "kill "; }
  };
  // Flies through whatever is there for one step.
  std::string Shoot(Vec3 at, float damage = 10) {
    // Inactive until tag, layer, collider and damage are set, so it enters the collisions
    // complete.
    SceneObject& object = engine::MakeObject("bullet", {.position = at, .active = false});
    object.tag = "bull", object.layer = LayerOf("PlayerBullet");
    object.Add<engine::CircleCollider>().radius = 0.05f;
    Bullet& bullet = object.Add<Bullet>();
    bullet.damage = damage;
    object.SetActive(true);
    game.Tick();
    engine::Destroy(object);
    return bullet.story;
  }

  // Takes the inside of the "Durations" array: JSON objects with commas between them.
  void Play(const std::string& durations) {
    manager->StartShowEnemyLevel();
    manager->SpawnChapterMode(std::make_shared<const ChapterData>(ReadChapter(engine::Json::Parse(
                                  R"({"Name": "test", "Durations": [)" + durations + "]}"))),
                              "test.json");
  }
  std::vector<EnemyEntity*> Alive() {  // but for the diamond one, which comes when it likes
    std::vector<EnemyEntity*> all = engine::Objects().FindAll<EnemyEntity>();
    std::erase_if(all, [](EnemyEntity* enemy) { return enemy->As<DiamondEnemy>() != nullptr; });
    return all;
  }
};

}  // namespace game
