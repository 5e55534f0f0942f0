// How pickups move. Bonuses sink and turn towards the ship; coins are thrown, bounce, and then do the same.
//
// A ship nearby attracts them, and its magnet field attracts all of them a moment after they appeared.
// Without a living ship they fall.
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

  // --- Reset at each spawn ---
  bool flies = false;  // to the ship, until the end
  float steering = 1;
  double allowsMagnet = 0;

  void Begin();
  // Whether the ship attracts a pickup at this position; once true it stays true.
  bool Draws(Vec3 from);
  // The new speed of something that flies to the ship.
  Vec2 Steer(Vec3 from, Vec2 velocity) const;
  Vec2 Towards(Vec2 velocity, Vec2 wanted) const;
  void Grow();
};

// Scales an amount given per 1/50 s to one step of 1/60 s.
constexpr float kStepShare = 50.f / 60;

}  // namespace game
