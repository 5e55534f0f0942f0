// Trap groups, and the campaign's schedule for them.
#include "game/battle/traps/groups/emitting_spawners.h"
#include "game/battle/traps/groups/scenario.h"
#include "game/battle/traps/kinds/emp.h"
#include "game/battle/traps/kinds/laser_strike.h"
#include "game/battle/traps/kinds/procedural_spawn.h"
#include "game/battle/traps/kinds/rocket.h"
#include "tests/game/battle/traps/traps_fixture.h"

namespace game::traps {

// Plays each config in turn, stops it as soon as a trap is listed, and waits for its report before
// starting the next. That order lets the count of traps and spawners be checked against zero after
// each group.
TEST_F(TrapsTest, EveryGroupOfTheLibraryEmitsAndReportsOnceWhenItsLastTrapIsGone) {
  const engine::LogCapture log;
  groups->SetUpMetric({.duration = 1.5f, .damage = 7, .health = 50});
  int lastId = 0;
  for (const SpawnerConfigRef& config : groups->trapGroupSpawnerLibrary->allSpawnerConfigs) {
    SCOPED_TRACE(config.Key());
    // Enough health to outlast a whole group, set anew for each one.
    ship->health = 1e6;
    std::vector<int> reported;
    const int id = groups->SpawnTrapGroup(config, {ship, [&](int gone) { reported.push_back(gone); }});
    // Ids start at 1 and go up by one with each group.
    EXPECT_EQ(id, ++lastId);
    ASSERT_TRUE(Until([this] { return manager->EntityList().Count() > 0; }, 1.5f))
        << "listed from its first life";
    groups->StopSpawnTrapGroup(id);
    // Stopping ends the emission but not the group: the traps already out live on, and the report
    // waits for the last of them.
    EXPECT_TRUE(reported.empty());
    EXPECT_TRUE(Until([&] { return !reported.empty(); }, 30));
    EXPECT_EQ(reported, std::vector{id});
    EXPECT_EQ(Count<TrapBase>() + Count<TrapGroupSpawnerBase>(), 0);
  }
  EXPECT_EQ(log.Count(engine::LogLevel::Error), 0);
  EXPECT_FALSE(log.Has("error when push trap to pool"));
  // A type with no group of its own to spawn gives -1 and not an id.
  EXPECT_EQ(groups->SpawnTrapGroup(TrapType::ProceduralSpawner), -1);
}

// The cone gets 2 rockets at difficulty 2, so 4 headings. An angle of 30 to each side makes a fan
// of 60, cut into four sectors of 15 with a rocket in the middle of each: -30 + 7.5 = -22.5, then
// -7.5, 7.5 and 22.5.
TEST_F(TrapsTest, ConeFansItsHeadingsAndAnAreaFillsEachCellOnce) {
  auto& cone = *engine::Clone(*TemplateRef("traps/groups/rockets")).Get<TrapGroupConeSpawner>();
  cone.spawnAreaAngle = 30;
  cone.emissionConfigs[0].maxAmountOverTime = 2;
  cone.SetUpMetric({.duration = 1.5f, .difficulty = 2});
  cone.StartSpawn({}, {}, {});
  auto& area = *engine::Clone(*TemplateRef("traps/groups/emps")).Get<TrapGroupAreaSpawner>();
  // Without the random offset each mine sits exactly on its cell, so equal positions mean a shared
  // cell.
  area.positionRandomness = {};
  area.emissionConfigs[0].delayBetweenSpawnOverTime = 0;
  // A difficulty of 20 asks for more mines than the area has cells, which must end in a full area
  // and one warning, not in doubled places.
  area.SetUpMetric({.duration = 1.5f, .difficulty = 20});
  const engine::LogCapture log;
  area.StartSpawn({}, {}, {});
  Seconds(1.2f);

  std::set<float> headings;
  // Rounded to half a degree, so that float noise does not split one heading into two.
  for (auto* rocket : engine::Objects().FindAll<RocketTrap>())
    headings.insert(std::round(engine::AngleBetween(0, rocket->object->Angle()) * 2) / 2);
  EXPECT_EQ(headings, (std::set{-22.5f, -7.5f, 7.5f, 22.5f}));
  std::set<std::pair<float, float>> cells;
  for (auto* mine : engine::Objects().FindAll<TrapEMP>())
    cells.emplace(mine->object->Position().x, mine->object->Position().y);
  EXPECT_EQ(cells.size(), 9u);
  // Nine mines on nine distinct positions: no cell was used twice.
  EXPECT_EQ(Count<TrapEMP>(), 9);
  EXPECT_EQ(log.Count(engine::LogLevel::Warning), 1);
}

TEST_F(TrapsTest, NoiseLeavesOutPlacesAndTheGroupEndsInTimeAllTheSame) {
  for (const char* name : {"traps/groups/rockets", "traps/groups/emps"}) {
    // A threshold of 2 lets no place through and 0 lets traps appear. Either way the spawner must
    // stop by its duration of 1 second, even if it never placed anything.
    for (const float threshold : {2.f, 0.f}) {
      auto& spawner = *engine::Clone(*TemplateRef(name)).Get<EmittingSpawner>();
      spawner.isUseNoiseRandom = true;
      spawner.noiseThresholdAllowSpawn = threshold;
      spawner.SetUpMetric({.duration = 1});
      spawner.StartSpawn({}, {}, {});
      Seconds(1.1f);
      EXPECT_FALSE(spawner.IsSpawning()) << name;
      EXPECT_EQ(spawner.IsHaveAnyTrapActive(), threshold == 0) << name;
    }
  }
}

TEST_F(TrapsTest, ASeriesPlaysTheConfigsOfItsFlagsAndWaitsNoLongerThanItsTimeOut) {
  const auto& all = groups->trapGroupSpawnerLibrary->allSpawnerConfigs;
  // The series picks configs by bit, so the test needs the index of the rockets in the library. It
  // is searched by prefab name, which keeps the test valid if the library's order changes.
  const auto rockets = std::ranges::find(all, "traps/groups/rockets", [](const SpawnerConfigRef& config) {
    return std::string(config->prefabSpawners[0].Key());
  });
  ASSERT_NE(rockets, all.end());
  auto& series = *engine::Spawn(*TemplateRef("traps/procedural")).Get<TrapProceduralSpawnTrap>();
  series.spawnerTimeout = 1;
  // A single bit is set, 1 shifted by the rockets' index, so every group of the series must be the
  // rocket one.
  series.SetUp({.timeMove = 1,
                .paramsInt = {0, 0, 0, 2, 2, 2, 1 << (rockets - all.begin()), 0, 0},
                .paramsFloat = {0.5f, 0.5f, 0.5f, 1, 0, 0, 1}},
               {}, true);
  Seconds(1.4f);
  EXPECT_EQ(Count<TrapGroupSpawnerBase>(), 1);
  Seconds(0.3f);
  // The first spawner is still there when the second comes: the series moved on because its time
  // ran out, not because the group had ended.
  EXPECT_EQ(Count<TrapGroupSpawnerBase>(), 2);
  Seconds(1);
  EXPECT_FALSE(series.On());
  EXPECT_GT(Count<RocketTrap>(), 0);
  // Equal counts mean that no trap but rockets is left, the series itself included.
  EXPECT_EQ(Count<RocketTrap>(), Count<TrapBase>());
}

TEST_F(TrapsTest, CampaignLoopsItsGroupsAndGivesATurnItsOwnUntilTheWin) {
  groups->Get<SpawnTrapScenarioControl>()->spawnTrapScenarioCampaign =
      engine::ConfigRef<CampaignSpawnTrapScenario>("traps/test_campaign");
  GameManager::Instance()->LevelPlay = 1;
  ship->health = 1e6;
  // The level has to start before a turn can be entered; both happen in the same tick here, so the
  // waits below count from both.
  GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel);
  GameEventManager::TriggerEvent(KtCommonDatas::EnterTurn);
  Seconds(1.9f);
  // Nothing may appear during the opening delay; the rockets come between 1.9 and 3 seconds.
  EXPECT_EQ(Count<TrapBase>(), 0);
  Seconds(1.1f);
  EXPECT_GT(Count<RocketTrap>(), 0);
  GameEventManager::TriggerEvent(KtCommonDatas::ExitTurn);
  GameEventManager::TriggerEvent(KtCommonDatas::EnterTurn);  // over before its group's delay
  Seconds(2);
  GameEventManager::TriggerEvent(KtCommonDatas::ExitTurn);
  Seconds(7);
  // By now the rockets of the first turn have left and the short second turn has added none, while
  // mines and strikes keep coming from the campaign's loop.
  EXPECT_EQ(Count<RocketTrap>(), 0);
  EXPECT_GT(Count<TrapEMP>(), 0);
  EXPECT_GT(Count<TrapLaserStrike>(), 0);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  Seconds(5);
  // The win must end spawners as well as traps, or a spawner left behind would bring new ones.
  EXPECT_EQ(Count<TrapBase>() + Count<TrapGroupSpawnerBase>(), 0);
}

}  // namespace game::traps
