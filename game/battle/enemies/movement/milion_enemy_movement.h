// A mover for objects that carry their path in their template and are no wave enemies.
#pragma once

#include "engine/time/routine.h"
#include "game/battle/enemies/level/chapter_data.h"

namespace game {

class MilionEnemyMovement : public Component {
 public:
  MilionEnemyMovementData milionMovementData;  // what it does after its path: leave, fly it again, or chase

  // Flies this path in place of the present one, and calls back at the end of each lap. A path that loops is
  // flown once: the next laps are those of the template, which begins its own path in Start.
  void SetupAsync(MilionBehaviourType behaviour, const std::vector<Vec3>& points, float duration,
                  engine::Callback<> onMoveDone = {});
  void Start() override;

 private:
  engine::Routine Fly(MilionBehaviourType behaviour, std::vector<Vec3> way, float duration,
                      engine::Callback<> onMoveDone);
  engine::RunningRoutine flight;
};

}  // namespace game
