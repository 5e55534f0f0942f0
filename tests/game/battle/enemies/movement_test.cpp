/*
 * Checks how enemies move: along curves, in groups, at random, and under slow, ice and pushes.
 * Paths go either straight to EnemyMovementJob or through the Movement() of an enemy, which also
 * runs the loops, the roaming and what follows a path. The tests give a way, let an exact time
 * pass and compare the place with what speed and time yield. A way given to the job sets off only
 * after 0.2 s, so many of the times are that much longer than the flight they measure. Several
 * tests set an enemy inactive and spawn again, since instances are reused.
 */
#include <gtest/gtest.h>

#include "engine/tween/tween.h"
#include "game/battle/enemies/damage/enemy_taked_damage.h"
#include "game/battle/enemies/movement/milion_enemy_movement.h"
#include "game/core/play_area.h"
#include "tests/game/battle/enemies/enemies_fixture.h"
#include "tests/game/expected_errors.h"

using namespace game;

namespace {

using Movement = EnemiesTest;

TEST(PointDataTest, FliesThroughAllPointsItIsGiven) {
  std::vector<Vec3> way;
  // A zigzag whose steps have two lengths, so that equal shares of the steps and equal shares of
  // the length lead to different places.
  for (int i = 0; i < 40; ++i) way.push_back({static_cast<float>(i % 3), static_cast<float>(i)});
  const PointData open = PointData::CreateWithParams(way), loop = PointData::CreateLoop(way);
  for (int i = 0; i < 40; ++i) {
    // OnCurve spends the same share on each step, however long it is: point i of the open way lies
    // at i / 40, that of the loop at i / 41, and the loop is back at its first point at 1.
    EXPECT_LT(Distance(open.OnCurve(static_cast<float>(i) / 40), way[i]), 1e-3f) << i;
    EXPECT_LT(Distance(loop.OnCurve(static_cast<float>(i) / 41), way[i]), 1e-3f) << i;
  }
  EXPECT_LT(Distance(loop.OnCurve(1), way[0]), 1e-3f);
  EXPECT_EQ(open.points.size(), 42u);
  // The 39 steps are 26 of length sqrt(2) and 13 of sqrt(5), where x falls from 2 to 0; 0.1 comes
  // on top.
  EXPECT_NEAR(open.SumDistance(), 13 * std::sqrt(5.f) + 26 * std::sqrt(2.f) + 0.1f, 1e-3f);
  // OnPolyline goes by length. Half of it is about 32.9; point 19 lies at 31.8, and the remaining
  // 1.1 of a 1.41 long step leads to y = 19.8.
  EXPECT_NEAR(open.OnPolyline(0.5f).y, 19.8f, 0.1f);
  EXPECT_LT(Distance(open.OnPolyline(1), way.back()), 1e-3f);

  const Vec3 here{5, 5};
  const std::vector<Vec3> two{{0, 0}, {1, 1}};
  // The given position takes the place of the first point, while the end stays as it was.
  EXPECT_EQ(PointData::CreateWithParamsFixFromPos(here, two).OnCurve(0), here);
  EXPECT_EQ(PointData::CreateWithParamsFixFromPos(here, two).OnCurve(1), two[1]);
  EXPECT_EQ(PointData::CreateWithParamsFixFromPos(here, way).OnPolyline(0), here);
  // Without points the answer is the origin.
  EXPECT_EQ(PointData().OnCurve(0.5f), Vec3());
}

TEST_F(Movement, IsSlowedFrozenAndPushed) {
  EnemyMovementJob& job = *EnemyMovementJob::Instance();
  // From (0, 0) to (0, 4) in 4 s, after the 0.2 s that it takes to set off; where it is at 2.2 s.
  const auto fly = [&](auto act) {
    BaseEnemy& enemy = Spawn("enemies/crab", {0, 0});
    job.AddMoveData(*enemy.object, {{{0, 0}, {0, 4}}}, 4);
    Seconds(0.2f);
    act(enemy);
    Seconds(2);
    const Vec3 at = enemy.object->WorldPosition();
    enemy.object->SetActive(false);
    return at;
  };
  // The measure for the rest: at 1 unit a second it covers 2 in the 2 s after setting off. A
  // second of ice or half the speed both leave 1.
  EXPECT_NEAR(fly([](BaseEnemy&) {}).y, 2, 0.05f);
  EXPECT_NEAR(fly([](BaseEnemy& e) { e.AddFreeze(1); }).y, 1, 0.05f);
  EXPECT_NEAR(fly([](BaseEnemy& e) { e.AddSlow(0.5f, 9); }).y, 1, 0.05f);
  EXPECT_NEAR(fly([](BaseEnemy& e) { e.AddFreeze(9), e.AddSlow(0.5f, 9); }).y, 0, 0.05f);
  // Half a unit in the slow second, then it stands. The ice waits its turn and does not cut the
  // slow short.
  EXPECT_NEAR(fly([](BaseEnemy& e) { e.AddSlow(0.5f, 1), e.AddFreeze(9); }).y, 0.5f, 0.05f)
      << "it freezes when the older slow is over";
  // It has reached 1 when the slow begins. Taking 1.25 of the speed leaves -0.25 a second, so 2 s
  // take it back to 0.5.
  EXPECT_NEAR(fly([&](BaseEnemy& e) { Seconds(1), e.AddSlow(1.25f, 9); }).y, 0.5f, 0.05f)
      << "more than its whole speed takes it back";
  // It is at 0.2 when it stops, and 1.25 s remain after the wait. The new way starts from there,
  // 3.8 units in 4 s, so it gets to 0.2 + 1.25 * 0.95 = 1.39.
  EXPECT_NEAR(fly([&](BaseEnemy& e) {
                job.AddMoveData(*e.object, {{{0, 0}, {0, 4}}}, 4);
              }).y,
              1.39f, 0.03f)
      << "it flies on for 0.2 s and stands for 0.55 s before it takes another way";
  const Vec3 pushed = fly([&](BaseEnemy& e) { Seconds(0.5f), e.AddForce({4, 0}, 0.2f); });
  EXPECT_GT(pushed.x, 0.1f);
  // One second at half speed and one at a quarter: 0.5 + 0.25.
  EXPECT_NEAR(fly([](BaseEnemy& e) { e.AddSlow(0.5f, 1), e.AddSlow(0.75f, 9); }).y, 0.75f, 0.05f)
      << "the older slow acts first, also if it is weaker";
  const Vec3 iced = fly([&](BaseEnemy& e) { Seconds(0.5f), e.AddForce({4, 0}, 0.2f), e.AddFreeze(9); });
  // Without the ice the enemy drifts back to its way after the push, so it ends up nearer to x =
  // 0.
  EXPECT_GT(iced.x, pushed.x) << "it stays where the push took it";
  EXPECT_NEAR(iced.y, 0.5f, 0.05f);
  EXPECT_EQ(fly([&](BaseEnemy& e) {
              Seconds(0.5f), e.AddFreeze(9), e.AddForce({4, 0}, 0.2f);
            }).x,
            0)
      << "ice stands firm";
  EXPECT_GT(fly([&](BaseEnemy& e) { Seconds(0.5f), e.AddForce({900, 0}, 9); }).x, 3) << "to the edge";
  EXPECT_LT(fly([&](BaseEnemy& e) { Seconds(0.5f), e.AddForce({900, 0}, 9); }).x, 3.7f) << "and no farther";

  // Made inactive so that it enters the battle with its layer, collider and trigger in place.
  SceneObject& cold = engine::MakeObject("cold", {.position = Vec3{0, 1}, .active = false});
  cold.layer = LayerOf("PlayerBullet");
  cold.Add<engine::CircleCollider>().radius = 0.2f;
  cold.Add<KtFreezeEnemyEnterTrigger>();
  cold.SetActive(true);
  // The area reaches down to y = 0.8, and the crab has a size of its own, so it is stopped well
  // before 1 instead of getting to 2.
  EXPECT_NEAR(fly([](BaseEnemy&) {}).y, 0.5f, 0.15f) << "an area that freezes whoever enters";
}

TEST_F(Movement, WhatPushesDependsOnWhoIsPushed) {
  // The column x is relative to the first row, which therefore has to stay first. Twice the weight
  // halves the push, a captain feels half of that again, and neither a boss nor an enemy of weight
  // 0 moves.
  const struct {
    EnemyType type;
    float weight, x;  // of what a force of 4 for one tick does to a resting one
  } cases[] = {{EnemyType::Normal, 1, 1},
               {EnemyType::Normal, 2, 0.5f},
               {EnemyType::Captain, 2, 0.25f},
               {EnemyType::Boss, 1, 0},
               {EnemyType::Normal, 0, 0}};
  float whole = 0;
  for (const auto& c : cases) {
    BaseEnemy& enemy = Spawn("enemies/crab", {0, 0});
    enemy.enemyType = c.type, enemy.weight = c.weight;
    enemy.ApplyForce({4, 0}, 0.1f);
    enemy.ApplyForce({4, 0}, 0.005f);  // too short to be felt
    Seconds(0.2f);
    const float x = enemy.object->WorldPosition().x;
    // Taken from the first row and kept as the unit for the others.
    if (whole == 0) whole = x;
    EXPECT_GT(whole, 0);
    EXPECT_NEAR(x, whole * c.x, 1e-4f);
    engine::Destroy(*enemy.object);
  }
}

TEST_F(Movement, WhoIsAboutToSetOffIsPushedAndFliesFromThere) {
  BaseEnemy& enemy = Spawn("enemies/crab", {0, 0});
  EnemyMovementJob::Instance()->AddMoveData(*enemy.object, {{{0, 0}, {0, 4}}}, 4);
  enemy.AddForce({40, 0}, 0.1f);
  // Still within the 0.2 s before it sets off; the next wait goes past them. The way then has to
  // begin at the pushed place, not leap back to x = 0.
  Seconds(0.15f);
  const float x = enemy.object->WorldPosition().x;
  EXPECT_GT(x, 0.5f);
  Seconds(0.1f);
  EXPECT_NEAR(enemy.object->WorldPosition().x, x, 0.05f);
}

TEST_F(Movement, APushThrowsNobodyPastItsTarget) {
  // Both pushes come when almost no flying time is left: 1.2 s is 1.0 s into a flight of 1.001 s,
  // and 0.05 s is before a flight of 0.0005 s has begun. If the way back were flown in that
  // remaining time, the speed would be huge and carry the enemy far beyond y = 4.
  const struct {
    const char* when;
    float from, duration, pushedAfter;
  } cases[] = {{"just before it arrives", 0, 1.001f, 1.2f}, {"before a tiny step", 3.999f, 0.0005f, 0.05f}};
  for (const auto& c : cases) {
    BaseEnemy& enemy = Spawn("enemies/crab", {0, c.from});
    EnemyMovementJob::Instance()->AddMoveData(*enemy.object, {{{0, c.from}, {0, 4}}}, c.duration);
    Seconds(c.pushedAfter);
    // The push has to come before the arrival, or the loop below would check something else.
    ASSERT_LT(enemy.object->WorldPosition().y, 4) << c.when;
    enemy.AddForce({0, -30}, 0.1f);
    for (int tick = 0; tick < 30; ++tick) {
      Seconds(1 / 60.f);
      EXPECT_LT(enemy.object->WorldPosition().y, 5) << c.when << ", tick " << tick;
    }
    EXPECT_NEAR(enemy.object->WorldPosition().y, 4, 0.3f) << c.when;
    enemy.object->SetActive(false);
  }
}

TEST_F(Movement, WhoIsHitBesideTheScreenIsNotPulledOntoIt) {
  // At x = 5 it is outside the edge that stops pushes, which lies below 3.7. Holding it to that
  // edge would drag it sideways, although this push is purely vertical.
  BaseEnemy& enemy = Spawn("enemies/crab", {5, 3});
  EnemyMovementJob::Instance()->AddMoveData(*enemy.object, {{{5, 3}, {5, 0}}}, 3);
  Seconds(1);
  enemy.AddForce({0, 2}, 0.15f);
  Seconds(0.1f);
  EXPECT_NEAR(enemy.object->WorldPosition().x, 5, 0.01f);
}

TEST_F(Movement, NothingOfALifeReachesTheNextOne) {
  BaseEnemy& enemy = Spawn("enemies/stinger", {0, 3});
  const auto data = std::make_shared<MilionEnemyMovementData>();
  data->points = {{0, 3}, {3, 3}, {3, 0}};
  data->duration = 1;
  data->behaviour = MilionBehaviourType::MoveAndLoop;
  enemy.Movement()->MilionSetup(data);
  // From here to the attack, the first life leaves a trace wherever one could survive: path, list,
  // ice, a listener and a running attack.
  enemy.AddToEnemyList(true);
  enemy.AddFreeze(5);
  enemy.onDieByKillAction.Add(&enemy, [] { ADD_FAILURE() << "that was the last life's"; });
  KtEnemyAttackCommon::Instance()->AddEnemyAttack(*enemy.object, {{.damage = 5}, 0.1f, 0.1f});
  Seconds(0.1f);
  // Setting it inactive ends the life without killing it, so the listener above must neither run
  // now nor at the death of the next life.
  enemy.object->SetActive(false);
  EXPECT_EQ(manager->AllEnemyCount(), 0);

  BaseEnemy& next = Spawn("enemies/stinger", {-2, 4});
  ASSERT_EQ(&next, &enemy) << "the same instance";
  Seconds(2);
  EXPECT_EQ(next.object->WorldPosition(), (Vec3{-2, 4}));
  EXPECT_EQ(KtEnemyAttackCommon::Instance()->Count(), 0);
  EnemyMovementJob::Instance()->AddMoveData(*next.object, {{{-2, 4}, {2, 4}}}, 1);
  // The 5 s of ice from the first life would still last now. Free of it, the enemy has flown for
  // 0.8 s and is at about x = 1.2.
  Seconds(1);
  EXPECT_GT(next.object->WorldPosition().x, 0) << "it is not frozen any more";
  next.Die();
}

TEST_F(Movement, AStopWithinASecondOfTheLastIsIgnored) {
  BaseEnemy& enemy = Spawn("enemies/stinger", {0, 3});
  // True if the enemy stands still for 0.7 s after the stop. The three calls stop at 0, 0.7 and
  // 1.4 s: the second is too soon after the first, and the third is 1.4 s after the last stop that
  // counted.
  const auto stops = [&] {
    enemy.Movement()->StartRandomMove(false, false);
    enemy.Movement()->StopRandomMove();
    const Vec3 at = enemy.object->WorldPosition();
    Seconds(0.7f);
    return enemy.object->WorldPosition() == at;
  };
  EXPECT_TRUE(stops());
  EXPECT_FALSE(stops());
  EXPECT_TRUE(stops()) << "an ignored stop does not count as the last";
}

TEST_F(Movement, AStartSoonAfterAStartOrAStopWaitsHalfASecond) {
  for (const bool afterStop : {false, true}) {
    BaseEnemy& enemy = Spawn("enemies/stinger", {0, 3});
    enemy.Movement()->StartRandomMove();
    // Either the second start follows 0.2 s after the first, or the enemy roams for 1 s and is
    // stopped right before the start.
    Seconds(afterStop ? 1 : 0.2f);
    if (afterStop) enemy.Movement()->StopRandomMove();
    enemy.Movement()->StartRandomMove();
    const Vec3 at = enemy.object->WorldPosition();
    Seconds(0.45f);
    // The wait also holds up the roaming that was already going on, so the enemy stands still
    // until the half second is over.
    EXPECT_EQ(enemy.object->WorldPosition(), at) << afterStop;
    Seconds(0.3f);
    EXPECT_NE(enemy.object->WorldPosition(), at) << afterStop;
    enemy.object->SetActive(false);
  }
}

TEST_F(Movement, RoamsAroundWhereItIsNow) {
  // Two places, so that roaming around a fixed point would fail for at least one of them.
  for (const float x : {-2.f, 2.f}) {
    BaseEnemy& enemy = Spawn("enemies/stinger", {x, 3});
    enemy.Movement()->SetupRandom({.area = RandomMoveType::InsideCircle, .range = 0.2f, .speed = 3});
    for (int i = 0; i < 20; ++i) {
      Seconds(0.3f);
      EXPECT_LE(Distance(enemy.object->WorldPosition(), Vec3{x, 3}), 0.71f);
    }
    enemy.object->SetActive(false);
  }
}

TEST_F(Movement, GroupsGoTheirOwnWays) {
  int laps = 0, arrived = 0;
  // Sends one more stinger on the same way with another behaviour. laps starts anew with each
  // call, so it has to be read before the next one; arrived runs on over all four flights.
  const auto fly = [&](MilionBehaviourType behaviour, float seconds) {
    BaseEnemy& enemy = Spawn("enemies/stinger", {0, 3});
    auto data = std::make_shared<MilionEnemyMovementData>();
    data->points = {{0, 3}, {1, 4}, {2, 3}};
    data->duration = 1;
    data->behaviour = behaviour;
    data->rushinChaseRate = 1;
    data->chaseSpeed = 4, data->chaseTime = 20;
    enemy.Get<EnemyAttack>()->damage = 5;
    laps = 0;
    enemy.Movement()->onDoneStartActionExtension.Add(&enemy, [&arrived] { ++arrived; });
    enemy.Movement()->MilionSetup(data, {&enemy, [&laps] { ++laps; }});
    Seconds(seconds);
    return &enemy;
  };
  using enum MilionBehaviourType;
  EXPECT_FALSE(fly(MoveAndDisable, 1.4f)->object->IsActive());
  EnemyEntity* looping = fly(MoveAndLoop, 1.45f);
  EXPECT_LT(Distance(looping->object->WorldPosition(), Vec3{0, 3}), 0.2f) << "back at its start";
  Seconds(1.5f);
  EXPECT_EQ(laps, 2);
  const float health = ship->health;
  fly(Chase, 4.5f);
  EXPECT_LT(ship->health, health) << "it has rammed the ship";
  EnemyEntity* roaming = fly(MoveStartAndRandom, 1.6f);
  const Vec3 at = roaming->object->WorldPosition();
  Seconds(1.5f);
  EXPECT_GT(Distance(roaming->object->WorldPosition(), at), 0.3f);
  // Only the last of the four behaviours reports that its start is done. The looping, the chasing
  // and the vanishing one do not.
  EXPECT_EQ(arrived, 1) << "special enemies and captains wait for it to attack";
}

TEST_F(Movement, APauseDoesNotBunchUpAGroup) {
  auto lap = std::make_shared<MilionEnemyMovementData>();
  // Flies 4 units in 1 s and then waits 1 s. The second stinger starts half a second later, so it
  // should stay 2 units behind whenever both fly.
  lap->points = {{-2, 4}, {2, 4}};
  lap->duration = lap->delay = 1;
  lap->behaviour = MilionBehaviourType::MoveAndLoop;
  BaseEnemy &first = Spawn("enemies/stinger"), &second = Spawn("enemies/stinger");
  first.Movement()->MilionSetup(lap);
  Seconds(0.5f);
  second.Movement()->MilionSetup(lap);
  Seconds(1.4f);  // both wait for their next lap
  {
    // Time stands still as long as this token lives, up to the closing brace. If the waits ran on
    // meanwhile, both would be over at the end of the pause, and the two would fly on side by
    // side.
    const engine::Token pause = game.clock.scale.Ask(0);
    Seconds(5);
  }
  Seconds(1.3f);
  EXPECT_NEAR(first.object->WorldPosition().x - second.object->WorldPosition().x, 2, 0.1f);
}

TEST_F(Movement, AWayOfATemplateIsFlownAgainFromItsStart) {
  // Not an enemy, just the movement on a bare object. It stays inactive until the way is set,
  // because the activation starts the flight.
  SceneObject& object = engine::MakeObject("flyer", {.active = false});
  object.Add<MilionEnemyMovement>().milionMovementData = {
      .points = {{-2, 4}, {2, 4}}, .duration = 1, .behaviour = MilionBehaviourType::MoveAndLoop};
  object.SetActive(true);
  for (int lap = 0; lap < 2; ++lap) {
    Seconds(1.25f);
    EXPECT_NEAR(object.WorldPosition().x, 2, 0.07f) << "by its last step it may fly past";
    Seconds(0.08f);
    EXPECT_NEAR(object.WorldPosition().x, -2, 0.01f);
  }
  // A way given by call is flown once; then the object returns to the one it was set up with, at y
  // = 4.
  object.Get<MilionEnemyMovement>()->SetupAsync(MilionBehaviourType::MoveAndLoop, {{0, 0}, {0, 1}}, 1);
  Seconds(1.8f);
  EXPECT_NEAR(object.WorldPosition().y, 1, 0.07f);
  Seconds(0.1f);
  EXPECT_EQ(object.WorldPosition().y, 4) << "after another path it flies its own again";
}

TEST_F(Movement, AHeldManoeuvreGoesOnLater) {
  BaseEnemy& enemy = Spawn("enemies/crab", {0, 3});
  // The freeze comes before the first tick of the tween, so it has to hold the whole second of it
  // and not just pass the time. Half a second of ice and 1 s of flight are over at 1.5 s, before
  // the last look at 1.6 s.
  engine::Tween(enemy.object).InWorld().MoveTo(engine::Vec2{2, 3}, 1);
  enemy.Movement()->Freeze();
  enemy.Movement()->UnFreezeIE(0.5f);
  Seconds(0.4f);
  EXPECT_EQ(enemy.state, EnemyState::Freeze);
  EXPECT_EQ(enemy.object->WorldPosition(), (Vec3{0, 3}));
  Seconds(1.2f);
  EXPECT_EQ(enemy.state, EnemyState::Idle);
  EXPECT_EQ(enemy.object->WorldPosition(), (Vec3{2, 3}));
}

TEST_F(Movement, APathToAndFroGoesBackOnItsNextRound) {
  BaseEnemy& enemy = Spawn("enemies/crab");
  auto data = std::make_shared<EnemyMovementData>();
  data->runFromFirstPathPos = data->isLoopRuntimeMovement = true;
  // The first round ends at x = 2. The second has to take the same way backwards; starting again
  // from the first point would bring it to 2 once more.
  data->runtimePaths = {{.loopType = LoopType::Pingpong, .duration = 1, .paths = {{-2, 4}, {2, 4}}}};
  enemy.Movement()->GetDataFrom(data);
  Seconds(1.6f);
  EXPECT_NEAR(enemy.object->WorldPosition().x, 2, 0.1f);
  Seconds(1.5f);
  EXPECT_NEAR(enemy.object->WorldPosition().x, -2, 0.1f);
}

TEST_F(Movement, FliesLapAfterLapAtOneSpeed) {
  BaseEnemy& enemy = Spawn("enemies/crab");
  auto data = std::make_shared<EnemyMovementData>();
  data->runFromFirstPathPos = data->isLoopRuntimeMovement = true;
  // The round is 6 units long and closed: 6 / 1.99 s is about 0.05 a tick. A lap takes 119.4
  // ticks, so it ends within one, and the rest of that tick must go into the next lap or the step
  // would come out short.
  data->runtimePaths = {{.moveEase = engine::Ease::Linear,
                         .duration = 1.99f,  // not a whole number of ticks
                         .paths = {{0, 3}, {1, 3}, {1, 4}, {-1, 4}, {-1, 3}, {0, 3}}}};
  enemy.Movement()->GetDataFrom(data);
  Seconds(3);  // the first one begins elsewhere
  for (int tick = 0; tick < 400; ++tick) {
    const Vec3 from = enemy.object->WorldPosition();
    game.Tick();
    const Vec3 way = enemy.object->WorldPosition() - from;
    // All legs run along an axis, so the sum of both parts is the length flown even in a tick that
    // turns a corner, where the straight distance would be shorter.
    ASSERT_NEAR(std::abs(way.x) + std::abs(way.y), 0.05f, 0.001f) << "tick " << tick;
  }
}

TEST_F(Movement, AnEnemyThatForgetsItsPathsEndsTheOneThatItFlies) {
  const RuntimeMovementDataSaving across{.duration = 1, .paths = {{-2, 4}, {2, 4}}},
      down{.duration = 1, .paths = {{2, 4}, {2, 0}}};
  for (const bool fliesIn : {true, false}) {
    BaseEnemy& enemy = Spawn("enemies/crab", {-2, 4});
    auto data = std::make_shared<EnemyMovementData>();
    data->runFromFirstPathPos = data->isLoopRuntimeMovement = true;
    if (fliesIn) data->startMovePath = across;
    // The flight across is once the way in and once the first of the runtime paths; the way down
    // follows it in both cases.
    data->runtimePaths = fliesIn ? std::vector{down} : std::vector{across, down};
    // Gives away the only reference that the test holds, so nothing here keeps the data alive once
    // the movement forgets it.
    enemy.Movement()->GetDataFrom(std::exchange(data, {}));
    Seconds(0.6f);
    enemy.Movement()->CleanAllMovementData();
    Seconds(3);
    // The flight under way is finished, but the path down to (2, 0) is no longer begun.
    EXPECT_LT(Distance(enemy.object->WorldPosition(), Vec3{2, 4}), 0.2f) << "flies in: " << fliesIn;
  }
}

TEST_F(Movement, WhoRoamsFarAboveTheScreenIsPutBack) {
  // Being put back is reported as an error. It has to be expected before the roaming starts, and
  // this object must live until the report has come.
  const ExpectedErrors expected(
      [](std::string_view line) { return line.find("Fix Random Move") != line.npos; });
  BaseEnemy& enemy = Spawn("enemies/crab", {0, 60});
  enemy.Movement()->StartRandomMove();
  Seconds(0.1f);
  EXPECT_TRUE(UIPosToWorld::IsInsideScreen(enemy.object->WorldPosition()));
}

TEST_F(Movement, LooksAlongItsWayUntilItIsToldNotTo) {
  for (const bool roams : {true, false}) {
    BaseEnemy& enemy = Spawn("enemies/crab");
    enemy.enemyType = EnemyType::Special;
    auto data = std::make_shared<EnemyMovementData>();
    data->lookatPath = data->runFromFirstPathPos = true;
    data->usingRandomPath = roams;  // and without the numbers for it
    data->startMovePath = {
        .doneAction = MoveDoneActionType::ClearRotate, .duration = 1, .paths = {{-2, 4}, {2, 4}}};
    data->runtimePaths = {{.duration = 2, .paths = {{2, 4}, {-2, 4}}}};
    enemy.Movement()->GetDataFrom(data);
    Seconds(0.7f);
    // On its way to the right it is turned to 90 degrees.
    EXPECT_NEAR(enemy.object->Angle(), 90, 0.1f);
    Seconds(2);
    // ClearRotate at the end of the way in turns it upright, and it stays so on the path back,
    // although lookatPath is still set.
    EXPECT_NEAR(enemy.object->Angle(), 0, 0.1f);
    enemy.object->SetActive(false);
  }
}

}  // namespace
