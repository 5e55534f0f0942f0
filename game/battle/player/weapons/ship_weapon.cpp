#include "game/battle/player/weapons/ship_weapon.h"

#include "game/battle/field/constants.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/hit.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/random_utility.h"

namespace game {

void ShipWeapon::Enabled() {
  RefreshBulletByCurrentLevel();
  GameEventManager::StartListening(KtCommonDatas::LevelWin, this, &ShipWeapon::DisableFire);
  if (!shipComp) return;
  PlayerController& controller = *shipComp->playerController;
  controller.PowerUpAction.Add(this, &ShipWeapon::RefreshBulletByLevel);
  controller.StartSuperModeEvent.Add(this, &ShipWeapon::RefreshWhenSuper);
  controller.endSuperMode.Add(this, &ShipWeapon::RefreshWhenEndSuper);
}

void ShipWeapon::Disabled() {
  GameEventManager::StopListening(KtCommonDatas::LevelWin, this, &ShipWeapon::DisableFire);
  if (!shipComp || !shipComp->playerController) return;
  PlayerController& controller = *shipComp->playerController;
  controller.PowerUpAction.RemoveOwner(this);
  controller.StartSuperModeEvent.RemoveOwner(this);
  controller.endSuperMode.RemoveOwner(this);
}

void ShipWeapon::DisableFire() {
  if (shipComp) shipComp->AttackComp->DisableAttack();
}

// The weapon rolls for a critical hit itself, so the target must neither roll again nor show a second number.
ShipWeapon::Strike ShipWeapon::Hit(ITakeDamage& target, float damage, float critChance, Vec3 at) {
  const bool critical = Rules().Chance(HitModifiers().CritRate(critChance));
  if (critical)
    damage = std::max(HitModifiers().CritDamage(damage), damage * KtCommonDatas::CRIT_DMG_DEFAULT);
  const bool targetShowsNumber = !critical && !HitModifiers().Empty();
  if (DamageNumbers() && !targetShowsNumber)
    DamageNumbers()->SpawnTextDamage(static_cast<int>(damage), at, critical);
  if (critical) {
    target.TakedDamageOnEntity(damage);
  } else {
    target.TakedDamage(damage, at, kNeverCritical);
  }
  return {damage, critical};
}

}  // namespace game
