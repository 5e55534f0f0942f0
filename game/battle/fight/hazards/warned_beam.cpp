/*
 * Announces a beam with a fading line, then fires it and hurts the ship for as long as it stays
 * inside. WarnedBeam leads: Warn shows the line, Fire swaps it for the beam and opens the hit
 * area, Stop ends them all, and Shoot runs the three with waits between. The hit area lists who
 * has entered and raises collisionStay for them in its Step; Burn listens to that and turns time
 * into damage.
 */
#include "game/battle/fight/hazards/warned_beam.h"

#include "engine/draw/properties.h"
#include "engine/object/math_values.h"
#include "engine/object/pool.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/effects.h"

namespace game::fight {

using namespace engine;
using namespace ParticleSystemExtension;

DESCRIBE(Miniboss003LineNotifySlash, line, vfx, alphaOnShow, durationShow, durationHide, easeShow, easeHide,
         ShowHere, Hide);
DESCRIBE(LaserCollisionHandle, interactableLayers, collider, prefabEffectHitLaser, effectPositionOffset,
         EnableCollider, DisableCollider);
DESCRIBE(WarnedBeam, warning, beam, hitArea, effectCharge, effectAfterShoot, damagePerSecond, Warn, Fire,
         Stop);

namespace {
void LayAlong(SceneObject& object, Vec2 from, Vec2 direction) {
  object.SetWorldPosition({from, object.WorldPosition().z});
  // An object at angle 0 has its upper side at 90 degrees, so a direction to the right, at 0,
  // needs an angle of -90.
  object.SetWorldAngle(AngleOf(direction) - 90);
}
}  // namespace

// --- The warning ---

void Miniboss003LineNotifySlash::Enabled() {
  if (!line) line = object->GetBelow<Line>(true);
  // A fade left from an earlier use would go on changing the alpha that is reset here.
  fade.End();
  line->color.a = 0;
  line->SetEnabled(false);
}

void Miniboss003LineNotifySlash::Show(Vec2 position, Vec2 direction, engine::Callback<> onShown) {
  LayAlong(*object, position, direction);
  FadeIn(std::move(onShown));
}

void Miniboss003LineNotifySlash::FadeIn(engine::Callback<> onShown) {
  line->SetEnabled(true);
  PlayIfExisted(vfx.Get());
  // Show and Hide may cut into each other. The earlier fade ends first, as two of them would pull
  // the one alpha different ways.
  fade.End();
  fade = Tween(line).To(kLineAlpha, alphaOnShow, durationShow).Ease(easeShow).OnEnd(this, [onShown] {
    onShown();
  });
}

void Miniboss003LineNotifySlash::Hide() {
  if (!line) return;  // it has never been switched on
  StopIfExisted(vfx.Get());
  fade.End();
  fade = Tween(line).To(kLineAlpha, 0, durationHide).Ease(easeHide).OnEnd(this, [this] {
    // The line is switched off only after the fade, or it would vanish at once.
    line->SetEnabled(false);
  });
}

// --- The hit area ---

void LaserCollisionHandle::EnableCollider() {
  SetEnabled(true);
  collider->SetEnabled(true);
}

void LaserCollisionHandle::DisableCollider() {
  SetEnabled(false);
  collider->SetEnabled(false);
}

void LaserCollisionHandle::Disabled() {
  // The list is emptied before the effects go, so nothing can change it during the walk. Those
  // still inside get no collisionExit.
  for (const Inside& inside : std::exchange(staying, {})) {
    if (inside.effect) inside.effect->SetActive(false);
  }
}

std::vector<Ref<Collider>> LaserCollisionHandle::StayingCollisions() const {
  std::vector<Ref<Collider>> all;
  for (const Inside& inside : staying) all.push_back(inside.collider);
  return all;
}

void LaserCollisionHandle::Touched(const Contact& contact) {
  if (!interactableLayers.Has(contact.object.layer.number)) return;
  SceneObject* effect = nullptr;
  if (prefabEffectHitLaser)
    effect =
        &Spawn(*prefabEffectHitLaser, {.inWorld = contact.object.WorldPosition() + effectPositionOffset});
  // The newcomer is listed before the event, so a listener finds it in StayingCollisions.
  staying.push_back({&contact.other, effect});
  collisionEnter.Raise(&contact.other);
}

void LaserCollisionHandle::Parted(const Contact& contact) {
  const auto found =
      std::ranges::find_if(staying, [&](const Inside& inside) { return inside.collider == &contact.other; });
  // Colliders outside interactableLayers were never listed, and their leaving is ignored.
  if (found == staying.end()) return;
  if (found->effect) found->effect->SetActive(false);
  staying.erase(found);
  collisionExit.Raise(&contact.other);
}

void LaserCollisionHandle::Step() {
  for (const Ref<Collider>& inside : StayingCollisions()) {  // a copy: a hit may take somebody out
    if (inside) collisionStay.Raise(inside.Get());
  }
  // This walks the live list after the events, so the effect of somebody whom a listener took out
  // is no longer moved.
  for (const Inside& inside : staying) {
    if (inside.effect && inside.collider)
      inside.effect->SetWorldPosition(inside.collider->object->WorldPosition() + effectPositionOffset);
  }
}

// --- Both, and the beam ---

void WarnedBeam::Start() {
  // Without a hit area nothing calls Burn, and damagePerSecond has no effect.
  if (hitArea) hitArea->collisionStay.Add(this, &WarnedBeam::Burn);
}

void WarnedBeam::Aim(Vec2 from, Vec2 direction) { LayAlong(*object, from, direction); }

void WarnedBeam::Warn() {
  PlayIfExisted(effectCharge.Get());
  warning->ShowHere();
}

void WarnedBeam::Fire() {
  StopIfExisted(effectCharge.Get());
  warning->Hide();
  beam->SetActive(true);
  if (hitArea) hitArea->EnableCollider();
}

void WarnedBeam::Stop() {
  StopIfExisted(effectCharge.Get());
  warning->Hide();
  if (hitArea) hitArea->DisableCollider();
  // The closing effect belongs to a beam that has fired; a Stop during the warning plays none. The
  // question must come before the beam is switched off.
  if (beam->IsActive()) PlayIfExisted(effectAfterShoot.Get());
  beam->SetActive(false);
}

Routine WarnedBeam::Shoot(float warnSeconds, float fireSeconds) {
  Warn();
  co_await Seconds(warnSeconds);
  Fire();
  co_await Seconds(fireSeconds);
  Stop();
}

bool WarnedBeam::IsPointInsideRay(Vec2 point, float halfWidth) const {
  // The cross product with the upward unit vector is the distance sideways from the line. For a
  // beam at the origin that points up, the point (3, 7) is 3 away: inside a half width of 4, but
  // not of 3, since the limit itself is outside.
  return std::abs(Cross(object->Up().XY(), point - object->WorldPosition().XY())) < halfWidth;
}

void WarnedBeam::Burn(Collider* inside) {
  if (inside->object->tag != "Player" || !Ship()) return;
  // The ship takes whole points, so fractions are saved up. At 40 a second and 60 steps a second,
  // the first step owes 0.67 and deals nothing; the second reaches 1.33, deals 1 and keeps 0.33.
  owed += damagePerSecond * Time().delta;
  const float whole = std::floor(owed);
  owed -= whole;
  if (whole > 0) Ship()->TakeHitInCollision(whole);
}

}  // namespace game::fight
