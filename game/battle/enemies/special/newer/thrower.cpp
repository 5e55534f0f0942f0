// The splitter of the newer generation, and the children that it throws at the ship.
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/special/newer/special_enemy_base.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/random_utility.h"

namespace game {

enum class SplitExplodeType { Circle, X, P };
ENUM_NAMES(SplitExplodeType, Circle, X, P);

// Flies untouchable, lands, warns for a second in which it can be shot, and explodes, always as a
// circle. Only that shows its death effect.
class NewSpecialEnemySplitChild : public EnemyEntity {
 public:
  Ref<SceneObject> body, caution;             // from its landing on
  Ref<SceneObject> flight;                    // until then
  std::vector<Ref<SceneObject>> cautionLine;  // warnings of the other explosion types: hidden
  TemplateRef explodeCircle;
  float explodeCircleRadius = 0.35f;

  void Init(Vec3 destination, float damage, float hp) {
    Health()->Setup(hp);
    Run(ExplodeCor(destination, damage));
  }

  void Die() override {
    const TemplateRef effect = std::exchange(templateDie, {});
    EnemyEntity::Die();
    templateDie = effect;
  }

 private:
  void FinishDeath() override { object->SetActive(false); }

  Routine ExplodeCor(Vec3 destination, float damage) {
    SetLanded(false);
    co_await engine::Tween(object).InWorld().JumpTo(destination.XY(), 3, 1, 1.5f).Ease(engine::Ease::Linear);
    SetLanded(true);
    SpecialEnemyHelper::Switch(cautionLine, false);
    co_await engine::Seconds(1);
    const Vec3 at = object->WorldPosition();
    SpecialEnemyHelper::Show(explodeCircle, at);
    SpecialEnemyHelper::HurtShipIn(engine::Probe::Circle(at.XY(), explodeCircleRadius), damage);
    SpecialEnemyHelper::Show(templateDie, at);
    if (On()) Die();
  }

  void SetLanded(bool landed) {
    coll->SetEnabled(landed);
    SpecialEnemyHelper::Switch({body, caution}, landed);
    flight->SetActive(!landed);
  }
};
DESCRIBE(NewSpecialEnemySplitChild, body, caution, flight, cautionLine, explodeCircle, explodeCircleRadius);

struct NewSpecialSplitConfig : DifficultyConfig {
  int maxChildSpawnPerSkill = 1;
  int chancesToMultipleSpawn = 0;  // a draw from 0 to 99 that is at most this throws so many, else one

  // Stored only: each explosion type with its range of draws.
  SplitExplodeType circle = SplitExplodeType::Circle, x = SplitExplodeType::X, p = SplitExplodeType::P;
  std::array<int, 2> chancesCircle{}, chancesX{}, chancesP{};
};
DESCRIBE(NewSpecialSplitConfig, cooldown, timeBetweenShots, maxChildSpawnPerSkill, chancesToMultipleSpawn,
         circle, x, p, chancesCircle, chancesX, chancesP);

// Its cooldown begins with the throw.
class NewSpecialEnemySplitAttack : public AttackByDifficulty<NewSpecialSplitConfig> {
 public:
  TemplateRef childTemplate;
  Name throwAnim;

 protected:
  Habits AfterFlyIn() const override { return {.roams = true}; }

  Routine Attack() override {
    const bool several = Rules().Below(100) <= Config().chancesToMultipleSpawn;
    ZedoObjectPool::Instance()->Run(SpawnChilds(this, several ? Config().maxChildSpawnPerSkill : 1));
    co_return;
  }

 private:
  // A throw that has begun goes on in a pause, and when the thrower is gone, from where that was last.
  static Routine SpawnChilds(LifeRef<NewSpecialEnemySplitAttack> thrower, int count) {
    const TemplateRef child = thrower->childTemplate;
    const float damage = static_cast<float>(thrower->bulletDamage), hp = thrower->base->HpMax() / 3;
    Vec3 from;
    for (int thrown = 0; thrown < count; ++thrown) {
      if (thrower) {
        from = thrower->Position();
        thrower->base->skeleton->QueueFade(1, 0.1f, thrower->PlayOver(thrower->throwAnim));
      }
      engine::Spawn(*child, {.angle = 0.f, .inWorld = from})
          .Get<NewSpecialEnemySplitChild>()
          ->Init(ShipPosition(), damage, hp);
      co_await engine::RealSeconds(0.5f);
    }
  }
};
DESCRIBE(NewSpecialEnemySplitAttack, configs, childTemplate, throwAnim);

}  // namespace game
