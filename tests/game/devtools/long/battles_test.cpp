#include <fstream>

#include "tests/game/devtools/piloted.h"

using namespace game;

namespace {

double Megabytes() {
  long all = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> all >> resident;
  return static_cast<double>(resident) * 4096 / 1e6;
}

TEST(LongBattle, EveryLevelEndsWhateverTheSeed) {
  for (int level : {1, 2, 3}) {
    for (uint64_t seed : {1, 2, 3}) {
      SCOPED_TRACE(engine::Format("level {0}, seed {1}", level, static_cast<int>(seed)));
      PilotedGame play(level, seed);
      play.StartBattle();
      EXPECT_TRUE(play.Until([&] { return play.Run().State != GameplayState::Playing; }, 30 * 60));
      std::printf("level %d, seed %d: %s\n", level, static_cast<int>(seed), play.Digest().c_str());
      play.GoHome();
    }
  }
}

TEST(LongBattle, TenOfThemLeaveNothingBehind) {
  PilotedGame play;
  const auto components = [] { return engine::Objects().FindAll<engine::Component>(true).size(); };
  size_t before = 0;
  double memory = 0;
  for (int battle = 0; battle < 10; ++battle) {
    play.StartBattle();
    play.Seconds(90);
    play.LoseNow();
    play.GoHome();
    if (battle == 0) before = components(), memory = Megabytes();
  }
  EXPECT_LT(components(), before + 5) << "whatever stays each time would be there nine times";
  EXPECT_LT(Megabytes() - memory, 4);
}

}  // namespace
