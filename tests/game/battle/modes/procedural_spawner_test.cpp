/*
 * Feeds a spawner with one handmade turn at a time and follows it from PreloadAssets to StartWave.
 * The first test checks that templates which cannot be read are logged and skipped while the rest
 * still spawn; the second checks how an enemy's damage is raised. Preloading comes first and is
 * given time to end before the wave starts.
 */
#include "game/battle/modes/side/waves/procedural_spawner.h"

#include "engine/value/log.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

namespace game::side {
namespace {

using SidePreload = EnemiesTest;

TEST_F(SidePreload, ATemplateThatCannotBeReadIsLoggedByItsKindAndPassedOver) {
  auto& spawner = manager->object->Add<EnemyProcedualSpawnManagerRandomFromCampaign>();
  spawner.chapterDataSO = engine::ConfigRef<StageSet>("chapters/campaign");
  // This game's own copy of the cast loses two enemies and a trap.
  auto& cast = const_cast<EnemyChapterRuntimeDataSO&>(*spawner.chapterDataSO->cast);
  // Two enemies of the turn share skin 1, so the count of one line for "base entity" also shows
  // that a missing template is not reported for each enemy that uses it.
  cast.baseEnemies[1] = cast.baseEnemies[2] = cast.traps[0] = TemplateRef("enemies/missing");
  const LevelData stage = ReadStage(engine::Json::Parse(R"({"turns": [{
      "baseEnemy": [{"baseData": {"hp": 10, "skinIndex": 1}}, {"baseData": {"hp": 10, "skinIndex": 1}},
                    {"baseData": {"hp": 10}}],
      "specialEnemy": [{"baseData": {"hp": 10, "enemyType": 1, "skinIndex": 6, "spawnDelay": 9,
                                     "otherDatas": [0, 2, 10, 1, 1, 1]}}],
      "traps": [{"trapType": 0}]}]})"));
  // TurnDatas gives only a const view, so the cast is what puts the handmade turn in place of the
  // spawner's own.
  const_cast<std::vector<TurnDataCustom>&>(spawner.TurnDatas()) = {TurnDataCustom::Of(stage.turns[0], 1)};

  const engine::LogCapture log;
  bool isReady = false;
  spawner.PreloadAssets({ship, [&] { isReady = true; }});
  Seconds(0.5f);
  ASSERT_TRUE(isReady);
  for (const std::string kind : {"base entity", "special entity", "trap"}) {
    const auto tells = [&](const engine::LogCapture::Line& line) {
      return line.text.starts_with("Error when loading a " + kind + " prefab!");
    };
    EXPECT_EQ(std::ranges::count_if(log.Lines(), tells), 1) << kind;
  }
  EXPECT_EQ(manager->poolInstance.Free(0), 1);

  spawner.StartWave({});
  Seconds(0.5f);
  // Only the base enemy without a skinIndex can be read and is there. The special one has a
  // spawnDelay of 9 and could not appear within this half second in any case.
  EXPECT_EQ(Alive().size(), 1u);
}

TEST_F(SidePreload, AnEnemyHurtsMoreThanInItsStageUpToAThirdOfTheShip) {
  auto& spawner = manager->object->Add<EnemyProcedualSpawnManagerRandomFromCampaign>();
  spawner.chapterDataSO = engine::ConfigRef<StageSet>("chapters/campaign");
  spawner.enemyDamage = 3;
  // Damage is tripled up to a third of healthMax but never lowered: 10 gives 30, 40 gives 66
  // instead of 120, and 80 is above 66 already and stays. With a health of 1 the third is 0, so 10
  // stays 10.
  const struct {
    float health;
    int inStage, here;
  } cases[] = {{200, 10, 30}, {200, 40, 66}, {200, 80, 80}, {1, 10, 10}};
  for (const auto& c : cases) {
    ship->healthMax = c.health;
    LevelData stage =
        ReadStage(engine::Json::Parse(R"({"turns": [{"baseEnemy": [{"baseData": {"hp": 10}}]}]})"));
    stage.turns[0].baseEnemy[0].baseData.damage = c.inStage;
    const_cast<std::vector<TurnDataCustom>&>(spawner.TurnDatas()) = {TurnDataCustom::Of(stage.turns[0], 1)};
    spawner.PreloadAssets({});
    Seconds(0.1f);
    spawner.StartWave({});
    Seconds(0.1f);
    ASSERT_EQ(Alive().size(), 1u);
    EXPECT_EQ(Alive()[0]->object->GetBelow<IGetDamage>()->GetDamage(), c.here);
    spawner.StopSpawnAndClearAll();
    Seconds(2);
  }
}

}  // namespace
}  // namespace game::side
