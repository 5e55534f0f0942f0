/*
 * Steers swarms of bullets by hand and takes them back once they are spent. A controller receives
 * shots in ShootBullet, moves them in Move and drops them in Remove, while its subclass decides
 * where a bullet sits relative to its anchor and when its flight is over. A hit merely marks the
 * bullet in Touched; the next Remove reads that mark.
 */
#include "game/battle/bullets/jobs/job_bullets.h"

#include "engine/collision/contact.h"

namespace game::bullet_hell {

using engine::kPi;

DESCRIBE(BulletHellGlobalData, globalDirectionalForce);
DESCRIBE(BulletHellSharedPool);
DESCRIBE(BulletHellObjectBase);

namespace {
// Shots that find the pool empty add to it too, so it is counted anew in every tick.
engine::Routine FillBulletPool(engine::Pool& pool, int count) {
  while (pool.Count() < count) {
    pool.Add(1);
    co_await engine::NextTick();
  }
}
}  // namespace

void BulletHellSharedPool::PrePoolMaxIterate(const SceneObject& bulletTemplate, int maxNumber) {
  PrePoolJob& job = jobs[bulletTemplate.Id()];
  engine::Pool& pool = GetPool(bulletTemplate);
  if (maxNumber <= job.maxNumber || maxNumber <= pool.Count()) return;
  job.routine.Stop();
  // The new run counts what the old one left: with 12 of 20 made and 30 wanted now, it makes up to
  // 18 more.
  job = {maxNumber, Run(FillBulletPool(pool, maxNumber))};
}

void BulletHellObjectBase::Touched(const engine::Contact& contact) {
  // A copy: the hit may end the volley, and with it this bullet's hook.
  if (const auto collided = onBulletCollided)
    markCollided = collided(*this, contact.object) && onBulletCollided;
}

Vec2 Orbit::OffsetAt(float age) const {
  const float phase = engine::Repeat(age * frequency, 1), arc = arcRadian + arcRadianSpeed * age;
  // The orbit starts at the top. Unlike x and y radii make an ellipse.
  float angle = kPi / 2;
  switch (mode) {
    case MoveAroundAnchorMode::CONST:
      break;
    case MoveAroundAnchorMode::CLOCK_WISE:
      angle -= phase * 2 * kPi;
      break;
    case MoveAroundAnchorMode::COUNTER_CLOCK_WISE:
      angle += phase * 2 * kPi;
      break;
    case MoveAroundAnchorMode::SINE:
      angle += arc * std::sin(phase * 2 * kPi);
      break;
    case MoveAroundAnchorMode::ZIGZAG:  // a triangle wave that rises from 0
      // At phases 0, 0.25, 0.5 and 0.75 the factor is 0, 1, 0 and -1.
      angle += arc * (1 - std::abs(4 * engine::Repeat(phase + 0.25f, 1) - 2));
      break;
  }
  return (radius + radiusSpeed * age) * Vec2(std::cos(angle), std::sin(angle));
}

// --- Controllers ---

namespace {
void FaceFlight(SceneObject& bullet, Vec2 velocity) {
  if (velocity != Vec2()) bullet.SetAngle(engine::AngleOf(velocity) - 90);
}
}  // namespace

void AbstractBulletController::ShootBullet(JobBullet shot) {
  SceneObject& object = *shot.bullet->object;
  if (IsFull()) return object.SetActive(false);
  object.SetPosition(shot.anchor);
  object.SetScale(shot.initScale);
  FaceFlight(object, shot.velocity);
  shot.timeStart = engine::Time().time;
  bullets.push_back(std::move(shot));
}

// A bullet without speed has no direction to speed up in: only the forces move it.
void AbstractBulletController::Move() {
  if (bullets.empty()) return;
  const float seconds = engine::Time().delta;
  const Vec2 force = localDirectionalForce + BulletHellGlobalData::Instance()->globalDirectionalForce;
  for (JobBullet& shot : bullets) {
    if (!shot.bullet) continue;
    const Vec2 turned = engine::Turned(shot.velocity, shot.turnAngle * seconds);
    // Acceleration follows the direction after the turn. Without turn or force, velocity (3, 4)
    // with accelerate 10 becomes (3.6, 4.8) after 0.1 seconds.
    shot.velocity = turned + (Normalized(turned) * shot.accelerate + force) * seconds;
    shot.anchor += shot.velocity * seconds;
    const auto age = static_cast<float>(engine::Time().time - shot.timeStart);
    SceneObject& object = *shot.bullet->object;
    // Must come before FaceFlight, as a bounce in Place changes the velocity.
    object.SetPosition(Place(shot, age));
    object.SetScale(shot.initScale + shot.scaleSpeed * age);
    FaceFlight(object, shot.velocity);
  }
}

void AbstractBulletController::Remove(bool all, const OnRemoved& onRemoved) {
  // Going backwards, the last bullet can fill the gap: it has been checked already, so none is
  // skipped.
  for (int slot = CountBulletActive() - 1; slot >= 0; --slot) {
    const LifeRef<BulletHellObjectBase> bullet = bullets[slot].bullet;
    if (bullet && !all && !bullet->markCollided && !CheckIsRemoveBullet(bullets[slot])) continue;
    bullets[slot] = bullets.back();
    bullets.pop_back();
    if (!bullet) continue;  // somebody else has switched it off
    onRemoved(*bullet);
    bullet->object->SetActive(false);
  }
}

bool GeneralBulletsController::CheckIsRemoveBullet(const JobBullet& shot) const {
  return engine::Time().time > shot.timeStart + autoReleaseTime;
}

Vec2 BouncingBulletController::Place(JobBullet& shot, float) const {
  const auto reflect = [](float& place, float& speed, float low, float high) {
    if (place >= low && place <= high) return false;
    // Mirrors the overshoot back inside: with a wall at 10, a place of 10.3 becomes 9.7.
    place = 2 * (place < low ? low : high) - place;
    speed = -speed;
    return true;
  };
  const bool atSide = reflect(shot.anchor.x, shot.velocity.x, boundRect.Min().x, boundRect.Max().x);
  const bool atEnd = reflect(shot.anchor.y, shot.velocity.y, boundRect.Min().y, boundRect.Max().y);
  shot.bounces.horizontal -= atSide;
  shot.bounces.vertical -= atEnd;
  // A corner costs one bounce here, though it takes one from both other counts.
  shot.bounces.both -= atSide || atEnd;
  if (atSide || atEnd) shot.velocity *= speedMulOnCollidedWall;
  return shot.anchor;
}

bool BouncingBulletController::CheckIsRemoveBullet(const JobBullet& shot) const {
  // A count that starts at -1 moves away from 0, so it does not end the flight.
  return shot.bounces.both == 0 || shot.bounces.horizontal == 0 || shot.bounces.vertical == 0;
}

}  // namespace game::bullet_hell
