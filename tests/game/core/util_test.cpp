/*
 * Pins down the small helpers for random picks, lists, caches, texts, arithmetic and geometry,
 * chiefly at their boundaries. Tables of cases hold input and expected result side by side, and a
 * loop compares them. Random helpers are checked by rules that must hold for any draw, or through
 * a variant that takes the draw as an argument. Tests that touch engine state, such as objects or
 * the log, keep a Game alive while they run.
 */
#include <gtest/gtest.h>

#include "engine/ui/frame.h"
#include "game/core/outside/caches.h"
#include "game/core/outside/line_and_rect.h"
#include "game/core/outside/mg_extension_methods.h"
#include "game/core/outside/values.h"

using namespace game;
using Ints = std::vector<int>;

namespace {

// Declared out of numeric order on purpose, so that a walk in declaration order would give a
// different result from one by value.
enum class Fruit { Pear = 3, Apple = 1, Plum = 2 };
ENUM_NAMES(Fruit, Pear, Apple, Plum);

struct Util : testing::Test {
  engine::Game game;
};

TEST_F(Util, WeightedPicksStayInTheirTable) {
  // The weights add up to 4, so a draw of 0.74 lands at 2.96, still within the 3 of index 1, and
  // 0.76 lands at 3.04, in index 2. A draw of 0 skips the entry without weight, and a draw of 1
  // stays on the last entry.
  const float weights[] = {0, 3, 1}, none[] = {0, 0};
  const struct {
    float draw;
    int index;
  } cases[] = {{0, 1}, {0.74f, 1}, {0.76f, 2}, {1, 2}};
  for (const auto& c : cases) EXPECT_EQ(RandomUtility::WeightedIndexAt(weights, c.draw), c.index) << c.draw;
  // Without any weight to choose from the answer is -1, which callers must check before using it
  // as an index.
  EXPECT_EQ(RandomUtility::WeightedIndexAt(none, 0.5f), -1);
  EXPECT_EQ(RandomUtility::WeightedIndexAt({}, 1), -1);
}

TEST_F(Util, RandomValuesKeepTheirRules) {
  MGProcRandom<char> bag;
  bag.array = {'a', 'b', 'c'};
  // No element equals 0, so the first filling can't fail the check against its predecessor.
  char last = 0;
  for (int filling = 0; filling < 50; ++filling) {
    std::string drawn;
    for (int i = 0; i < 3; ++i) drawn += bag.GetRandomValue();
    // Each run of three draws uses up the bag, and a new filling must not begin with the value
    // that ended the one before. This needs at least two different values.
    EXPECT_NE(drawn[0], last);
    last = drawn[2];
    std::sort(drawn.begin(), drawn.end());
    EXPECT_EQ(drawn, "abc");
  }
  // A braced list is evaluated from left to right, so the four calls happen in reading order. They
  // walk the array in its own order and wrap, untouched by the random draws before.
  EXPECT_EQ(std::string({bag.GetNextValue(), bag.GetNextValue(), bag.GetNextValue(), bag.GetNextValue()}),
            "abca");
  for (int i = 0; i < 200; ++i) {
    const float stepped = RandomRangeWithStep{0.5f, 2, 0.5f}.GetRandomValue();
    // Multiples of 0.5 are exact in binary, so doubling and rounding must return the very same
    // number. Both ends of the range are allowed.
    EXPECT_EQ(stepped, std::round(stepped * 2) / 2);
    EXPECT_TRUE(stepped >= 0.5f && stepped <= 2);
    EXPECT_FALSE(MathExtension::IsRandomRight(0));
    EXPECT_TRUE(MathExtension::IsRandomRight(1));
  }
  // Five indexes are asked for from a range of three, so the answer is cut to the three that
  // exist, without repeats.
  Ints indices = MGUtils::GetRandomIndexes(3, 5);
  std::sort(indices.begin(), indices.end());
  EXPECT_EQ(indices, (Ints{0, 1, 2}));
}

TEST_F(Util, MasksCountAlongAscendingValues) {
  std::vector<std::pair<Fruit, bool>> seen;
  // 5 is binary 101: its lowest bit belongs to the smallest value, Apple, and its third bit to
  // Pear.
  EnumMaskUtility::ForeachEnum<Fruit>(5, [&](Fruit fruit, bool isSet) { seen.emplace_back(fruit, isSet); });
  EXPECT_EQ(seen, (std::vector<std::pair<Fruit, bool>>{
                      {Fruit::Apple, true}, {Fruit::Plum, false}, {Fruit::Pear, true}}));
}

TEST_F(Util, Lists) {
  std::string letters = "abc";
  EXPECT_EQ(ArrayExtension::GetElementClamp(letters, -4), 'a');
  EXPECT_EQ(ArrayExtension::GetElementClamp(letters, 99), 'c');
  std::vector<char> list{'a', 'b', 'c', 'd'};
  // The last element fills the gap, which avoids shifting the rest but gives up the order.
  ArrayExtension::RemoveBySwapBack(list, 1);
  EXPECT_EQ(list, (std::vector<char>{'a', 'd', 'c'}));
  Ints numbers{1, 2, 3, 4, 5};
  std::vector<std::string> names{"1", "2", "3", "4", "5"};
  MGExtensionMethods::ShuffleWithOther(numbers, names);
  // Both lists must get the same permutation, so entries that belonged together still do, whatever
  // the order.
  for (size_t i = 0; i < numbers.size(); ++i) EXPECT_EQ(std::to_string(numbers[i]), names[i]);
}

TEST_F(Util, CachesAnswerByKeyTypeAndObject) {
  const engine::LogCapture log;
  KtCacheValues::AddCache("size", 1.5f);
  KtCacheValues::AddCache("size", 2.f);
  EXPECT_EQ(KtCacheValues::GetValue<float>("size"), 2);
  // The type is part of the lookup: a float stored under this key isn't found as an int, which
  // yields 0 and a log entry.
  EXPECT_EQ(KtCacheValues::GetValue<int>("size"), 0);
  EXPECT_TRUE(log.Has("Not have this key in the dict!"));

  engine::SceneObject& object = engine::MakeObject("enemy");
  engine::Frame &first = object.Add<engine::Frame>(), &second = object.Add<engine::Frame>();
  KtComponentCaching::CacheComponent(&first);
  KtComponentCaching::CacheComponent(&second);
  // The first component stays when another of its type is cached for the same object, while
  // AddCache above lets the later value win.
  EXPECT_EQ(KtComponentCaching::GetComponent<engine::Frame>(object.Id()), &first);
  // Components are found under their exact type, not under a base class.
  EXPECT_EQ(KtComponentCaching::GetComponent<engine::Component>(object.Id()), nullptr);
  KtComponentCaching::RemoveComponent(&first);
  EXPECT_EQ(KtComponentCaching::GetComponent<engine::Frame>(object.Id()), nullptr);
  KtComponentCaching::RemoveComponent(&first);
  EXPECT_TRUE(log.Has("This component have not in dict!"));
}

TEST(UtilTexts, NumbersAndTexts) {
  const engine::Game game;
  // A null part of JoinString counts as empty but keeps its separator, hence "a-b--c".
  // GetCompactNumber picks the unit before it rounds, so 999999 stays in thousands and reads
  // "1000.0K".
  const struct {
    std::string made, wanted;
  } cases[] = {
      {JoinString(3, " day(s)"), "3 day(s)"},
      {JoinString(), ""},
      {JoinString(Separator('-'), "a", "b", nullptr, "c"), "a-b--c"},
      {JoinString(Separator('-')), ""},
      {BrinUtil::ConvertIntToD2Format(-5), "-05"},
      {BrinUtil::ConvertIntArrToString(BrinUtil::ConvertStringToIntArr("3 4 5")), "3 4 5"},
      {MGUtils::GetCompactNumber(999), "999"},
      {MGUtils::GetCompactNumber(1500), "1.5K"},
      {MGUtils::GetCompactNumber(2500000), "2.5M"},
      {MGUtils::GetCompactNumber(999999), "1000.0K"},
      {MGExtensionMethods::ToHex({1, 1, 1}), "FEFEFE"},
      {MGExtensionMethods::ToHex({0.5f, 0, 0}), "7F0000"},
      {MGUtils::Base64Decode(MGUtils::Base64Encode("häuser")), "häuser"},
  };
  for (const auto& c : cases) EXPECT_EQ(c.made, c.wanted);
  // Two spaces enclose an empty item, which is no number and is refused rather than skipped.
  EXPECT_THROW(BrinUtil::ConvertStringToIntArr("3  4"), std::invalid_argument);
  EXPECT_EQ(MGUtils::HexToRGB("FF8000"), (Color{1, 128 / 255.f, 0}));
  EXPECT_EQ(MGUtils::HexToInt('g'), -1);
  // Hours go on past 24 instead of turning into days, and stand inside markup.
  EXPECT_NE(MGExtensionMethods::ToStringHHMM(engine::TimeSpan::Minutes(26 * 60 + 5)).find(">26<"),
            std::string::npos);
}

TEST(UtilTexts, Arithmetic) {
  // Wrap leaves out its upper bound, so 5 in 0 to 5 becomes 0, and an empty range returns the
  // input. GetUpgradeGold multiplies per level above the first: 100 * 2 * 2 = 400 at level 3.
  // ClampAngle reads 350 as -10 and 200 as -160 before it applies the limits.
  const struct {
    float made, wanted;
  } cases[] = {
      {float(BrinUtil::Wrap(5, 0, 5)), 0},
      {float(BrinUtil::Wrap(-1, 0, 5)), 4},
      {float(BrinUtil::Wrap(-5, 0, 5)), 0},
      {float(BrinUtil::Wrap(12, 0, 5)), 2},
      {float(BrinUtil::Wrap(3, 2, 2)), 3},
      {MGUtils::RoundToTwoDecimalPlaces(0.125f), 0.12f},
      {MGUtils::RoundToOneDecimalPlaces(0.25f), 0.2f},
      {float(MGUtils::GetUpgradeGold(1, 125, 1.5f)), 120},
      {float(MGUtils::GetUpgradeGold(3, 100, 2)), 400},
      {MGUtils::FullAngleTo360(-90), 270},
      {MGUtils::FullAngleTo360(725), 5},
      {MGUtils::FullAngleTo360(-360), 360},
      {MGUtils::ClampAngle(350, -30, 30), -10},
      {MGUtils::ClampAngle(200, -30, 30), -30},
  };
  for (const auto& c : cases) EXPECT_FLOAT_EQ(c.made, c.wanted);
  EXPECT_TRUE(BrinUtil::InRange(5, 5, 9) && BrinUtil::InRange(9, 5, 9));
  // InRangeRight leaves out the lower end and includes the upper one.
  EXPECT_TRUE(!BrinUtil::InRangeRight(5, 5, 9) && BrinUtil::InRangeRight(9, 5, 9));
}

TEST(Geometry, LinesEnterAndLeaveRectangles) {
  constexpr float kNever = std::numeric_limits<float>::infinity();
  const Rect rect{0, 0, 10, 10};
  // Entry and exit are fractions of the way: from x = -5 to 15 the line is 20 long and meets x = 0
  // after 5, so 0.25. A start inside gives entry 0, an end inside gives exit 1, touching a corner
  // gives two equal values, and a miss gives infinity for both.
  const struct {
    Vec2 from, to;
    float entry, exit;
  } cases[] = {
      {{-5, 5}, {15, 5}, 0.25f, 0.75f},
      {{5, 5}, {5, 20}, 0, 1 / 3.f},
      {{2, 2}, {8, 8}, 0, 1},
      {{-5, 12}, {15, 12}, kNever, kNever},
      {{-5, 5}, {5, 15}, 0.5f, 0.5f},
      {{-5, 8}, {5, 20}, kNever, kNever},
      {{-1, 12}, {1, 14}, kNever, kNever},
      {{-5, 14}, {14, -5}, 5 / 19.f, 14 / 19.f},
  };
  for (const auto& c : cases) {
    const auto result = Raycast2DLineRect::RaycastLineRect(c.from, c.to, rect);
    EXPECT_FLOAT_EQ(result.t_entry, c.entry) << c.from.x << " " << c.from.y;
    EXPECT_FLOAT_EQ(result.t_exit, c.exit) << c.from.x << " " << c.from.y;
  }
}

TEST(Geometry, PointsGoBackIntoTheBox) {
  // A point outside comes back a little within the border on the axis where it left, and a point
  // inside stays put.
  const struct {
    Vec3 from;
    Vec2 to;
  } cases[] = {{{3.5f, 0, 0}, {3.2f, 0}}, {{0, -6.1f, 0}, {0, -5.8f}}, {{1, 1, 0}, {1, 1}}};
  for (const auto& c : cases) {
    const Vec2 point = VelmUtil::GetPosOnScreenWithBasePos(c.from);
    EXPECT_FLOAT_EQ(point.x, c.to.x);
    EXPECT_FLOAT_EQ(point.y, c.to.y);
  }
  EXPECT_FLOAT_EQ((MathfVector{{0, 0}, {2, 4}}.PointIntersectionByY(2)), 1);
  // Angles are measured from straight down, so right is 90 degrees.
  EXPECT_FLOAT_EQ(MathExtension::AngleDownTo({1, 0}), 90);
  EXPECT_FLOAT_EQ(MathExtension::AngleDownTo({0, -1}), 0);
}

}  // namespace
