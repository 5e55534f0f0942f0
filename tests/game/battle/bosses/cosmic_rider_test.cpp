/*
 * Tests how the boss of bosses/cosmic_rider flies and attacks. Each test calls Bring, which leaves
 * the boss in a state that does nothing, then moves it through its fly component or starts an
 * attack with Begin, and compares positions, bombs or damage taken. Where the ship matters it is
 * placed first: far away to keep it out of play, or on a spot that the boss has to pass.
 */
#include "game/battle/bosses/boss13/fly.h"
#include "game/battle/field/danger_zone.h"
#include "tests/game/battle/bosses/attack_fixture.h"

namespace game::bosses {
namespace {

using CosmicRider = SingleAttackTest;

TEST_F(CosmicRider, ItFliesBeyondItsAreaOnlyWhenSentThereAndASecondPauseForgetsTheMove) {
  Bring("bosses/cosmic_rider");
  Boss13MoveFly& fly = *entity->object->Get<Boss13MoveFly>();
  // The target is pulled back into the boss's area, so it stays above 1. MoveToPosition below
  // takes the same target as it is.
  fly.MoveToClampedPosition({0, -3}, {});
  Seconds(3);
  EXPECT_GT(entity->object->Position().y, 1);

  fly.MoveToPosition({0, -3}, {});
  fly.PauseMove(), fly.ContinueMove();
  EXPECT_TRUE(Until([this] { return entity->object->Position().y < 0; }, 2));
  // The second pause drops the move that the first had kept, so ContinueMove finds nothing to go
  // on with.
  fly.PauseMove(), fly.PauseMove(), fly.ContinueMove();
  const Vec3 stopped = entity->object->Position();
  Seconds(0.5f);
  EXPECT_EQ(entity->object->Position(), stopped);
}

TEST_F(CosmicRider, OnlyBombsThatStillDriftLowerTheNextSowing) {
  // So far out the ship touches no bomb while they are counted.
  ship->object->SetPosition({20, 0, 0});
  Bring("bosses/cosmic_rider");
  const auto sow = [this] {
    EXPECT_TRUE(RunsToItsEnd(Begin("Blue bombs")));
    return Active("Boss13BlueBullet").size();
  };
  EXPECT_EQ(sow(), 4u);
  EXPECT_EQ(sow(), 6u);  // none is wanted, but one volley always leaves
  // Bombs hit by a booster bomb no longer count as drifting, so the next sowing lays a full 4
  // again.
  for (Component* bomb : Active("Boss13BlueBullet"))
    bomb->As<IAffectedByBoosterBomb>()->OnBoosterBombExplodeHit();
  EXPECT_EQ(sow(), 4u);

  // Touching a bomb does no damage at once: the health is still 200 after a tenth of a second, and
  // the burst comes later.
  ship->object->SetPosition(Active("Boss13BlueBullet").front()->object->Position());
  Seconds(0.1f);
  EXPECT_EQ(ship->health, 200);
  ship->object->SetPosition({20, 0, 0});
  Part<EnemyAttackBase>("Blue bombs").OnDie();
  Seconds(0.3f);
  EXPECT_FALSE(Active("Boss13BlueBullet").empty());  // the one that was touched still bursts
  EXPECT_TRUE(Until([] { return Bullets() > 0 && Active("Boss13BlueBullet").empty(); }, 1));
}

TEST_F(CosmicRider, EveryRaceRunsInsideItsLaneThroughTheShipsPlace) {
  ship->object->SetPosition({3, -4, 0});
  Bring("bosses/cosmic_rider");
  // Other danger zones may be about, so the lane is known by its object's name.
  const auto isLane = [](const DangerZone* zone) { return zone->object->name == "Road"; };
  EnemyAttackBase& attack = Begin("Race", 1.1f);
  int passes = 0;
  // A pass counts on the tick on which the boss comes within 0.3 of the ship; wasNear keeps the
  // following ticks from counting it again.
  for (bool wasNear = false; attack.IsDoing(); game.Tick()) {
    const bool isNear = Distance(entity->object->Position(), ship->object->Position()) < 0.3f;
    if (isNear && !wasNear) {
      ++passes;
      EXPECT_EQ(attack.CalculateDamageTaken(10), 0);
      const std::vector<DangerZone*> zones = Objects().FindAll<DangerZone>();
      const auto lane = std::ranges::find_if(zones, isLane);
      ASSERT_NE(lane, zones.end());
      // The distance is negative inside a zone, so the boss must be more than 0.8 within the
      // lane's edge.
      EXPECT_LT((*lane)->DistanceTo(entity->object->Position().XY()), -0.8f);
    }
    wasNear = isNear;
  }
  EXPECT_EQ(passes, 4);  // 3.3 rounded up
  EXPECT_EQ(attack.CalculateDamageTaken(10), 10);
  EXPECT_LT(Distance(entity->object->Position().XY(), ScreenPlace({0, 0.38f})), 0.01f);
}

TEST_F(CosmicRider, ACancelledRaceOrSprintLeavesItOpenToDamageAndStanding) {
  for (const char* name : {"Race", "Sprint"}) {
    SCOPED_TRACE(name);
    Bring("bosses/cosmic_rider");
    EnemyAttackBase& attack = Begin(name);
    // Damage below 10 shows that the guarded part has begun; a cancel before that would have
    // nothing to undo.
    ASSERT_TRUE(Until([&] { return attack.CalculateDamageTaken(10) < 10; }, 8));
    Seconds(0.4f);
    attack.CancelAction();
    EXPECT_EQ(attack.CalculateDamageTaken(10), 10);
    const Vec3 stopped = entity->object->Position();
    Seconds(0.5f);
    EXPECT_EQ(entity->object->Position(), stopped);
  }
}

}  // namespace
}  // namespace game::bosses
