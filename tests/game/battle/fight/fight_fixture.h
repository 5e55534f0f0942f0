// A battle with bosses that the test writes down.
#pragma once

#include "game/battle/field/kills.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

namespace game::fight {

struct FightTest : EnemiesTest {
  Ref<MiniBossStateMachine> boss;
  int explosions = 0, bossKills = 0;
  std::vector<std::unique_ptr<SceneObject>> written;

  void SetUp() override {
    EnemiesTest::SetUp();
    GameManager::Instance()->modePlay = GamePlayMode::Chapter;  // for the long entrances
    BossExploded().Add(ship, [this](IEnemy*, Vec3) { ++explosions; });
    EnemyKilled().Add(ship, [this](IEnemy* enemy, Vec3) { bossKills += enemy->Type() > EnemyType::Captain; });
  }

  SceneObject& Make(const std::string& json, const engine::Placement& where = {}) {
    written.push_back(engine::Templates::Get().Build("written", engine::Json::Parse(json)));
    return engine::Clone(*written.back(), where);
  }
  // One that stands still at (0, 3), with 1000 hit points and a damage of 10. `fields` of its machine name
  // its phases and attacks, `children` hold them.
  void MakeBoss(const std::string& fields, const std::string& children) {
    boss = Make(R"({"position": [0, 3], "layer": "Enemy", "CircleCollider": {"radius": 1}, "EnemyHealth": {},
        "MiniBossColliderControl": {"colliders": ["."]}, "MiniBossBodyInflictDamage": {}, "AimToPlayer": {"isAim": true},
        "Skeleton": {"skeleton": "bosses/flash_machine"},
        "MiniBossStateMachine": {"enemyType": "MiniBoss", "customInteractiveWithShip": true, "stateMove": "Move",
                                 "stateDead": "Dead", )" +
                fields + R"(},
        "children": {"Move": {"MiniBossState": {}}, "Dead": {"MiniBossStateDead": {}}, )" +
                children + "}}")
               .Get<MiniBossStateMachine>();
    boss->Setup(1000, 10, 0);
    game.Tick();
  }
  // One of a template, like "miniboss/flash_machine", past its entrance and in this attack.
  void BeginAttack(const char* key, int attack) {
    boss = engine::Clone(*TemplateRef(key)).Get<MiniBossStateMachine>();
    boss->Setup(1000, 10, 0);
    ASSERT_TRUE(Until([this] { return boss->CurrentState() == boss->stateMove.Get(); }, 60));
    boss->ForceNextState(boss->statesAttack.at(attack).Get());
    game.Tick();
  }

  template <class T>
  T& Below(const char* path) {
    return *boss->object->Find(path)->Get<T>();
  }
  std::string StateName() const { return boss->CurrentState()->object->name.Text(); }
  bool Until(const std::function<bool()>& done, float seconds) {
    for (int tick = 0; tick < seconds * 60 && !done(); ++tick) game.Tick();
    return done();
  }
  static int Bullets() { return static_cast<int>(engine::Objects().FindAllByTag("Ebull").size()); }
};

}  // namespace game::fight
