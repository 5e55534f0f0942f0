// The body or a wing of one form of BigBoss1. It has a share of the form's health, and passes every hit on to
// the boss in full.
#pragma once

#include "game/battle/bosses/scripted/big_boss1.h"
#include "game/battle/enemies/damage/health_bar.h"

namespace game::bosses {

class EnemyPartBoss : public Component, public ITakeDamage {
 public:
  BigBoss1::PartType partType = BigBoss1::PartType::Body;
  Ref<EnemyHealthBar> healthBar;
  Vec3 healthBarPos;

  float hpOrigin = 0, hp = 0;
  bool isDisable = false;

  void SetInfo(PartInfo info, BigBoss1& boss);
  void DisablePart();

  float TakedDamage(float damage) override { return TakedDamage(damage, object->WorldPosition()); }
  float TakedDamage(float damage, Vec3 hitPosition, float critRatio = 0,
                    const engine::Callback<SceneObject*>& onTargetKilled = {},
                    const IDamageSourceInfo* damageSource = nullptr) override;
  bool IsBlockDamage() const override { return !main || main->IsBlockDamage(); }
  void ApplyForce(Vec2, float) override {}

  void Enabled() override;
  void Touched(const Contact& contact) override;

 private:
  Ref<BigBoss1> main;
};

}  // namespace game::bosses
