/*
 * Runs the cycle of a shield that rises, takes hits, breaks and rises again. Two flags carry it:
 * one for the loop, one for the shield being up. Lowering goes through DeacitvateShield(), which
 * books the next rise as long as the loop runs. Hits come in as events from the handler beside the
 * collider, while Step() watches for the boss's death and heals.
 */
#include "game/battle/miniboss/faello/shield.h"

#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"

namespace game::miniboss {

using namespace engine;
using ParticleSystemExtension::PlayIfExisted;

DESCRIBE(MiniBoss003ShieldCollisionHandler, takeDamage);
DESCRIBE(MiniBoss003Shield, isEnableShield, skeletonAnimation, shieldCollider, shipHealth, animShield,
         animShieldTrackIndex, shieldHP, maxShieldHP, shieldActivateInterval, canHeal, healingInterval,
         healingAmount, effectShieldActivate, effectHeal, effectShieldBreak, StartOrContinueShieldLoop,
         StopShieldLoop, ActivateShield, BreakShield, DeacitvateShield, Heal);

void MiniBoss003ShieldCollisionHandler::Touched(const Contact& contact) {
  // Only objects with bullet info are told of the hit, but whatever touches costs the shield 1.
  if (auto* bullet = contact.object.Get<IBulletInfo>()) bullet->OnInteractive(contact.object.WorldPosition());
  takeDamage.Raise(1);
}

void MiniBoss003Shield::Start() {
  // Brings the collider in line with the flag, so a shield that is down catches nothing.
  shieldCollider->SetEnabled(isShieldActive);
  if (auto* contacts = shieldCollider->Get<MiniBoss003ShieldCollisionHandler>())
    contacts->takeDamage.Add(this, [this](int damage) { HandleDamage(damage); });
}

void MiniBoss003Shield::Step() {
  if (shipHealth->Get<EnemyEntity>()->state == EnemyState::Die) return StopShieldLoop();
  if (!canHeal || !isShieldActive || Time().time <= nextTimeToHeal) return;
  Heal();
  ScheduleHeal();
}

void MiniBoss003Shield::StartOrContinueShieldLoop() {
  // The exchange tests and sets at once: a second call returns here and leaves the pending rise as
  // it was.
  if (!isEnableShield || std::exchange(isShieldLoopRunning, true)) return;
  // Starts from the lowered state, which books the first rise, 20 seconds ahead by default.
  DeacitvateShield();
}

void MiniBoss003Shield::StopShieldLoop() {
  // Cleared before BreakShield(), or DeacitvateShield() would book another rise.
  isShieldLoopRunning = false;
  Cancel(&MiniBoss003Shield::ActivateShield);
  if (isShieldActive) BreakShield();
}

void MiniBoss003Shield::ActivateShield() {
  if (!isEnableShield) return;
  PlayIfExisted(effectShieldActivate.Get());
  skeletonAnimation->Play(animShield, {.track = animShieldTrackIndex, .loop = true});
  shieldCollider->SetEnabled(true);
  isShieldActive = true;
  shieldHP = maxShieldHP;
  ScheduleHeal();
}

void MiniBoss003Shield::BreakShield() {
  PlayIfExisted(effectShieldBreak.Get());
  DeacitvateShield();
}

void MiniBoss003Shield::DeacitvateShield() {
  skeletonAnimation->Fade(animShieldTrackIndex, 0.25f);
  shieldCollider->SetEnabled(false);
  isShieldActive = false;
  if (isShieldLoopRunning) ScheduleRise();
}

void MiniBoss003Shield::Heal() {
  shipHealth->IncreaseHp(static_cast<float>(healingAmount));
  PlayIfExisted(effectHeal.Get());
}

int MiniBoss003Shield::HandleDamage(int damage) {
  if (!isShieldActive) return damage;
  shieldHP -= damage;
  // Exactly 0 still holds: of 10 points ten hits of 1 leave 0, and the eleventh breaks it. Even
  // that last hit lets nothing through.
  if (shieldHP < 0) BreakShield();
  return 0;
}

void MiniBoss003Shield::ScheduleRise() {
  // At most one rise is pending, however often the shield is lowered.
  Cancel(&MiniBoss003Shield::ActivateShield);
  After(shieldActivateInterval.Pick(Rules()), &MiniBoss003Shield::ActivateShield);
}

void MiniBoss003Shield::ScheduleHeal() { nextTimeToHeal = Time().time + healingInterval.Pick(Rules()); }

}  // namespace game::miniboss
