// The mover of wave enemies. It runs one routine: fly in, then follow the paths of the level's record or
// roam below the top of the screen, now and then rushing at the ship. EnemyMovementJob does the flying.
//
// Whatever takes an enemy's movement over (a dash, a rush, an attack of a special enemy) calls
// StopRandomMove, moves it with tweens of its own, and gives it back with StartRandomMove.
#pragma once

#include "engine/time/routine.h"
#include "game/battle/enemies/level/chapter_data.h"
#include "game/battle/enemies/movement/enemy_movement_job.h"

namespace game {

using engine::Event;
using engine::Ref;
using engine::Routine;
using engine::RunningRoutine;

class EnemyAttack;
class EnemyEntity;
class EnemyShieldBase;

// How and where an enemy roams.
struct RoamingData {
  RandomMovementType kind = RandomMovementType::Default;
  float rushinChaseRate = 0.2f;  // share of its steps that go at the ship
  float rushinChaseSpeed = 2;
  RandomMoveType area = RandomMoveType::InsideScreen;
  float range = 0.7f;  // band depth in screen heights; for other areas 1 is 3.5 units
  float speed = 1;
  float timeCDMove = 1.5f;  // stored only, like the next
  engine::Ease moveEase = engine::Ease::InOutQuad;
  Vec3 offset{0.05f, 0.05f, 0.05f};  // shares of the screen that stay free left, right and at the top
};

class EnemyMovement : public Component {
 public:
  static constexpr float kSettles = 0.3f;  // seconds of rest after its way in, and after each path but a lap
  static constexpr float kTurns = 0.2f;    // seconds of a turn

  Ref<SceneObject> lightEffObj;  // the glow of those that will explode
  Ref<EnemyShieldBase> enemyShield;

  // --- Start a movement routine ---
  void GetDataFrom(std::shared_ptr<const EnemyMovementData> data);
  // Flies a group's path, and calls back at the end of the path and of each lap.
  void MilionSetup(std::shared_ptr<const MilionEnemyMovementData> data, engine::Callback<> onMoveDone = {});
  // Roams from where it is. A `delay` holds captains and special enemies there until they start to roam.
  void SetupRandom(const RoamingData& how, float delay = 0);
  void SetupInfoRandom(const RoamingData& how);  // for StartRandomMove; it starts nothing
  // Forgets its paths; the one that it flies is flown to its end.
  void CleanAllMovementData();

  // --- Roaming ---
  RoamingData roaming;
  bool isUsingRandomPath = false;
  // isSetOriginPos: areas other than InsideScreen are centered on where it is now, else on the last center.
  // checkStatus: a start within half a second of the last start or stop is an error, and is delayed.
  void StartRandomMove(bool isSetOriginPos = false, bool checkStatus = true);
  Routine DelayRandomMove(float delay);
  void StopRandomMove();  // ignored within a second of the last stop
  Vec2 GetRandomNewPos();
  Outcome RandomMoveOneTime(float quicker = 1);  // a single step

  // --- Whole manoeuvres. Each gives the enemy back to its roaming at its end ---
  Routine FlyStraightMove(float moveSpeed, bool isFollow);  // down through the screen, back in from above
  enum class DashStep { Aims, SetsOff, IsOver };            // IsOver: below the screen, before it comes back
  Event<DashStep> onDash;
  Routine GoToShip(float moveSpeed);             // at the ship, and back
  Routine EnemyDiamondMovement(float timelife);  // flies in, roams, and leaves after `timelife` seconds
  void FlyToOutScreen(Vec2 direction);

  void RotateToShip(float seconds = 0.15f);
  void FollowToShip() { RotateToShip(kTurns); }
  void ResetRotation(float seconds = kTurns);
  enum class MovementAction { Null, ResetRotation, FollowShip };
  float ExecuteMovementLoopAction(MovementAction action);  // returns its duration

  // These two pause its tweens, and so its manoeuvres. EnemyEntity::AddFreeze holds its flights.
  void Freeze();
  void UnFreeze();
  void FreezeInDuration(float duration);  // until UnFreeze, whatever the duration
  void UnFreezeIE(float duration);        // after so many seconds
  bool IsUnFreeze() const;

  void ExecuteDoneAction(MoveDoneActionType action);  // what the end of a path may ask for
  void SetShield(MakeShieldType type, const Floats& configs);
  void SetExplosionEff(bool isShow);  // whether it explodes when it dies; a glow once shown stays
  void ShowGlowVisualEff();
  Vec3 GetLastStartPoint() const;
  const EnemyMovementData* Record() const { return record.get(); }  // the paths that its level gave it

  Event<> onDoneStartActionExtension;  // it has flown in
  Event<> onStartRandomMoveAction;     // it begins to roam, or begins again

  void Created() override;
  void Disabled() override;
  void LateUpdate() override;

 private:
  Routine FlyRecord();
  Routine Arrive(float delay);
  Routine FlyPath(const RuntimeMovementDataSaving& path);
  Routine TeleportIn(const RuntimeMovementDataSaving& path);
  void BeginPath(const RuntimeMovementDataSaving& path);
  Outcome Fly(PointData way, float duration, bool linear = false, bool atOnce = false);
  Outcome FlyTo(Vec2 target, float speed);
  Outcome RoamingStep();

  Routine Roam(bool isSetOriginPos, float delay);
  Routine FlyMass(std::shared_ptr<const MilionEnemyMovementData> data, engine::Callback<> onMoveDone);
  Routine ChaseAndWander(float rate, float speed, float seconds);
  Routine RushAndWander(float rate);
  void Tell(Routine story);

  std::shared_ptr<const EnemyMovementData> record;
  Ref<EnemyEntity> entity;
  Ref<EnemyAttack> attack;
  Vec3 originalPosition;          // as in its template
  Vec2 origin;                    // center of the roaming area
  bool isRightMove = false;       // the next step from side to side leads right
  bool isDirectRightLoop = true;  // the next leg of a path to and fro leads forth
  bool lookatPath = false;        // until it roams, or a path ends with ClearRotate
  std::optional<double> lastTimeStartRandomMove, lastTimeStopRandomMove;
  RunningRoutine story;
  Vec3 lastPlace;
};

}  // namespace game
