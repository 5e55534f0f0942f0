/*
 * Runs the shared Roster tests on what is listed under "miniboss/", handing them each boss as a
 * MiniBossStateMachine.
 */
#include "tests/game/battle/fight/roster.h"

namespace game::fight {

std::unique_ptr<Contender> ContenderFor(EnemyEntity& boss) {
  return std::make_unique<MiniBossContender>(boss.As<MiniBossStateMachine>());
}

INSTANTIATE_TEST_SUITE_P(Chapter, Roster, testing::ValuesIn(AllListed("miniboss/")), NameOfListed);

}  // namespace game::fight
