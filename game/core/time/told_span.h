// A span that a server has told or a save has kept. Whatever it says can be added to a date.
#pragma once

#include <algorithm>

#include "engine/value/date_time.h"

namespace game {

inline engine::TimeSpan ToldSpan(double seconds) {
  constexpr double kTenThousandYears = 3.2e11;
  return engine::TimeSpan::Seconds(std::clamp(seconds, -kTenThousandYears, kTenThousandYears));
}

}  // namespace game
