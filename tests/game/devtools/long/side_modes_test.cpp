// The pilot flies each side mode to a win and to a loss.
#include "game/battle/modes/side/flow.h"
#include "game/state/progress/challenges/daily_challenge_manager.h"
#include "tests/game/devtools/piloted_stage.h"
#include "tests/game/online.h"
#include "tests/game/whole_app.h"

namespace game {
namespace {

using enum GamePlayMode;
struct SideModeWon : testing::TestWithParam<GamePlayMode> {};
struct SideModeLost : testing::TestWithParam<GamePlayMode> {};

TEST_P(SideModeWon, ByAStrongShip) {
  PilotedStage run({.mode = GetParam(), .level = 5, .ship = 3, .shipLevel = 30});
  ASSERT_TRUE(run.Fly(200).won) << run.flight.Line();
  ASSERT_TRUE(run.ui.WaitFor("Result/Next", 6));
  EXPECT_TRUE(run.ui.Find("Result/Won"));
}

TEST_P(SideModeLost, ByAWeakShip) {
  PilotedStage run({.mode = GetParam(), .level = 60, .pilot = PilotKind::poor});
  ASSERT_TRUE(run.Fly().died) << run.flight.Line();
  ASSERT_TRUE(run.ui.WaitFor("Result/Next", 6));
  EXPECT_TRUE(run.ui.Find("Result/Lost"));
}

constexpr auto kModeName = [](const auto& info) { return std::string(engine::NameOf(info.param)); };
INSTANTIATE_TEST_SUITE_P(Each, SideModeWon, testing::Values(ProtectStation, BombMaster, RescuePilot),
                         kModeName);
INSTANTIATE_TEST_SUITE_P(Each, SideModeLost,
                         testing::Values(Survivor1HP, ProtectStation, BombMaster, RescuePilot), kModeName);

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
