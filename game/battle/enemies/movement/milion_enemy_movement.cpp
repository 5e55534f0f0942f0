/*
 * Sends an object along a path through EnemyMovementJob and then acts on the behaviour: it hides,
 * chases, or waits and flies again. Start feeds the template's path to SetupAsync, which swaps the
 * running routine for a new Fly. For the two looping behaviours Fly ends by calling SetupAsync
 * again, so each lap is a routine of its own.
 */
#include "game/battle/enemies/movement/milion_enemy_movement.h"

#include "game/battle/enemies/movement/enemy_movement_job.h"

namespace game {

DESCRIBE(MilionEnemyMovement, milionMovementData);

void MilionEnemyMovement::Start() {
  const MilionEnemyMovementData& data = milionMovementData;
  SetupAsync(data.behaviour, Revert(data.points), data.duration);
}

void MilionEnemyMovement::SetupAsync(MilionBehaviourType behaviour, const std::vector<Vec3>& points,
                                     float duration, engine::Callback<> onMoveDone) {
  // Stopped first, because replacing the flight completes the old wait, and the old routine would
  // then carry out its own ending beside the new one.
  flight.Stop();
  flight = Run(Fly(behaviour, points, duration, std::move(onMoveDone)));
}

engine::Routine MilionEnemyMovement::Fly(MilionBehaviourType behaviour, std::vector<Vec3> way, float duration,
                                         engine::Callback<> onMoveDone) {
  using enum MilionBehaviourType;
  const MilionEnemyMovementData& data = milionMovementData;
  EnemyMovementJob& job = *EnemyMovementJob::Instance();
  const Outcome arrives = job.AddMoveData(
      *object, behaviour == Looping ? PointData::CreateLoop(way) : PointData::CreateWithParams(way),
      duration);
  co_await arrives;
  if (behaviour == MoveAndDisable) object->SetActive(false);
  if (behaviour == Chase) job.AddChaseData(*object, data.chaseSpeed, data.chaseTime);
  onMoveDone();
  if (behaviour != MoveAndLoop && behaviour != Looping) co_return;
  co_await engine::Seconds(data.delay + 0.1f);
  way = Revert(data.points);
  // A closed path already ends at its first point, so this jump is for the open one.
  if (behaviour == MoveAndLoop && !way.empty()) object->SetWorldPosition(way.front());
  SetupAsync(data.behaviour, way, data.duration, std::move(onMoveDone));
}

}  // namespace game
