/*
 * Reduces a slash type to a path number. Fixed types answer directly; the others pick a narrower
 * type and ask again until a fixed one is left.
 */
#include "game/battle/miniboss/faello/slash_choice.h"

#include "game/core/util/random_utility.h"

namespace game::miniboss {

DESCRIBE(SlashAttackSequence, skipReturnMove, slashes);

int ChooseSlashPath(SlashType type, float shipX) {
  using enum SlashType;
  const auto either = [shipX](SlashType one, SlashType other, float chance = 0.5f) {
    return ChooseSlashPath(Rules().Range(0.f, 1.f) < chance ? one : other, shipX);
  };
  switch (type) {
    case LEFT_DOWN_TO_RIGHT:
      return 0;
    case RIGHT_DOWN_TO_LEFT:
      return 1;
    case LEFT_STRAIGHT_DOWN:
      return 2;
    case RIGHT_STRAIGHT_DOWN:
      return 3;
    // Leaves the switch for the 4 at the end.
    case BOTTOM_MID:
      break;
    case RANDOM_DIAGONAL:
      return either(LEFT_DOWN_TO_RIGHT, RIGHT_DOWN_TO_LEFT);
    case RANDOM_STRAIGHT_DOWN:
      return either(LEFT_STRAIGHT_DOWN, RIGHT_STRAIGHT_DOWN);
    case RANDOM_ATTACK_BOTTOM_RIGHT:
      return either(LEFT_DOWN_TO_RIGHT, RIGHT_STRAIGHT_DOWN);
    case RANDOM_ATTACK_BOTTOM_LEFT:
      return either(RIGHT_DOWN_TO_LEFT, LEFT_STRAIGHT_DOWN);
    case RANDOM_SIDE:
      // Two even draws, so each of the four side paths has a chance of a quarter.
      return either(RANDOM_DIAGONAL, RANDOM_STRAIGHT_DOWN);
    case RANDOM_ALL:
      // The middle gets 0.2 and the four others share 0.8, so all five paths are equally likely.
      return either(BOTTOM_MID, RANDOM_SIDE, 0.2f);
    case MATCH_PLAYER:
      // A ship at exactly 0 counts as left.
      return ChooseSlashPath(shipX > 0 ? RANDOM_ATTACK_BOTTOM_RIGHT : RANDOM_ATTACK_BOTTOM_LEFT, shipX);
  }
  return 4;
}

}  // namespace game::miniboss
