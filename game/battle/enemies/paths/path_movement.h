// Followers that move one object along waypoints of its template with tweens, apart from the waves' mover.
#pragma once

#include "engine/collision/contact.h"
#include "engine/object/math_values.h"
#include "engine/object/world.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"

namespace game {

using engine::Routine;

// What both followers share: the waypoints, their curve, and the way back from a jump at the ship.
class WaypointFollower : public Component {
 public:
  enum class PathType { Linear, CatmullRom, CubicBezier };
  enum class PathMode { Ignore, Full3D, TopDown2D, Sidescroller2D };

  std::vector<Vec3> paths;  // from where the object first stood
  bool cuverPath = false;   // they are flown as one tween
  bool loopPath = true;
  PathType pt = PathType::Linear;
  PathMode pm = PathMode::Ignore;  // stored only: the path tween never turns the object
  float durationMove = 0, delayTimeStart = 0;
  float speed = 1;  // of MoveAlongThePath
  int i = 0;        // the present waypoint
  bool stopEnd = false, dontMove = false;
  bool jumpToChar = false, loopJump = false;
  float delayJump = 0, jumpDuration = 3;
  bool hitToFly = false;                     // after its path a bullet of the player makes it jump
  bool moveToChar = false, newType = false;  // homes on the ship after its path; `newType` stops above it
  float timeMoveToChar = 0;
  Ref<SceneObject> vectorDown;  // a marker ahead of it: the direction of its drift and its hops
  float bonusAngleRotate = 0;   // its turn before the next hop; 0: random
  bool homing = false;          // stored only
  bool active = false;          // it has started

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

namespace LegacyPath {

// Walks from waypoint to waypoint, or flies them as a curve. Its jump only records where it is, and it
// never homes, drifts or hops.
class PathMovement : public WaypointFollower, public IArrives {
 public:
  float speedMult = 1;
  bool cuverLoopFromCurrent = false;  // each lap begins where the last one ended
  bool useOriPosWithCuver = true;     // off: the curve's points are places in the world
  bool dynamicStartPoint = false;     // it is not put on its first waypoint
  int rateLookatChar = 40;            // stored only, like the next
  bool lastLookatChar = false;

  void ReinitStartPoint();
  float SecondsToArrival() const override { return cuverPath ? durationMove : delayTimeStart; }

  void Start() override;
  void Update() override;

 private:
  float Speed() const override { return speed * speedMult; }
  void MoveCuverPath();
  std::vector<Vec3> pathCuvers;
  engine::RunningTween curve;
};

}  // namespace LegacyPath

namespace EnemyTool {

// Flies its curve, perhaps a second one, and then keeps to one habit. Or it drifts or hops without a path.
class PathMovement : public WaypointFollower {
 public:
  bool lookatPath = false;  // its lower side leads
  float offsetLookAt = 0;

  // --- A second path after each run of the first ---
  bool isMoveType2 = false;
  std::vector<Vec3> pathsV2;
  float durationTransit = 1, durationNextPointV2 = 1, durationMove2 = 2;

  // --- Habits after the path: `moveToChar` goes first, then the first of these that is set ---
  bool isSwapped = false;  // changes places with its siblings
  float nextSwad = 1;
  bool isMoveRound = false;  // remembers its place for EndMoveAroundChar
  float delayStartMoveAround = 0, delayNextMoveAround = 0;
  bool isSquidMove = false;  // dashes at the ship
  float timeDelayMoveSquid = 0, durationSquidMove = 0, durationBetweentSquidMove = 0;
  bool isSwapEnemy = false;        // records its place in `lastPosition`; DoSwap moves it
  std::vector<Vec3> localOpenemy;  // the places of DoSwap

  // --- A drift that weaves ---
  bool isTornado = false;
  float amplitude = 2, timeCycle = 2, speedTornado = 2;
  float bonusAngle = 90;  // degrees between its course and its weaving

  // --- Stored only: the level tool writes them ---
  bool jumpingEnd = false, lookAtCharacter = false, isLoopMoveAroud = false;
  bool isFusion = false, isApear = false, isLeaderEnemy = false;
  bool isTeleEnemy = false, isRandomMove = false, isReborn = false;
  float timeBetweentDelayMoveTochar = 0, flyEndless = 0, timeAround = 0, speedMove2 = 2;
  float delayStartSwap = 0, durationSwap = 0, timeBetwenMove = 0, durationMoveTele = 0;
  int idSwapp = 0, totalTurnReborn = 0;
  std::vector<int> idOpenemy;
  Ref<SceneObject> next;

  // --- Recorded while it runs ---
  float delayTimeStartFinal = 0;  // `delayTimeStart` as it was at the start
  bool moveAroudChar = false;     // its move around the ship has begun
  Vec3 lastPosition;

  std::vector<Vec3> GetPathsV2() const { return InWorld(pathsV2); }
  static float DegreeToRadian(float angle) { return angle / 180 * 3.1415927f; }
  // Gives a component the values that another one of its class has now.
  template <class T>
  static void CopyComponent(const T& original, T& target) {
    engine::CopyFields(target, original);
  }
  void Jump() override;
  void Jump2() override;     // begins its habit
  void DoSwap();             // from place to place, for good
  void EndMoveAroundChar();  // back in from above
  // Both make it hop from now on.
  void RotateRandomMove();
  void MoveRandom();
  // Brings a hop's end back into the screen along its line, and plans a turn away from that edge.
  Vec3 CheckInsideCamera(Vec3 newPoint);

  void Start() override;
  void Update() override;
  void LateUpdate() override;

 private:
  Routine FlyPaths();
  Routine HomeOnShip();
  Routine SwapWithSiblings();
  PathMovement* DrawPartner();
  Routine Dash();
  void MoveAroundChar() { localPos = object->Position(), moveAroudChar = true; }

  Vec3 oldPos;
  std::optional<Vec3> rootPoint;  // of the drift
  float rootAngle = 0, timeMove = 0;
  bool swapping = false;
  int lastIndexSwapped = -1;
  size_t currentSwap = 0;
};

}  // namespace EnemyTool
}  // namespace game
