// How pickups move. Bonuses sink and turn towards the ship; coins are thrown, bounce, and then do the same.
//
// A ship nearby draws them, and its magnet field draws all of them a moment after they appeared. Without a
// living ship they fall.
#pragma once

#include "engine/object/component.h"

namespace game {

using engine::Component;
using engine::Vec2;
using engine::Vec3;

struct Pull {
  float magneticRange = 1;
  float speedFlyToPlayer = 3;
  float initSteering = 1,
        steeringIncreaseRate = 1;  // units a second that it may turn in 1/50 s; growth a second
  float delayMagentic = 0.5f;      // seconds before a magnet field counts

  // --- Of this life ---
  bool flies = false;  // to the ship, until the end
  float steering = 1;
  double allowsMagnet = 0;

  void Begin();
  // Whether a ship draws what lies here; it does so for good from then on.
  bool Draws(Vec3 from);
  // The new speed of something that flies to the ship.
  Vec2 Steer(Vec3 from, Vec2 velocity) const;
  Vec2 Towards(Vec2 velocity, Vec2 wanted) const;
  void Grow();
};

// How much of an amount that was meant for 1/50 s belongs to one step.
constexpr float kStepShare = 50.f / 60;

}  // namespace game
