// The healing cast of special enemies, of both generations: it heals every enemy in a circle.
#pragma once

#include "engine/collision/collisions.h"
#include "engine/particles/particle_emitter.h"
#include "game/battle/enemies/entity/enemy_entity.h"

namespace game {

// The circle that shows how far a cast reaches.
class HealsParticleControl : public Component {
 public:
  Ref<engine::ParticleEmitter> par1, par2Bigger;  // the first one waits to be played

  void Init(float diameter);

 private:
  void PlayFirst() { par1->Play(); }
};

struct HealingCast {
  Vec3 center;
  float radius = 0;
  float percent = 0;  // of each target's full health
  TemplateRef mainEffect;
  TemplateRef targetEffect;  // a Line in it is drawn from the healer to the target
};

std::vector<engine::Hit> CastCircleAround(const HealingCast& cast);  // the colliders of enemies in reach
void HealTarget(EnemyHealth& health, Vec3 at, const HealingCast& cast);
// Heals all enemies in reach, the healer too; parts that share a health count once. Gives those that have a
// health of their own.
std::vector<EnemyHealth*> CastHealing(const HealingCast& cast);

}  // namespace game
