// The main loop's pace: sixty ticks a second, however slow the pictures are. Ticks that are behind run
// without a picture until they have caught up.
#pragma once

#include <algorithm>

namespace engine {

class Pace {
 public:
  static constexpr double kTick = 1. / 60;

  struct Step {
    double sleep;  // seconds before the tick
    bool paints;
  };

  explicit Pace(double now) : due(now), behindSince(now) {}

  // Asked before each tick. `paintSeconds` is what the last picture took.
  Step Next(double now, double paintSeconds, int ticksAPicture) {
    due = std::max(due, now - kMostBehind - std::min(paintSeconds, kSlowestPicture));
    const double sleep = due - now > kEarly ? due - now - kEarly / 2 : 0;
    due += kTick;
    const bool behind = due <= now;
    if (!behind || unpainted == 0) behindSince = now;
    const bool paints = ++unpainted >= ticksAPicture && (!behind || now - behindSince > kMostBehind);
    if (paints) unpainted = 0;
    return {sleep, paints};
  }

 private:
  static constexpr double kEarly = 0.004;  // screens are not exact: this much early is in time
  // Of any other stall (a load, a suspended process) no more is caught up. Ticks that are too slow to catch
  // up get a picture this often.
  static constexpr double kMostBehind = 0.1;
  static constexpr double kSlowestPicture = 1;

  double due;  // the next tick's time
  double behindSince;
  int unpainted = 0;  // ticks since the last picture
};

}  // namespace engine
