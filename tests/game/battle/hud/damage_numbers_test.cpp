/*
 * Checks the numbers that pop up over whatever is damaged: how they are written, how long they
 * stay, when they take a new color and how many may show at once. The fixture clones the manager
 * from its template, and the tests spawn numbers through it, run frames and count what is left.
 */
#include <gtest/gtest.h>

#include "engine/object/template.h"
#include "game/battle/hud/text_damage_manager.h"

using namespace game;

namespace {

struct Numbers : testing::Test {
  engine::Game game;
  // Has to stay below game, because the clone needs a running game.
  TextDamageManager& numbers = *Clone(*engine::TemplateRef("battle/damage_numbers")).Get<TextDamageManager>();
};

// Digits are cut off and not rounded: 12345 becomes 12K and 9999999 becomes 9999K. Thousands start
// at 10000 and millions at 10000000; the last case is the largest int.
TEST_F(Numbers, AreShortened) {
  const std::pair<int, const char*> cases[] = {{0, "0"},          {-3, "-3"},           {9999, "9999"},
                                               {10000, "10K"},    {12345, "12K"},       {9999999, "9999K"},
                                               {10000000, "10M"}, {2147483647, "2147M"}};
  for (const auto& [value, text] : cases) EXPECT_EQ(TextDamageManager::GetStringFromInt(value), text);
  BaseTextDamage& healed = numbers.GetTextInstance({});
  healed.SetHealingText(12345);
  EXPECT_EQ(healed.text, "12345") << "except for what heals";
}

TEST_F(Numbers, StayForTheirTimeAndStandInAPause) {
  DamageNumbers()->SpawnTextDamage(5, {});
  game.Run(35);
  EXPECT_EQ(numbers.Count(), 1);
  {
    // The pause lasts as long as this token, so it ends with the block. Sixty frames at scale 0
    // use up none of the number's time, and only 4 more after the 35 finish it.
    const engine::Token pause = engine::Time().scale.Ask(0);
    game.Run(60);
    EXPECT_EQ(numbers.Count(), 1);
  }
  game.Run(4);
  EXPECT_EQ(numbers.Count(), 0);
}

TEST_F(Numbers, KeepTheirColorForTheSameValue) {
  const engine::Color ship = numbers.ranges.back().TextColor, other{0, 1, 0, 1};
  // So many that the instance handed out after they expire has already shown a 7. Setting the same
  // value again keeps the old color, and only a different value brings the new one.
  for (int i = 0; i < 350; ++i) numbers.SpawnTextDamageShip(7, {});
  game.Run(40);
  BaseTextDamage& reused = numbers.GetTextInstance({});
  reused.SetText(7, other);
  EXPECT_EQ(reused.color, ship);
  reused.SetText(8, other);
  EXPECT_EQ(reused.color, other);
  EXPECT_EQ(reused.text, "8");
}

TEST_F(Numbers, GrowFewerWhenThereAreVeryMany) {
  for (int i = 0; i < 2000; ++i) numbers.SpawnTextDamage(i, {});
  // Of 2000 numbers spawned within one frame 751 remain, so the manager thins them out without
  // stopping them altogether, as the ordinary one below still gets through.
  EXPECT_EQ(numbers.Count(), 751);
  numbers.SpawnTextDamageShip(5, {});
  EXPECT_EQ(numbers.Count(), 752) << "the ship's own always show";
  numbers.SpawnTextDamage(5, {});
  EXPECT_EQ(numbers.Count(), 753);
  numbers.IsShowTextDamage = false;
  // Clears the screen, so that the single number left is the ship's, which ignores the switch.
  game.Run(60);
  numbers.SpawnTextDamage(5, {});
  numbers.SpawnTextDamageShip(5, {});
  EXPECT_EQ(numbers.Count(), 1);
}

}  // namespace
