/*
 * Runs tweens inside a whole Game and checks values at chosen ticks, at 60 ticks to the second. A
 * test begins tweens on the fixture's object or on its Teller, steps the game and reads position,
 * scale or angle. The Teller's string records end actions, lap calls and routine results in the
 * order they come, and tweens.Count() tells whether ended tweens are gone. With linear easing the
 * expected values follow from the share of ticks passed.
 */
#include "engine/tween/tween.h"

#include <gtest/gtest.h>

#include "engine/object/game.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

struct Teller : Component {
  std::string told;
  float fill = 0, seen = 0;
  void A() { told += 'a'; }
  void B() { told += 'b'; }
  void ShowGold(int gold) { told = std::to_string(gold); }
  // Reads the scale in the middle of a frame, while swings laid on top are still in it; after
  // game.Tick() the object shows its plain value.
  void LateUpdate() override { seen = object->Scale().x; }
  Routine Wait(RunningTween tween) { told += co_await tween ? "done " : "cut "; }
  Routine Slide() {
    const bool done = co_await Tween(this).MoveTo({1, 0}, 0.05f);
    told += done ? "slid " : "cut ";
    co_await Tween(this).MoveTo({2, 0}, 0.05f).Ease(Ease::Linear);
    told += std::to_string(Time().tick);
  }
};

struct Tweened : testing::Test {
  Game game;
  Tweens& tweens = game.Add<Tweens>();
  SceneObject& object = MakeObject("moved");
  Teller& teller = object.Add<Teller>();
  float X() const { return object.Position().x; }
};

TEST_F(Tweened, AMoveGoesItsWayAndTellsItsEnd) {
  object.SetPosition({0, 0, 5});
  Tween(object).MoveTo({10, 20}, 1).Ease(Ease::Linear).OnEnd(&teller, &Teller::A);
  game.Run(30);
  EXPECT_NEAR(X(), 5, 1e-4f);
  object.SetActive(false);
  game.Run(30);
  EXPECT_EQ(object.Position(), (Vec3{10, 20, 5})) << "also while inactive, and z stays";
  EXPECT_EQ(teller.told, "a");
  EXPECT_EQ(tweens.Count(), 0);
}

TEST_F(Tweened, WithoutDurationItIsThereAtOnceAndStillEnds) {
  Tween(object).MoveTo({3, 0}, 0).OnEnd(&teller, &Teller::A);
  EXPECT_EQ(X(), 3);
  EXPECT_EQ(teller.told, "");
  game.Tick();
  EXPECT_EQ(teller.told, "a");
}

TEST_F(Tweened, ANewOneTakesTheValueWhenItBeginsToMoveIt) {
  RunningTween old = Tween(object).MoveTo({10, 10}, 1).OnEnd(&teller, &Teller::A);
  RunningTween turn = Tween(object).TurnBy(90, 1);
  RunningTween late = Tween(object).MoveXTo(-10, 1).Delay(0.5f);
  // The delay is 30 ticks, so after 29 late has not begun and leaves old alone; two ticks later it
  // has taken x and old is ended.
  game.Run(29);
  EXPECT_TRUE(old.Running());
  const float x = X();
  game.Run(2);
  EXPECT_FALSE(old.Running());
  EXPECT_TRUE(turn.Running());
  EXPECT_NEAR(X(), x, 1) << "goes on from where the value stood";
  Tween(object).MoveYTo(1, 0.1f);
  EXPECT_TRUE(late.Running()) << "another axis";
  game.Run(100);
  EXPECT_EQ(X(), -10);
  EXPECT_EQ(teller.told, "") << "an ended tween runs no end action";
}

TEST_F(Tweened, APooledLifeEndsItsTweens) {
  auto source = Templates::Get().Build("bullet", Json::Parse("{}"));
  SceneObject& bullet = Spawn(*source);
  RunningTween tween = Tween(bullet).MoveTo({10, 0}, 1).OnEnd(&teller, &Teller::A);
  teller.Keep(teller.Wait(tween));
  game.Run(5);
  bullet.SetActive(false);
  SceneObject& again = Spawn(*source, {.position = Vec3{7, 7}});
  // The rest means something only if the pool gave back the same object: a tween left from its
  // first life would then drag the second one away from (7, 7).
  ASSERT_EQ(&again, &bullet);
  game.Run(100);
  EXPECT_EQ(bullet.Position(), (Vec3{7, 7}));
  EXPECT_EQ(teller.told, "cut ");
  Tween(again).MoveTo({0, 0}, 1);
  Destroy(again);
  game.Run(3);
  EXPECT_EQ(tweens.Count(), 0);
}

TEST_F(Tweened, TurnsTheShortestWayOrAsFarAsAsked) {
  object.SetAngle(350);
  Tween(object).TurnTo(10, 1).Ease(Ease::Linear);
  // From 350 to 10 the short way is 20 degrees up through 360, so half the time ends at 0.
  game.Run(30);
  EXPECT_NEAR(AngleBetween(0, object.Angle()), 0, 0.01f);
  Tween(object).TurnBy(720, 1).Ease(Ease::Linear);
  game.Run(15);
  EXPECT_NEAR(AngleBetween(180, object.Angle()), 0, 0.01f);
}

TEST_F(Tweened, ShakesAndPunchesLieOnTopAndLeaveNothing) {
  Tween(object).PunchScale(0.5f, 0.4f);
  Tween(object).MoveTo({10, 0}, 0.5f).Ease(Ease::Linear);
  Tween(object).ShakePosition(1, 0.3f);
  float most = 0;
  for (int i = 1; i <= 30; ++i) {
    game.Tick();
    most = std::max(most, teller.seen);
    ASSERT_NEAR(X(), i / 3.f, 1e-3f) << "the game sees the value without its swings";
    ASSERT_EQ(object.Scale(), (Vec3{1, 1, 1}));
  }
  EXPECT_GT(most, 1.2f) << "the picture sees them";
}

TEST_F(Tweened, AddedMovesCarryOnWhatOthersDo) {
  Tween(object).MoveBy({5, 0}, 0.5f).Added();
  for (int i = 0; i < 30; ++i) {
    // The loop adds 30 times 0.1 and the tween its 5, which makes 8; a tween that wrote fixed
    // places would wipe out these steps.
    object.SetPosition(object.Position() + Vec3{0.1f, 0});
    game.Tick();
  }
  EXPECT_NEAR(X(), 8, 1e-4f);
}

TEST_F(Tweened, LoopsRestartSwingBackOrGoOn) {
  const struct {
    Looping looping;
    int laps;
    // Values after 45 ticks, which is one and a half laps of 30, and after the last lap. Onward
    // starts each lap where the one before ended, so it stands at 10 + 5, then at 3 * 10.
    float at45, end;
  } cases[] = {{Looping::Restart, 2, 5, 10},
               {Looping::BackAndForth, 2, 5, 0},
               {Looping::BackAndForth, 3, 5, 10},
               {Looping::Onward, 3, 15, 30}};
  for (const auto& c : cases) {
    object.SetPosition({});
    teller.told.clear();
    Tween(object).MoveXTo(10, 0.5f).Ease(Ease::Linear).Loop(c.laps, c.looping).OnLap(&teller, &Teller::A);
    game.Run(45);
    EXPECT_NEAR(X(), c.at45, 1e-3f);
    game.Run(60);
    EXPECT_NEAR(X(), c.end, 1e-3f);
    EXPECT_EQ(teller.told, std::string(c.laps, 'a'));
  }
}

TEST_F(Tweened, ASequenceRunsItsStepsAndMayBeRestarted) {
  // Its timetable in ticks: x until 6, y beside it until 12, the call at 12, a wait until 18, x
  // again until 24.
  RunningTween sequence = Sequence()
                              .Append(Tween(object).MoveXTo(1, 0.1f))
                              .Join(Tween(object).MoveYTo(5, 0.2f))
                              .Call(&teller, &Teller::A)
                              .Wait(0.1f)
                              .Append(Tween(object).MoveXTo(3, 0.1f))
                              .OnEnd(&teller, &Teller::B)
                              .Kept(teller)
                              .Paused();
  game.Run(10);
  EXPECT_EQ(X(), 0);
  sequence.Resume();
  game.Run(6);
  EXPECT_EQ(X(), 1);
  game.Run(12);
  EXPECT_EQ(teller.told, "a");
  game.Run(6);
  EXPECT_EQ(object.Position(), (Vec3{3, 5}));
  EXPECT_EQ(teller.told, "ab");
  EXPECT_FALSE(sequence.Running());
  object.SetPosition({});
  sequence.Restart();
  game.Run(24);
  EXPECT_EQ(teller.told, "abab");
  EXPECT_EQ(X(), 3);
  sequence.Restart();
  game.Run(12);
  Tween(object).MoveYTo(0, 0.1f);
  EXPECT_TRUE(sequence.Running()) << "its step along y is over";
  // Takes x while no step of the sequence moves it; at tick 18 the last step begins and ends this
  // tween in turn.
  Tween(object).MoveXTo(0, 5);
  game.Run(12);
  EXPECT_EQ(X(), 3) << "its next step took the value again";
  EXPECT_EQ(tweens.Count(), 0);
}

TEST_F(Tweened, EndlessSequencesSwingBackAndForth) {
  Sequence()
      .Append(Tween(object).MoveXTo(1, 0.5f).Ease(Ease::Linear))
      .Append(Tween(object).MoveXTo(4, 0.5f).Ease(Ease::Linear))
      .BackAndForth();
  game.Run(60);
  EXPECT_NEAR(X(), 4, 1e-3f);
  // 45 ticks back are the whole second step, from 4 to 1, and half of the first, from 1 to 0.5.
  game.Run(45);
  EXPECT_NEAR(X(), 0.5f, 1e-3f);
  game.Run(45);
  EXPECT_NEAR(X(), 1, 1e-3f);
}

TEST_F(Tweened, GroupsAreEndedCompletedAndPaused) {
  Tween(object).MoveXTo(1, 1).Id("ShakeCam").OnEnd(&teller, &Teller::A);
  Tween(object).ScaleTo(2, 1).Id(1001).OnEnd(&teller, &Teller::B);
  // Complete sets the end value and runs the end action without a tick. End, further down, stops a
  // tween without its action, so no b is told.
  TweensOf("ShakeCam").Complete();
  EXPECT_EQ(X(), 1);
  EXPECT_EQ(teller.told, "a");
  TweensOf(1001).Pause();
  game.Run(60);
  EXPECT_EQ(object.Scale().x, 1);
  TweensOf(object).Resume();
  game.Run(5);
  TweensOf(object).End();
  EXPECT_EQ(tweens.Count(), 0);
  EXPECT_EQ(teller.told, "a");
}

TEST_F(Tweened, RoutinesWaitForThem) {
  teller.Run(teller.Slide());
  game.Run(20);
  EXPECT_EQ(teller.told, "slid 7") << "3 ticks each, and one to hear of the end";
  EXPECT_EQ(X(), 2);
}

TEST_F(Tweened, AnyValueMoves) {
  Tween(&teller).To(&Teller::fill, 1, 0.1f);
  Tween(&teller).Roll(0, 123456789, 0.1f, &Teller::ShowGold).Ease(Ease::Linear);
  game.Run(3);
  EXPECT_NEAR(std::stoi(teller.told), 123456789 / 2, 100);
  // 16777217 is 2^24 + 1, the first whole number a float cannot hold, so the end value must not
  // pass through one.
  Tween(&teller).Roll(5, 16777217, 0.1f, &Teller::ShowGold);
  game.Run(6);
  EXPECT_EQ(teller.told, "16777217") << "the second roll ended the first";
  EXPECT_EQ(teller.fill, 1);
}

TEST_F(Tweened, AnObjectFacesItsPathAndJumpsInAnArc) {
  Tween(object).MoveAlong(Path({{0, 0}, {2, 0}, {2, 2}}, PathKind::Linear), 1).Ease(Ease::Linear).Facing();
  game.Run(45);
  EXPECT_NEAR(object.Position().y, 1, 1e-3f);
  EXPECT_NEAR(AngleBetween(object.Angle(), 0), 0, 0.1f) << "upright while it flies up";
  game.Run(20);
  Tween(object).JumpTo({0, 2}, 3, 2, 1).Ease(Ease::Linear);
  // A quarter of the time is the middle of the first of two jumps, at the full height: 2 + 3 = 5.
  game.Run(15);
  EXPECT_NEAR(object.Position().y, 5, 1e-3f);
  game.Run(45);
  EXPECT_NEAR(object.Position().y, 2, 1e-3f);
}

TEST_F(Tweened, AFailingStepEndsOnlyItself) {
  LogCapture log;
  Tween(object).Roll(0.f, 1.f, 1, [](float t) {
    if (t > 0.5f) throw std::runtime_error("broken");
  });
  Tween(object).MoveXTo(1, 1);
  game.Run(70);
  // One error and no more: the tween that threw is ended, or it would throw again at later ticks.
  EXPECT_EQ(log.Count(LogLevel::Error), 1);
  EXPECT_EQ(X(), 1);
}

}  // namespace
