// What the weapons and their projectiles have in common.
#pragma once

#include "game/battle/survivor/skills/skill_control.h"
#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

// What a weapon gains by its rare perk, or by the unique one, which replaces that.
template <class Perk>
float DamageIncreasePercentage(const SurvivorWeaponControlAbstract& weapon, const Perk& perk) {
  return weapon.HasPerk(WeaponRarity::UNIQUE) ? perk.perkUniqueAtkIncreasePercentage
         : weapon.HasPerk(WeaponRarity::RARE) ? perk.perkRareAtkIncreasePercentage
                                              : 0;
}
template <class Perk>
float DamageWithPerk(const SurvivorWeaponControlAbstract& weapon, const Perk& perk) {
  return weapon.Damage() * (1 + DamageIncreasePercentage(weapon, perk) / 100);
}

// The damage of a side effect. Neither the weapon's own attack factor nor its perks count.
inline float SideDamage(const SurvivorTriggeredControl& weapon, const Curve& atkPerLevel) {
  const GameplaySurvivorStatsAndBuffs& stats = *weapon.gameplaySurvivorStats;
  return stats.BaseDamage.ModifiedValue() * stats.AllSkillAtkModifier.ApplyModifier(weapon.At(atkPerLevel));
}

inline bool IsEveryNth(int counter, int interval) { return interval >= 1 && counter % interval == 0; }
inline Vec2 PushAlong(Vec2 way, float force, float least = 0.001f) {
  return force > least ? way * force : Vec2();
}

// A gun fires its attack in waves, each a little into the character's shot animation.
class GunControl : public SurvivorWeaponControlAbstract {
 public:
  Curve animSpeedPerLevel = OverLevel(1, 2);
  float delayTriggerShoot = 0.1f;  // from the animation's start, at speed 1

 protected:
  Routine FireWaves(std::function<void()> shoot);
};

// A projectile that flies in a direction, with a plain look and an evolved one.
class WeaponProjectile : public SkillProjectile {
 public:
  Ref<SceneObject> sprite, spriteEvolved, vfxlFlying, vfxlFlyingEvolved;

 protected:
  void BeginFlight(Vec2 direction, float size, bool evolved);
  void ShowLook(bool shown);
  const Ref<SceneObject>& UsedSpriteRenderer() const { return isEvolved ? spriteEvolved : sprite; }
  Vec2 Position() const { return object->WorldPosition().XY(); }
  float SecondsFlown() const { return static_cast<float>(engine::Time().time - timeStartFly); }
  // These two move it by one tick.
  void Advance(float speed);
  void TurnTowards(const SceneObject& target, float radiansPerSecond);
  void ClearTouchedBullets();  // its layer has no contacts with them

  Vec2 way;
  bool isEvolved = false;

 private:
  double timeStartFly = 0;
};

}  // namespace game::skills
