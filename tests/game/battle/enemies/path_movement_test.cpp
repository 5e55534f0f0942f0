/*
 * Moves enemies along their paths in simulated time and compares where they stand with places
 * worked out by hand. A test makes a follower on a fresh object, fills in its fields before the
 * tick in which it starts, and then lets the game run. The fixture supplies the ship, which
 * several of the movements head for. Distances are taken in world space, so a follower with a
 * parent is measured like one without.
 */
#include "game/battle/enemies/paths/path_movement.h"

#include "game/battle/enemies/paths/legacy_path_movement.h"
#include "tests/game/battle/enemies/enemies_fixture.h"

namespace game {
namespace {

struct PathMovementTest : EnemiesTest {
  // It starts in the next tick.
  template <class Follower>
  Follower& Make(Vec3 at) {
    return engine::MakeObject("follower", {.position = at}).Add<Follower>();
  }
  // Its path ends where it stands, after a tenth of a second.
  EnemyTool::PathMovement& MakeArrived(Vec3 at) {
    auto& follower = Make<EnemyTool::PathMovement>(at);
    follower.paths = {{0, 0.1f}, {0, 0}};
    follower.cuverPath = true, follower.loopPath = false;
    follower.durationMove = 0.1f;
    return follower;
  }
  static float From(const Component& follower, Vec3 place) {
    return Distance(follower.object->WorldPosition(), place);
  }
};

TEST_F(PathMovementTest, FliesBothPathsFromWhereItStoodAndThenHomesAboveTheShip) {
  ship->object->SetWorldPosition({0, 4});
  auto& follower = Make<EnemyTool::PathMovement>({1, 1});
  follower.paths = {{0, 0}, {2, 0}};
  // Points are offsets from the place where their path begins. The first path ends at (1, 1) + (2,
  // 0) = (3, 1); the second begins there and ends at (3, 1) + (-2, -2) = (1, -1).
  follower.pathsV2 = {{2, -2}, {-2, -2}};
  follower.cuverPath = follower.isMoveType2 = follower.moveToChar = follower.newType = true;
  follower.loopPath = false;
  follower.durationMove = 1, follower.timeMoveToChar = 2;
  Seconds(1.5f);
  EXPECT_LT(From(follower, {3, 1}), 0.01f);
  Seconds(2.6f);
  EXPECT_LT(From(follower, {1, -1}), 0.2f);
  Seconds(3.2f);
  // It hovers 2.2 above the ship, which stands at y = 4.
  EXPECT_FLOAT_EQ(follower.object->WorldPosition().y, 6.2f);
}

TEST_F(PathMovementTest, SquidTurnsItsUpperSideToTheShipAndDashesThere) {
  auto& squid = MakeArrived({3, -5});
  squid.isSquidMove = true;
  squid.durationSquidMove = 1, squid.durationBetweentSquidMove = 9;
  Seconds(0.6f);
  EXPECT_LT(squid.object->Up().x, -0.95f);
  Seconds(1);
  EXPECT_LT(From(squid, {0, -5}), 0.75f);
}

TEST_F(PathMovementTest, HitSendsItToTheShipAndBackWhereItIsArmedAgain) {
  auto& follower = MakeArrived({2, 3});
  follower.hitToFly = true, follower.jumpDuration = 1;
  follower.object->layer = LayerOf("Enemy");
  follower.object->Add<engine::CircleCollider>().radius = 0.3f;
  // The second round fails if the first hit has used up the reaction. The bullet is there for two
  // ticks, and 58 more complete the second that the jump takes.
  for (int round = 0; round < 2; ++round) {
    Seconds(1.2f);
    ASSERT_LT(From(follower, {2, 3}), 0.01f);
    SceneObject& bullet = engine::MakeObject("bullet", {.position = Vec3{2, 3}});
    bullet.tag = "bull", bullet.layer = LayerOf("PlayerBullet");
    bullet.Add<engine::CircleCollider>();
    game.Run(2);
    engine::Destroy(bullet);
    game.Run(58);
    EXPECT_LT(From(follower, {0, -5}), 0.3f);
  }
}

TEST_F(PathMovementTest, SwapperAndItsSiblingTakeEachOthersPlaces) {
  SceneObject& group = engine::MakeObject("group", {.position = Vec3{0, 2}});
  auto &swapper = MakeArrived({-1, 2}), &sibling = Make<EnemyTool::PathMovement>({1, 2});
  swapper.isSwapped = true;
  swapper.object->SetParent(&group), sibling.object->SetParent(&group);
  for (int tick = 0; tick < 1200 && From(swapper, {1, 2}) > 1e-3f; ++tick) game.Run(1);
  game.Run(2);
  EXPECT_LT(From(swapper, {1, 2}), 0.01f);
  EXPECT_LT(From(sibling, {-1, 2}), 0.01f);
}

TEST_F(PathMovementTest, TornadoDriftsTowardsItsMarkerAndWeavesAcross) {
  // In one second it goes 2 towards the marker and 2 across. Marker (0, -1) gives (0, -2) ahead
  // and (-2, 0) aside, together (-2, -2).
  const std::pair<Vec3, Vec3> cases[] = {{{0, -1}, {-2, -2}}, {{1, 0}, {2, 2}}};  // marker; place after 1 s
  for (const auto& [marker, expected] : cases) {
    auto& follower = Make<EnemyTool::PathMovement>({0, 0});
    follower.vectorDown = &follower.object->AddChild("ahead");
    follower.vectorDown->SetPosition(marker);
    follower.isTornado = true, follower.timeCycle = 1.5708f;
    Seconds(1);
    EXPECT_LT(From(follower, expected), 0.05f);
  }
}

TEST(PathCurve, RunsFromTheSecondPointToTheLastButOne) {
  // The outer points lie far off, so a curve that began or ended at them would miss. Parameters 0,
  // 0.5 and 1 must give points 1, 2 and 3.
  const std::vector<Vec3> points{{9, 9}, {0, 0}, {1, 2}, {4, 0}, {-9, 9}};
  for (const int at : {0, 1, 2})
    EXPECT_LT(Distance(WaypointFollower::GetPoint(points, at / 2.f), points[at + 1]), 1e-4f);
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
  // Seen from its start at (1, 0), the waypoints are (1, 0), (2, 0) and (2, 1). At 0.9 s the delay
  // of one second still holds it, hence the exact comparison.
  walker.paths = {{0, 0}, {1, 0}, {1, 1}};
  walker.speedMult = 2, walker.delayTimeStart = 1, walker.stopEnd = true;
  Seconds(0.9f);
  EXPECT_EQ(From(walker, {1, 0}), 0);
  Seconds(3);
  EXPECT_LT(From(walker, {2, 1}), 0.05f);
}

}  // namespace
}  // namespace game
