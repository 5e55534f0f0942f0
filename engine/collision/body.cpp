/*
 * Moves an object by its velocity and spin once a step. Forces change the velocity first, and the
 * sweep must run before the position is written, as it starts from there.
 */
#include "engine/collision/body.h"

#include "engine/collision/collisions.h"
#include "engine/time/clock.h"

namespace engine {

DESCRIBE(Body, velocity, spin, gravity, mass, continuous);

void Body::Step() {
  const float seconds = Time().delta;
  velocity += (Colliders().gravity * gravity + std::exchange(forces, {}) / mass) * seconds;
  if (velocity != Vec2{}) {
    if (continuous) Colliders().SweepAlong(*object, velocity * seconds);
    object->SetWorldPosition(object->WorldPosition() + velocity * seconds);
  }
  if (spin != 0) object->SetRotation(Quat::Angle(spin * seconds) * object->Rotation());
}

}  // namespace engine
