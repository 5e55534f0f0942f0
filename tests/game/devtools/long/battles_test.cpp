#include <malloc.h>

#include "game/battle/player/player.h"
#include "tests/game/devtools/piloted.h"

using namespace game;

namespace {

// Of the heap in use. The resident size also grows in single steps that are no leak.
double Megabytes() {
  const auto heap = mallinfo2();
  return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}

// With a ship that nothing hurts, so that every minute, boss and box is met. tools/balance.py flies more
// seeds.
TEST(LongBattle, EveryLevelIsFlownToItsEnd) {
  for (int level : {1, 2, 3}) {
    SCOPED_TRACE(engine::Format("level {0}", level));
    PilotedGame play(level, level);
    play.StartBattle();
    const engine::Token safe = Player::Instance()->untouchable.Ask();
    play.Until([&] { return play.Run().State != GameplayState::Playing; }, 30 * 60);
    std::printf("level %d: %s\n", level, play.Digest().c_str());
    ASSERT_EQ(play.Run().State, GameplayState::Win);
    play.GoHome();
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
    ASSERT_TRUE(play.Until([&] { return !play.game.clock.Paused(); }, 20)) << "an offer is not answered";
    play.LoseNow();
    play.GoHome();
    if (battle == 0) before = components(), memory = Megabytes();
  }
  EXPECT_LT(components(), before + 5) << "whatever stays each time would be there nine times";
  EXPECT_LT(Megabytes() - memory, 4);
}

}  // namespace
