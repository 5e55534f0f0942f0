// Blasts: one-time area damage.
#pragma once

#include "engine/particles/effect.h"
#include "game/battle/field/damage.h"
#include "game/battle/field/explosion_damage.h"

namespace game {

using engine::Ref;

// Hurts up to 20 enemies around an object. Each hit is critical by the chance (0 to 1) and shows its number.
void BlastEnemies(const SceneObject& center, float radius, float damage, float critChance,
                  bool alwayShowCritText = false);

// The player's blast: damages enemies at the end of the frame in which it is enabled.
class KtCircleRaycast : public Component {
 public:
  float radius = 1, damage = 0;
  bool alwayShowCritText = false;
  void Enabled() override { Run(Blast()); }

 private:
  engine::Routine Blast();
};

// An enemy's blast: damages the ship and other enemies, or only the enemies.
class KtExplosion : public Component {
 public:
  bool collWithPlayer = true;
  Ref<SceneObject> parent;  // source of the damage value
  float radius = 1;
  float dmgCustom = 0;  // damage to enemies when collWithPlayer is off

  void Setup(float dmg) { dmgCustom = dmg; }
  void Setup(Component& enemyAttack);
  void Raycast() { Run(Blast()); }
  void Created() override;
  void Enabled() override { Raycast(); }

 private:
  engine::Routine Blast();
  void Hurt(SceneObject& object);
  void HurtEnemy(SceneObject& enemy, float damage);
  Ref<IGetEXPDamage> expDamage;
  Ref<IGetDamage> shipDamage;
};

// Warns, blows up and is gone.
class KtTimeBomb : public Component {
 public:
  std::vector<Ref<engine::Effect>> warningPSs, expPSs;
  Ref<SceneObject> coll;  // the damaging collider; activated with the blast
  float time = 1;
  void Enabled() override { Run(Countdown()); }

 private:
  engine::Routine Countdown();
};

}  // namespace game
