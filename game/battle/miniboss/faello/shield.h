// Faello's shield. While its loop runs it comes up after a wait, catches the ship's bullets and heals the
// boss, until so many have hit it that it breaks; then the wait begins again.
#pragma once

#include "engine/collision/contact.h"
#include "engine/object/math_values.h"
#include "engine/particles/effect.h"
#include "engine/skeleton/skeleton.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/field/catches_hits.h"
#include "game/battle/field/damage.h"

namespace game::miniboss {

// Beside the shield's collider. A bullet that touches it is spent as on any other target.
class MiniBoss003ShieldCollisionHandler : public Component, public ICatchesHits {
 public:
  engine::Event<int> takeDamage;  // 1 for each collider that enters, and for each hit of a beam
  void CatchHit(float, Vec3) override { takeDamage.Raise(1); }
  void Touched(const engine::Contact& contact) override;
};

class MiniBoss003Shield : public Component {
 public:
  bool isEnableShield = true;
  engine::Ref<engine::Skeleton> skeletonAnimation;
  engine::Ref<engine::Collider> shieldCollider;
  engine::Ref<EnemyHealth> shipHealth;  // the boss's
  engine::Name animShield;
  int animShieldTrackIndex = 1;
  int shieldHP = 10, maxShieldHP = 10;  // it breaks below 0
  engine::FloatRange shieldActivateInterval{20, 20};
  bool canHeal = true;
  engine::FloatRange healingInterval{4, 5};
  int healingAmount = 3;
  engine::Ref<engine::Effect> effectShieldActivate, effectHeal, effectShieldBreak;

  void StartOrContinueShieldLoop();
  // A shield that is up breaks, one that is due stays down. The boss's death stops the loop too.
  void StopShieldLoop();
  void ActivateShield();
  void BreakShield();
  void DeacitvateShield();
  void Heal();
  int HandleDamage(int damage);  // returns the damage that gets through
  bool IsShieldActive() const { return isShieldActive; }

  void Start() override;
  void Step() override;

 private:
  void ScheduleRise();
  void ScheduleHeal();

  bool isShieldLoopRunning = false, isShieldActive = false;
  double nextTimeToHeal = 0;
};

}  // namespace game::miniboss
