/*
 * Sets up the barrels of two ship weapons for a power level and fires them on two separate
 * cooldowns, a main and a second one. RefreshBulletByLevel has to run before Fire: it gives the
 * barrels their damage and hit callbacks and stores the values that those callbacks use later.
 * Super mode has its own entries in the tables, chosen through OrSuper or Power.
 */
#include "game/battle/player/weapons/barrel_weapons.h"

#include "game/battle/field/damage_numbers.h"
#include "game/battle/field/enemy_facts.h"
#include "game/battle/player/look/ship_animation.h"
#include "game/core/util/random_utility.h"
#include "game/fx/vfx_control.h"
#include "game/state/ships/kt_formulas.h"

namespace game {

DESCRIBE(Ship6Attack, mainFire, leftFire, rightFire, attackTimeCDs, subAttackTimeCDs,
         circleBulletNumberDefault, bulletExp);
DESCRIBE(Ship7Attack, leftMainGuns, rightMainGuns, coreGun, attackTimeCDs, coreAttackTimeCDs, rangeBullets,
         bulletSpeedMutiply, scaleBulletMutiply);

// --- Ship 6 ---

void Ship6Attack::Created() {
  ShipWeapon::Created();
  bulletExp.Init();
}

void Ship6Attack::RefreshBulletByLevel(int level) {
  using namespace KtFormulas;
  levelPowerCurrent = level;
  mainTimeCD = attackTimeCDs.at(OrSuper(level));
  subTimeCD = subAttackTimeCDs.at(OrSuper(level));
  const float stronger = OrSuper(level) == kSuperLevel ? 1.15f : 1;  // its fragments may pass a neighbor
  // Damage grows with the cooldown, so a slower gun loses nothing over time: at 0.1 seconds it is
  // ShipDamage itself, at 0.2 twice that from half as many shots.
  const float damage = stronger * ShipDamage(ShipIndex(5), OrSuper(level)) * mainTimeCD * 10;
  // Of a damage of 100, the main barrel gets 85, each side barrel 12.5 and the burst half of the
  // main part, 42.5.
  expDamage = 0.85f * damage * 0.5f;
  const engine::Callback<Vec3> burst{this, &Ship6Attack::CircleBulletExp};
  mainFire.Setup(0.85f * damage, kShip6BullMainSpeed[level], kShip6BullMainScale[level] * 1.5f,
                 {.onInteractiveAction = burst, .onKillAction = burst});
  for (ShipGunBarrel* side : {&leftFire, &rightFire})
    side->Setup(0.125f * damage, kShip6BullSubSpeed[level], kShip6BullSubScale[level] * 1.5f);
}

void Ship6Attack::Fire() {
  // The two cooldowns are independent, so both groups may fire in the same call. Only the main
  // barrel makes the ship recoil.
  if (attackTimeCDRuntime <= 0) {
    attackTimeCDRuntime = mainTimeCD;
    mainFire.Fire();
    Get<ShipAnimation>()->Recoil();
  }
  if (secondTimeCDRuntime <= 0) {
    secondTimeCDRuntime = subTimeCD;
    leftFire.Fire();
    rightFire.Fire();
  }
}

int Ship6Attack::GetSubBulletExpNumber(int level) {
  constexpr std::array kBonus{0, 0, 1, 1, 2, 2, 3, 3, 3, 4, 4, 4, 5, 5, 5, 6, 6};
  // Levels outside the table add nothing.
  return level >= 0 && level < std::ssize(kBonus) ? kBonus[level] : 0;
}

void Ship6Attack::CircleBulletExp(Vec3 at) {
  constexpr int kInSuperMode = 11;
  // Read when the bullet bursts, not when it was fired, so power collected in between counts.
  // Without a ship component the level of the last refresh is used. The collected power doesn't
  // show super mode, so that has a fixed count of its own.
  const int level = shipComp ? shipComp->AttackComp->levelBullet : levelPowerCurrent;
  const int count = IsOwnSuper() ? kInSuperMode : circleBulletNumberDefault + GetSubBulletExpNumber(level);
  bulletExp.Setup(expDamage, at + Vec3{0, 0.5f}, count);
  bulletExp.Fire();
}

// --- Ship 7 ---

void Ship7Attack::Enabled() {
  ShipWeapon::Enabled();
  // The core gun doesn't fire at once: each time the weapon is enabled, it first waits 6 to 10
  // seconds.
  secondTimeCDRuntime = Rules().Range(6.f, 10.f);
}

void Ship7Attack::RefreshBulletByLevel(int level) {
  levelCurrent = OrSuper(level);
  const float stronger = levelCurrent == kSuperLevel ? 1.25f : 1;  // its shots spread wider
  // The cooldown evens out the rate of fire, as for ship 6. If this comes to 40, each main gun
  // gets 20, the core gun 40, and coreDamage is 300.
  const float damage =
      stronger * attackTimeCDs.at(levelCurrent) * 10 * ShipDamage(ShipIndex(6), levelCurrent);
  coreDamage = 7.5f * damage;
  const engine::Callback<Vec3> showHit{this, [](Vec3 at) { KtVfxRuntime::ShowShip7BulletHit(at); }};
  for (ShipGunBarrel& gun : leftMainGuns) gun.Setup(0.5f * damage, {.onInteractiveAction = showHit});
  for (ShipGunBarrel& gun : rightMainGuns) gun.Setup(0.5f * damage, {.onInteractiveAction = showHit});
  coreGun.Setup(damage, {.onInteractiveWithEntityAction = {this, &Ship7Attack::TakeDmgEntityCoreGun}});
}

void Ship7Attack::RefreshWhenSuper() {
  ShipWeapon::RefreshWhenSuper();
  // The core gun fires as super mode begins, even in the middle of its cooldown, which starts over
  // from here.
  FireCore(kSuperLevel);
}

void Ship7Attack::Fire() {
  const int level = shipComp ? shipComp->AttackComp->Power() : levelCurrent;
  if (attackTimeCDRuntime <= 0) {
    attackTimeCDRuntime = attackTimeCDs[level];
    // The counter goes up with each volley, so the sides take turns: left on even counts, right on
    // odd ones.
    for (ShipGunBarrel& gun : bulletCounter++ % 2 == 1 ? rightMainGuns : leftMainGuns) {
      // A barrel may return no bullet, and then there is nothing to configure.
      if (BulletShipNEW* bullet = gun.Fire())
        bullet->SetConfig(rangeBullets[levelCurrent], bulletSpeedMutiply[level], scaleBulletMutiply[level]);
    }
  }
  if (secondTimeCDRuntime <= 0) FireCore(level);
}

void Ship7Attack::FireCore(int level) {
  secondTimeCDRuntime = coreAttackTimeCDs[level];
  coreGun.Fire();
  Get<ShipAnimation>()->Recoil();
}

void Ship7Attack::TakeDmgEntityCoreGun(Component* hit) {
  const auto* enemy = hit->object->GetAbove<IEnemy>();
  auto* target = hit->object->GetBelow<ITakeDamage>();
  // The extra coreDamage is for living enemies above the normal type. Others take only what the
  // bullet itself deals.
  if (!enemy || !target || enemy->State() == EnemyState::Die || enemy->Type() == EnemyType::Normal) return;
  // Taken before the damage, so the number appears where the hit was, whatever the damage does to
  // the target.
  const Vec3 at = hit->object->WorldPosition() + Vec3{0, 0.35f};
  target->TakedDamageOnEntity(coreDamage);
  if (DamageNumbers()) DamageNumbers()->SpawnCritTextDamage(static_cast<int>(coreDamage), at);
}

}  // namespace game
