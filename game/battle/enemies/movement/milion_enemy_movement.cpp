#include "game/battle/enemies/movement/milion_enemy_movement.h"

#include "game/battle/enemies/movement/enemy_movement_job.h"

namespace game {

DESCRIBE(MilionEnemyMovement, milionMovementData);

engine::Routine MilionEnemyMovement::Fly() {
  using enum MilionBehaviourType;
  const MilionEnemyMovementData& data = milionMovementData;
  const std::vector<Vec3> way = Revert(data.points);
  EnemyMovementJob& job = *EnemyMovementJob::Instance();
  do {
    const Outcome arrives = job.AddMoveData(
        *object, data.behaviour == Looping ? PointData::CreateLoop(way) : PointData::CreateWithParams(way),
        data.duration);
    co_await arrives;
    if (data.behaviour == MoveAndDisable) object->SetActive(false);
    if (data.behaviour == Chase) job.AddChaseData(*object, data.chaseSpeed, data.chaseTime);
    co_await engine::Seconds(data.delay + 0.1f);
    if (data.behaviour == MoveAndLoop && !way.empty()) object->SetWorldPosition(way.front());
  } while (data.behaviour == MoveAndLoop || data.behaviour == Looping);
}

}  // namespace game
