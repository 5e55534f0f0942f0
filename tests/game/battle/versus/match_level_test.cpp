/*
 * Builds four match levels from the turn table and checks that each turn has somebody to fight.
 * Ordinary turns take the candidate at the place of the choice, and boss turns get a tier and a
 * boss. Each level then goes through its text form, as a drawn one would, and must miss nothing in
 * the campaign's stage set.
 */
#include "game/battle/versus/match_level.h"

#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "game/battle/modes/stage/stage_set.h"

namespace {

using namespace game;

// The table and the levels are two files, and only one of them is committed.
TEST(MatchLevel, EveryCandidateIsATurnWithSomebodyToFight) {
  engine::Game game({.manualClock = engine::Clock::Manual{}});
  const pvp::PvPData& data = pvp::PvPData::Load();
  for (size_t choice = 0; choice < 4; ++choice) {
    pvp::PvPLevelRuntime drawn;
    for (int turn = 0; turn < pvp::kTurnsOfLevel; ++turn) {
      const int tier = (turn + 1) / pvp::kTurnsToBoss;
      // There are three bosses to a tier here, so choice 3 meets boss 0 again.
      drawn.Turns.push_back(pvp::IsBossTurn(turn) ? pvp::TurnSelectedData{tier, static_cast<int>(choice % 3)}
                                                  : data.TurnRangeDict.Find(0)->Find(turn)->at(choice));
    }
    const engine::Asset<LevelData> stage = versus::MatchLevel(data.ReadLevel(drawn.ToString()).value());
    EXPECT_EQ(MissingIn(*stage, *engine::Config<StageSet>("chapters/campaign").cast), "");
    for (const TurnData& turn : stage->turns) {
      const bool hasBoss = turn.bossData && turn.bossData->hp > 0;
      EXPECT_TRUE(pvp::IsBossTurn(turn.index) ? hasBoss || !turn.captainEnemy.empty()
                                              : !turn.baseEnemy.empty())
          << "turn " << turn.index << ", choice " << choice;
    }
  }
}

}  // namespace
