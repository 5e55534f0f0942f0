/*
 * Checks the way of a level from its JSON text to the enemies of a turn. ReadChapter fills gaps
 * with defaults, MissingIn compares the result with what the chapter offers, GetEnemyID picks the
 * pool, and Scaled makes the harder copy for a turn that is played again. The last test places
 * enemies from a drawing made of text. Most of it is plain data in and out, without any ticks.
 */
#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "game/battle/enemies/level/chapter_set.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/spawn/difficulty.h"
#include "game/battle/enemies/spawn/grid_spawner.h"
#include "game/data/assets/addressable_pool.h"

using namespace game;
using engine::Json;

namespace {

struct Levels : testing::Test {
  engine::Game game;
};

TEST_F(Levels, AreReadKindlyButNotWrongly) {
  // A missing "Durations" gives three default ones, whereas an empty array stays empty and is
  // reported by MissingIn in the next test.
  const ChapterData empty = ReadChapter(Json::Parse("{}"));
  EXPECT_EQ(empty.name, "New Chapter");
  ASSERT_EQ(empty.durations.size(), 3u);
  EXPECT_EQ(empty.durations[2].duration, 300);

  // Unknown keys are skipped, and null counts as absent for the boss as well as for a list of
  // enemies.
  const ChapterData level =
      ReadChapter(Json::Parse(R"({"Durations": [{"Duration": 20, "Unheard": {}, "BossData": null,
    "Turns": [{"baseEnemy": null}, {"baseEnemy": [{"baseData": {"hp": 7, "enemyType": 2}}], "Index": 9}]}]})"));
  ASSERT_EQ(level.durations.size(), 1u);
  EXPECT_FALSE(level.durations[0].bossData);
  const TurnData& turn = level.durations[0].turns.at(1);
  EXPECT_EQ(turn.index, 1) << "its place, whatever the file says";
  EXPECT_EQ(turn.timeOutNextTurn, 15);
  EXPECT_EQ(turn.baseEnemy.at(0).baseData.enemyType, EnemyType::Captain);
  EXPECT_TRUE(turn.baseEnemy[0].isAddToEnemyList);
  // A value of the wrong type is an error and is not replaced by the default.
  EXPECT_THROW(ReadChapter(Json::Parse(R"({"Durations": [{"Duration": "long"}]})")), engine::JsonError);
}

TEST_F(Levels, NameOnlyWhatTheirChapterHas) {
  const auto& chapter = engine::Config<EnemyChapterRuntimeDataSO>("chapters/test");
  // An empty message means that nothing is missing. Durations, turns, warnings and bosses are
  // counted from 0. The last two rows name the same absent boss, but with 0 hp it is not looked
  // up.
  const struct {
    const char* durations;
    const char* missing;
  } cases[] = {
      {"", "it has no durations"},
      {R"({"Turns": [{"baseEnemy": [{"baseData": {"skinIndex": 11}}]}]})", ""},
      {R"({"Turns": [{}, {"baseEnemy": [{"baseData": {"skinIndex": 99}}]}]})",
       "duration 0, turn 1: the chapter has no regular enemy 99"},
      {R"({"Turns": [{"specialEnemy": [{"baseData": {"enemyType": 1, "skinIndex": 99}}]}]})",
       "duration 0, turn 0: the chapter has no special enemy 99"},
      {R"({}, {"WarningTurns": [{"enemyNum": 3}]})", "duration 1, warning 0: it has no time"},
      {R"({"BossData": {"hp": 5, "bossIndex": 4}})", "duration 0, boss 0: the chapter has no boss 4"},
      {R"({"BossData": {"hp": 0, "bossIndex": 4}})", ""},
  };
  for (const auto& c : cases) {
    const ChapterData level =
        ReadChapter(Json::Parse(std::string(R"({"Durations": [)") + c.durations + "]}"));
    EXPECT_EQ(MissingIn(level, chapter), c.missing) << c.durations;
  }
}

TEST_F(Levels, EveryKindHasItsPool) {
  // A captain has 200 added to its skin, so 4 gives 204. Golden enemies have ids of their own from
  // 5000 on, which do not follow from the skin by adding: 3 gives 5000 and 5 gives 5001.
  const struct {
    EnemyBaseData data;
    int id;
  } cases[] = {
      {{.skinIndex = 7}, 7},
      {{.enemyType = EnemyType::Captain, .skinIndex = 4}, 204},
      {{.skinIndex = 3, .isGolden = true}, 5000},
      {{.skinIndex = 5, .isGolden = true}, 5001},
  };
  for (const auto& c : cases) EXPECT_EQ(EnemyUtils::GetEnemyID(c.data), c.id);
  EXPECT_EQ(EnemyUtils::GetEnemyID(TrapData{.trapType = TrapType::Meteorite}), 10001);
}

TEST_F(Levels, RepeatedTurnsGrowFromTheKeptOriginal) {
  const GameModeDataSO mode{.fury = 1, .addHp = 0.5f, .addAtk = 1};
  EnemyData data;
  data.baseData.hp = 100, data.baseData.damage = 3;
  data.movementData.emplace();
  data.movementData->usingRandomPath = true;
  data.movementData->randomMoveDatas = {0, 0, 0, 0, 0, 0.5f, 1, 0};
  data.movementData->startMovePath = {.duration = 4};
  // Each growth applies timesPlayed + 1 times. For 1 that is 100 * 1.5 * 1.5 = 225 hp, 3 * 2 * 2 =
  // 12 damage and a pace of 4, so 4 s become 1 s. For 2 the hp of 337.5 loses its fraction, and
  // the pace would be 8 but stops at 5, hence 4 / 5 = 0.8 s. Hp and damage stop at 1,000,000,000.
  const struct {
    int timesPlayed, hp, damage;
    float seconds, speed;
  } cases[] = {{0, 150, 6, 2, 2},
               {1, 225, 12, 1, 4},
               {2, 337, 24, 0.8f, 5},
               {900, 1'000'000'000, 1'000'000'000, 0.8f, 5}};
  for (const auto& c : cases) {
    const std::shared_ptr<const EnemyData> scaled = Scaled(data, mode, c.timesPlayed, 0);
    EXPECT_EQ(scaled->baseData.hp, c.hp);
    EXPECT_EQ(scaled->baseData.damage, c.damage);
    EXPECT_FLOAT_EQ(scaled->movementData->startMovePath->duration, c.seconds);
    EXPECT_FLOAT_EQ(scaled->movementData->randomMoveDatas[6], c.speed) << "fury makes them faster";
  }
  // Scaled works on a copy; if it changed its source, each repeat would grow from numbers that had
  // already grown.
  EXPECT_EQ(data.baseData.hp, 100);

  const TrapData trap{.health = 100, .damage = 10, .timeMove = 4};
  // What grows depends on the kind: health, damage and speed for a meteorite, only the speed for a
  // rocket, only the damage for a laser strike and nothing for an EMP.
  const struct {
    TrapType type;
    int health, damage;
    float timeMove;
    int timesPlayed = 0;
  } traps[] = {{TrapType::Meteorite, 150, 20, 2},
               {TrapType::Meteorite, 225, 40, 1, 1},
               {TrapType::Rocket, 100, 10, 2},
               {TrapType::LaserStrike, 100, 20, 4},
               {TrapType::EMP, 100, 10, 4}};
  for (const auto& c : traps) {
    TrapData one = trap;
    one.trapType = c.type;
    one = Scaled(one, mode, c.timesPlayed);
    EXPECT_EQ(std::tuple(one.health, one.damage, one.timeMove), std::tuple(c.health, c.damage, c.timeMove))
        << engine::NameOf(c.type);
  }
}

TEST(Drawings, PlaceEnemiesAroundTheirMiddle) {
  // Brings its own game with other assets, which is why this test does not use the fixture above.
  engine::Game small({.assets = "tests/game/data/assets"});
  KtAddressablePool& pool = *KtAddressablePool::Instance();
  for (const char* enemy : {"e_1", "e_7"}) pool.LinkAssetRef(enemy, engine::TemplateRef("spark"), 1);
  // Two columns 1 apart and two rows 2 apart around (3, 0) give x = 2.5 or 3.5 and y = 1 or -1.
  // The blank leaves the lower left place empty, so three enemies come.
  EnemySpawnTemplateSO{"01\n 0"}.Spawn({1, 2}, {3, 0, 0}, {7, 1});
  std::vector<engine::Vec3> places;
  for (const engine::SceneObject* child : pool.object->Children()) {
    // The pool also keeps inactive instances among its children, and those have no place in the
    // drawing.
    if (child->IsActive()) places.push_back(child->WorldPosition());
  }
  EXPECT_EQ(places, (std::vector<engine::Vec3>{{2.5f, 1, 0}, {3.5f, 1, 0}, {3.5f, -1, 0}}));
}

}  // namespace
