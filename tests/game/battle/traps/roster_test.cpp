// Every trap of assets/levels/traps as a level brings it, and records that must not hold up a turn.
#include "engine/asset/assets.h"
#include "game/battle/field/danger_zone.h"
#include "game/battle/field/enemy_bullets.h"
#include "game/battle/fight/hazards/meteor.h"
#include "game/battle/fight/hazards/oil.h"
#include "tests/game/battle/traps/traps_fixture.h"

namespace game::traps {

TEST_F(TrapsTest, EveryTrapComesTwiceFromOnePoolEndsItsTurnAndLeavesNothing) {
  const std::vector<std::string> keys = engine::AssetKeys<ChapterData>("traps");
  // With no keys the loop below would pass without having tried a single trap.
  ASSERT_FALSE(keys.empty());
  const engine::LogCapture log;
  for (const std::string& key : keys) {
    SCOPED_TRACE(key);
    const auto level = engine::LoadNow<ChapterData>(key);
    // Only the first turn of the first duration is played, and a level without one fails here, as
    // at() throws.
    const TurnData& turn = level->durations.at(0).turns.at(0);
    float lastDelay = 0;
    for (const TrapData& record : turn.traps) {
      AddPoolFor(record);
      // The latest arrival, stretched by a fifth: a trap with a delay of 5 seconds is waited for
      // until 6.
      lastDelay = std::max(lastDelay, record.delay * 1.2f);
    }
    // The pools are filled once, above, so the second life meets instances that the first has
    // already used. State that a trap fails to reset shows up here.
    for (int life = 0; life < 2; ++life) {
      // Refilled for each life, so the hits of the first don't carry over into the second.
      ship->health = 1e6;
      manager->SpawnTurnEnemy(turn);
      const double allHaveCome = engine::Time().time + lastDelay;
      EXPECT_TRUE(Until([this] { return manager->EntityList().Count() > 0; }, 3)) << "the turn waits for it";
      // An enemy count of 0 is not enough, as it may also occur between two traps of different
      // delays. Only after the last arrival does it mean that the turn is over.
      EXPECT_TRUE(
          Until([&] { return engine::Time().time > allHaveCome && manager->AllEnemyCount() == 0; }, 60));
      EXPECT_EQ(Count<TrapBase>() + Count<TrapGroupSpawnerBase>(), 0);
      ClearEnemyBullets();
      // Meteor bullets and oil may outlive the trap that made them, so they get 12 seconds of
      // their own to disappear.
      EXPECT_TRUE(
          Until([] { return Count<fight::Boss10MeteorBullet>() + Count<fight::Boss10OilZone>() == 0; }, 12));
      // Zones may stay behind as objects, but none may still be shown.
      for (auto* zone : engine::Objects().FindAll<DangerZone>()) EXPECT_FALSE(zone->IsShown());
    }
  }
  // The capture spans all keys and both lives, so a single line above Info from any trap fails the
  // test.
  for (const auto& line : log.Lines()) EXPECT_EQ(line.level, engine::LogLevel::Info) << line.text;
}

TEST_F(TrapsTest, BadRecordsLogAtMostOneLineAndTheirTurnEnds) {
  using enum TrapType;
  // Shared by the three crystal rows whose fault lies in the ints, so that the warning can't come
  // from the floats.
  const Floats crystal{0, 0, 0, 0, 0.1f, 9, 2, 1, 1, 1, 1, 1, 1, 1, 0.1f, 1, 1, 1};
  // Seven floats for the spawner rows. The row without a duration passes seven zeros instead,
  // which keeps the length and changes only the values.
  const Floats series{0, 0, 0, 1, 0, 0, 1};
  const auto record = [](TrapType type, float timeMove, std::vector<int> ints, Floats floats) {
    return TrapData{.trapType = type, .timeMove = timeMove, .paramsInt = ints, .paramsFloat = floats};
  };
  const struct {
    const char* what;
    TrapData record;
    int lines;
  } cases[] = {
      {"a short block", record(EMP, 0, {}, {9, 900, 9}), 0},
      {"no block", record(StarFall, 0, {}, {}), 0},
      {"a flight of no time", record(Rocket, 0, {}, {}), 0},
      {"a countdown divided by 0", record(EMP, 0, {}, {1, 1, 1, 1}), 1},
      {"a crystal that stands", record(DePowerRain, 0, {}, {}), 1},
      {"an unknown action", record(CrystalOilPuddle, 1, {0, 0, 7, 0}, crystal), 1},
      {"an unknown variant", record(CrystalBulletHell, 1, {0, 0, 2, 0, 7, 0}, crystal), 1},
      {"an unknown template", record(CrystalBulletHell, 1, {0, 0, 2, 0, 0, -1}, crystal), 1},
      {"a meteor that stands", record(StarFall, 1, {0, 1, 1, 1, 1}, Floats(11, 0)), 1},
      {"no group chosen", record(ProceduralSpawner, 1, {1, 0, 0, 2, 2, 2, 0, 0, 0}, series), 1},
      {"a config beyond the library", record(ProceduralSpawner, 1, {0, 0, 0, 2, 2, 2, 0, 0, 1}, series), 1},
      {"a type without groups", record(ProceduralSpawner, 1, {1, 8, 0, 2, 2, 2, 0, 0, 0}, series), 0},
      {"a group that stands", record(ProceduralSpawner, 0, {1, 1, 0, 1, 1, 1, 0, 0, 0}, series), 1},
      {"groups of no duration", record(ProceduralSpawner, 1, {1, 1, 0, 2, 2, 2, 0, 0, 0}, Floats(7, 0)), 0},
      {"an unknown chain", record(DeadlyChain, 1, {9, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1}, Floats(16, 1)), 1},
      {"an unknown preset", record(DeadlyChain, 1, {0, 0, -1, 0, 0, 0, 0, 0, 0, 0, 0, 1}, Floats(16, 1)), 1},
      {"a chain that stands", record(DeadlyChain, 1, std::vector(12, 0), Floats(16, 0)), 1},
      {"no speed for what a rigid chain never does",
       record(DeadlyChain, 3, std::vector(12, 0), {1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 0, 0}), 0},
      {"a start size beyond the list",
       record(DeadlyChain, 3, {0, 0, 1, 0, 0, 0, 0, 0, 0, 0, -7, 1}, Floats(16, 1)), 0},
      {"an unknown hive", record(MissileHive, 1, {2, 1, 0, 0}, {1, 1, 1, 1}), 1},
      {"an unknown aim", record(MissileHive, 1, {0, 1, 4, 0}, {1, 1, 1, 1}), 1},
      {"a hive that stands", record(MissileHive, 0, {0, 1, 0, 0}, {1, 1, 1, 1}), 1},
      {"missiles that stand", record(MissileHive, 1, {0, 1, 0, 0}, {1, 0, 1, 1}), 1},
      {"more layers than it has", record(MissileHive, 5, {0, 99, 0, 0}, {0, 1, 1, 1}), 0},
      {"a drone out of all ranges", record(HostileDrone, 99, {99, 99, 1}, {1e9f}), 1},
      {"a drone that stands", record(HostileDrone, 0, {4, 1, 0}, {1}), 1},
  };
  for (const auto& c : cases) {
    // A new capture for each record, so its warnings aren't added to those of the row before.
    const engine::LogCapture log;
    Bring(c.record);
    // Bring sets the trap up directly, without a turn. The trap has 8 seconds, or 480 ticks, to
    // leave the enemy count, whether it refuses its record or plays it with what it can use.
    EXPECT_TRUE(Until([this] { return manager->AllEnemyCount() == 0; }, 8)) << c.what;
    EXPECT_EQ(log.Count(engine::LogLevel::Warning), c.lines) << c.what;
    EXPECT_EQ(log.Count(engine::LogLevel::Error), 0) << c.what;
  }
}

}  // namespace game::traps
