/*
 * Checks the campaign's data for consistency and then flies two of its stages. The StageFiles and
 * Cast tests load configs under a bare engine::Game and compare them without a battle: stages
 * against the cast, enemies against their places in it, and weather against the traps shown so
 * far. KindsIn reduces a turn to numeric ids, which are looked up in the cast again. The
 * StageBattle tests use an immortal pilot and watch the outcome and the enemies' movement.
 */
#include <set>

#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/hud/stage/stage_progress.h"
#include "game/battle/modes/stage/stage_set.h"
#include "game/battle/traps/groups/scenario.h"
#include "game/core/play_area.h"
#include "tests/game/devtools/piloted_stage.h"

using namespace game;

namespace {

// MissingIn answers with text, and an empty one means that the cast has everything the file names.
TEST(StageFiles, NameOnlyWhatTheCastHas) {
  const engine::Game game;
  const StageSet& set = engine::Config<StageSet>("chapters/campaign");
  for (const auto* files : {&set.chapterFiles, &set.extensionLevelFiles, &set.dailyChallengeLevelFiles}) {
    for (const auto& file : *files) EXPECT_EQ(MissingIn(*file.Now(), *set.cast), "") << file.Key();
  }
}

TEST(Cast, KnowsItsPlaces) {
  const engine::Game game;
  const auto& cast = engine::Config<EnemyChapterRuntimeDataSO>("chapters/one");
  for (const auto& [type, list] : {std::pair(EnemyType::Normal, &cast.baseEnemies),
                                   {EnemyType::Special, &cast.specialEnemies},
                                   {EnemyType::Captain, &cast.captainEnemies}}) {
    for (int index = 0; index < std::ssize(*list); ++index) {
      const auto* enemy = list->at(index)->Get<EnemyEntity>();
      // The enemy carries its own type and index, and both must agree with the list and position
      // it stands at: the fourth of specialEnemies must say Special and 3.
      EXPECT_EQ(std::tuple(enemy->enemyType, enemy->enemyIndex), std::tuple(type, index))
          << list->at(index).Key();
    }
  }
}

// Pool ids, and -1 to -8 for the hostile drones.
std::vector<int> KindsIn(const TurnData& turn) {
  std::vector<int> kinds;
  for (const auto* enemies : {&turn.baseEnemy, &turn.specialEnemy, &turn.captainEnemy}) {
    for (const EnemyData& enemy : *enemies) kinds.push_back(EnemyUtils::GetEnemyID(enemy));
  }
  for (const TrapData& trap : turn.traps) {
    kinds.push_back(EnemyUtils::GetEnemyID(trap));
    // A drone gets a second id for its variety, on top of its pool id. Variety 0 becomes -1 and 7
    // becomes -8; the shift by one keeps variety 0 apart from pool id 0.
    if (trap.trapType == TrapType::HostileDrone) kinds.push_back(-1 - trap.paramsInt.at(0));
  }
  return kinds;
}

TEST(StageFiles, ShowTheWholeCastAndABossInEveryFifth) {
  const engine::Game game;
  const StageSet& set = engine::Config<StageSet>("chapters/campaign");
  std::set<int> met;
  for (int number = 1; number <= 80; ++number) {
    const engine::Asset<LevelData> stage = set.chapterFiles.at(number).Now();
    for (const TurnData& turn : stage->turns) {
      for (const int kind : KindsIn(turn)) met.insert(kind);
    }
    const std::optional<BossData>& boss = stage->turns.back().bossData;
    // A boss is looked for in the last turn. Stage 5 must have index 0 and stage 80 index 15,
    // while stage 7 must have none, written here as -1.
    EXPECT_EQ(boss ? boss->bossIndex : -1, number % 5 ? -1 : number / 5 - 1) << "stage " << number;
  }
  const EnemyChapterRuntimeDataSO& cast = *set.cast;
  for (const auto* list :
       {&cast.baseEnemies, &cast.specialEnemies, &cast.captainEnemies, &cast.goldenEnemies, &cast.traps}) {
    // TemplateOf is compared by address, so the entries are taken by reference; a copy would never
    // match.
    for (const engine::TemplateRef& one : *list)
      EXPECT_TRUE(std::ranges::any_of(met, [&](int id) { return cast.TemplateOf(id) == &one; })) << one.Key();
  }
  for (int drone = 0; drone < 8; ++drone) EXPECT_TRUE(met.contains(-1 - drone)) << "hostile drone " << drone;
}

// The camera follows the ship, so only the middle of the field is always in view.
TEST(StageFiles, BringAllThatHoverIntoViewOfAShipAtEitherSide) {
  const engine::Game game;
  const StageSet& set = engine::Config<StageSet>("chapters/campaign");
  constexpr float kMiddle = 1.8f;
  for (int number = 1; number <= 80; ++number) {
    const engine::Asset<LevelData> stage = set.chapterFiles.at(number).Now();
    for (size_t turn = 0; turn < stage->turns.size(); ++turn) {
      int hidden = 0;
      for (const EnemyData& enemy : stage->turns[turn].baseEnemy) {
        // Only movement that loops is judged, and the points of all its paths count together.
        if (!enemy.movementData->isLoopRuntimeMovement) continue;
        std::vector<float> places;
        for (const RuntimeMovementDataSaving& path : enemy.movementData->runtimePaths) {
          for (const Vec3Custom& point : path.paths) places.push_back(point.x);
        }
        // minmax needs at least one value, so an enemy that loops must have a point on some path.
        const auto [left, right] = std::ranges::minmax(places);
        // Hidden means that the whole range lies beyond one edge of the middle: 2.0 to 3.1 is
        // hidden, 1.5 to 3.1 is not.
        hidden += left > kMiddle || right < -kMiddle;
      }
      EXPECT_EQ(hidden, 0) << "in turn " << turn << " of stage " << number;
    }
  }
}

// The weather is kept apart from the stages' plan, and names their turns by number.
TEST(StageFiles, HaveWeatherOnlyOfKnownTrapsAndNeverOverABoss) {
  const engine::Game game;
  const StageSet& set = engine::Config<StageSet>("chapters/campaign");
  const auto& weather = engine::Config<traps::CampaignSpawnTrapScenario>("traps/campaign");
  const auto& library = engine::Config<traps::SOTrapGroupSpawnerLibrary>("traps/library");
  std::set<std::string> known;  // groups of the kinds that earlier stages have shown
  for (int number = 1; number <= 80; ++number) {
    SCOPED_TRACE(number);
    const engine::Asset<LevelData> stage = set.chapterFiles.at(number).Now();
    const auto& [loop, byTurn] = weather.levelTrapScenarios.at(number);
    const bool hasBoss = stage->turns.back().bossData.has_value();
    // The boss's turn is the last and must stay free of weather, so a boss stage of 10 turns may
    // plan at most 9.
    EXPECT_LE(byTurn.size() + hasBoss, stage->turns.size());
    EXPECT_TRUE(!hasBoss || loop.spawnerLoopSequence.empty());
    std::vector<traps::SpawnerConfigRef> groups = loop.spawnerLoopSequence;
    for (const traps::PerTurnTrapScenario& turn : byTurn) groups.push_back(turn.spawner);
    // An empty entry stands for no weather and passes. The name in the message is read only on
    // failure, when the group is set.
    for (const auto& group : groups) EXPECT_TRUE(!group || known.contains(group->name)) << group->name;

    // This has to follow the check above: a kind that first appears in this stage makes its groups
    // known from the next stage on.
    for (const auto& kind : library.specificSpawnerGroups) {
      const auto brings = [&](const TurnData& turn) {
        return std::ranges::count(turn.traps, kind.trapType, &TrapData::trapType) > 0;
      };
      if (std::ranges::none_of(stage->turns, brings)) continue;
      for (const auto& group : kind.spawnerConfigs) known.insert(group->name);
    }
  }
}

TEST(StageBattle, IsWonWithoutARun) {
  PilotedStage stage({.level = 1, .shipLevel = 50, .pilot = PilotKind::immortal});
  EXPECT_TRUE(stage.Fly(240).won) << stage.flight.Line();
  EXPECT_FALSE(ChapterGameplayManager::instanceExists());
  EXPECT_GT(ShipPowers()->HealthMax(), 500) << "the ship has the level that was asked for";
  EXPECT_GE(StageKills::Instance()->ClearedPercent(), 50);
  // Progress is full at the win although only half of the enemies need to be cleared, so the two
  // numbers must not be mixed up.
  EXPECT_EQ(Driver::TextOf("Progress/Bar/Text"), "100%");
}

// Many of its enemies fly laps.
TEST(StageBattle, NoEnemyJumps) {
  PilotedStage stage({.level = 2, .pilot = PilotKind::immortal});
  // Keeps the last place and the last two steps of an enemy, since a step can be judged only when
  // the one after it is known.
  struct Flight {
    engine::LifeRef<EnemyEntity> enemy;
    Vec3 at;
    float step = 0, stepBefore = 0;
  };
  std::map<EnemyEntity*, Flight> flights;
  const auto follow = [&] {
    for (EnemyEntity* enemy : engine::Objects().FindAll<EnemyEntity>()) {
      const Vec3 at = enemy->object->WorldPosition();
      Flight& flight = flights[enemy];
      // Enemies are keyed by address, which a later one may take over. When the LifeRef does not
      // match, the record starts afresh, so that no step is measured from another enemy's place.
      if (flight.enemy != enemy) flight = {enemy, at};
      const float step = Distance(at, flight.at);
      // Judges the previous step against its neighbours. Steps of 0.05, 0.9 and 0.05 fail because
      // 0.9 exceeds 0.11, while a steady 0.3 passes at any speed.
      if (UIPosToWorld::IsInsideScreen(flight.at))
        EXPECT_LT(flight.step, std::max(step, flight.stepBefore) + 0.06f) << enemy->Describe();
      flight = {enemy, at, step, flight.step};
    }
    // Also stops at the first failure, so that one jump does not fill the log for the rest of the
    // flight.
    return stage.flight.IsOver() || testing::Test::HasFailure();
  };
  EXPECT_TRUE(stage.Until(follow, 240));
}

}  // namespace
