// A piece of a boss that has hit points of its own. What hurts it hurts the boss as well.
#pragma once

#include "game/battle/enemies/entity/enemy_health.h"

namespace game::fight {

struct PartInfo {
  float hpRatio = 0;  // of the boss's base hit points
};

class BossPart : public Component, public ITakeDamage {
 public:
  Ref<EnemyHealthBar> healthBar;
  Vec3 healthBarPos;
  bool isPartBlockDamage = false;
  float hpOrigin = 0, hp = 0;

  void SetHealthBar();  // puts the bar at its place on the part

  float TakedDamage(float damage) override { return TakedDamage(damage, object->WorldPosition()); }
  float TakedDamage(float damage, Vec3 worldPositionHit, float critRatio = 0,
                    const engine::Callback<SceneObject*>& onTargetKilled = {},
                    const IDamageSourceInfo* damageSource = nullptr) override;
  void ApplyForce(Vec2, float) override {}

 protected:
  virtual void HurtBoss(float damage) = 0;
  virtual void Break() = 0;  // no hit points are left
};

}  // namespace game::fight
