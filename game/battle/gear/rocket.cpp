/*
 * Flies a rocket along its own up direction and bends it towards an enemy until it touches
 * something or its time is up. Explode only switches the object off, so Enabled restores the
 * lifetime and drops the old target for the next flight.
 */
#include "game/battle/gear/rocket.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "game/battle/bullets/plain/blasts.h"
#include "game/battle/drops/clear_object_gameplay_manager.h"
#include "game/battle/field/damage_numbers.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/targets.h"
#include "game/core/util/random_utility.h"

namespace game::gear {

DESCRIBE(Rocket, autoSetTarget, randomAngle, radiusExplosion, expEff, speed, rotateSpeed, timelife);

void Rocket::SetTarget() { target = ClearObjectGameplayManager::Instance()->GetRandomAEnemy(); }

// A target that still exists may have stopped counting as one.
bool Rocket::HasTarget() const { return target && IsTarget(*target); }

void Rocket::Enabled() {
  if (randomAngle) object->SetAngle(Rules().Range(0.f, 360.f));
  timelifeRuntime = timelife;
  target = nullptr;
  if (autoSetTarget) SetTarget();
}

void Rocket::Update() {
  const float delta = engine::Time().delta;
  object->SetPosition(object->Position() + object->Up() * (speed * delta));
  if (!HasTarget()) return;
  const Vec2 way = (target->WorldPosition() - object->WorldPosition()).XY();
  // The rocket flies along its up direction, so its angle is that of the way less 90 degrees.
  object->SetAngle(engine::LerpAngle(object->Angle(), engine::AngleOf(way) - 90, delta * rotateSpeed));
}

void Rocket::LateUpdate() {
  // Searches only on every 60th tick, and also when autoSetTarget is off.
  if (engine::Time().tick % 60 == 0 && !HasTarget()) SetTarget();
  if (timelifeRuntime <= 0) return Explode();
  timelifeRuntime -= engine::Time().delta;
}

void Rocket::Touched(const engine::Contact& contact) {
  // The place is read before Explode switches the rocket off.
  const Vec3 at = object->WorldPosition();
  Explode();
  // With a radius the blast deals all the damage, and the touched object gets no separate hit.
  if (radiusExplosion > 0) return BlastEnemies(*object, radiusExplosion, dmg, HitModifiers().CritRate(0.05f));
  auto* victim = contact.object.Get<ITakeDamage>();
  if (!victim) return;
  victim->TakedDamageOnEntity(dmg);
  if (DamageNumbers()) DamageNumbers()->SpawnCritTextDamage(static_cast<int>(dmg), at);
}

void Rocket::Explode() {
  if (expEff) Spawn(*expEff, {.inWorld = object->WorldPosition()});
  object->SetActive(false);
}

}  // namespace game::gear
