/*
 * Plays stages through the spawner and checks when a turn ends and how a stage is won, lost or
 * refused. Begin() sets the mode first, then either lets the spawner play the mode's own file or
 * drives it turn by turn through Lead(). The tests then alternate simulated time with kills and
 * read the outcome from the recorded events, so their waits are tied to the delays in the JSON.
 */
#include "game/battle/modes/stage/stage_spawner.h"

#include <gtest/gtest.h>

#include "engine/value/log.h"
#include "game/battle/field/warp.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

using namespace game;

namespace {

struct Stage : EnemiesTest {
  Ref<StageSpawner> spawner;

  // With `turns` the test leads it, else it plays the mode's file.
  void Begin(GamePlayMode mode, int level, TrialModePlay difficulty = {}, const std::string& turns = {}) {
    GameManager& next = *GameManager::Instance();
    next.modePlay = mode, next.LevelPlay = level, next.trialModePlay = difficulty;
    spawner = engine::Clone(*engine::TemplateRef("stage/spawner")).Get<StageSpawner>();
    // Set before the level starts, so that the spawner does not play the file while Lead() plays
    // the test's turns.
    spawner->playsFile = turns.empty();
    manager->StartShowEnemyLevel();
    if (turns.empty()) return Seconds(1);
    manager->chapter = engine::ConfigRef<EnemyChapterRuntimeDataSO>("chapters/test");
    spawner->Run(Lead(
        std::make_shared<const LevelData>(ReadStage(engine::Json::Parse(R"({"turns": [)" + turns + "]}")))));
    Seconds(0.2f);
  }
  // Takes the stage by value: the coroutine's frame then holds its own handle while `turn` refers
  // into the stage across each co_await.
  Routine Lead(engine::Asset<LevelData> stage) {
    co_await spawner->Prepare(stage);
    for (const TurnData& turn : stage->turns) co_await spawner->PlayTurn(turn);
    co_await manager->Win();
  }
  void KillAll() {
    for (EnemyEntity* enemy : Alive()) {
      if (!enemy->IsDead()) enemy->Die();
    }
  }
  int Heard(const char* name) const { return static_cast<int>(std::ranges::count(events, name)); }
};

TEST_F(Stage, ATurnWaitsForAllOfItsEnemiesUnlessItIsTimed) {
  bool warps = false;
  WarpBegan().Add(ship, [&](Warp) { warps = true; });
  Begin(GamePlayMode::PVP, 1, TrialModePlay::HARD, R"(
    {"timeOutNextTurn": 1, "baseEnemy": [{"baseData": {"hp": 10}}, {"baseData": {"hp": 10, "spawnDelay": 3}}]},
    {"nextTurnType": 1, "timeOutNextTurn": 4, "showWaring": true, "baseEnemy": [{"baseData": {"hp": 10}}]},
    {"showTransition": true})");
  // Counts the enemy still held back by its spawnDelay of 3 as well.
  EXPECT_EQ(manager->GetEnemyNumberByTurnCurrent(), 2);
  EXPECT_EQ(Alive().at(0)->HpMax(), 16) << "the campaign's own difficulty data";
  KillAll();
  Seconds(4);
  // The second enemy came after the first kill and still lives, so the turn's timeout of 1 has not
  // ended it.
  EXPECT_EQ(Heard(KtCommonDatas::ExitTurn), 0);
  KillAll();
  Seconds(1);
  EXPECT_EQ(Heard(EventString::ShowNormalWarning), 1);
  EXPECT_TRUE(Alive().empty());
  Seconds(3.5f);
  // Nobody killed the second turn's enemy: with nextTurnType 1 its 4 seconds were enough to end
  // it.
  EXPECT_EQ(Heard(KtCommonDatas::ExitTurn), 2);
  EXPECT_TRUE(warps);
  EXPECT_FALSE(manager->IsLastWave());
  Seconds(3);
  EXPECT_TRUE(manager->IsLastWave());
  KillAll();
  Seconds(1.2f);
  EXPECT_EQ(events.back(), KtCommonDatas::LevelEnterWin);
  Seconds(1);
  EXPECT_EQ(events.back(), KtCommonDatas::LevelWin);
  EXPECT_EQ(Heard(KtCommonDatas::EnterTurn), 3);
}

TEST_F(Stage, ABossTurnEndsWhenItsBossHasExplodedOrIsGone) {
  const std::string boss = R"({"turnType": 1, "bossData": {"hp": 100}})";
  Begin(GamePlayMode::PVP, 1, {}, boss + "," + boss);
  Seconds(6);
  EXPECT_EQ(Heard(KtCommonDatas::ExitTurn), 0);
  AnnounceBossExplosion(*Alive().at(0), {});
  // The first boss explodes and goes, the second below only goes; either ends its turn.
  Alive().at(0)->object->SetActive(false);
  Seconds(6);
  EXPECT_EQ(Heard(KtCommonDatas::ExitTurn), 1);
  Alive().at(0)->object->SetActive(false);
  Seconds(2);
  EXPECT_EQ(Heard(KtCommonDatas::LevelWin), 1);
}

TEST_F(Stage, ALostStageSendsNobodyAndIsNeverWon) {
  Begin(GamePlayMode::PVP, 1, {}, R"({"baseEnemy": [{"baseData": {"hp": 10, "spawnDelay": 1}}]})");
  // Comes about 0.2 seconds in, before the enemy's delay of 1 second is over. The field then stays
  // empty, which must not count as a win.
  GameEventManager::TriggerEvent(KtCommonDatas::ShowLose);
  Seconds(4);
  EXPECT_TRUE(Alive().empty());
  EXPECT_EQ(Heard(KtCommonDatas::LevelEnterWin), 0);
}

TEST_F(Stage, BossModePlaysTheBossTurnAlone) {
  Begin(GamePlayMode::BossMode, 10);
  ASSERT_EQ(manager->levelDataCurrent->turns.size(), 1u);
  EXPECT_EQ(manager->levelDataCurrent->turns[0].bossData->bossIndex, 1);
  EXPECT_EQ(Heard(EventString::ShowBossWarning), 1);
}

TEST_F(Stage, OneThatDoesNotExistIsRefused) {
  const engine::LogCapture log;
  // Has to be set before Begin(), which already tries to start the level.
  manager->whenRefused = "Empty";
  Begin(GamePlayMode::Campaign, 81);
  EXPECT_EQ(game.scenes.ActiveName(), "Empty");
}

}  // namespace
