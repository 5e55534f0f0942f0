// The whole campaign on NORMAL, flown by the pilot.
#include "tests/game/devtools/earned_ship.h"

using namespace game;

namespace {

// Flies campaign stages with ships earned for them and checks that a good pilot wins, that a still
// one does not, and that the first ship falls short with a poor one. FlyStage plays one stage in a
// new game and reduces the flight to an Outcome for the tests to judge.
struct Outcome {
  bool won, died;
  int seconds;
};

Outcome FlyStage(int stage, uint64_t seed, PilotKind pilot) {
  PilotedGame play(stage, seed);
  const StageFlight& flight = Fly(play, {.level = stage, .pilot = pilot}, EarnShipFor(stage));
  return {flight.won, flight.died, flight.Seconds()};
}

class CampaignStage : public testing::TestWithParam<int> {};

TEST_P(CampaignStage, EndsAndIsWonWithOneOfThreeSeeds) {
  // The first win decides and its length alone is checked; a death moves on to the next seed, and
  // three deaths fail the stage.
  for (const uint64_t seed : {1, 2, 3}) {
    const Outcome outcome = FlyStage(GetParam(), seed, PilotKind::good);
    ASSERT_TRUE(outcome.won || outcome.died) << "it does not end with seed " << seed;
    if (!outcome.won) continue;
    // Two to four minutes, give or take the pilot's luck.
    EXPECT_GE(outcome.seconds, 105);
    EXPECT_LE(outcome.seconds, 270);
    return;
  }
  FAIL() << "it is never won";
}

// The end of the range is left out, so the stages are 1 to 80.
INSTANTIATE_TEST_SUITE_P(All, CampaignStage, testing::Range(1, 81), testing::PrintToStringParamName());

// A suite of its own, so that it can start at stage 4 while its parent starts at 1.
class LaterCampaignStage : public CampaignStage {};

TEST_P(LaterCampaignStage, IsNotWonWithoutMoving) {
  EXPECT_FALSE(FlyStage(GetParam(), 1, PilotKind::still).won);
}

INSTANTIATE_TEST_SUITE_P(All, LaterCampaignStage, testing::Range(4, 81), testing::PrintToStringParamName());

TEST(EarnedShip, PassesStage4ThoughItHardlyDodges) {
  for (const uint64_t seed : {908, 1007, 1010}) EXPECT_TRUE(FlyStage(4, seed, PilotKind::poor).won);
}

TEST(FirstShip, NeedsUpgradesWhereItHardlyDodges) {
  for (const int stage : {7, 10}) {
    int lost = 0;
    for (const uint64_t seed : {1, 2, 3})
      lost += PilotedStage({.level = stage, .pilot = PilotKind::poor}, seed).Fly().died;
    EXPECT_GE(lost, 2) << "stage " << stage;
  }
}

}  // namespace
