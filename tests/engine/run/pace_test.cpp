/*
 * Runs Pace against a made-up clock to check how many ticks and pictures fit into ten seconds on
 * machines of different speed.
 */
#include "engine/run/pace.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Pace, KeepsTheTicksAndDropsPictures) {
  const struct {
    const char* machine;
    double tick, picture, stall;  // seconds; the stall comes once
    int ticksAPicture;
    int ticks, pictures;  // in ten seconds
  } cases[] = {
      {"fast", 0.001, 0.004, 0, 1, 600, 600},
      {"saving power", 0.001, 0.004, 0, 2, 600, 300},
      {"slow pictures", 0.001, 0.047, 0, 1, 600, 200},
      {"very slow pictures", 0.001, 0.25, 0, 1, 600, 38},
      {"slow ticks still get pictures", 0.03, 0, 0, 1, 333, 67},
      {"a stall is not played back", 0.001, 0.004, 3, 1, 426, 420},
  };
  for (const auto& c : cases) {
    Pace pace(0);
    int ticks = 0, pictures = 0;
    // Time moves by what each step costs. For slow pictures, 3 ticks of 0.001 s and one picture of
    // 0.047 s take 0.05 s, which gives 200 pictures in 10 s while the ticks keep to 60 a second.
    for (double now = 0; now < 10; ++ticks) {
      const Pace::Step step = pace.Next(now, c.picture, c.ticksAPicture);
      now += step.sleep + c.tick + (step.paints ? c.picture : 0) + (ticks == 100 ? c.stall : 0);
      pictures += step.paints;
    }
    EXPECT_NEAR(ticks, c.ticks, 16) << c.machine;
    EXPECT_NEAR(pictures, c.pictures, c.pictures * 0.05) << c.machine;
  }
}

}  // namespace
}  // namespace engine
