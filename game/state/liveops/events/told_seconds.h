// How long an event still runs, as the server told it. It reads as the number that was told.
#pragma once

#include <algorithm>

#include "engine/time/clock.h"

namespace game::liveops {

class ToldSeconds {
 public:
  static constexpr int64_t kEndless = -1;

  ToldSeconds(int64_t seconds = kEndless) : seconds(seconds) {}
  operator int64_t() const { return seconds; }

  int64_t LeftNow() const {
    if (seconds == kEndless) return kEndless;
    const engine::TimeSpan since = engine::Time().SinceBoot() - toldAt;
    return std::max<int64_t>(seconds - since.ticks / engine::TimeSpan::kSecond, 0);
  }

 private:
  int64_t seconds;
  engine::TimeSpan toldAt = engine::Time().SinceBoot();
};

}  // namespace game::liveops
