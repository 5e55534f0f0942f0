// The arena's point arithmetic, on which game and server must agree.
#pragma once

#include <algorithm>
#include <array>

namespace protocol {

inline constexpr std::array kArenaRankPoints{0,    50,   150,  350,  600,  1000,  1500,  2100,  2900,  3700,
                                             4600, 5600, 6800, 8200, 9800, 11600, 13600, 16000, 18600, 21600};
inline constexpr std::array kArenaDailyMilestones{20, 50, 100, 170, 250, 350, 500, 700, 900, 1200};

// By band of combat power. Every match counts as one of the highest band.
inline constexpr std::array kArenaCpBased{0, 7000, 15000, 25000, 35000, 45000},
    kArenaWinBasePoint{16, 20, 24, 28, 32, 36}, kArenaLoseBasePoint{12, 15, 18, 21, 24, 27};
inline constexpr int kArenaBand = 5;

inline int ArenaRankOf(int points) {
  return std::max(
      static_cast<int>(std::ranges::upper_bound(kArenaRankPoints, points) - kArenaRankPoints.begin()) - 1, 0);
}

// Wins in a row are positive, losses negative.
inline int ArenaStreakAfter(int streak, bool won) {
  constexpr int kLongest = 8;
  return std::clamp(won ? std::max(streak, 0) + 1 : std::min(streak, 0) - 1, -kLongest, kLongest);
}

// What a match adds; `streak` counts it already.
inline int ArenaPointsOf(bool won, int streak) {
  return (won ? kArenaWinBasePoint[kArenaBand] : -kArenaLoseBasePoint[kArenaBand]) + streak;
}

}  // namespace protocol
