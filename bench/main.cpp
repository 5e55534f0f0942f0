// Runs a room's benchmarks, or those whose names contain the first argument. Status 1 if one fails or is too
// slow.
#include <cstdio>
#include <cstring>

#include "bench/bench.h"

std::vector<bench::Benchmark>& bench::All() {
  static std::vector<Benchmark> all;
  return all;
}

int main(int argc, char** argv) {
  bool over = false;
  for (const bench::Benchmark& benchmark : bench::All()) {
    if (argc > 1 && !std::strstr(benchmark.name, argv[1])) continue;
    bool ok = false;
    try {
      const double ratio = benchmark.run();
      ok = ratio <= benchmark.limit;  // also false for no number
      std::printf("%s %.3g %g %s\n", benchmark.name, ratio, benchmark.limit, ok ? "ok" : "over");
    } catch (const std::exception& e) {
      std::printf("%s failed: %s\n", benchmark.name, e.what());
    }
    std::fflush(stdout);
    over |= !ok;
  }
  return over;
}
