#include "game/battle/bosses/scripted/enemy_part_boss.h"

#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/field/hit.h"

namespace game::bosses {

DESCRIBE(EnemyPartBoss, partType, healthBar, healthBarPos);

void EnemyPartBoss::Enabled() {
  isDisable = false;
  if (healthBar->object->Parent() == object) return;
  healthBar->object->SetParent(object);
  healthBar->object->SetPosition(healthBarPos);
}

void EnemyPartBoss::SetInfo(PartInfo info, BigBoss1& boss) {
  main = &boss;
  hpOrigin = hp = std::trunc(info.hpRatio * static_cast<float>(boss.hpBase));
  isDisable = false;
  healthBar->SetValue(1);
}

void EnemyPartBoss::Touched(const Contact& contact) {
  auto* bullet = contact.object.Get<IBulletInfo>();
  if (IsBlockDamage() || !bullet || isDisable) return;
  const Vec3 at = contact.object.WorldPosition();
  TakedDamage(bullet->GetDamage(), object->WorldPosition(), bullet->GetCritRatio());
  bullet->OnInteractive(at);
  bullet->OnInteractiveWithEntity(*main);
}

float EnemyPartBoss::TakedDamage(float damage, Vec3 hitPosition, float critRatio,
                                 const engine::Callback<SceneObject*>& onTargetKilled,
                                 const IDamageSourceInfo*) {
  if (IsBlockDamage() || isDisable) return 0;
  damage = TakeDamageUtility::ApplyCritAndShowDamageText(damage, critRatio, hitPosition);
  hp = std::clamp(hp - damage, 0.f, hpOrigin);
  healthBar->SetValue(hpOrigin > 0 ? hp / hpOrigin : 0);
  main->DecreaseFormHealth(damage);
  main->TakedDamageAnim(partType);
  if (hp == 0) {
    DisablePart();
    onTargetKilled(object);
    // The shares are truncated: a rest of the boss's health may be left that nothing could hit.
    if (main->AllPartsAreDead()) main->Die();
  }
  if (GameplayEnvironmentEffect::IsExistInstance())
    GameplayEnvironmentEffect::Instance()->OnEntityTakedDamage(*this, object->WorldPosition(), damage,
                                                               hp <= 0);
  return damage;
}

void EnemyPartBoss::DisablePart() {
  isDisable = true;
  Get<Collider>()->SetEnabled(false);
  main->ExplosionAnim(partType);
}

}  // namespace game::bosses
