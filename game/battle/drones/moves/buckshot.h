// One blast of a drone's shotgun: the fastest pellets end after `distance`.
#pragma once

#include "game/battle/bullets/patterns/random_shots.h"
#include "game/battle/drones/shots/drone_bullets.h"

namespace game::drones {

struct Buckshot {
  int pellets;
  float angle, distance, scale;
  float maxSpeed, minSpeedRatio, acceleratePerMinSpeed;

  // The slowest pellets start at a share of the top speed: 10 with a ratio of 0.5 gives 5, and
  // acceleration scales with that 5.
  void Load(ZedoRandomShot& shot) const {
    shot.bulletNum = pellets;
    shot.randomSpeedMax = maxSpeed;
    shot.randomSpeedMin = maxSpeed * minSpeedRatio;
    shot.randomRangeSize = angle;
    shot.accelerationSpeed = shot.randomSpeedMin * acceleratePerMinSpeed;
    // A distance of 6 at speed 12 takes half a second. Shape gives the pellet the same time, so
    // change both together; maxSpeed must not be zero.
    shot.autoReleaseTime = distance / maxSpeed;
  }
  void Shape(PlayerDroneZEDOBulletShotgun& pellet) const {
    pellet.initScale = scale;
    pellet.maxDistanceCauseDamage = distance;
    pellet.lifeTime = distance / maxSpeed;
    pellet.object->SetScale(scale);
  }
};

}  // namespace game::drones
