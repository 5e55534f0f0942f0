/*
 * Moves what fire, ice and poison send at the ship, and turns contact with it into damage. Bombs
 * and orbs burst into a HazardArea, which takes over their damage and hurts on a timer; shards
 * strike the ship themselves. Shards and orbs need Setup while they circle, then StartFly or Drop
 * to let them go. Each object ends by deactivating itself.
 */
#include "game/battle/enemies/elements/hazards.h"

#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "engine/particles/effect.h"
#include "engine/tween/tween.h"
#include "game/battle/field/constants.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"
#include "game/fx/shake.h"

namespace game {

DESCRIBE(ElementFireBullet, area, fireEXPTime);
DESCRIBE(HazardArea, timeTakeDmgCD, sfx);
DESCRIBE(KtFireArea);
DESCRIBE(KtPoisonArea, timeResetEffect);
DESCRIBE(SplitIceObject, sR, trailObj, flickerRange, flickerSpeed, timelife, frost, impactSFX);
DESCRIBE(PoisonOrb, area, effGO);

namespace {
// Also asks that the ship exists, so callers may use Ship() right after it.
bool IsShip(const engine::Contact& contact) { return contact.object.tag == "Player" && Ship(); }

// Turns towards the ship, hard for the first second of its flight, and flies on.
void Home(SceneObject& object, float age, float turnSpeed, float speed) {
  const float delta = engine::Time().delta;
  if (turnSpeed > 0) {
    const Vec2 way = (ShipPosition() - object.WorldPosition()).XY();
    const float off = engine::AngleBetween(engine::AngleOf(object.Up().XY()), engine::AngleOf(way));
    // Turns by a share of the angle still missing, so it swings softly into line. With turnSpeed 2
    // and a delta of 0.02 that is 4% a frame in the first second and 0.4% later.
    object.SetAngle(object.Angle() + off * turnSpeed * delta * (age < 1 ? 1 : 0.1f));
  }
  object.SetWorldPosition(object.WorldPosition() + object.Up() * (speed * delta));
}
}  // namespace

// --- Fire ---

void ElementFireBullet::Throw(Vec3 target, float seconds, float damage, const engine::TemplateRef& marker) {
  dmg = damage;
  object->SetScale(0.185f);
  engine::Tween(object).ScaleTo(0.5f, seconds).Ease(engine::Ease::Linear);
  engine::Tween(object).TurnBy(540, seconds).Ease(engine::Ease::Linear);
  engine::Tween(object)
      .InWorld()
      .JumpTo(target.XY(), 3.5f, 1, seconds)
      .Ease(engine::Ease::Linear)
      .OnEnd(this, &ElementFireBullet::Explosion);
  if (marker) Run(Mark(target, seconds / 2, marker));
}

// The template is taken by value, as the routine resumes after Throw has returned and a reference
// might dangle.
engine::Routine ElementFireBullet::Mark(Vec3 target, float after, engine::TemplateRef marker) {
  co_await engine::Seconds(after);
  mark = &engine::Spawn(*marker, {.inWorld = target});
}

void ElementFireBullet::Disabled() {
  stopNoti.Clear();
  if (mark) mark->SetActive(false);
  mark = nullptr;
}

void ElementFireBullet::Explosion() {
  engine::Spawn(*area, {.inWorld = object->WorldPosition()}).Get<HazardArea>()->Setup(dmg, fireEXPTime);
  // Raised before the bomb is switched off, because Disabled clears these listeners.
  stopNoti.Raise();
  object->SetActive(false);
}

void ElementFireBullet::Touched(const engine::Contact& contact) {
  if (IsShip(contact)) Explosion();
}

// --- Areas ---

void HazardArea::Setup(float damage, float seconds) {
  dmg = damage;
  // A reused area must not inherit the old wait, so the first contact hurts at once.
  nextHurt = 0;
  burns = true;
  sfx.PlaySound();
  if (auto* effect = Get<engine::Effect>()) effect->SetSeconds(seconds), effect->Play();
  Run(Lie(seconds));
}

engine::Routine HazardArea::Lie(float seconds) {
  co_await engine::Seconds(seconds);
  burns = false;
  co_await engine::Seconds(1);  // what is seen of it fades
  object->SetActive(false);
}

void HazardArea::Hurt(const engine::Contact& contact) {
  // Touched and Touching share this clock: with 0.5 seconds between hits, steady contact costs at
  // most two a second.
  if (!burns || !IsShip(contact) || engine::Time().time < nextHurt) return;
  nextHurt = engine::Time().time + timeTakeDmgCD;
  HurtShip();
}

void KtFireArea::HurtShip() { Ship()->TakeHit(dmg); }

void KtPoisonArea::HurtShip() {
  // The callback copies the damage and asks for the ship again, since it can run after this
  // contact is over.
  Ship()->SetPoisonAdverseEffect(3, timeResetEffect, {this, [damage = dmg] {
                                                        if (Ship()) Ship()->TakeHit(damage);
                                                      }});
}

// --- Ice ---

void SplitIceObject::Enabled() {
  flies = false;
  age = 0;
  if (trailObj) trailObj->SetActive(false);
}
void SplitIceObject::Setup(float newMoveSpeed, float newRotateSpeed, float damage) {
  moveSpeed = newMoveSpeed, rotateSpeed = newRotateSpeed, dmg = damage;
}
void SplitIceObject::StartFly() {
  object->SetParent(nullptr);
  flies = true;
  // Home's hard turn and timelife count from the release, not from the circling.
  age = 0;
  if (sR) sR->color.a = 1;
  if (trailObj) trailObj->SetActive(true);
}

void SplitIceObject::Update() {
  age += engine::Time().delta;
  if (!flies) {  // glimmers
    // A triangle wave: with a range of 0.45 to 1 and a speed of 0.8, opacity falls from 1 to 0.45
    // and climbs back every 1.375 seconds. The least span keeps fmod from getting a zero divisor.
    const float span = std::max(flickerRange.y - flickerRange.x, 0.01f);
    if (sR) sR->color.a = flickerRange.x + std::abs(std::fmod(age * flickerSpeed, 2 * span) - span);
    return;
  }
  Home(*object, age, rotateSpeed, moveSpeed);
  if (age >= timelife) object->SetActive(false);
}

void SplitIceObject::Touched(const engine::Contact& contact) {
  if (!IsShip(contact)) return;
  // Shared by all shards, so several that strike within a second show one frost while each still
  // deals its damage.
  static engine::Scoped<double> lastFrost(engine::Scope::Battle);
  impactSFX.PlaySound();
  Ship()->SetIceAdverseEffect(KtCommonDatas::TIME_SHIP_FREEZE_ELEMENT);
  Ship()->TakeHit(dmg);
  if (frost && (*lastFrost == 0 || engine::Time().time - *lastFrost > 1)) {
    *lastFrost = engine::Time().time;
    engine::Spawn(*frost, {.parent = &Ship()->Object(), .position = Vec3{}});
  }
  DoShakeCamera(0);
  object->SetActive(false);
}

// --- Poison ---

void PoisonOrb::Enabled() {
  dropped = flies = false;
  age = 0;
}
void PoisonOrb::Setup(float damage, float time, float dropMoveSpeed, float dropRotateSpeed) {
  dmg = damage, timelifePoisonArea = time, moveSpeed = dropMoveSpeed, rotateSpeed = dropRotateSpeed;
  if (effGO) effGO->SetActive(false);
  // Off while it circles, so the orb cannot hit the ship until Drop switches it on.
  if (auto* collider = Get<engine::Collider>()) collider->SetEnabled(false);
}

void PoisonOrb::Drop() {
  object->SetParent(nullptr);
  dropped = true;
  // Home chases the ship as it moves, but the burst tests in Update measure against this
  // remembered place.
  target = ShipPosition();
  const Vec3 from = object->WorldPosition();
  if (Distance(from, target) <= 1) return Explosion();
  if (effGO) effGO->SetActive(true);
  if (auto* collider = Get<engine::Collider>()) collider->SetEnabled(true);
  if (moveSpeed > 0) {
    flies = true;
    return;
  }
  // A fall takes the square of its height over 15, within bounds: 5 units take 1.67 seconds, 3
  // take 0.75 and 8 take 3.
  const float y = UIPosToWorld::RandomDropYHalfBottom(from.y), way = from.y - y;
  engine::Tween(object)
      .MoveYTo(y, std::clamp(way * way / 15, 0.75f, 3.f))
      .Ease(engine::Ease::InQuad)
      .OnEnd(this, &PoisonOrb::Explosion);
}

void PoisonOrb::Update() {
  if (!flies) return;
  age += engine::Time().delta;
  Home(*object, age, rotateSpeed, moveSpeed);
  const Vec3 at = object->WorldPosition();
  // This is squared, so 1.5 means about 1.22 units and 0.5 about 0.71.
  const float distance = LengthSquared((at - target).XY());
  // Inside the wider circle each frame has 49 chances in 100 to burst, so orbs dropped together
  // can go off at different moments.
  const bool bursts = distance < 1.5f && Rules().Below(100) >= 51;
  if (bursts || distance <= 0.5f || std::abs(at.y - target.y) <= 0.5f) return Explosion();
  if (age < 2) return;
  // Out of time: on the screen it still leaves its puddle, outside it goes without one.
  if (UIPosToWorld::IsInsideScreen(at)) return Explosion();
  object->SetActive(false);
}

void PoisonOrb::Touched(const engine::Contact& contact) {
  if (dropped && IsShip(contact)) Explosion();
}

void PoisonOrb::Explosion() {
  engine::Spawn(*area, {.inWorld = object->WorldPosition()})
      .Get<HazardArea>()
      ->Setup(dmg, timelifePoisonArea);
  object->SetActive(false);
}

}  // namespace game
