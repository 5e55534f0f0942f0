// The egg layer and its two eggs, both enemies that can be shot: one falls and bursts, one hatches a copy.
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/shots/explosive_bullet.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/special/newer/special_enemy_base.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::Seconds;
using engine::Tween;

// What a copy inherits. The egg carries it, since its layer may be dead or in another life when it hatches.
struct EggHeritage {
  TemplateRef source;
  float hp = 0;
  int damage = 0;
  Floats stats;
};

// Bursts when it is killed or leaves the play area. What moves it is its template's business.
class EggBullet : public EnemyEntity, public IGetDamage {
 public:
  Ref<MGEBull> exBull;
  Ref<ZedoBaseShot> circleShot;  // stored only

  void Init(float hp, int bodyDamage) {
    Health()->Setup(hp);
    entityDamageBase = bodyDamage;
  }
  int GetDamage() override { return entityDamageBase; }

  void Update() override {
    if (!UIPosToWorld::IsInsideScreen(object->WorldPosition())) Die();
  }

 private:
  void FinishDeath() override { exBull->Explode(); }
};
DESCRIBE(EggBullet, exBull, circleShot);

class EggChild : public EnemyEntity {
 public:
  TemplateRef hatchEffect;
  int type = 0;  // stored only

  void Init(EggHeritage from, float timeToSpawn, float hp) {
    heritage = std::move(from);
    Health()->Setup(hp);
    After(timeToSpawn, &EggChild::Hatch);
    Tween(object).InWorld().JumpTo(object->WorldPosition().XY(), 1, 1, 0.5f);
  }

 private:
  void FinishDeath() override { object->SetActive(false); }
  void Hatch();
  EggHeritage heritage;
};
DESCRIBE(EggChild, hatchEffect, type);

struct NewSpecialEnemyEggConfig {
  float cooldown = 0;
  int percentageEggBullet = 0;  // a draw from 0 to 99 that is at most this lays a falling egg
  float percentageEggBulletHp = 0, percentageEggChildHp = 0;  // of the layer's health
  float timeEggSpawn = 3;                                     // seconds until an egg hatches
  int maxSpawn = 2;                                           // such eggs in one life

  int PercentageEggChild() const { return 100 - percentageEggBullet; }
};
DESCRIBE(NewSpecialEnemyEggConfig, cooldown, percentageEggBullet, percentageEggBulletHp, percentageEggChildHp,
         timeEggSpawn, maxSpawn);

// Copies that have hatched lay only falling eggs.
class NewSpecialEnemyEggAttack : public AttackByDifficulty<NewSpecialEnemyEggConfig> {
 public:
  TemplateRef eggChildTemplate, eggBulletTemplate;
  TemplateRef cloneTemplate;  // its own
  Name spawnChildAnim, startSpawnBulletAnim, spawnBulletAnim;

  void SetupEggClone(const EggHeritage& heritage) {
    isClone = true;
    base->statsConfig = heritage.stats;
    base->Health()->Setup(heritage.hp);
    SetDamage(heritage.damage);
    Body().SetScale(0);
    Tween(Body()).ScaleTo(1, 0.25f);
    base->Movement()->SetupInfoRandom({.range = 0.5f, .speed = 1});
    base->Movement()->StartRandomMove(true);
    Run(Awaken());
  }

  void Enabled() override {
    isClone = false;
    spawnCount = 0;
    Body().SetScale(1);
  }

 protected:
  Routine Attack() override {
    Cancel(&NewSpecialEnemyEggAttack::RoamAgain);
    Roam(false);
    const NewSpecialEnemyEggConfig& config = Config();
    const float percent = base->HpMax() / 100;
    if (Rules().Below(100) <= config.percentageEggBullet || isClone || spawnCount >= config.maxSpawn) {
      co_await Seconds(PlayOver(startSpawnBulletAnim));
      Lay<EggBullet>(eggBulletTemplate).Init(config.percentageEggBulletHp * percent, bulletDamage);
      co_await Seconds(PlayOver(spawnBulletAnim));
    } else {
      ++spawnCount;
      co_await Seconds(PlayOver(spawnChildAnim));
      Lay<EggChild>(eggChildTemplate)
          .Init({cloneTemplate, base->HpMax(), bulletDamage, base->statsConfig}, config.timeEggSpawn,
                config.percentageEggChildHp * percent);
    }
    After(1, &NewSpecialEnemyEggAttack::RoamAgain);
  }

  void EndAttack() override { base->EmptyAnim(1); }

 private:
  template <class Kind>
  Kind& Lay(const TemplateRef& egg) {
    return *engine::Spawn(*egg, {.angle = 0.f, .inWorld = Position()}).Get<Kind>();
  }
  Routine Awaken() {
    co_await engine::EndOfFrame();
    base->finishFlyIn.Raise();
  }
  void RoamAgain() { Roam(true); }

  bool isClone = false;
  int spawnCount = 0;
};
DESCRIBE(NewSpecialEnemyEggAttack, configs, eggChildTemplate, eggBulletTemplate, cloneTemplate,
         spawnChildAnim, startSpawnBulletAnim, spawnBulletAnim);

// The copy is placed after it is made: its mover takes the place of its making for its template's.
void EggChild::Hatch() {
  SceneObject& copy = engine::Spawn(*heritage.source);
  copy.SetWorldPosition(object->WorldPosition());
  copy.GetBelow<NewSpecialEnemyEggAttack>()->SetupEggClone(heritage);
  SpecialEnemyHelper::Show(hatchEffect, object->WorldPosition());
  object->SetActive(false);
}

}  // namespace game
