/*
 * Drives coroutines by a hand-stepped clock and checks in what order they go on, end and get cut
 * off. A Tale's routines write lines to the fixture's story; a test starts them, lets ticks pass
 * and compares what Story() hands back. Start runs a routine up to its first wait, so lines
 * written before that are there without a tick. A Count() of 0 shows that ended and stopped
 * routines have left the scheduler.
 */
#include "engine/time/routine.h"

#include <gtest/gtest.h>

#include "engine/time/clock.h"
#include "engine/value/log.h"

using namespace engine;

namespace {

struct Routed : testing::Test {
  Clock clock{Clock::Manual()};
  Routines routines;
  std::vector<std::string> story;

  // Time moves on before the waits are looked at, and FrameEnd comes last. So a routine that
  // reaches EndOfFrame during this call also gets past it in this call.
  void Tick(int times = 1) {
    for (int i = 0; i < times; ++i) {
      clock.Advance();
      routines.Step();
      routines.Tick();
      routines.FrameEnd();
    }
  }
  RunningRoutine Start(Routine routine, Referable* owner = nullptr, Lasts lasts = Lasts::Program) {
    return routines.Start(std::move(routine), owner, lasts);
  }
  // Hands over the lines and leaves none behind, so each check sees what happened since the one
  // before.
  std::vector<std::string> Story() { return std::exchange(story, {}); }
  using Lines = std::vector<std::string>;
};

struct Tale : Referable {
  explicit Tale(Routed& test) : test(test) {}
  Routed& test;
  RunningRoutine self;
  bool open = false;
  void Say(std::string what) { test.story.push_back(std::move(what)); }

  Routine Waits() {
    Say("begins");
    co_await NextTick();
    Say("tick");
    co_await Seconds(0.05f);
    Say("seconds");
    co_await Until([this] { return open; });
    Say("open");
    co_await EndOfFrame();
    Say("frame end");
  }
  Routine Child(std::string name, int ticks) {
    for (int i = 0; i < ticks; ++i) co_await NextTick();
    Say(name);
  }
  Routine Parent() {
    const bool atOnce = co_await Child("at once", 0);
    const bool later = co_await Child("later", 2);
    Say(atOnce && later ? "both" : "one missed");
  }
  Routine StopsItself() {
    co_await NextTick();
    test.routines.StopAll(*this);
    Say("still runs to its next wait");
    co_await NextTick();
    Say("never");
  }
  Routine Fails() {
    co_await NextTick();
    throw std::runtime_error("broken");
  }
  Routine WaitsFor(RunningRoutine other) {
    const bool ended = co_await other;
    Say(ended ? "ended" : "stopped");
  }
  Routine WaitsFor(Outcome outcome) {
    const bool ok = co_await outcome;
    Say(ok ? "ok" : "failed");
  }
};

TEST_F(Routed, WaitsEndInTheirTurn) {
  Tale tale(*this);
  Start(tale.Waits());
  EXPECT_EQ(Story(), Lines{"begins"});
  Tick();
  EXPECT_EQ(Story(), Lines{"tick"});
  Tick(2);
  EXPECT_EQ(Story(), Lines{});
  Tick();
  EXPECT_EQ(Story(), Lines{"seconds"}) << "0.05 s are 3 ticks";
  Tick(5);
  tale.open = true;
  Tick();
  EXPECT_EQ(Story(), (Lines{"open", "frame end"}));
  EXPECT_EQ(routines.Count(), 0);
}

TEST_F(Routed, GameSecondsStandInAPauseAndRealOnesDoNot) {
  Tale tale(*this);
  struct Two {
    static Routine Game(Tale* tale) {
      co_await Seconds(0.1f);
      tale->Say("game");
    }
    static Routine Real(Tale* tale) {
      co_await RealSeconds(0.1f);
      tale->Say("real");
    }
  };
  Start(Two::Game(&tale));
  Start(Two::Real(&tale));
  {
    // While the token is held, game time has scale 0. Real 0.1 s are 6 ticks, well within these
    // 20; the game wait still needs its whole 6 ticks once the token is gone.
    const Token pause = clock.scale.Ask(0);
    Tick(20);
    EXPECT_EQ(Story(), Lines{"real"});
  }
  Tick(6);
  EXPECT_EQ(Story(), Lines{"game"});
}

TEST_F(Routed, AChildGoesOnInTheSameTickAndEndsWithItsParent) {
  Tale tale(*this);
  Start(tale.Parent(), &tale);
  EXPECT_EQ(Story(), Lines{"at once"});
  Tick(2);
  EXPECT_EQ(Story(), (Lines{"later", "both"}));
  RunningRoutine parent = Start(tale.Parent(), &tale);
  parent.Stop();
  EXPECT_EQ(routines.Count(), 0) << "the child is gone too";
}

TEST_F(Routed, EveryWaitEnds) {
  Tale tale(*this), other(*this);
  RunningRoutine long1 = Start(other.Child("long", 100), &other);
  Start(tale.WaitsFor(long1));
  Start(tale.WaitsFor(Start(tale.Child("short", 2))));
  std::optional<Pledge> dropped(std::in_place), kept(std::in_place);
  Start(tale.WaitsFor(dropped->Get()));
  Start(tale.WaitsFor(kept->Get()));
  Tick(2);
  EXPECT_EQ(Story(), (Lines{"short", "ended"}));
  // The waiters hear of all three at the next tick: a stopped routine gives false, a Pledge
  // destroyed without End gives false, and End(true) gives true.
  routines.StopAll(other);
  dropped.reset();
  kept->End(true);
  Tick();
  EXPECT_EQ(Story(), (Lines{"stopped", "failed", "ok"}));
}

TEST_F(Routed, ARoutineMayStopItselfAndAFailureEndsOnlyItsOwn) {
  Tale tale(*this);
  Start(tale.StopsItself(), &tale);
  LogCapture log;
  Start(tale.Fails());
  Start(tale.Child("unharmed", 3));
  Tick(4);
  EXPECT_EQ(Story(), (Lines{"still runs to its next wait", "unharmed"}));
  EXPECT_TRUE(log.Has("broken"));
  EXPECT_EQ(routines.Count(), 0);
}

// A free function, since a member of Tale would lose its this with the reset. Both references
// point into the test, which outlives the routine.
Routine EndsItsOwner(std::unique_ptr<Tale>& owner, std::vector<std::string>& story) {
  co_await NextTick();
  owner.reset();
  story.push_back("still runs to its next wait");
  co_await NextTick();
  story.push_back("never");
}

TEST_F(Routed, EndWithTheirOwner) {
  Tale other(*this);
  auto owner = std::make_unique<Tale>(*this);
  Start(other.WaitsFor(Start(owner->Child("never", 9), owner.get())));
  Start(EndsItsOwner(owner, story), owner.get());
  Tick(3);
  EXPECT_EQ(Story(), (Lines{"still runs to its next wait", "stopped"}));
  EXPECT_EQ(routines.Count(), 0);
}

Routine WaitsForOwnEnd(RunningRoutine& self, bool& ends, int& after) {
  // Lives in the coroutine's frame. The condition touches it after self.Stop(), so stopping must
  // not free the frame while the condition still runs.
  const auto looks = std::make_unique<int>(0);
  co_await Until([&] {
    if (ends) self.Stop();
    return ++*looks < 0;
  });
  ++after;
}

TEST_F(Routed, AConditionMayStopItsOwnRoutine) {
  RunningRoutine self;
  bool ends = false;
  int after = 0;
  self = routines.Start(WaitsForOwnEnd(self, ends, after), nullptr, Lasts::Program);
  // Set after Start has returned, because before that self does not yet hold the routine to stop.
  ends = true;
  Tick(3);
  EXPECT_EQ(after, 0);
  EXPECT_EQ(routines.Count(), 0);
}

}  // namespace
