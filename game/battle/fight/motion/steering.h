// Steering: a velocity that changes towards a desired one by a limited amount in each step.
//
//   const Vec2 velocity = steering.Follow(Normalized(goal - at) * speed, maxSteering);
#pragma once

#include "engine/math/range.h"
#include "engine/time/clock.h"

namespace game::fight {

using engine::Vec2;

// Amounts that are given for each physics step are meant for steps of this length.
constexpr float kPhysicsStep = 0.02f;
inline float PerPhysicsStep(float amount) { return amount * engine::Time().delta / kPhysicsStep; }

inline Vec2 Limited(Vec2 vector, float length) { return engine::MoveTowards({}, vector, length); }

inline Vec2 RandomPointIn(const engine::Rect& area, engine::Random& random) {
  return {random.Range(area.x, area.Max().x), random.Range(area.y, area.Max().y)};
}

struct Steering {
  Vec2 velocity;

  // The velocity changes towards the desired one by `maxSteering` at most.
  Vec2 Follow(Vec2 desired, float maxSteering) {
    return velocity += Limited(desired - velocity, maxSteering);
  }
  // The steering lies on top of the desired velocity: it turns at once, and trembles.
  Vec2 Overshoot(Vec2 desired, float maxSteering) {
    return velocity = desired + Limited(desired - velocity, maxSteering);
  }
};

// Floats from one destination to the next.
struct Floating {
  Steering steering;
  Vec2 desired;

  // The velocity for this step. On arrival it calls `changeDestination`. If that returns true, there is a new
  // one, and it keeps its course for this step; else it comes to a stand.
  template <class Change>
  Vec2 Step(Vec2 toDestination, float arrivalRadius, float maxSpeed, float maxSteering,
            Change changeDestination) {
    if (LengthSquared(toDestination) > arrivalRadius * arrivalRadius) {
      desired = toDestination;
    } else if (!changeDestination()) {
      desired = {};
    }
    desired = Limited(desired, maxSpeed);
    return steering.Overshoot(desired, maxSteering);
  }
};

}  // namespace game::fight
