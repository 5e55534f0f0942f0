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
  controller.PowerUpAction.Add({this, [this](int level) {
                                  if (!IsOwnSuper()) RefreshBulletByLevel(level);  // else once that is over
                                }});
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

// The booster, and what an item gains with the kills, raise the damage in the middle of a battle.
void ShipWeapon::Step() {
  const float damage = ShipDamage(ShipIndex(0), 0);
  if (shipComp && std::exchange(damageNoted, damage) != damage) RefreshBulletByCurrentLevel();
}

void ShipWeapon::DisableFire() {
  if (shipComp) shipComp->AttackComp->DisableAttack();
}

// The weapon rolls for a critical hit itself. Where targets roll too, it tells them the outcome, and they
// raise the damage and show the number.
ShipWeapon::Strike ShipWeapon::Hit(ITakeDamage& target, float damage, float critChance, Vec3 at) {
  const HitModifierList& modifiers = HitModifiers();
  const bool critical = Rules().Chance(modifiers.CritRate(critChance));
  const float dealt = critical ? modifiers.CritDamage(damage) : damage;
  const bool isTold = TakeDamageUtility::DoTargetsRoll();
  if (!isTold && DamageNumbers()) DamageNumbers()->SpawnTextDamage(static_cast<int>(dealt), at, critical);
  target.TakedDamage(isTold ? damage : dealt, at, critical ? -kNeverCritical : kNeverCritical);
  return {dealt, critical};
}

}  // namespace game
