// Boss mode and heroic stages, flown by the pilot to a win and to a loss.
#include "game/data/account/data_manager.h"
#include "game/state/progress/level_data_runtime.h"
#include "tests/game/devtools/piloted_stage.h"

namespace game {
namespace {

TEST(LaterModesFlown, OnlyAWinEarnsAStarAndBothLeadBackToTheirTab) {
  const struct {
    StageChoice choice;
    bool wins;
    const char* tab;
  } flights[] = {
      {{.mode = GamePlayMode::BossMode, .level = 5, .ship = 2, .shipLevel = 10}, true, "BossGroup"},
      {{.mode = GamePlayMode::BossMode, .level = 40, .pilot = PilotKind::still}, false, "BossGroup"},
      {{.mode = GamePlayMode::Heroic, .level = 1, .ship = 2, .shipLevel = 10}, true, "HeroicGroup"},
      {{.mode = GamePlayMode::Heroic, .level = 30, .pilot = PilotKind::still}, false, "HeroicGroup"}};
  constexpr int kStagesPassed = 41;
  for (const auto& [choice, wins, tab] : flights) {
    PilotedStage stage(choice);
    for (int level = 1; level <= kStagesPassed; ++level)
      DataManager::SetData("pL" + std::to_string(level), 1);
    ASSERT_TRUE(stage.Fly().IsOver()) << stage.flight.Line();
    ASSERT_EQ(stage.flight.won, wins) << stage.flight.Line();

    const std::string onwards = wins ? "Win/Next" : "Lose/Next";
    ASSERT_TRUE(stage.ui.WaitFor(onwards, 30));
    stage.Seconds(1);
    stage.ui.Picture(std::string(tab) + (wins ? "_won" : "_lost"));
    EXPECT_EQ(progress::LevelDataRuntime::StarTotal(), kStagesPassed + wins);
    stage.ui.Tap(onwards);
    EXPECT_TRUE(stage.Until([&] { return stage.ui.Find(tab); }, 10));
  }
}

}  // namespace
}  // namespace game
