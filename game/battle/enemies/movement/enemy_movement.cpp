/*
 * Moves a wave enemy by its level's record. GetDataFrom stores the record and starts FlyRecord as
 * the one running story, which flies the way in, lets Arrive announce it, and then either hands
 * over to roaming or flies the runtime paths in turn. Flights go through Fly to EnemyMovementJob,
 * and the routine sleeps until the outcome ends. The record may be swapped in the middle of a
 * flight, so FlyRecord keeps its own hold on the paths.
 */
#include "game/battle/enemies/movement/enemy_movement.h"

#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/enemies/attack/enemy_attack.h"
#include "game/battle/enemies/damage/enemy_shield.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_appear_effect.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/util/geometry.h"
#include "game/core/util/motion.h"

namespace game {

DESCRIBE(EnemyMovement, lightEffObj, enemyShield, StopRandomMove, CleanAllMovementData, ShowGlowVisualEff,
         Freeze, UnFreeze, FreezeInDuration, UnFreezeIE);

void EnemyMovement::Created() {
  entity = Get<EnemyEntity>();
  attack = Get<EnemyAttack>();
  originalPosition = object->WorldPosition();
}

// Puts back what the last life changed, so that the next one starts without old listeners, glow,
// shield or roaming values, and its first leg to and fro leads forth.
void EnemyMovement::Disabled() {
  onDoneStartActionExtension.Clear();
  onStartRandomMoveAction.Clear();
  onDash.Clear();
  if (lightEffObj) lightEffObj->SetActive(false);
  if (enemyShield) enemyShield->object->SetActive(false);
  record.reset();
  lastTimeStartRandomMove = lastTimeStopRandomMove = std::nullopt;
  roaming = {};
  origin = {};
  isUsingRandomPath = lookatPath = isRightMove = false;
  isDirectRightLoop = true;
}

// One story at a time: the old one ends.
void EnemyMovement::Tell(Routine next) {
  story.Stop();
  story = Run(std::move(next));
}

// Unless atOnce is set, the job waits 0.2 seconds before it sets off. A flight already under way
// goes on during that wait and is then replaced.
Outcome EnemyMovement::Fly(PointData way, float duration, bool linear, bool atOnce) {
  return EnemyMovementJob::Instance()->AddMoveData(*object, std::move(way), duration, linear, atOnce);
}
Outcome EnemyMovement::FlyTo(Vec2 target, float speed) {
  const Vec3 from = object->WorldPosition();
  // Speed becomes a duration: 6 units at speed 2 take 3 seconds. The floor of 0.01 keeps a speed
  // of 0 from dividing by zero.
  return Fly({{from, target}}, Distance(from.XY(), target) / std::max(speed, 0.01f));
}

// --- By the level's record ---

void EnemyMovement::GetDataFrom(std::shared_ptr<const EnemyMovementData> data) {
  record = std::move(data);
  object->SetWorldPosition(originalPosition);
  lastPlace = originalPosition;
  isUsingRandomPath = record->usingRandomPath;
  lookatPath = record->lookatPath;
  roaming.offset = record->offsetRandom;
  // Number 0 is the delay that FlyRecord reads. Without a random path the others are all 0, which
  // replaces the defaults of RoamingData.
  const auto number = [this](size_t i) {
    return isUsingRandomPath ? EnemyExtension::At(record->randomMoveDatas, i) : 0;
  };
  roaming.kind = static_cast<RandomMovementType>(number(1));
  roaming.rushinChaseRate = number(2);
  roaming.rushinChaseSpeed = number(3);
  roaming.area = static_cast<RandomMoveType>(number(4));
  roaming.range = number(5);
  roaming.speed = number(6);
  roaming.timeCDMove = number(7);
  Tell(FlyRecord());
  if (record->makeShieldType != MakeShieldType::Null) SetShield(record->makeShieldType, record->shieldDatas);
}

void EnemyMovement::CleanAllMovementData() {
  if (!record) return;
  // The record is shared and const, so a shortened copy takes its place and whoever holds the old
  // one still sees its paths.
  auto rest = std::make_shared<EnemyMovementData>(*record);
  rest->startMovePath.reset();
  rest->runtimePaths.clear();
  record = std::move(rest);
}

Routine EnemyMovement::FlyRecord() {
  const std::shared_ptr<const EnemyMovementData> flown =
      record;  // keeps the path alive if CleanAllMovementData runs
  // A way in needs a start and a target; with fewer than two points the enemy arrives where it
  // stands.
  if (const auto& path = flown->startMovePath; path && path->paths.size() >= 2) {
    if (record->isStartTele) {
      co_await TeleportIn(*path);
    } else {
      SetShield(path->shieldType, path->shieldDatas);
      BeginPath(*path);
      if (record->runFromFirstPathPos) object->SetWorldPosition(path->paths[0]);
      const Outcome arrives = Fly(PointData::CreateWithParams(Revert(path->paths)), path->duration,
                                  path->moveEase == engine::Ease::Linear);
      co_await arrives;
      ExecuteDoneAction(path->doneAction);
    }
  }
  co_await Arrive(EnemyExtension::At(record->randomMoveDatas, 0));
  if (isUsingRandomPath) co_return;
  do {
    // The count comes from the current record, the path from the one held. If the paths are
    // cleaned during the second of three, the count drops to 0 and the loop ends after that
    // flight, with its path still alive.
    for (size_t i = 0; i < record->runtimePaths.size(); ++i) co_await FlyPath(flown->runtimePaths[i]);
    // The loop condition also asks for paths, since without any and without a delay it would spin
    // and never yield.
    if (record->delayInLoopRuntimePath > 0) co_await engine::Seconds(record->delayInLoopRuntimePath);
  } while (record->isLoopRuntimeMovement && !record->runtimePaths.empty());
}

// Ends its fly-in: attacks begin, and it roams if it is to.
Routine EnemyMovement::Arrive(float delay) {
  co_await engine::Seconds(kSettles);
  onDoneStartActionExtension.Raise();
  if (!isUsingRandomPath) co_return;
  lookatPath = false;
  // A shield that came with the way in ends here, unless the record itself sets one.
  if (!record || record->makeShieldType == MakeShieldType::Null) SetShield(MakeShieldType::Null, {});
  // Captains and special enemies that wait begin to roam by themselves.
  const bool waits = entity->enemyType == EnemyType::Captain || entity->enemyType == EnemyType::Special;
  const bool carries =
      entity->enemyData && EnemyExtension::IsBeetleContainerEnemy(entity->enemyData->baseData);
  // A captain with a delay of 3 stops here, while a regular enemy or a container waits the 3
  // seconds and then roams.
  if (delay > 0 && waits && !carries) co_return;
  co_await DelayRandomMove(delay);
}

void EnemyMovement::BeginPath(const RuntimeMovementDataSaving& path) {
  SetExplosionEff(record->onDieExp || path.doneAction == MoveDoneActionType::Explosion);
  // An empty list goes out as well, so that the values of the path before do not carry over.
  if (attack) attack->SetFireAllPath(path.isFireAllPath ? path.fireAllPathVals : Floats());
}

Routine EnemyMovement::FlyPath(const RuntimeMovementDataSaving& path) {
  SetShield(path.shieldType, path.shieldDatas);
  BeginPath(path);
  const std::vector<Vec3> forth = Revert(path.paths);
  std::vector<Vec3> back(forth.rbegin(), forth.rend());
  // The way back ends at the template's position, unless paths start at their own first point.
  if (!record->runFromFirstPathPos) back.push_back(originalPosition);
  // A closed way that is flown again and again goes on without a stop.
  const bool isLap = record->isLoopRuntimeMovement && forth.size() > 2 && forth.front() == forth.back();
  // Without a loop type there is one leg, whatever loopNumber says; with one, a loopNumber of 0
  // still gives one.
  const int legs = path.loopType == LoopType::Null ? 1 : std::max(path.loopNumber, 1);
  for (int leg = 0; leg < legs; ++leg) {
    // Only a path to and fro flips the flag. Three legs go forth, back, forth and leave it false,
    // so the next such path begins with its way back.
    const bool returns =
        path.loopType == LoopType::Pingpong && !std::exchange(isDirectRightLoop, !isDirectRightLoop);
    // Built anew for each leg from where the enemy is now. A lap sets off at once, without the
    // job's 0.2 seconds, and skips the rest below.
    const Outcome arrives =
        Fly(PointData::CreateWithParamsFixFromPos(object->WorldPosition(), returns ? back : forth),
            path.duration, path.moveEase == engine::Ease::Linear, isLap);
    co_await arrives;
    ExecuteDoneAction(path.doneAction);
    if (!isLap) co_await engine::Seconds(kSettles);
  }
}

// Only the first two points count: the core flies from the first to the second. The enemy stays
// hidden until it has been moved there, so the jump is not seen.
Routine EnemyMovement::TeleportIn(const RuntimeMovementDataSaving& path) {
  entity->HideEntity();
  const Vec3 target = path.paths[1];
  const engine::TemplateRef gate("enemies/effects/e_Tele");
  const Outcome open = engine::Spawn(*gate).Get<EnemyAppearEffect>()->Setup(path.paths[0], target);
  co_await open;
  object->SetWorldPosition(target);
  entity->ShowEntity();
  BeginPath(path);
}

void EnemyMovement::ExecuteDoneAction(MoveDoneActionType action) {
  switch (action) {
    case MoveDoneActionType::Null:
      break;
    case MoveDoneActionType::Disable:
      return entity->DisableMoveDone();
    case MoveDoneActionType::Explosion:
      return entity->Explosion();
    case MoveDoneActionType::ClearRotate:
      // Switched off before the turn, or LateUpdate would overwrite the angle while the enemy
      // moves.
      lookatPath = false;
      return ResetRotation(0.15f);
  }
}

// --- What goes with it ---

void EnemyMovement::SetShield(MakeShieldType type, const Floats& configs) {
  if (enemyShield) enemyShield->Setup(type, configs);
}

void EnemyMovement::SetExplosionEff(bool isShow) {
  // Without a glow object the way it dies stays as it was, too.
  if (!lightEffObj) return;
  if (isShow) lightEffObj->SetActive(true);
  entity->dieType = isShow ? EnemyEntity::DieType::Explosion : EnemyEntity::DieType::Normal;
}

void EnemyMovement::ShowGlowVisualEff() {
  if (lightEffObj) lightEffObj->SetActive(true);
}

void EnemyMovement::RotateToShip(float seconds) {
  MathExtension::RotateTo2D(*object, (ShipPosition() - object->WorldPosition()).XY(), seconds);
}
void EnemyMovement::ResetRotation(float seconds) { engine::Tween(object).TurnTo(0, seconds); }

// The turn runs by itself; the returned 0.2 seconds tell the caller how long it takes, and Null
// gives 0.
float EnemyMovement::ExecuteMovementLoopAction(MovementAction action) {
  if (action == MovementAction::Null) return 0;
  action == MovementAction::FollowShip ? FollowToShip() : ResetRotation();
  return kTurns;
}

void EnemyMovement::Freeze() {
  engine::TweensOf(*object).Pause();
  entity->state = EnemyState::Freeze;
}
void EnemyMovement::UnFreeze() {
  engine::TweensOf(*object).Resume();
  // A dead enemy must not be set back to idle.
  if (!entity->IsDead()) entity->state = EnemyState::Idle;
}
void EnemyMovement::FreezeInDuration(float) {
  if (object->Awake()) Freeze();
}
void EnemyMovement::UnFreezeIE(float duration) {
  // The newest duration counts: 2 seconds, then 3 more asked for after 1, end at 4 and not at 2.
  Cancel(&EnemyMovement::UnFreeze);
  After(duration, &EnemyMovement::UnFreeze);
}
bool EnemyMovement::IsUnFreeze() const { return !entity->IsFreezeState(); }

// The last point of the way in. After CleanAllMovementData there is none, which logs an error and
// gives the zero point.
Vec3 EnemyMovement::GetLastStartPoint() const {
  if (record && record->startMovePath && !record->startMovePath->paths.empty())
    return record->startMovePath->paths.back();
  engine::LogError("Error when get last start pos! " + object->Describe() + " has no way in");
  return {};
}

// Special enemies and captains look where they fly.
void EnemyMovement::LateUpdate() {
  if (!lookatPath || entity->enemyType == EnemyType::Normal) return;
  const Vec3 place = object->WorldPosition();
  const Vec2 way = (place - std::exchange(lastPlace, place)).XY();
  // Standing still gives no direction, so the last angle stays.
  if (way != Vec2()) object->SetAngle(MathExtension::AngleDownTo(way) + record->offsetLookAt);
}

}  // namespace game
