/*
 * Behaviours that run beside a bullet's own flight, and a missile that steers itself. Most
 * BrinBullet subclasses here start their Delay routine in Enabled and keep it in cor; the base's
 * Disabled stops it and ends the object's tweens. Bullets are reused, so whatever a routine
 * changes has to be put back on disabling. FollowMissile stands apart: Shoot arms it, and Step
 * then pushes its body until its time runs out.
 */
#include "game/battle/bullets/plain/steered_bullets.h"

#include "engine/tween/tween.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/effects.h"

namespace game {

DESCRIBE(FindPlayerBullet, movebackDuration, moveBackDistance, defaultAxis, trailRenderer, renderer, particle,
         explode, greyBlend, delayMutation, speedMutation);
DESCRIBE(BackAndForwBullet, speedMutation1, speedMutation2);
DESCRIBE(TrailBullet, trail);
DESCRIBE(GrowBullet, startSize, size, time);
DESCRIBE(BounceBullet, speedMove, layer);
DESCRIBE(GroupCircleMoveBullet);
DESCRIBE(FollowMissile, damage, accelerate, lifeTime, maxSteeringForce, followPosition, TriggerDestruction);

void BrinBullet::Disabled() {
  cor.Stop();
  engine::TweensOf(*object).End();
}
engine::Routine BrinBullet::Delay() { co_return; }

// --- FindPlayerBullet ---

void FindPlayerBullet::Enabled() {
  if (renderer) renderer->grey = greyBlend;
  if (trailRenderer) trailRenderer->SetEnabled(false);
  cor = Run(Delay());
}
void FindPlayerBullet::Disabled() {
  BrinBullet::Disabled();
  if (auto* bullet = Get<ZedoBullet>()) bullet->speedMutation = 0;
  if (particle) particle->Stop();
}

engine::Routine FindPlayerBullet::Delay() {
  co_await engine::Seconds(0.1f);  // until it has been launched
  // The wait below starts after the 0.1 s above, so a pause of 0.5 starts the turn 0.6 s after
  // enabling. Without a pause the routine ends here, with the trail still off and the grey kept.
  const float pause = Get<ZedoBullet>()->pauseAndResumeTime[0];
  if (pause <= 0) co_return;
  co_await engine::Seconds(pause);
  if (trailRenderer) trailRenderer->SetEnabled(true);
  // Both places are taken once, before the turn, so the bullet does not follow a ship that moves
  // on meanwhile.
  const Vec3 at = object->WorldPosition(), ship = ShipPosition();
  const float angle = defaultAxis == ZedoUtil::AXIS::X_AND_Y ? ZedoUtil::GetZangleFromTwoPosition(at, ship)
                                                             : ZedoUtil::GetYangleFromTwoPosition(at, ship);
  co_await engine::Tween(object).InWorld().TurnTo(angle, 0.25f);
  if (renderer) renderer->grey = 0;
  ParticleSystemExtension::PlayIfExisted(particle.Get());
  // Must be taken after the turn has finished, since Up then points the new way and the negative
  // distance draws the bullet back from it.
  const Vec2 back = (object->Up() * -moveBackDistance).XY();
  co_await engine::Tween(object).InWorld().MoveBy(back, movebackDuration);
  ParticleSystemExtension::PlayIfExisted(explode.Get());
}

// --- BackAndForwBullet ---

engine::Routine BackAndForwBullet::Delay() {
  co_await engine::EndOfFrame();
  Get<ZedoBullet>()->speedMutation = speedMutation1;
  co_await engine::Seconds(1);
  Get<ZedoBullet>()->speedMutation = speedMutation2;
}
void BackAndForwBullet::Disabled() {
  // Otherwise the next flight would begin with the speed change of this one.
  if (auto* bullet = Get<ZedoBullet>()) bullet->speedMutation = 0;
  BrinBullet::Disabled();
}

// --- TrailBullet, GrowBullet ---

void TrailBullet::Created() {
  if (!trail) trail = object->GetBelow<engine::Trail>();
  // Remembers the configured length, because Disabled sets the trail's time to 0 and Delay needs
  // the value to restore it.
  oriTime = trail->time;
}
engine::Routine TrailBullet::Delay() {
  co_await engine::Seconds(0.1f);
  trail->time = oriTime;
}
void TrailBullet::Disabled() {
  trail->time = 0;
  BrinBullet::Disabled();
}

void GrowBullet::Disabled() {
  // Tweens end first, so that none can write the scale after it is reset.
  BrinBullet::Disabled();
  object->SetScale(1);
}

// --- GroupCircleMoveBullet ---

void GroupCircleMoveBullet::Created() {
  shotCtrl = object->GetBelow<ZedoShotCtrl>(true);
  if (auto* ring = object->GetBelow<BrinBhCircleLinear>(true)) ring->parent = object;
}
void GroupCircleMoveBullet::Enabled() {
  if (shotCtrl) shotCtrl->StartShotRoutine();
}
void GroupCircleMoveBullet::Disabled() {
  if (shotCtrl) shotCtrl->StopShotRoutine();
  const std::vector<SceneObject*> children = object->Children();
  // Child 0 is left active and the others are switched off, so the order of the children matters.
  // The loop runs over a copy of the list, which stays valid if switching off a child changes the
  // original.
  for (size_t i = 1; i < children.size(); ++i) children[i]->SetActive(false);
}

// --- FollowMissile ---

void FollowMissile::Shoot(Vec2 startPosition, Vec2 initVelocity) {
  object->SetWorldPosition(startPosition);
  object->GetOrAdd<engine::Body>().velocity = initVelocity;
  // Needed for every flight: ends keeps its old value after destruction, so a missile activated
  // again without Shoot would be switched off in its next Step.
  ends = engine::Time().time + lifeTime;
  currentSpeed = Length(initVelocity);
}

void FollowMissile::Step() {
  auto* body = Get<engine::Body>();
  // While ends is 0 nothing has been shot yet, and the missile stays idle.
  if (!body || ends == 0) return;
  if (engine::Time().time > ends) return TriggerDestruction();
  currentSpeed += accelerate * engine::Time().delta;
  const Vec2 aim = followTarget ? followTarget->WorldPosition().XY() : followPosition;
  const Vec2 wanted = Normalized(aim - object->WorldPosition().XY()) * currentSpeed;
  // Scales the push to the length of a tick: 0.02 s gives a factor of 1, and 0.01 s gives 0.5.
  constexpr float kPerTick = 50 * engine::Clock::kTick;  // the force is that of 1/50 s
  // Pushes along the gap between wanted and present velocity, at most maxSteeringForce long before
  // scaling. A gap of 8 with a limit of 1 gives a push of 1, which is why turns are wide.
  body->Push(MoveTowards(Vec2(), wanted - body->velocity, maxSteeringForce) * kPerTick);
  // A missile at rest has no direction and keeps its angle. Flying straight up is 90 degrees,
  // which makes the object's angle 0.
  if (body->velocity != Vec2()) object->SetWorldAngle(engine::AngleOf(body->velocity) - 90);
}

}  // namespace game
