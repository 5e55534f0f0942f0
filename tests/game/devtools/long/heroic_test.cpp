// Heroic stages are the fleet's hardest challenge: a good pilot wins nearly all, one who hardly dodges loses
// one in three.
#include "game/state/liveops/heroic/heroic_manager.h"
#include "tests/game/devtools/earned_ship.h"

using namespace game;

namespace {

// The ladder is climbed beside the campaign, whose stage 10 opens it.
int CampaignBeside(int stage) { return 10 + stage * 3 / 2; }

bool Wins(int stage, PilotKind pilot, uint64_t seed) {
  PilotedGame play(stage, seed);
  EarnShipFor(CampaignBeside(stage));
  return Fly(play, {.mode = GamePlayMode::Heroic, .level = stage, .pilot = pilot},
             liveops::HeroicMap::Get().ShipOf(stage).value())
      .won;
}

class HeroicStage : public testing::TestWithParam<int> {};

TEST_P(HeroicStage, IsWonWithOneOfThreeSeeds) {
  EXPECT_TRUE(Wins(GetParam(), PilotKind::good, 1) || Wins(GetParam(), PilotKind::good, 2) ||
              Wins(GetParam(), PilotKind::good, 3));
}

INSTANTIATE_TEST_SUITE_P(All, HeroicStage, testing::Range(1, 46), testing::PrintToStringParamName());

TEST(HeroicLadder, IsLostAtOneStageInThreeByWhoHardlyDodges) {
  int lost = 0;
  for (int stage = 1; stage <= 45; ++stage) lost += !Wins(stage, PilotKind::poor, 1);
  EXPECT_GE(lost, 9);
  EXPECT_LE(lost, 21);
}

}  // namespace
