// A mover for objects that carry their path in their template and are no wave enemies.
#pragma once

#include "engine/time/routine.h"
#include "game/battle/enemies/level/chapter_data.h"

namespace game {

class MilionEnemyMovement : public Component {
 public:
  MilionEnemyMovementData milionMovementData;  // what it does after its path: leave, fly it again, or chase
  void Start() override { Run(Fly()); }

 private:
  engine::Routine Fly();
};

}  // namespace game
