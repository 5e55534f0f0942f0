// The cards that the elemental card weapon throws. The four kinds are in elemental_card.cpp.
#pragma once

#include "game/battle/skills/weapons/weapon_parts.h"

namespace game::skills {

enum class ElementalCardType { COMMON, ELECTRICITY, ICE, FIRE };
ENUM_NAMES(ElementalCardType, COMMON, ELECTRICITY, ICE, FIRE);

// What the weapon gives a card for one throw. Each kind reads what concerns it.
struct CardCharge {
  float damage = 0, critRatio = 0;  // of a contact; zaps have that ratio too
  float size = 1, flySpeed = 5, pushForce = 0;
  bool isAffectBullet = false, isEvolved = false;
  int maxNumHits = 1;                                                 // regular and electric
  float radiusCheckStrike = 1, intervalStrike = 1, damageStrike = 0;  // electric
  float explodeDamage = 1, explodeScale = 1;                          // fire and ice
  float burnDamage = 5, durationBurn = 5;                             // fire; the damage is for a second
  float durationFreeze = 5;                                           // ice
};

// Flies for a fixed time, spinning, and may turn towards an enemy nearby.
class WeaponObjectElementalCard : public WeaponProjectile {
 public:
  float maxDurationFly = 1, durationPush = 0.1f;
  Curve rotateAroundSpeedOverTime = 720;  // degrees a second
  Ref<SceneObject> rotateAnchor;
  float maxHomingAngle = -1;  // radians a second; 0 or less: it flies straight
  float checkHomingTargetInterval = 0.5f, radiusCheckHomingTarget = 2;

  virtual ElementalCardType CardType() const = 0;
  void StartShoot(Vec2 direction, const CardCharge& loaded);
  void Finish() { object->SetActive(false); }

  void Update() override;
  void Touched(const engine::Contact& contact) override;

 protected:
  virtual void OnStartShoot() {}
  virtual void OnUpdate() {}
  virtual void OnCollided(SceneObject& target) = 0;
  virtual void OnLifeTimeEnded() = 0;

  CardCharge charge;

 private:
  void Home();

  LifeRef<SceneObject> homingTarget;
  float nextTimeCheckHomingTarget = 0;  // in seconds flown
  bool isFlying = false;
};

}  // namespace game::skills
