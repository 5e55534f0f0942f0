/*
 * Checks how single bullets move and end, and how a controller plays its list of shots. Launch
 * takes a bullet from the pool and fires it with given settings, without a shot object in between.
 * The launch itself already moves the bullet one step, so after n ticks it has made n + 1 steps.
 * Angles run counterclockwise from 0 for up, so 90 is left and 180 is down. The later tests use
 * real shots and listen to their events.
 */
#include "game/battle/bullets/patterns/zedo_pattern_shot.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "tests/game/battle/bullets/battle.h"

using namespace game;

namespace {

constexpr float kTick = engine::Clock::kTick;

struct Flight : Battle {
  ZedoBullet& Launch(const BulletLaunch& how, engine::Vec3 from = {}) {
    const engine::TemplateRef source("bullet");
    // The pool may hand out a bullet that flew before, so what an earlier flight left must not
    // show in this one.
    ZedoBullet& bullet = *ZedoObjectPool::Instance()->GetObject(&*source, from, {})->Get<ZedoBullet>();
    bullet.Shot(how);
    return bullet;
  }
};

TEST_F(Flight, FollowsItsLaunch) {
  // Far to the left, so its direction from the bullets is 90 degrees.
  SceneObject& target = Make("{}", {.position = engine::Vec3{-100, 0}});
  const struct {
    const char* what;
    // `clampSpeed` is a lower limit: a speed of 1 that falls drops to 0.6 and stays, and 10 steps
    // of 0.6 / 60 give 0.1. The upper limit is 10: six steps of 10 / 60 give 1. With `mutates` a
    // speed of 30 is kept, and two steps of 30 / 60 give 1 as well.
    BulletLaunch how;
    // One less than the steps made: speed 6 moves 0.1 a step, so 9 ticks give 1. In the pausing
    // case 20 ticks are 21 steps, 6 of them spent standing, which leaves 1.5. The wave counts
    // without the launch: 3 ticks at a waveSpeed of 50 give a phase of 1.5.
    int ticks;
    // Homing turns by at most its speed: 30 steps at 60 degrees a second bring -30 to 0, while at
    // 600 it reaches 90 and stops there. Without a target it keeps its 40 degrees, and accelTurn
    // is not applied either.
    float x, y, angle;
  } cases[] = {
      {"straight", {.speed = 6, .angle = 180}, 9, 0, -1, 180},
      {"gains speed", {.speed = 0, .accelSpeed = 60}, 2, 0, (1 + 2 + 3) * kTick, 0},
      {"held below", {.speed = 1, .accelSpeed = -60, .clampSpeed = 0.6f}, 9, 0, 0.1f, 0},
      {"held above", {.speed = 30, .clampSpeed = 1}, 5, 0, 1, 0},
      {"a higher limit", {.speed = 30, .clampSpeed = 1, .mutates = true}, 1, 0, 1, 0},
      {"turns", {.speed = 0, .accelTurn = 60}, 29, 0, 0, 30},
      {"homes",
       {.speed = 0, .angle = -30, .homing = true, .homingTarget = &target, .homingAngleSpeed = 60},
       29,
       0,
       0,
       0},
      {"homes, and is there",
       {.speed = 0, .homing = true, .homingTarget = &target, .homingAngleSpeed = 600},
       29,
       0,
       0,
       90},
      {"homes on nothing", {.speed = 0, .angle = 40, .accelTurn = 60, .homing = true}, 29, 0, 0, 40},
      {"sine",
       {.speed = 0, .wave = BulletWave::Sine, .waveSpeed = 50, .waveRangeSize = 40},
       3,
       0,
       0,
       20 * std::sin(1.5f)},
      {"cosine",
       {.speed = 0, .wave = BulletWave::Cosine, .waveSpeed = 50, .waveRangeSize = 40},
       3,
       0,
       0,
       20 * std::cos(1.5f)},
      {"in depth", {.speed = 6, .angle = 90, .axis = ZedoUtil::AXIS::X_AND_Z}, 9, -1, 0, 0},
      {"pauses", {.speed = 6, .pauseAndResume = true, .pauseTime = 0.1f, .resumeTime = 0.2f}, 20, 0, 1.5f, 0},
      {"resumes as launched",
       {.speed = 6,
        .accelSpeed = 60,
        .pauseAndResume = true,
        .pauseTime = 0.001f,
        .resumeTime = 0.1f,
        .resetOnResume = true},
       9,
       0,
       7 * kTick + 0.4f,
       0},
  };
  // In the last case the first step is made at 7, the launch speed plus one step's gain. After the
  // halt four steps at the launch speed of 6 add 0.4; had it gone on gaining, they would add more.
  for (const auto& c : cases) {
    const SceneObject& bullet = *Launch(c.how).object;
    game.Run(c.ticks);
    EXPECT_NEAR(bullet.WorldPosition().x, c.x, 1e-4f) << c.what;
    EXPECT_NEAR(bullet.WorldPosition().y, c.y, 1e-4f) << c.what;
    // Compared as a difference of directions, so that 359.99 and 0 count as close.
    EXPECT_NEAR(engine::AngleBetween(c.angle, bullet.WorldAngle()), 0, 0.01f) << c.what;
  }
}

TEST_F(Flight, StandsStillWithItsClock) {
  const SceneObject& bullet = *Launch({.speed = 6}).object;
  ZedoBullet& waving =
      Launch({.speed = 0, .wave = BulletWave::Sine, .waveSpeed = 50, .waveRangeSize = 40, .mutates = true});
  waving.speedMutation = 1;
  // The game goes on ticking; only the bullets' own timer stands still. The first bullet made one
  // step of 0.1 in its launch, so it must wait at 0.1 and be at 0.2 one tick after the timer
  // resumes.
  ZedoTimer::Instance()->Pause();
  game.Run(60);
  EXPECT_NEAR(bullet.WorldPosition().y, 0.1f, 1e-5f);
  EXPECT_EQ(waving.object->WorldAngle(), 0);
  ZedoTimer::Instance()->Resume();
  game.Run(1);
  EXPECT_NEAR(bullet.WorldPosition().y, 0.2f, 1e-5f);
  EXPECT_LT(Length(waving.object->WorldPosition()), 0.02f) << "it has gained no speed meanwhile";
}

// A bullet that hit is soon fired again; the end of its first flight must not end the second.
TEST_F(Flight, EndsOnlyItself) {
  // 0.5 seconds are 30 ticks. The first flight is cut short at 20 and the second begins at once,
  // so after 20 more ticks the first one's time has run out and the second one's has not.
  ZedoBaseShot& shot = MakeShot("ZedoNwayShot", R"("wayNum": 1, "autoReleaseTime": 0.5)");
  int released = 0, disabled = 0;
  shot.onReleaseBullet.Add(&shot, [&](SceneObject*) { ++released; });
  shot.onDisableBullet.Add(&shot, [&](ZedoBullet*) { ++disabled; });
  shot.Shot();
  ZedoBullet& bullet = *shot.lastBullet;
  game.Run(20);
  bullet.object->SetActive(false);
  shot.Shot();
  // The test means something only if the pool hands out the very same bullet, hence ASSERT.
  ASSERT_EQ(shot.lastBullet, &bullet);
  game.Run(20);
  EXPECT_TRUE(bullet.Shooting());
  EXPECT_EQ(released, 0);
  game.Run(10);
  EXPECT_FALSE(bullet.object->IsActive());
  // Only the flight that ran out of time counts as released. Being disabled counts for both: once
  // switched off by hand, once by its release.
  EXPECT_EQ(released, 1);
  EXPECT_EQ(disabled, 2);
}

TEST_F(Flight, GoesWithWhatCarriesIt) {
  SceneObject& carrier = Make("{}");
  ZedoBullet& bullet = Launch({.speed = 6, .parent = &carrier});
  carrier.SetActive(false);
  EXPECT_FALSE(bullet.object->IsActive());
  carrier.SetActive(true);
  // The pool gives the same bullet again, so switching the carrier back on has not put it back to
  // use.
  EXPECT_EQ(&Launch({}), &bullet) << "it went back to its pool";
}

TEST_F(Flight, ControllersPlayTheirList) {
  SceneObject& object = Make(R"({
    "ZedoShotCtrl": {"startOnAwake": false, "loop": false, "shotList": [
      {"shotObj": "A:ZedoNwayShot", "afterDelay": 0.1},
      {"shotObj": "B:ZedoNwayShot"},
      {"shotObj": "C:ZedoNwayShot", "afterDelay": 0.2}]},
    "children": {
      "A": {"ZedoNwayShot": {"bulletTemplate": "bullet", "wayNum": 1, "centerAngle": 10}},
      "B": {"ZedoNwayShot": {"bulletTemplate": "bullet", "wayNum": 1, "centerAngle": 20}},
      "C": {"ZedoNwayShot": {"bulletTemplate": "bullet", "wayNum": 1, "centerAngle": 30}}}})");
  ZedoShotCtrl& controller = *object.Get<ZedoShotCtrl>();
  // Set once for the whole test, so ticks are counted from the first play; the later plays compare
  // only angles or numbers of shots.
  const int began = Tick();
  std::vector<std::pair<int, int>> fired;  // tick, angle
  for (ZedoBaseShot* shot : object.AllBelow<ZedoBaseShot>()) {
    // `shot` is captured by value because the loop variable changes; what is captured by reference
    // outlives the calls.
    shot->onGetBullet.Add(shot, [&, shot](ZedoBullet*) {
      fired.emplace_back(Tick() - began, static_cast<int>(*static_cast<ZedoPatternShot*>(shot)->Center()));
    });
  }
  const auto play = [&](int ticks) {
    fired.clear();
    controller.StartShotRoutine();
    game.Run(ticks);
    return fired;
  };
  using Fired = std::vector<std::pair<int, int>>;
  // A's wait of 0.1 is 6 ticks. B has none, so C fires in the same tick. C's 0.2 adds 12, so the
  // list is done at tick 18 and is still running at 17.
  EXPECT_EQ(play(17), (Fired{{0, 10}, {6, 20}, {6, 30}}));
  EXPECT_TRUE(controller.Shooting()) << "the last one's wait belongs to it";
  game.Run(1);
  EXPECT_FALSE(controller.Shooting());

  controller.atRandom = controller.loop = true;
  const Fired random = play(60);
  ASSERT_GE(random.size(), 6u);
  // Shots 0 to 2 are the first pass and 3 to 5 the second; each is sorted because its order is
  // random.
  for (const size_t pass : {0, 3}) {
    std::vector<int> angles;
    for (size_t i = pass; i < pass + 3; ++i) angles.push_back(random[i].second);
    std::sort(angles.begin(), angles.end());
    EXPECT_EQ(angles, (std::vector<int>{10, 20, 30})) << "each once before any comes again";
  }
  // A looping controller doesn't end by itself, so it is stopped before each change of the
  // settings.
  controller.StopShotRoutine();
  controller.shotDelayMult = 0;
  EXPECT_LE(play(10).size(), 20u) << "waits of no length still let the tick end";
  controller.StopShotRoutine();
  // `shotDelayMult` is still 0 here, so now no wait is left at all, and the controller fires
  // nothing.
  controller.globalAfterDelay = 0;
  EXPECT_TRUE(play(10).empty()) << "without a wait it would never end";
}

}  // namespace
