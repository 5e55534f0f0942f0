#include "game/battle/enemies/paths/path_movement.h"

#include "tests/game/battle/enemies/enemies_fixture.h"

namespace game {
namespace {

struct PathMovementTest : EnemiesTest {
  // It starts in the next tick.
  template <class Follower>
  Follower& Make(Vec3 at) {
    return engine::MakeObject("follower", {.position = at}).Add<Follower>();
  }
  static float From(const Component& follower, Vec3 place) {
    return Distance(follower.object->WorldPosition(), place);
  }
};

TEST_F(PathMovementTest, FliesBothPathsFromWhereItStoodAndThenHomesAboveTheShip) {
  ship->object->SetWorldPosition({0, 4});
  auto& follower = Make<EnemyTool::PathMovement>({1, 1});
  follower.paths = {{0, 0}, {2, 0}};
  follower.pathsV2 = {{2, -2}, {-2, -2}};
  follower.cuverPath = follower.isMoveType2 = follower.moveToChar = follower.newType = true;
  follower.loopPath = false;
  follower.durationMove = 1, follower.timeMoveToChar = 2;
  Seconds(1.5f);
  EXPECT_LT(From(follower, {3, 1}), 0.01f);
  Seconds(2.6f);
  EXPECT_LT(From(follower, {1, -1}), 0.2f);
  Seconds(3.2f);
  EXPECT_FLOAT_EQ(follower.object->WorldPosition().y, 6.2f);
}

TEST_F(PathMovementTest, HopsStayOnTheScreen) {
  auto& follower = Make<EnemyTool::PathMovement>({3, -6});
  follower.vectorDown = &follower.object->AddChild("ahead");
  follower.vectorDown->SetPosition({0, -1});
  follower.MoveRandom();
  for (int tick = 0; tick < 1800; ++tick) {
    game.Run(1);
    const Vec3 at = follower.object->WorldPosition();
    ASSERT_TRUE(std::abs(at.x) <= 3.61f && at.y >= -6.41f && at.y <= 7.41f) << tick;
  }
}

TEST_F(PathMovementTest, WalkerWaitsThenStopsAtItsLastWaypoint) {
  auto& walker = Make<LegacyPath::PathMovement>({1, 0});
  walker.paths = {{0, 0}, {1, 0}, {1, 1}};
  walker.speedMult = 2, walker.delayTimeStart = 1, walker.stopEnd = true;
  Seconds(0.9f);
  EXPECT_EQ(From(walker, {1, 0}), 0);
  Seconds(3);
  EXPECT_LT(From(walker, {2, 1}), 0.05f);
}

}  // namespace
}  // namespace game
