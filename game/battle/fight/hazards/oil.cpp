/*
 * Lets a bubble wander until its time is up, it meets the player or a booster bomb pops it, and
 * may leave a puddle there. Step steers towards a random place that ChangeDestination renews at
 * intervals. These endings meet in EndBulletLifetime, which spawns the puddle and hands it to the
 * callback given at the launch. The puddle turns the player's contacts into one flag, raises an
 * event when that changes, and removes itself after its duration.
 */
#include "game/battle/fight/hazards/oil.h"

#include "engine/collision/contact.h"
#include "engine/object/math_values.h"
#include "engine/object/pool.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/fight/motion/areas.h"
#include "game/battle/fight/motion/screen_places.h"
#include "game/core/util/effects.h"

namespace game::fight {

using namespace engine;

DESCRIBE(Boss10OilZone, vfxOilPuddle, prefabVfxExplode, prefabVfxRemove, shakeOnSpawn, sfxSpawn, sfxRemove);
DESCRIBE(Boss10BulletOil, damage, speed, difficulty, prefabOilZone, moveableArea, areaDivision,
         changeDestinationInterval, maxFlySpeed, maxSteeringForce, prefabVfxExplode);

// --- The puddle ---

void Boss10OilZone::SpawnZone(Vec2 position, float existDuration, EffectOverlayFade* overlay) {
  object->SetWorldPosition(Vec3(position));
  PlayAtOwnScale(prefabVfxExplode);
  ParticleSystemExtension::PlayIfExisted(vfxOilPuddle.Get());
  darkOverlay = overlay;
  sfxSpawn.PlaySound();
  shakeOnSpawn.StartShake();
  if (existDuration <= 0) return Remove();
  After(existDuration, &Boss10OilZone::Remove);
}

void Boss10OilZone::Remove() {
  // Only a puddle that is still playing gets the removal effect; the sound and the switching off
  // follow in either case.
  if (vfxOilPuddle && vfxOilPuddle->Playing()) {
    vfxOilPuddle->Stop();
    PlayAtOwnScale(prefabVfxRemove);
  }
  sfxRemove.PlaySound();
  object->SetActive(false);
}

void Boss10OilZone::Touched(const Contact& contact) {
  if (contact.object.tag == "Player") SetPlayerInside(true);
}

void Boss10OilZone::Parted(const Contact& contact) {
  if (contact.object.tag == "Player") SetPlayerInside(false);
}

void Boss10OilZone::Disabled() {
  // The order matters: listeners must still be there to hear that the player is out, or they would
  // go on as if the player were inside.
  SetPlayerInside(false);
  onPlayerEnterOrExit.Clear();
}

void Boss10OilZone::SetPlayerInside(bool inside) {
  // The flag changes before the event, so a listener that asks IsPlayerInside gets the new answer.
  // Setting the same state again raises nothing.
  if (std::exchange(isPlayerInside, inside) != inside) onPlayerEnterOrExit.Raise();
}

void Boss10OilZone::PlayAtOwnScale(const TemplateRef& effect) {
  if (effect) Spawn(*effect, {.inWorld = object->WorldPosition()}).SetScale(object->Scale());
}

// --- The bubble ---

void Boss10BulletOil::SetUpMetric(float newDamage, float newSpeed, float newDifficulty) {
  damage = newDamage;
  speed = newSpeed;
  difficulty = newDifficulty;
}

void Boss10BulletOil::StartShoot(Vec2 startPosition, Vec2 initVelocity, float flyDuration,
                                 float puddleDuration, float puddleSize, EffectOverlayFade* overlay,
                                 engine::Callback<Boss10OilZone*> onCreated) {
  // This call clears canCreatePuddle, so the fields of the puddle are set after it. With a
  // difficulty of 1.5, a flight of 4 seconds lasts 6 and a puddle of size 2 gets scale 3.
  StartShootWithoutPuddle(startPosition, initVelocity, flyDuration * difficulty);
  canCreatePuddle = true;
  puddleExistDuration = puddleDuration * difficulty;
  puddleScale = puddleSize * difficulty;
  darkOverlay = overlay;
  onCreatedPudddle = std::move(onCreated);
}

void Boss10BulletOil::StartShootWithoutPuddle(Vec2 startPosition, Vec2 initVelocity, float flyDuration) {
  // The depth stays as it was; only x and y are given.
  object->SetWorldPosition(Vec3{startPosition.x, startPosition.y, object->WorldPosition().z});
  flyDurationCap = flyDuration;
  steering.velocity = initVelocity;
  canCreatePuddle = false;
  timeStartShoot = Time().time;
  ChangeDestination();
  isMoving = true;
}

void Boss10BulletOil::Step() {
  if (!isMoving) return;
  // The wanted velocity has full length whatever the distance: 5 times a speed of 2 makes 10 units
  // a second. Steering bends the present velocity towards it, so the bubble flies in curves.
  const Vec2 desired = Normalized(nextDestination - object->WorldPosition().XY()) * (maxFlySpeed * speed);
  object->SetWorldPosition(object->WorldPosition() +
                           Vec3(steering.Follow(desired, maxSteeringForce) * Time().delta));
  if (Time().time > timeStartShoot + flyDurationCap) {
    EndBulletLifetime();
  } else if (Time().time > nextTimeChangeDestination) {
    ChangeDestination();
  }
}

void Boss10BulletOil::ChangeDestination() {
  nextDestination = RandomScreenPlaceIn(AnotherCell(moveableArea, areaDivision, currentDestinationZone));
  // A faster bubble also changes its mind sooner: an interval of 3 at speed 2 is 1.5 seconds.
  nextTimeChangeDestination = Time().time + changeDestinationInterval / speed;
}

void Boss10BulletOil::Touched(const Contact& contact) {
  if (contact.object.tag != "Player") return;
  // Only whole points count, so 2.7 hurts for 2. The bubble pops even if there is no ship to hurt.
  if (Ship()) Ship()->TakeHit(std::trunc(damage));
  EndBulletLifetime();
}

void Boss10BulletOil::EndBulletLifetime() {
  // Only the first call after a launch counts. A hit and a bomb together would otherwise leave two
  // puddles.
  if (!std::exchange(isMoving, false)) return;
  const Vec3 at = object->WorldPosition();
  if (prefabVfxExplode) Spawn(*prefabVfxExplode, {.inWorld = at});
  if (canCreatePuddle) {
    auto* puddle = Spawn(*prefabOilZone, {.angle = 0, .inWorld = at}).Get<Boss10OilZone>();
    // The scale comes before SpawnZone, which spawns its effect at the puddle's own scale.
    puddle->object->SetScale(puddleScale);
    puddle->SpawnZone(at.XY(), puddleExistDuration, darkOverlay.Get());
    // A puddle without a duration has already switched itself off inside SpawnZone, and the
    // callback must not get it.
    if (puddle->object->IsActive()) onCreatedPudddle(puddle);
  }
  object->SetActive(false);
}

}  // namespace game::fight
