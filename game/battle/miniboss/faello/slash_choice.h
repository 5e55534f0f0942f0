// How a combo of slashes is written down, and which of five paths each of them takes.
#pragma once

#include <vector>

#include "engine/value/enum_names.h"

namespace game::miniboss {

enum class SlashType {
  LEFT_DOWN_TO_RIGHT,
  RIGHT_DOWN_TO_LEFT,
  RANDOM_DIAGONAL,
  LEFT_STRAIGHT_DOWN,
  RIGHT_STRAIGHT_DOWN,
  RANDOM_STRAIGHT_DOWN,
  RANDOM_ATTACK_BOTTOM_RIGHT,
  RANDOM_ATTACK_BOTTOM_LEFT,
  RANDOM_SIDE,
  BOTTOM_MID,
  RANDOM_ALL,
  MATCH_PLAYER
};
ENUM_NAMES(SlashType, LEFT_DOWN_TO_RIGHT, RIGHT_DOWN_TO_LEFT, RANDOM_DIAGONAL, LEFT_STRAIGHT_DOWN,
           RIGHT_STRAIGHT_DOWN, RANDOM_STRAIGHT_DOWN, RANDOM_ATTACK_BOTTOM_RIGHT, RANDOM_ATTACK_BOTTOM_LEFT,
           RANDOM_SIDE, BOTTOM_MID, RANDOM_ALL, MATCH_PLAYER);

struct SlashAttackSequence {
  bool skipReturnMove = false;  // it flies back only after the last one
  std::vector<SlashType> slashes;
};

// 0 left to right, 1 right to left, 2 down the left, 3 down the right, 4 down the middle.
int ChooseSlashPath(SlashType type, float shipX);

}  // namespace game::miniboss
