// The pilot flies the side modes, as hard as they are for a player of early, middle and late stages.
#include "game/battle/modes/side/flow.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "tests/game/devtools/earned_ship.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {

using enum GamePlayMode;

// Each flown at some stages, with the ship that the campaign has paid for by then.
struct SideMode : testing::TestWithParam<std::tuple<GamePlayMode, std::vector<int>>> {
  template <class Reached>
  static int Count(PilotKind pilot, float seconds, const Reached& reached) {
    const auto& [mode, stages] = GetParam();
    int count = 0;
    for (const int stage : stages) {
      for (const uint64_t seed : {1, 2, 3}) {
        PilotedGame play(stage, seed);
        count +=
            reached(Fly(play, {.mode = mode, .level = stage, .pilot = pilot}, EarnShipFor(stage), seconds));
      }
    }
    return count;
  }
};
using SideModeWon = SideMode;
using Survivor = SideMode;

// Of nine runs.
TEST_P(SideModeWon, MostlyByTheGoodPilotAndSometimesByThePoorOne) {
  const auto won = [](const StageFlight& flight) { return flight.won; };
  EXPECT_GE(Count(PilotKind::good, 600, won), 6);
  const int byPoor = Count(PilotKind::poor, 600, won);
  EXPECT_TRUE(byPoor >= 1 && byPoor <= 8) << byPoor;
}

TEST_P(Survivor, ReachesTheSecondRewardInTwoOfThreeRunsAtLeast) {
  const int seconds = protocol::kSurvivalMilestones[1] / 1000;
  const auto isRewarded = [=](const StageFlight& flight) { return flight.Seconds() >= seconds; };
  EXPECT_GE(Count(PilotKind::good, static_cast<float>(seconds) + 20, isRewarded), 6);
}

constexpr auto kModeAndStage = [](const auto& info) {
  const auto& [mode, stages] = info.param;
  return engine::NameOf(mode) + "From" + std::to_string(stages[0]);
};
const auto kAges = testing::Values(std::vector{3, 8, 15}, std::vector{30, 38, 45}, std::vector{60, 70, 80});
INSTANTIATE_TEST_SUITE_P(Each, SideModeWon,
                         testing::Combine(testing::Values(ProtectStation, BombMaster, RescuePilot), kAges),
                         kModeAndStage);
// At these stages dense formations come in most of the waves.
INSTANTIATE_TEST_SUITE_P(Crowded, SideModeWon,
                         testing::Combine(testing::Values(ProtectStation),
                                          testing::Values(std::vector{5, 20, 22})),
                         kModeAndStage);
INSTANTIATE_TEST_SUITE_P(Each, Survivor, testing::Combine(testing::Values(Survivor1HP), kAges),
                         kModeAndStage);

struct SurvivorRun : OnlineTest {};

// Fifteen minutes in which any hit destroys the ship. The pilot takes the revivals that the game offers a
// player who is online: the device's free one, and one for gems.
TEST_F(SurvivorRun, IsWonByAStrongShip) {
  StartWholeApp(*game);
  ASSERT_TRUE(GoOnline());
  server.Give("crystal", 50);
  Driver ui(*game);
  StageFlight::Begin({.mode = Survivor1HP, .level = 5, .ship = 3, .shipLevel = 30});
  const auto flow = &side::GameplayFlowManagerAbstract::Instance;
  ASSERT_TRUE(ui.Until([=] { return flow() && flow()->IsPlaying(); }, 45));
  const auto isDownOrDone = [=] { return Ship()->IsDead() || !flow()->IsPlaying(); };
  for (const char* revival : {"Free", "Gems"}) {
    ui.Until(isDownOrDone, 920);
    if (!Ship()->IsDead()) break;
    ASSERT_TRUE(ui.WaitFor(revival, 6));
    ui.Tap(revival);
    ASSERT_TRUE(ui.Until([] { return !Ship()->IsDead(); }));
  }
  ui.Until(isDownOrDone, 920);
  ASSERT_FALSE(Ship()->IsDead()) << "for the third time, after " << flow()->TimeCount << " s";
  ASSERT_TRUE(ui.WaitFor("Result/Won", 6));
  ASSERT_TRUE(Settle());
  ASSERT_TRUE(Await(progress::DailyChallengeManager::Fetch()));
  EXPECT_EQ(progress::DailyChallengeManager::GetRewardStatus(progress::DailyChallengeMode::Survival1Hp, 3),
            progress::MilestoneStatus::Claimable);
}

}  // namespace
}  // namespace game
