/*
 * Sets up the crowded battle, runs eight rounds of 30 ticks and returns the best average tick as a
 * share of a quarter of the tick's time. Meanwhile Split listens at the borders between phases and
 * adds up where the time goes, for the printed table.
 */
#include "bench/bench.h"
#include "bench/game/battle/enemies/crowd.h"

using namespace game;

// A whole tick of a crowded battle, without drawing. The measure is a quarter of a tick's time.
namespace {

// Where a tick's time goes: between two phases.
struct Split : engine::Component {
  using Clock = std::chrono::steady_clock;
  struct Part {
    const char* name;
    engine::Phase until;
    double seconds = 0;
  };
  // In the order in which a tick reaches these phases, since a part gets the time since the phase
  // before it. The first has no name and is not printed: it takes in what lies between two ticks,
  // and at the very first call a value without meaning, as last is not yet set.
  std::vector<Part> parts{{"", engine::Phase::HandOver},
                          {"steps and contacts", engine::Phase::Collisions},
                          {"updates: flight, attacks", engine::Phase::Routines},
                          {"routines", engine::Phase::Tweens},
                          {"tweens, particles", engine::Phase::Animation},
                          {"late updates: looks", engine::Phase::Jobs},
                          {"the rest", engine::Phase::AfterPicture}};
  Clock::time_point last;
  int ticks = 0;

  void Listen() {
    for (Part& part : parts) {
      // The listener keeps a reference to its part, so the list must not grow or shrink after
      // Listen().
      engine::App().On(part.until, {this, [this, &part] {
                                      const Clock::time_point now = Clock::now();
                                      part.seconds += std::chrono::duration<double>(now - last).count();
                                      last = now;
                                    }});
    }
  }
  void Print() const {
    for (const Part& part : parts) {
      if (*part.name) std::printf("  %-25s %4.0f us\n", part.name, part.seconds / ticks * 1e6);
    }
  }
};
}  // namespace

BENCH(CrowdedBattle, 1) {
  engine::Game game;
  MakeCrowdedBattle(game, 100);
  const int bullets = BulletsInFlight();

  Split& split = engine::MakeObject("split").Add<Split>();
  split.Listen();
  double best = 1e9;
  for (int round = 0; round < 8; ++round) {
    // The parts start anew each round, so the table shows the last round, while best may come from
    // another; the two need not add up.
    for (Split::Part& part : split.parts) part.seconds = 0;
    const auto start = Split::Clock::now();
    for (split.ticks = 0; split.ticks < 30; ++split.ticks) game.Tick();
    best = std::min(best, std::chrono::duration<double>(Split::Clock::now() - start).count() / split.ticks);
  }
  const int enemies = static_cast<int>(engine::Objects().FindAll<EnemyEntity>().size());
  std::printf("  a tick: %.2f ms of %.2f; %d enemies, %d bullets\n", best * 1e3, engine::Clock::kTick * 1e3,
              enemies, bullets);
  split.Print();
  // NAN if an enemy was lost or the bullets were too few at the start, as a thinner battle would
  // look faster than it is.
  return enemies == kCrowd && bullets >= kCrowdBullets ? best / (engine::Clock::kTick / 4) : NAN;
}
