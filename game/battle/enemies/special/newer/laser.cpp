/*
 * Runs one attack from aiming to firing as a single routine that switches things on and never off.
 * The base's cycle calls EndAttack once the routine is done, and again when the enemy is disabled
 * in mid-beam, so all undoing belongs there. Damage comes from a repeating timer beside the
 * routine, which casts a ray along the body's downward direction.
 */
#include "game/battle/enemies/special/newer/special_enemy_base.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/field/ship_facts.h"

namespace game {

struct NewSpecialEnemyLaserConfig : DifficultyConfig {
  int laserTime = 0;               // seconds
  bool rotateAfterPlayer = false;  // while it warns and fires
  bool allowMoveInLaser = false;
};
DESCRIBE(NewSpecialEnemyLaserConfig, cooldown, timeBetweenShots, laserTime, rotateAfterPlayer,
         allowMoveInLaser);

// Aims, warns with a line, then fires a beam that hurts ten times a second.
class NewSpecialEnemyLaserAttack : public AttackByDifficulty<NewSpecialEnemyLaserConfig> {
 public:
  float timePrepare = 2;
  Ref<SceneObject> lineWarning;                        // while it prepares
  Ref<SceneObject> line, lightning, laseringParticle;  // while it fires
  Name attackLoopAnim;

  // One test of the beam.
  void RayCastDamage() {
    SpecialEnemyHelper::HurtShipIn(engine::Probe::Ray(Position().XY(), -object->Up().XY(), 15),
                                   SpecialEnemyHelper::TickDamage(bulletDamage, 10));
  }

 protected:
  Routine Attack() override {
    Roam(false);
    // If this is false, the turn below fixes the aim, and the ship can step out of the line during
    // the warning.
    base->SetAllowRotateToPlayer(Config().rotateAfterPlayer);
    co_await base->TweenRotateToTarget(ShipPosition(), 0.25f);
    lineWarning->SetActive(true);
    co_await engine::Seconds(timePrepare);

    PlayOver(attackLoopAnim, true);
    lineWarning->SetActive(false);
    SpecialEnemyHelper::Switch({line, lightning, laseringParticle}, true);
    if (Config().allowMoveInLaser) Roam(true);
    Every(0.1f, &NewSpecialEnemyLaserAttack::RayCastDamage, engine::TimeKind::Game, 0);
    co_await engine::Seconds(static_cast<float>(Config().laserTime));
  }

  void EndAttack() override {
    base->EmptyAnim(1);
    // The warning line is in the list too, since ForceEndAttack can break off the attack before
    // the beam starts.
    SpecialEnemyHelper::Switch({lineWarning, line, lightning, laseringParticle}, false);
    // The timer is no part of the routine and would go on hurting through the cooldown.
    Cancel(&NewSpecialEnemyLaserAttack::RayCastDamage);
    base->SetAllowRotateToPlayer(true);
  }
};
DESCRIBE(NewSpecialEnemyLaserAttack, configs, timePrepare, lineWarning, line, lightning, laseringParticle,
         attackLoopAnim, RayCastDamage);

}  // namespace game
