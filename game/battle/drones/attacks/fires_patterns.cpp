/*
 * Configures pattern shots and fires them at once: one helper aims a homing shot at a remembered
 * target, the other sends out a middle volley and two mirrored side ones.
 */
#include "game/battle/drones/attacks/fires_patterns.h"

namespace game::drones {

void HomingAim::Fire(ZedoHomingShot& shot, SceneObject* seen, float speed, float angleSpeed) {
  if (seen) target = seen;
  shot.setTargetFromTag = false;
  shot.targetTransform = target.Get();
  shot.bulletSpeed = speed;
  shot.homingAngleSpeed = angleSpeed;
  shot.Shot();
}

void TripleVolley::Fire(ZedoSpreadNwayShot& center, ZedoSpreadNwayShot& left,
                        ZedoSpreadNwayShot& right) const {
  for (const auto& [shot, side] : {std::pair{&center, 0.f}, {&left, -1.f}, {&right, 1.f}}) {
    shot->bulletNum = shot->wayNum = side == 0 ? centerWays : sideWays;
    shot->bulletSpeed = speed;
    // At speed 2 with accTurnPerSpeed 6, the left volley turns by -12, the right by 12 and the
    // middle by 0.
    shot->accelerationTurn = side * speed * accTurnPerSpeed;
    shot->centerAngle = side * angle;
    shot->Shot();
  }
}

}  // namespace game::drones
