/*
 * Turns contacts with a boss's damage zones into collision hits on the ship. A zone passes what it
 * touches, with its scaled damage, to its handler; the control registers InflictDamage as that
 * handler and decides there whether the hit counts. The answer travels back to the zone, which
 * plays its impact sound and effect only for a hit that counted. The zones of one control share a
 * single cooldown.
 */
#include "game/battle/fight/body/collider_control.h"

#include "game/battle/field/ship_facts.h"
#include "game/core/util/effects.h"
#include "game/fx/shake.h"

namespace game::fight {

DESCRIBE(MiniBossBodyInflictDamage, useTriggerEnter, useTriggerStay, sfxImpact, fxImpact, damageMultiplier);
DESCRIBE(MiniBossColliderControl, colliders, delayAfterInflictDamage, shakeStrengthOnCollidePlayer,
         bodyInfDmgContainers, EnableAllColliders, DisableAllColliders);

void MiniBossBodyInflictDamage::Hurt(SceneObject& other) {
  if (!handler || !handler(other, GetDamage())) return;
  sfxImpact.PlaySound();
  ParticleSystemExtension::PlayIfExisted(fxImpact.Get(), ShipPosition());
}

void MiniBossColliderControl::Created() {
  for (const Ref<SceneObject>& container : bodyInfDmgContainers) {
    for (auto* zone : container->AllBelow<MiniBossBodyInflictDamage>(true)) zones.emplace_back(zone);
  }
  if (bodyInfDmgContainers.empty()) {
    for (const Ref<engine::Collider>& collider : colliders) {
      if (auto* zone = collider->Get<MiniBossBodyInflictDamage>()) zones.emplace_back(zone);
    }
  }
  for (const Ref<MiniBossBodyInflictDamage>& zone : zones)
    zone->HandleContactsBy(this, &MiniBossColliderControl::InflictDamage);
}

void MiniBossColliderControl::Switch(bool on) {
  for (const Ref<engine::Collider>& collider : colliders) {
    if (collider) collider->SetEnabled(on);
  }
}

void MiniBossColliderControl::SetDamage(float damage) {
  for (const Ref<MiniBossBodyInflictDamage>& zone : zones) {
    if (zone) zone->SetDamage(damage);
  }
}

bool MiniBossColliderControl::InflictDamage(SceneObject& other, int damage) {
  const double now = engine::Time().time;
  // At a delay of 1, a hit at second 5 blocks others up to and including second 6. Refused
  // contacts leave lastTimeTakeHit alone, so staying in touch does not prolong the wait.
  if (now - lastTimeTakeHit <= delayAfterInflictDamage || other.tag != "Player" || !Ship()) return false;
  lastTimeTakeHit = now;
  DoShakeCamera(shakeStrengthOnCollidePlayer);
  Ship()->TakeHitInCollision(static_cast<float>(damage));
  return true;
}

}  // namespace game::fight
