/*
 * Turns flying objects at edges in two ways. ScreenEdges works on shares of the screen and
 * remembers that an object is outside, which gives MGBouncingBullet and BounceMove one reflection
 * per exit. BouncingBullet instead compares its world position and heading with the play area. It
 * and MGBouncingBullet change just the object's rotation, while BounceMove moves its object
 * itself. Walls take a separate path: CastRay feeds CheckBounce, which ends in the same Bounce as
 * the screen edges.
 */
#include "game/battle/bullets/plain/bouncing_bullets.h"

#include "engine/collision/collisions.h"
#include "engine/draw/camera.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"

namespace game {

DESCRIBE(MGBouncingBullet, maxBounces, acBounce, psBounce, onImpactScreenTemplate, ebull, nameFilter, layer,
         bounceDistance, rayLength, bounceCooldown, CastRay);
DESCRIBE(BounceMove, moveSpeed, maxTouchs);
DESCRIBE(BouncingBullet, startOnEnable, existBounces, expireHideDelay, col, effectCollideBound, sfxBounce,
         StartShoot, DestroyBullet);

namespace {
constexpr float kMargin = 0.01f;  // share of the screen

// A place as shares of the screen. Without a camera the world is seen as if one stood at its origin.
Vec2 InView(Vec3 at) {
  if (const engine::Camera* camera = engine::Camera::Main()) return camera->WorldToViewport(at).XY();
  // The world counts as 7.2 units wide around the origin, so x = 3.6 gives a share of 1 and x =
  // -3.6 gives 0.
  const float width = 7.2f, height = width / engine::Camera::ScreenAspect();
  return {at.x / width + 0.5f, at.y / height + 0.5f};
}
// About a normal of any length: that of a corner is longer, which throws a bullet back into the screen.
Vec2 Reflected(Vec2 way, Vec2 normal) { return way - normal * (2 * Dot(way, normal)); }

// Straight up is 90 as an angle but 0 as a rotation, hence the subtraction.
void PointUp(SceneObject& object, Vec2 way) { object.SetWorldAngle(engine::AngleOf(way) - 90); }
}  // namespace

Vec2 ScreenEdges::Bounced(Vec3 at, Vec2 direction) {
  const Vec2 seen = InView(at);
  const auto side = [](float share) { return share <= kMargin ? 1.f : share >= 1 - kMargin ? -1.f : 0.f; };
  const Vec2 now{side(seen.x), side(seen.y)};
  if (now == Vec2()) inward = {};
  // `inward` stays set until the object is seen inside again, so one that lingers in the margin,
  // or slides from a side into a corner, is not turned twice.
  if (now == Vec2() || inward != Vec2()) return {};
  inward = now;
  // At the right edge the normal is (-1, 0), so (0.6, 0.8) becomes (-0.6, 0.8). In the upper right
  // corner it is (-1, -1), which gives (-2.2, -2).
  return Reflected(direction, inward);
}

// --- MGBouncingBullet ---

void MGBouncingBullet::Enabled() {
  curBounces = 0;
  edges.Reset();
  Init();
}
void MGBouncingBullet::Init() {
  lastHitPoint.reset();
  lastResult = {};
  lastDistance = 0;
  curBounceCooldown = -1;
}

void MGBouncingBullet::Update() {
  // The cooldown holds back CastRay alone; the screen edges are checked regardless.
  if (curBounceCooldown > 0) curBounceCooldown -= engine::Time().delta;
  const Vec2 way = edges.Bounced(object->WorldPosition(), object->Up().XY());
  if (way != Vec2()) Bounce(way);
}

void MGBouncingBullet::Bounce(Vec2 direction) {
  if ((ebull && !ebull->Awake()) || (maxBounces >= 1 && curBounces >= maxBounces)) return;
  ++curBounces;
  if (!IsOffscreen()) ParticleSystemExtension::PlayIfExisted(psBounce.Get());
  SoundManager::PlaySoundFx(acBounce);
  PointUp(*object, direction);
  if (onImpactScreenTemplate) {
    const SceneObject& source = *onImpactScreenTemplate;
    ZedoObjectPool::Instance()->GetObject(&source, object->WorldPosition(), source.Rotation());
  }
  // Init also clears the cooldown, so the new one has to be set after it.
  Init();
  curBounceCooldown = bounceCooldown;
}
bool MGBouncingBullet::IsOffscreen() const {
  return std::abs(object->Position().x) >= EBull::limitX || std::abs(object->Position().y) >= EBull::limitY;
}

void MGBouncingBullet::CastRay() {
  if (curBounceCooldown > 0) return;
  const Vec2 from = object->WorldPosition().XY();
  CheckBounce(engine::Colliders().First(engine::Probe::Ray(from, object->Up().XY(), rayLength), layer));
}
// The last matching hit is remembered even when later rays miss. The bullet bounces once it is
// within bounceDistance of that point, or once it moves away from it, having passed it between two
// calls: with bounceDistance at 0.1 and an unchanged point, distances of 0.3, 0.15 and 0.2 bounce
// at the third.
void MGBouncingBullet::CheckBounce(const engine::Hit& hit) {
  if (hit && (nameFilter.empty() || hit->name == nameFilter)) {
    lastHitPoint = hit.point;
    lastResult = Reflected(object->Up().XY(), hit->Up().XY());
  }
  if (!lastHitPoint) return;
  const float distance = Distance(*lastHitPoint, object->WorldPosition().XY());
  if (distance <= bounceDistance || (lastDistance > 0 && distance > lastDistance)) {
    Bounce(lastResult);
  } else {
    lastDistance = distance;
  }
}

// --- BounceMove ---

engine::Routine BounceMove::Begin() {
  allow = false;
  edges.Reset();
  // A rotation given during this tenth of a second still decides the heading.
  co_await engine::Seconds(0.1f);
  moveDirection = object->Up().XY();
  allow = true;
}

void BounceMove::Step() {
  if (!allow) return;
  // A corner reflection returns a longer vector; normalizing keeps the speed at moveSpeed.
  const Vec3 at =
      object->WorldPosition() + Vec3(Normalized(moveDirection) * (moveSpeed * engine::Time().delta));
  object->SetWorldPosition(at);
  const Vec2 way = edges.Bounced(at, moveDirection);
  if (way == Vec2()) return;
  moveDirection = way;
  // With maxTouchs at 2, the first touch turns it and the second switches it off.
  if (++timeTouchEdge >= maxTouchs) object->SetActive(false);
}

// --- BouncingBullet ---

void BouncingBullet::StartShoot() {
  bouncedTimes = 0;
  isHiding = false;
  if (col) col->SetEnabled(true);
  if (effectCollideBound && effectCollideBound->object->Parent()) {
    effectCollideBound->object->SetParent(nullptr);  // it stays where the bullet left it
  }
  // Update does nothing while this has no width, so bouncing depends on StartShoot having run.
  boundary = UIPosToWorld::Get().worldRect;
}

// One side at a time, so a corner takes two ticks.
void BouncingBullet::Update() {
  if (isHiding || boundary.width <= 0) return;
  Vec2 way = object->Up().XY();
  const Vec2 at = object->WorldPosition().XY(), low = boundary.Min(), high = boundary.Max();
  // Heading outward is part of the test, so a bullet that is still outside on its way back is not
  // counted or turned again.
  if ((way.x < 0 && at.x < low.x) || (way.x > 0 && at.x > high.x)) {
    if (!OnHitBoundary()) return;
    way.x = -way.x;
  } else if ((way.y < 0 && at.y < low.y) || (way.y > 0 && at.y > high.y)) {
    if (!OnHitBoundary()) return;
    way.y = -way.y;
  } else {
    return;
  }
  PointUp(*object, way);
}

bool BouncingBullet::OnHitBoundary() {
  ++bouncedTimes;
  // With existBounces at 3 the bullet turns twice and expires at the third touch; at 0 it expires
  // at the first. Returning false keeps its heading, so it flies on out, with its collider left
  // on.
  if (existBounces >= 0 && bouncedTimes >= existBounces) return Expire(false), false;
  if (effectCollideBound) {
    effectCollideBound->object->SetScale(object->Scale());
    ParticleSystemExtension::PlayIfExisted(effectCollideBound.Get(), object->WorldPosition());
  }
  sfxBounce.PlaySound();
  return true;
}

void BouncingBullet::Expire(bool disableCol) {
  // This stops Update, so no further touches are counted while the delay runs.
  isHiding = true;
  if (disableCol && col) col->SetEnabled(false);
  Run(HideAfterDelay());
}
engine::Routine BouncingBullet::HideAfterDelay() {
  co_await engine::Seconds(expireHideDelay);
  isHiding = false;
  DestroyBullet();
}

}  // namespace game
