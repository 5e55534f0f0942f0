/*
 * Turns the bullets that touch a part into damage to that part and its boss, and ends the boss's
 * form once the last part breaks.
 */
#include "game/battle/bosses/scripted/enemy_part_boss.h"

namespace game::bosses {

DESCRIBE(EnemyPartBoss, partType);

void EnemyPartBoss::Enabled() {
  isDisable = false;
  SetHealthBar();
}

// Needs the boss's hpBase, so Setup must have run: a share of 0.25 of 1000 gives the part 250.
// Until main is set here, IsBlockDamage turns every hit away.
void EnemyPartBoss::SetInfo(PartInfo info, BigBoss1& boss) {
  main = &boss;
  hpOrigin = hp = std::trunc(info.hpRatio * static_cast<float>(boss.hpBase));
  isDisable = false;
  healthBar->SetValue(1);
}

void EnemyPartBoss::Touched(const Contact& contact) {
  auto* bullet = contact.object.Get<IBulletInfo>();
  if (IsBlockDamage() || !bullet) return;
  const Vec3 at = contact.object.WorldPosition();
  TakedDamage(bullet->GetDamage(), object->WorldPosition(), bullet->GetCritRatio());
  bullet->OnInteractive(at);
  bullet->OnInteractiveWithEntity(*main);
}

void EnemyPartBoss::HurtBoss(float damage) {
  main->DecreaseFormHealth(damage);
  main->TakedDamageAnim(partType);
}

void EnemyPartBoss::Break() {
  DisablePart();
  // The shares are truncated: a rest of the boss's health may be left that nothing could hit.
  if (main->AllPartsAreDead()) main->Die();
}

void EnemyPartBoss::DisablePart() {
  isDisable = true;
  Get<Collider>()->SetEnabled(false);
  main->ExplosionAnim(partType);
}

}  // namespace game::bosses
