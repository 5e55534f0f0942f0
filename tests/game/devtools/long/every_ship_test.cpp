// No ship is stuck: not at a boss, and not in a stage. The pilot is healed, so only the enemies can hold a
// fight up.
#include "game/state/liveops/heroic/heroic_manager.h"
#include "tests/game/devtools/piloted_stage.h"

namespace game {
namespace {

// What the campaign's rewards have paid for by then; earned_ship.h earns it.
int ShipLevelAt(int stage) { return std::max(1, stage * 3 / 5); }

// The parameter is the stage whose boss is fought, and one test flies all ships against it, since
// a ship's time is judged by that of the others.
struct EveryShip : testing::TestWithParam<int> {};

TEST_P(EveryShip, BeatsTheBossInFourTimesTheUsualTimeAtMost) {
  std::vector<int> seconds;
  for (int ship = 1; ship <= kShipCount; ++ship) {
    PilotedStage fight({.mode = GamePlayMode::BossMode,
                        .level = GetParam(),
                        .ship = ship,
                        .shipLevel = ShipLevelAt(GetParam()),
                        .pilot = PilotKind::immortal});
    // A ship that does not win is reported and its time still counted, so the loop goes on to the
    // other ships.
    EXPECT_TRUE(fight.Fly(400).won) << "ship " << ship << ": " << fight.flight.Line();
    seconds.push_back(fight.flight.Seconds());
  }
  const int slowest = std::ranges::max(seconds);
  std::ranges::sort(seconds);
  // The usual time is the middle one after sorting, which one very slow ship cannot raise. With
  // 20, 22, 25 and 90 seconds it is seconds[2] = 25, so the limit is 100 and 90 still passes.
  EXPECT_LT(slowest, 4 * seconds[seconds.size() / 2]) << testing::PrintToString(seconds);
}

// The end is exclusive, so these are the stages 5, 10 and so on up to 80.
INSTANTIATE_TEST_SUITE_P(Stage, EveryShip, testing::Range(5, 81, 5), testing::PrintToStringParamName());

struct EveryStage : testing::TestWithParam<std::tuple<GamePlayMode, int>> {};

TEST_P(EveryStage, EndsForItsShip) {
  const auto& [mode, level] = GetParam();
  PilotedGame play(level);
  StageChoice choice{.mode = mode, .level = level, .ship = level < 20 ? 2 : 3, .pilot = PilotKind::immortal};
  if (mode == GamePlayMode::Campaign) {
    choice.difficulty = TrialModePlay::CRAZY;
    choice.shipLevel = ShipLevelAt(level);
  } else if (mode == GamePlayMode::Heroic) {
    // Heroic stages prescribe their ship, so this replaces the choice by level made above.
    choice.ship = liveops::HeroicMap::Get().ShipOf(level)->Number().value;
  }
  const StageFlight& flight = StageFlight::Begin(choice);
  // The flight is held by reference, so the condition sees it change while the game runs.
  play.Until([&] { return flight.IsOver(); }, 900);
  EXPECT_TRUE(flight.won) << flight.Line();
}

constexpr auto kName = [](const auto& info) {
  return engine::NameOf(std::get<0>(info.param)) + std::to_string(std::get<1>(info.param));
};
const auto kStages = [](GamePlayMode mode, int count) {
  return testing::Combine(testing::Values(mode), testing::Range(1, count + 1));
};
INSTANTIATE_TEST_SUITE_P(Crazy, EveryStage, kStages(GamePlayMode::Campaign, 80), kName);
INSTANTIATE_TEST_SUITE_P(Heroic, EveryStage, kStages(GamePlayMode::Heroic, 45), kName);
INSTANTIATE_TEST_SUITE_P(Challenge, EveryStage, kStages(GamePlayMode::DailyChallenge, 6), kName);

}  // namespace
}  // namespace game
