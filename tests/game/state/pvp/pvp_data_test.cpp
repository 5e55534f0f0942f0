/*
 * Checks how an arena level's thirty turns are drawn from tables, written as JSON and read back
 * with checks, and how a power is matched to its range.
 */
#include "game/state/pvp/match/pvp_data.h"

#include <gtest/gtest.h>

#include "engine/object/game.h"

namespace {

using namespace game::pvp;

struct WaveDraw : testing::Test {
  WaveDraw() {
    data.TurnRangeDict[0][0] = {{7, 3}};
    // Tier 1 gets an empty list and the other tiers two entries, so the draw meets both.
    for (int tier = 1; tier <= 5; ++tier) data.TurnSpecialDict[0][tier].resize(tier == 1 ? 0 : 2);
  }
  engine::Game game{{.manualClock = engine::Clock::Manual{}}};
  PvPData data;
};

TEST_F(WaveDraw, ATurnWithoutCandidatesRepeatsTheOneBefore) {
  const std::string text = data.GenerateLevelData(0).value();
  EXPECT_TRUE(text.starts_with(R"({"Turns":[{"L":7,"W":3},)") && text.ends_with(R"(],"ConfigIndex":0})"));
  const std::vector<TurnSelectedData> turns = data.ReadLevel(text).value().Turns;
  EXPECT_EQ(turns[4], (TurnSelectedData{7, 3}));
  // Turns 6 to 10 have no candidates and repeat turn 5, tier 1's special turn.
  EXPECT_EQ(turns[10], (TurnSelectedData{1, 0}));
  for (int tier = 1; tier <= 5; ++tier) EXPECT_EQ(turns[6 * tier - 1].L, tier);

  EXPECT_FALSE(data.GenerateLevelData(1));
  // An empty list is accepted, as tier 1 shows, but a missing tier makes the whole draw fail.
  data.TurnSpecialDict[0].Remove(4);
  EXPECT_FALSE(data.GenerateLevelData(0));
}

TEST_F(WaveDraw, ALevelThatCouldNotHaveBeenDrawnIsRefused) {
  const PvPLevelRuntime sound = data.ReadLevel(data.GenerateLevelData(0).value()).value();
  using Spoil = void (*)(PvPLevelRuntime&);
  // Turn 29 belongs to tier 5, whose two entries allow W 0 and 1 and whose L must be 5.
  for (const Spoil spoil : std::initializer_list<Spoil>{
           [](auto& level) { level.Turns.pop_back(); }, [](auto& level) { level.Turns[0].W = -1; },
           [](auto& level) { level.Turns[29].W = 2; }, [](auto& level) { level.Turns[29].L = 1; },
           [](auto& level) { level.ConfigIndex = 1; }}) {
    PvPLevelRuntime level = sound;
    spoil(level);
    EXPECT_FALSE(data.ReadLevel(level.ToString())) << level.ToString();
  }
  for (const std::string& text : {std::string(), std::string("{\"Turns\":7}"), std::string(4000, '[')})
    EXPECT_FALSE(data.ReadLevel(text));
}

TEST_F(WaveDraw, APowerBeyondAllRangesTakesTheLast) {
  EXPECT_EQ(data.GetRangeIndex(0), -1);
  data.WaveConfigs = {{.CPfrom = 0, .CPto = 100}, {.CPfrom = 100, .CPto = 200}};
  // The upper bound is exclusive, so 100 falls into the second range.
  for (const auto& [power, range] : {std::pair(0, 0), {100, 1}, {250, 1}})
    EXPECT_EQ(data.GetRangeIndex(power), range);
}

}  // namespace
