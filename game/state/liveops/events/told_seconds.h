// How long an event still runs. It is told once by the server, and reads as the seconds that are left now.
#pragma once

#include <algorithm>

#include "engine/time/clock.h"

namespace game::liveops {

class ToldSeconds {
 public:
  static constexpr int64_t kEndless = -1;

  ToldSeconds(int64_t seconds = kEndless) : seconds(seconds) {}
  operator int64_t() const {
    if (seconds == kEndless) return kEndless;
    const engine::TimeSpan since = engine::Time().SinceBoot() - toldAt;
    return std::max<int64_t>(seconds - since.ticks / engine::TimeSpan::kSecond, 0);
  }

 private:
  int64_t seconds;
  engine::TimeSpan toldAt = engine::Time().SinceBoot();
};

}  // namespace game::liveops
