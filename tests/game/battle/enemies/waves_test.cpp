/*
 * Plays small levels written as inline JSON against the enemy manager and checks who is alive and
 * which events were raised. A test starts a level with Play, moves game time on with Seconds, and
 * then reads Alive and Heard. Since time passes only in those steps, the expected numbers depend
 * on the sum of all steps so far, and changing one step shifts every later check. Boss fights are
 * mostly ended by hand, through SetPlayingChapterState or an announced explosion, so that the
 * manager's reaction is tested apart from a real fight.
 */
#include <gtest/gtest.h>

#include "engine/value/log.h"
#include "game/battle/field/event_names.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

using namespace game;

namespace {

struct Waves : EnemiesTest {
  // Returns a bare key and its value without outer braces, so the caller sets it inside an object
  // and adds its own commas. Enemies(2) gives "baseEnemy": [{"baseData": {"hp": 10}},{"baseData":
  // {"hp": 10}}].
  static std::string Enemies(int count, const std::string& base = R"("hp": 10)") {
    std::string list;
    for (int i = 0; i < count; ++i) list += (i ? "," : "") + (R"({"baseData": {)" + base + "}}");
    return R"("baseEnemy": [)" + list + "]";
  }
  void KillAll() {
    for (EnemyEntity* enemy : Alive()) enemy->Die();
  }
  // The count runs from the start of the test, so later expectations include the earlier events.
  int Heard(const char* name) const {
    return static_cast<int>(std::count(events.begin(), events.end(), name));
  }
};

// The single turn is used again and again. The first round ends by its enemies' death, the second
// by its timeout of 5 seconds.
TEST_F(Waves, ATurnEndsWithItsEnemiesOrItsTime) {
  Play(R"({"Duration": 60, "IsSequenceSpawn": true, "Turns": [{"timeOutNextTurn": 5, )" + Enemies(3) + "}]}");
  Seconds(0.7f);
  EXPECT_EQ(Alive().size(), 3u);
  Seconds(0.4f);
  KillAll();
  Seconds(0.3f);
  EXPECT_EQ(Heard(KtCommonDatas::ExitTurn), 0) << "it lasts a second at least";
  Seconds(0.5f);
  // 1.9 seconds have passed. The second round began after 1.4, so its timeout falls after 6.4,
  // which is where the next long step ends.
  EXPECT_EQ(Heard(KtCommonDatas::EnterTurn), 2);
  EXPECT_EQ(Alive().size(), 3u) << "the same turn again";
  Seconds(4.5f);
  EXPECT_EQ(Heard(KtCommonDatas::EnterTurn), 2);
  Seconds(1);
  EXPECT_EQ(Heard(KtCommonDatas::EnterTurn), 3) << "its time was over";
  // A timeout removes nobody: the three of the second round are still there beside the three new
  // ones.
  EXPECT_EQ(Alive().size(), 6u);
}

// Only the first warning turn is kept up: it has an enemyNum of 12 and a duration of 4. The second
// has an enemyNum of 0 and brings its two through ModelStrs, which makes 14 at first and 12 after
// everyone was killed.
TEST_F(Waves, WarningsComeInTimeAndAreKeptUp) {
  Play(R"({"Duration": 60, "WarningTimes": [2, 1], "WarningTurns": [
    {"enemyIndex": 1, "enemyNum": 12, "duration": 4, "HP": 10, "SpawnArenaRate": {"x": 1, "y": 0}},
    {"enemyIndex": 99, "enemyNum": 0, "ModelStrs": "0 x,,", "HP": 10}]})");
  Seconds(2.8f);
  EXPECT_EQ(Heard(EventString::ShowNormalWarning), 2);
  EXPECT_EQ(Alive().size(), 0u);
  Seconds(0.6f);
  EXPECT_EQ(Alive().size(), 14u) << "the group of the path file";
  KillAll();
  Seconds(1);
  EXPECT_EQ(Alive().size(), 12u);
  Alive().front()->Die();
  Seconds(0.6f);
  EXPECT_EQ(Alive().size(), 12u) << "one came for the one that fell";
  // These 4 seconds outlast the first turn's duration, so the killed ones are not replaced any
  // more.
  Seconds(4);
  KillAll();
  Seconds(2);
  EXPECT_EQ(Alive().size(), 0u);
}

TEST_F(Waves, ABossKeepsItsEscort) {
  Play(R"({"Duration": 1, "Turns": [{)" + Enemies(2) + R"(}], "BossData": {"hp": 50}, "BossTurnData": {)" +
       Enemies(3, R"("hp": 10, "spawnDelay": 1)") + "}}");
  Seconds(3);
  EXPECT_EQ(manager->chapterState, EnemyManager::ChapterState::Boss);
  // Two of the ordinary turn and three of the escort; the boss itself is not there yet. By the
  // next check the two have gone and the boss has come, which makes four.
  EXPECT_EQ(Alive().size(), 5u);
  Seconds(5);
  std::vector<EnemyEntity*> left = Alive();
  ASSERT_EQ(left.size(), 4u) << "the boss and its three";
  EXPECT_EQ(Heard(KtCommonDatas::LevelEnterWin), 0);
  // Ends the boss fight without killing anyone. LevelEnterWin follows at once, LevelWin only
  // within the 2 seconds after it.
  manager->SetPlayingChapterState();
  Seconds(0.1f);
  EXPECT_EQ(Heard(KtCommonDatas::LevelEnterWin), 1);
  EXPECT_EQ(Heard(KtCommonDatas::LevelWin), 0);
  Seconds(2);
  EXPECT_EQ(events.back(), KtCommonDatas::LevelWin);
}

// The escort's delay of 8 seconds is chosen to run out after the fight has ended. With a Duration
// of 1 the boss turn begins by second 2, so the escort would be due by second 10, and the test
// watches until 11.
TEST_F(Waves, NobodyComesAfterTheLastBoss) {
  const std::string turns = R"("Turns": [{"timeOutNextTurn": 1, )" + Enemies(2) + "}]";
  const std::string escort = R"("BossTurnData": {)" + Enemies(1, R"("hp": 10, "spawnDelay": 8)") + "}";
  Play(R"({"Duration": 1, "BossData": {"hp": 50}, )" + escort + ", " + turns + "}");
  Seconds(8);
  ASSERT_EQ(Alive().size(), 1u);
  const int turnsBefore = Heard(KtCommonDatas::EnterTurn);
  manager->SetPlayingChapterState();
  Seconds(3);
  EXPECT_EQ(Heard(KtCommonDatas::LevelWin), 1);
  EXPECT_EQ(Heard(KtCommonDatas::EnterTurn), turnsBefore);
  EXPECT_EQ(Alive().size(), 1u);
}

TEST_F(Waves, TheClearOutTakesLatecomersAndBullets) {
  Play(R"({"Duration": 1, "BossData": {"hp": 50}, "Turns": [{"baseEnemy": [
    {"baseData": {"hp": 10, "spawnDelay": 3}}, {"baseData": {"hp": 10, "spawnDelay": 7}}]}]})");
  Seconds(2);
  {
    // Time stands still while this token lives, and the end of the block lets it run again. Of the
    // 11 seconds stepped so far by the next check, only 5 count for the spawn delays.
    const engine::Token pause = game.clock.scale.Ask(0);
    Seconds(6);
  }
  Seconds(3);
  ASSERT_EQ(Alive().size(), 1u);
  const SceneObject& bullet = engine::Spawn(*engine::TemplateRef("bullets/ember"));
  Seconds(4);
  ASSERT_EQ(Alive().size(), 1u);
  // The count was one before the clear-out too, so only the type shows that the enemy of the turn
  // was replaced by the boss.
  EXPECT_EQ(Alive()[0]->enemyType, EnemyType::Boss);
  EXPECT_FALSE(bullet.IsActive());
}

// One written boss comes twice in this mode. The first is switched off instead of killed, and the
// fight is declared over at once; even so the win has to wait for the second.
TEST_F(Waves, TheSecondTwinComesHoweverSoonTheFirstFalls) {
  manager->modeData.isTwinNightmare = true;
  Play(R"({"Duration": 1, "BossData": {"hp": 50}})");
  Seconds(7);
  ASSERT_EQ(Alive().size(), 1u);
  Alive()[0]->object->SetActive(false);
  manager->SetPlayingChapterState();
  Seconds(10);
  EXPECT_EQ(Alive().size(), 1u);
  EXPECT_EQ(Heard(KtCommonDatas::LevelEnterWin), 0);
  manager->SetPlayingChapterState();
  Seconds(0.1f);
  EXPECT_EQ(Heard(KtCommonDatas::LevelEnterWin), 1);
}

TEST_F(Waves, OnlyTheLastDeadBossMakesTheWinSure) {
  manager->modeData.isTwinNightmare = true;
  Play(R"({"Duration": 1, "BossData": {"hp": 50}}, {"Duration": 1, "BossData": {"hp": 50}})");
  // Two levels with twins make four bosses. The first number is the time until the next one stands
  // there, the second is the running count of LastBossDied, which may rise only at the fourth.
  for (const auto& [comesAfter, isSure] :
       {std::pair(7.f, 0), {10.f, 0}, {7.f, 0}, {10.f, 1}}) {  // twins, twice
    Seconds(comesAfter);
    ASSERT_EQ(Alive().size(), 1u);
    const Ref<EnemyEntity> boss = Alive()[0];
    boss->Die();
    EXPECT_EQ(Heard(KtCommonDatas::LastBossDied), isSure);
    // The test plays the rest of the death itself: it announces the explosion and takes the body
    // away, and then the next boss may come.
    AnnounceBossExplosion(*boss, {});
    boss->object->SetActive(false);
  }
  Seconds(0.1f);
  EXPECT_EQ(events.back(), KtCommonDatas::LevelEnterWin);
}

TEST_F(Waves, TheWinIsSureAlsoWhileBothTwinsExplode) {
  manager->modeData.isTwinNightmare = true;
  Play(R"({"Duration": 1, "BossData": {"hp": 50}})");
  // Long enough for the second twin to join while the first is still alive. Neither explosion is
  // announced here, so the event must depend on the deaths alone.
  Seconds(17);
  const std::vector<EnemyEntity*> twins = Alive();
  ASSERT_EQ(twins.size(), 2u);
  twins[0]->Die();
  EXPECT_EQ(Heard(KtCommonDatas::LastBossDied), 0);
  twins[1]->Die();
  EXPECT_EQ(Heard(KtCommonDatas::LastBossDied), 1);
}

// With addHp at 1 each turn comes with twice its written health: 10 becomes 20 and 100 becomes
// 200. Only the repeated turn of the second level doubles once more, to 400. The first turn of
// that level must not inherit growth from the level before.
TEST_F(Waves, ATurnGrowsOnlyWhenItComesAgain) {
  manager->modeData.addHp = 1;
  const auto turns = [](int hp) {
    return R"("Turns": [{"timeOutNextTurn": 2, )" + Enemies(1, R"("hp": )" + std::to_string(hp)) + "}]";
  };
  Play(R"({"Duration": 1, )" + turns(10) + R"(}, {"Duration": 60, )" + turns(100) + "}");
  Seconds(5);
  std::multiset<float> health;
  for (EnemyEntity* enemy : Alive()) health.insert(enemy->HpMax());
  EXPECT_EQ(health, (std::multiset<float>{20, 200, 400}));
}

TEST_F(Waves, TheDiamondEnemyVisitsHarmlesslyAndLeaves) {
  Play(R"({"Duration": 40})");
  std::vector<DiamondEnemy*> visitors;
  // The visitor's moment is not fixed, so the test looks once a second. It may therefore have been
  // there for up to a second when it is found.
  for (int i = 0; i < 31 && visitors.empty(); ++i)
    Seconds(1), visitors = engine::Objects().FindAll<DiamondEnemy>();
  ASSERT_EQ(visitors.size(), 1u);
  EXPECT_EQ(visitors[0]->HpMax(), 500);
  Seconds(3);
  // The ship is put right on top of it, and its health must still be full after 10 seconds of
  // contact.
  ship->object->SetWorldPosition(visitors[0]->object->WorldPosition());
  Seconds(10);
  EXPECT_EQ(ship->health, 200);
  EXPECT_TRUE(visitors[0]->object->IsActive());
  Seconds(5);
  EXPECT_TRUE(engine::Objects().FindAll<DiamondEnemy>().empty());
}

// Both counts are the greatest int, so adding even one to them would overflow.
TEST_F(Waves, AbsurdCountsAreCutDown) {
  Play(
      R"({"Duration": 60, "AutoSpawnData": {"TimeCD": 0.2, "MinEnemy": 2147483647, "MaxEnemy": 2147483647, "HP": 5,
    "SpawnArenaRate": {"x": 0, "y": 1}}})");
  Seconds(1);
  EXPECT_EQ(manager->AllEnemyCount(), kMostAtOnce);
}

TEST_F(Waves, SwarmsKnowTheirLimit) {
  Play(
      R"({"Duration": 60, "AutoSpawnData": {"enemyIndex": 2, "TimeCD": 0.2, "MinEnemy": 90, "MaxEnemy": 91, "HP": 5,
    "SpawnArenaRate": {"x": 0, "y": 1}}})");
  Seconds(4);
  // In 4 seconds a TimeCD of 0.2 leaves time for about 20 swarms of at least 90, some 1800
  // enemies, so 450 is where the limit holds them back.
  EXPECT_EQ(manager->AllEnemyCount(), 450);
}

TEST_F(Waves, ATurnIsHandedOverOnceItsTemplatesAreRead) {
  const TurnData turn{
      .baseEnemy = {{}, {.baseData = {.skinIndex = 2}}}, .specialEnemy = {}, .captainEnemy = {}};
  std::vector<const TurnData*> read;
  // The null pointer is cast because both elements of the list must have the same type for the
  // loop to compile.
  for (const TurnData* one : {&turn, static_cast<const TurnData*>(nullptr)})
    manager->LoadAndSpawnEnemies(one,
                                 {manager.Get(), [&read](const TurnData* there) { read.push_back(there); }});
  Seconds(1);
  // The null turn is asked for second but answered first, since it has no templates to wait for.
  EXPECT_EQ(read, (std::vector<const TurnData*>{nullptr, &turn}));
}

// A level whose templates are damaged is played with those that are left; one that can't be played is left.
TEST_F(Waves, AMissingEnemyIsLoggedAndALevelThatNamesItIsRefused) {
  EnemyPoolManager pools;
  {
    const engine::LogCapture log;
    // The missing template costs one error here, and each of the three vain requests below costs
    // another, hence 4. The requests return null instead of failing hard.
    pools.AddPool(1, engine::TemplateRef("enemies/there_is_none"), 3);
    EXPECT_EQ(log.Count(engine::LogLevel::Error), 1);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(pools.GetInstance(1), nullptr);
    EXPECT_EQ(log.Count(engine::LogLevel::Error), 4) << "each of its enemies is missed";
    SceneObject& stray = engine::MakeObject("stray");
    // The pool has no template for this ID, so it reports the object by ID and name, and still
    // switches it off.
    pools.PushToPool(1, stray);
    EXPECT_TRUE(log.Has("Error when push to pool!(ID:1)stray/"));
    EXPECT_FALSE(stray.IsActive());
  }

  // A second capture, after the first has ended in its block, counts from zero again.
  const engine::LogCapture log;
  // No Duration is written, so the expected message names the level by a duration of 0.
  Play("{" + std::string(R"("Turns": [{)") + Enemies(1, R"("skinIndex": 40)") + "}]}");
  EXPECT_EQ(log.Count(engine::LogLevel::Error), 1);
  EXPECT_TRUE(log.Has("duration 0, turn 0: the chapter has no regular enemy 40"));
  EXPECT_FALSE(manager->chapterDataCurrent);
}

}  // namespace
