// What a path file or a template may tell a path mover, and what the mover notes down, though nothing in the
// game goes by it. The level tool fills these fields, and a copy of the mover keeps them.
#pragma once

#include "engine/object/math_values.h"
#include "engine/object/world.h"

namespace game::EnemyTool {

struct StoredPathFields {
  bool jumpingEnd = false, lookAtCharacter = false, isLoopMoveAroud = false;
  bool stopEnd = false, dontMove = false, isFusion = false, isApear = false, isLeaderEnemy = false;
  bool isTeleEnemy = false, isRandomMove = false, isReborn = false;
  float timeBetweentDelayMoveTochar = 0, flyEndless = 0, timeAround = 0, speedMove2 = 2;
  float delayStartSwap = 0, durationSwap = 0, timeBetwenMove = 0, durationMoveTele = 0;
  int idSwapp = 0, totalTurnReborn = 0;
  std::vector<int> idOpenemy;
  engine::Ref<engine::SceneObject> next;

  // --- Noted down by the mover ---
  float delayTimeStartFinal = 0;  // `delayTimeStart` as it was at the start
  bool moveAroudChar = false;     // its move around the ship has begun
  bool isSwapEnemy = false;       // whether it notes down the next
  engine::Vec3 lastPosition;      // where its path ended
};

}  // namespace game::EnemyTool
