// A blast that hurts every enemy within its collider by a share of its health, and clears away what bombs
// clear away. Many targets are processed over several ticks.
#pragma once

#include "engine/collision/collider.h"
#include "engine/object/template.h"
#include "game/battle/field/enemy_facts.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game {

class BoosterBombExplosion : public engine::Component {
 public:
  engine::LayerMask affectedLayers;
  engine::TemplateRef vfxExplode;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode;
  // Percent of an enemy's maximum health.
  float damagePercentageOnEnemyNormal = 100, damagePercentageOnEnemySpecial = 30,
        damagePercentageOnEnemyCaptain = 15, damagePercentageOnEnemyBoss = 3;
  float damagePercentageDefault = 999;  // flat damage to enemies without health
  int collisionCheckCountPerFrame = 20;

  float GetDamageScale(EnemyType type) const;  // 0 to 1
  void Enabled() override { Run(Explode()); }

 private:
  engine::Routine Explode();
  void Hit(engine::SceneObject& object, std::vector<int>& hitAlready);
};

}  // namespace game
