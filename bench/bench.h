// Benchmarks: what must stay fast, measured against a reference in the same run.
//
//   BENCH(Cloning, 5) {  // too slow above 5 times the reference
//     return Ratio([&] { Keep(Clone(*ship)); }, [&] { Keep(BuildByHand()); });
//   }
//
// They stand in bench/<room>/ and link that room as its tests do. Each prints "NAME RATIO LIMIT ok", or
// "over" at the end, or "NAME failed: WHY" if it throws; it may print further lines. The log is on stderr.
#pragma once

#include <chrono>
#include <vector>

namespace bench {

struct Benchmark {
  const char* name;
  double limit;
  double (*run)();
};
std::vector<Benchmark>& All();

// The compiler must make this value, though nobody reads it.
template <class T>
inline void Keep(const T& value) {
  asm volatile("" : : "r"(&value) : "memory");
}

// Seconds that one call takes, over as many calls as fill the time.
template <class Call>
double TimeOf(Call&& call, double fill = 0.01) {
  using Clock = std::chrono::steady_clock;
  for (long calls = 1;; calls *= 2) {
    const auto start = Clock::now();
    for (long i = 0; i < calls; ++i) call();
    const double seconds = std::chrono::duration<double>(Clock::now() - start).count();
    if (seconds >= fill) return seconds / calls;
  }
}

// The best of several rounds each. The two take turns, so that a busy machine slows both.
struct Times {
  double measured = 1e9, reference = 1e9;
  double Ratio() const { return measured / reference; }
};
template <class Measured, class Reference>
Times Compare(Measured&& measured, Reference&& reference, int rounds = 15) {
  Times best;
  for (int i = 0; i < rounds; ++i) {
    best.measured = std::min(best.measured, TimeOf(measured));
    best.reference = std::min(best.reference, TimeOf(reference));
  }
  return best;
}
template <class Measured, class Reference>
double Ratio(Measured&& measured, Reference&& reference, int rounds = 15) {
  return Compare(measured, reference, rounds).Ratio();
}

}  // namespace bench

#define BENCH(Name, limit)                                                                      \
  static double Bench##Name();                                                                  \
  static const bool added##Name = (bench::All().push_back({#Name, limit, &Bench##Name}), true); \
  static double Bench##Name()
