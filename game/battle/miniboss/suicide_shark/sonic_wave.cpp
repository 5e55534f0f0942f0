/*
 * Moves a wave in a straight line inside the rectangle taken at launch. StartShoot fills in the
 * state that Step relies on: edges, direction, speed and distance flown. Each Step then either
 * turns the wave round at an edge or carries it on, so a bounce costs one step without movement.
 * Speed and scale both grow with the distance flown, and bounces do not reset them.
 */
#include "game/battle/miniboss/suicide_shark/sonic_wave.h"

#include "game/battle/fight/motion/detach.h"
#include "game/core/play_area.h"
#include "game/core/util/effects.h"
#include "game/core/util/geometry.h"

namespace game::miniboss {

using namespace engine;

DESCRIBE(MiniBoss005BulletSonicWave, initScale, increaseScaleOverDistance, initSpeed,
         increaseSpeedOverDistance, existDistance, effectCollideBound, sfxStartShoot, sfxBounce);

void MiniBoss005BulletSonicWave::StartShoot(Vec2 direction) {
  if (effectCollideBound && effectCollideBound->object->Parent())
    fight::Detach(*effectCollideBound->object, *object);
  boundary = UIPosToWorld::Get().worldRect;
  shootDirection = Normalized(direction);
  currentSpeed = initSpeed;
  traveledDistance = 0;
  object->SetScale(initScale);
  FaceAhead();
  sfxStartShoot.PlaySound();
}

void MiniBoss005BulletSonicWave::Step() { Reflect() ? OnHitBoundary() : Fly(); }

bool MiniBoss005BulletSonicWave::Reflect() {
  // Only a way that leads outward is turned, so a wave still beyond the edge after a bounce flies
  // back in and does not flip again.
  const auto reflect = [](float& way, float at, float low, float high) {
    const bool leaves = (way < 0 && at < low) || (way > 0 && at > high);
    if (leaves) way = -way;
    return leaves;
  };
  const Vec3 at = object->WorldPosition();
  // In a corner x is turned first, and y waits for the next step.
  return reflect(shootDirection.x, at.x, boundary.x, boundary.Max().x) ||
         reflect(shootDirection.y, at.y, boundary.y, boundary.Max().y);
}

void MiniBoss005BulletSonicWave::OnHitBoundary() {
  FaceAhead();
  if (effectCollideBound) effectCollideBound->object->SetScale(object->Scale());
  ParticleSystemExtension::PlayIfExisted(effectCollideBound.Get(), object->WorldPosition());
  sfxBounce.PlaySound();
  if (traveledDistance > existDistance) object->SetActive(false);
}

void MiniBoss005BulletSonicWave::Fly() {
  const float step = currentSpeed * Time().delta;
  traveledDistance += step;
  // With the default values, 10 units of flight bring the speed from 3 to 4 and the scale from
  // 0.05 to 0.15.
  currentSpeed += step * increaseSpeedOverDistance;
  object->SetWorldPosition(object->WorldPosition() + Vec3(shootDirection * step));
  object->SetScale(initScale + traveledDistance * increaseScaleOverDistance);
}

void MiniBoss005BulletSonicWave::FaceAhead() {
  object->SetWorldAngle(MathExtension::AngleDownTo(shootDirection));
}

}  // namespace game::miniboss
