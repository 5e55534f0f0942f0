#include "game/battle/hud/stage/stage_progress.h"
#include "game/battle/modes/stage/stage_set.h"
#include "tests/game/devtools/piloted_stage.h"

using namespace game;

namespace {

TEST(StageFiles, NameOnlyWhatTheCastHas) {
  const engine::Game game;
  const StageSet& set = engine::Config<StageSet>("chapters/campaign");
  for (const auto* files : {&set.chapterFiles, &set.extensionLevelFiles, &set.dailyChallengeLevelFiles}) {
    for (const auto& file : *files) EXPECT_EQ(MissingIn(*file.Now(), *set.cast), "") << file.Key();
  }
}

TEST(StageBattle, IsWonWithoutARun) {
  PilotedStage stage({.level = 1, .shipLevel = 50, .pilot = PilotKind::immortal});
  EXPECT_TRUE(stage.Fly(240).won) << stage.flight.Line();
  EXPECT_FALSE(ChapterGameplayManager::instanceExists());
  EXPECT_GT(ShipPowers()->HealthMax(), 500) << "the ship has the level that was asked for";
  EXPECT_GE(StageKills::Instance()->ClearedPercent(), 50);
  EXPECT_EQ(Driver::TextOf("Progress/Bar/Text"), "100%");
}

}  // namespace
