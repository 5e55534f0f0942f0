// Moves one object along a curve, perhaps then along a second one, and afterwards by one habit, such as
// homing on the ship. Without a path the object drifts or hops.
#pragma once

#include "game/battle/enemies/paths/stored_path_fields.h"
#include "game/battle/enemies/paths/waypoint_follower.h"

namespace game::EnemyTool {

class PathMovement : public WaypointFollower, public StoredPathFields {
 public:
  // --- On its path ---
  bool lookatPath = false;  // its lower side leads
  float offsetLookAt = 0;
  bool isMoveType2 = false;  // a second path follows each run of the first
  std::vector<Vec3> pathsV2;
  float durationTransit = 1, durationNextPointV2 = 1, durationMove2 = 2;
  std::vector<Vec3> GetPathsV2() const { return InWorld(pathsV2); }

  // --- After it: the first of these habits that is set ---
  bool moveToChar = false, newType = false;  // homes on the ship; `newType` stops above it
  float timeMoveToChar = 0;
  bool isSwapped = false;  // changes places with its siblings
  float nextSwad = 1;
  bool isMoveRound = false;  // remembers its place for EndMoveAroundChar
  float delayStartMoveAround = 0, delayNextMoveAround = 0;
  void EndMoveAroundChar();  // back in from above
  bool isSquidMove = false;  // dashes at the ship
  float timeDelayMoveSquid = 0, durationSquidMove = 0, durationBetweentSquidMove = 0;
  std::vector<Vec3> localOpenemy;  // the places of DoSwap
  void DoSwap();                   // from place to place, for good; no habit begins it

  // --- Without a path ---
  engine::Ref<engine::SceneObject> vectorDown;  // a marker ahead of it: the direction of its drift and hops
  bool isTornado = false;                       // drifts and weaves
  float amplitude = 2, timeCycle = 2, speedTornado = 2;
  float bonusAngle = 90;       // degrees between its course and its weaving
  float bonusAngleRotate = 0;  // its turn before the next hop; 0: random
  // Both make it hop from now on.
  void RotateRandomMove();
  void MoveRandom();

  // --- For tools ---
  static float DegreeToRadian(float angle) { return angle / 180 * 3.1415927f; }
  // Gives a component the values that another one of its class has now.
  template <class T>
  static void CopyComponent(const T& original, T& target) {
    engine::CopyFields(target, original);
  }

  void Jump() override;
  void Jump2() override;  // begins its habit
  void Start() override;
  void Update() override;
  void LateUpdate() override;

 private:
  engine::Routine FlyPaths();
  Vec3 oldPos;

  engine::Routine HomeOnShip();
  engine::Routine SwapWithSiblings();
  PathMovement* DrawPartner();
  bool swapping = false;
  int lastIndexSwapped = -1;
  void MoveAroundChar() { localPos = object->Position(), moveAroudChar = true; }
  engine::Routine Dash();
  size_t currentSwap = 0;  // the next place of DoSwap

  std::optional<Vec3> rootPoint;  // where its drift began
  float rootAngle = 0, timeMove = 0;
  // Brings a hop's end back into the screen along its line, and plans a turn away from that edge.
  Vec3 CheckInsideCamera(Vec3 newPoint);
};

}  // namespace game::EnemyTool
