// The pilot flies each side mode to a win and to a loss.
#include "tests/game/devtools/piloted_stage.h"

namespace game {
namespace {

struct SideModeFlown : testing::TestWithParam<GamePlayMode> {};

TEST_P(SideModeFlown, AStrongShipWins) {
  PilotedStage run({.mode = GetParam(), .level = 5, .ship = 3, .shipLevel = 30});
  // One hit ends this mode, and the pilot is not good enough for fifteen minutes without any.
  if (GetParam() == GamePlayMode::Survivor1HP) {
    run.Seconds(1);
    Ship()->EnableShield(1000);
  }
  ASSERT_TRUE(run.Fly(920).won) << run.flight.Line();
  ASSERT_TRUE(run.ui.WaitFor("Result/Next", 6));
  EXPECT_TRUE(run.ui.Find("Result/Won"));
}

TEST_P(SideModeFlown, AWeakShipLoses) {
  PilotedStage run({.mode = GetParam(), .level = 60, .pilot = PilotKind::poor});
  ASSERT_TRUE(run.Fly(150).died) << run.flight.Line();
  ASSERT_TRUE(run.ui.WaitFor("Result/Next", 6));
  EXPECT_TRUE(run.ui.Find("Result/Lost"));
}

INSTANTIATE_TEST_SUITE_P(Each, SideModeFlown,
                         testing::Values(GamePlayMode::Survivor1HP, GamePlayMode::ProtectStation,
                                         GamePlayMode::BombMaster, GamePlayMode::RescuePilot),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });

}  // namespace
}  // namespace game
