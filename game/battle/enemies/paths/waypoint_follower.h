// What the two path movers of this folder share: the waypoints of a template, the curve through them, and
// the jump at the ship. They fly single objects; whole waves are flown by EnemyMovement.
#pragma once

#include "engine/collision/contact.h"
#include "engine/object/math_values.h"
#include "engine/object/world.h"
#include "engine/tween/tween.h"

namespace game {

using engine::Vec3;

class WaypointFollower : public engine::Component {
 public:
  enum class PathType { Linear, CatmullRom, CubicBezier };
  enum class PathMode { Ignore, Full3D, TopDown2D, Sidescroller2D };

  // --- Its path ---
  std::vector<Vec3> paths;  // from where the object first stood
  bool cuverPath = false;   // they are flown as one tween
  bool loopPath = true;
  PathType pt = PathType::Linear;
  float durationMove = 0, delayTimeStart = 0;
  float speed = 1;  // of MoveAlongThePath
  int i = 0;        // the present waypoint

  // --- Its jump at the ship, and back ---
  bool jumpToChar = false, loopJump = false;
  float delayJump = 0, jumpDuration = 3;
  bool hitToFly = false;  // after its path a bullet of the player makes it jump

  // --- Stored only ---
  PathMode pm = PathMode::Ignore;  // the path tween never turns the object
  bool homing = false;
  bool active = false;  // it has started

  // On the Catmull-Rom curve from the second point to the last but one. Needs four points.
  static Vec3 GetPoint(const std::vector<Vec3>& points, float t);
  std::vector<Vec3> GetPaths() const { return InWorld(paths); }
  void MoveAlongThePath();  // one tick towards the present waypoint
  virtual void Jump();
  void EndJump();
  void EndMoveLocal() { checkHit |= hitToFly; }  // it is back from a jump
  virtual void Jump2() { EndMoveLocal(); }       // its path is over

  void Touched(const engine::Contact& contact) override;

 protected:
  static constexpr int kLaps = 1000;  // of a looping path

  std::vector<Vec3> InWorld(std::vector<Vec3> offsets) const;
  virtual float Speed() const { return speed; }
  engine::Tween Follow(std::vector<Vec3> points, float seconds);  // from where it is

  Vec3 originalPosition, localPos;
  engine::RunningTween wayBack;

 private:
  bool checkHit = false;
};
ENUM_NAMES(WaypointFollower::PathType, Linear, CatmullRom, CubicBezier);
ENUM_NAMES(WaypointFollower::PathMode, Ignore, Full3D, TopDown2D, Sidescroller2D);

}  // namespace game
