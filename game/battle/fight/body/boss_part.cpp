/*
 * Takes damage off a part's own hit points and passes it on to the boss through HurtBoss. The boss
 * is hurt before Break runs, and the kill callback and the environment effect come after that.
 */
#include "game/battle/fight/body/boss_part.h"

#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/field/hit.h"

namespace game::fight {

DESCRIBE(PartInfo, hpRatio);
DESCRIBE(BossPart, healthBar, healthBarPos, isPartBlockDamage);

void BossPart::SetHealthBar() {
  if (!healthBar || healthBar->object->Parent() == object) return;
  healthBar->object->SetParent(object);
  healthBar->object->SetPosition(healthBarPos);
}

float BossPart::TakedDamage(float damage, Vec3 worldPositionHit, float critRatio,
                            const engine::Callback<SceneObject*>& onTargetKilled, const IDamageSourceInfo*) {
  if (IsBlockDamage() || isPartBlockDamage) return 0;
  damage = TakeDamageUtility::ApplyCritAndShowDamageText(damage, critRatio, worldPositionHit);
  // Only the part's points are clamped: with 30 left, a hit of 50 leaves 0 here and still passes
  // 50 to HurtBoss.
  hp = std::clamp(hp - damage, 0.f, hpOrigin);
  if (healthBar) healthBar->SetValue(hpOrigin > 0 ? hp / hpOrigin : 0);
  HurtBoss(damage);
  // The exact comparison works because the clamp yields exactly 0.
  if (hp == 0) {
    Break();
    onTargetKilled(object);
  }
  if (GameplayEnvironmentEffect::IsExistInstance())
    GameplayEnvironmentEffect::Instance()->OnEntityTakedDamage(*this, worldPositionHit, damage, hp <= 0);
  return damage;
}

}  // namespace game::fight
