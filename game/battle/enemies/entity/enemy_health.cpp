/*
 * Keeps an enemy's hit points and hands what DecreaseHp and IncreaseHp change on to the parent
 * entity's health, if it has one. Setup gives the starting values and finds a boss its bar; later
 * changes refresh that bar and raise onChangeHealthAction. A loss can also raise halfHpGone or
 * kill the enemy, so DecreaseHp checks that this component still exists.
 */
#include "game/battle/enemies/entity/enemy_health.h"

#include "game/battle/enemies/damage/boss_health_bar.h"
#include "game/battle/enemies/entity/enemy_entity.h"

namespace game {

DESCRIBE(EnemyHealth, healthBar, isBoss, hpGoneToInvoke, halfHpGone, ShowHealthBar, HideHealthBar);

void EnemyHealth::Created() { enemy = Get<EnemyEntity>(); }

void EnemyHealth::Disabled() {
  halfHpGone.Clear();
  onChangeHealthAction.Clear();
  damagePercentTaked = 1;
  isBlockDamage = false;
}

void EnemyHealth::Setup(float hp) {
  // At least 1, so that Ratio has a divisor above zero and the enemy starts alive.
  hpMax = hpCurrent = std::max(hp, 1.f);
  halfWasGone = false;
  if (!healthBar && enemy && IsBoss(enemy->enemyType)) healthBar = BossHealthBarManager::BarFor(object->Id());
  RefreshRatio();
}

void EnemyHealth::DecreaseHp(float val) {
  if (isBlockDamage) return;
  const float taken = damagePercentTaked * val;
  // Hurting the parent may destroy this component, so its life is watched from before that call.
  const LifeRef<EnemyHealth> thisLife = this;
  hpCurrent -= taken;
  if (enemy && enemy->parentEntity && enemy->parentEntity->Health())
    enemy->parentEntity->Health()->DecreaseHp(taken);
  if (!thisLife) return;  // it went with its parent
  // With hpGoneToInvoke 5 and hpMax 200, the first hit that leaves 100 or less raises the event;
  // halfWasGone then blocks it until the next Setup.
  if (hpGoneToInvoke != 0 && !halfWasGone && hpCurrent <= hpMax * static_cast<float>(hpGoneToInvoke) / 10) {
    halfWasGone = true;
    halfHpGone.Raise();
  }
  RefreshRatio();
  // Taken before Die, after which the members may be gone.
  const float ratio = Ratio();
  if (hpCurrent <= 0 && enemy) enemy->Die();
  if (thisLife) onChangeHealthAction.Raise(ratio);
}

void EnemyHealth::IncreaseHp(float val) {
  hpCurrent = std::clamp(hpCurrent + val, 0.f, hpMax);
  if (enemy && enemy->parentEntity && enemy->parentEntity->Health())
    enemy->parentEntity->Health()->IncreaseHp(val);
  RefreshRatio();
  onChangeHealthAction.Raise(Ratio());
}

void EnemyHealth::FullHeal() {
  hpCurrent = hpMax;
  RefreshRatio();
}

void EnemyHealth::RefreshRatio() {
  if (healthBar) healthBar->SetValue(Ratio());
}
void EnemyHealth::ShowHealthBar() {
  if (healthBar) healthBar->Show();
}
void EnemyHealth::HideHealthBar() {
  if (healthBar) healthBar->Hide();
}
void EnemyHealth::NextHealthLayer() {
  if (healthBar) healthBar->NextLayer();
}
void EnemyHealth::SetMaxLayerHealthBoss(int num) {
  if (auto* bar = healthBar ? healthBar->As<BossHealthBar>() : nullptr) bar->SetMaxLayerNumber(num);
}
void EnemyHealth::SetBossName(const std::string& name) {
  if (auto* bar = healthBar ? healthBar->As<BossHealthBar>() : nullptr) bar->SetName(name);
}

}  // namespace game
