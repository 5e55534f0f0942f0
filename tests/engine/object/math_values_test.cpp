/*
 * Checks how curves, easings, gradients and ranges are written in JSON. Texts go through Parsed,
 * which reads one, writes the value back and reads that again, so a good text is checked in both
 * directions.
 */
#include "engine/object/math_values.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

template <class T>
T Parsed(const char* json) {
  const T read = ReadAs<T>(Json::Parse(json));
  EXPECT_EQ(ReadAs<T>(ToJson(read)), read) << json << " became " << ToJson(read).Write();
  return read;
}

TEST(MathValues, AreShortInData) {
  EXPECT_EQ(Parsed<Curve>("3")(9), 3);
  EXPECT_FLOAT_EQ(Parsed<Curve>("[[0, 1], [2, 5]]")(1), 3);
  // A key's easing shapes the stretch that starts at it: halfway to the second key InQuad gives
  // 0.25, so 1 + 4 * 0.25 = 2.
  EXPECT_FLOAT_EQ(Parsed<Curve>(R"([[0, 1, "InQuad"], [2, 5, "Step"], [3, 0, null, 2]])")(1), 2);
  EXPECT_FLOAT_EQ(Parsed<Curve>(R"("OutQuad")")(0.5f), 0.75f);
  EXPECT_FLOAT_EQ(Parsed<Easing>("7")(0.25f), 0.125f);
  EXPECT_FLOAT_EQ(Parsed<Easing>(R"("Linear")")(0.25f), 0.25f);
  EXPECT_FLOAT_EQ(Parsed<Easing>("[[0, 1], [1, 0]]")(0.25f), 0.75f);
  EXPECT_EQ(Parsed<Gradient>(R"([[0, "#FFFFFF"], [1, "#FF0000"]])").At(1), Color::Hex(0xFF0000));
  EXPECT_EQ(Parsed<FloatRange>("[1, 2.5]"), (FloatRange{1, 2.5f}));
  EXPECT_EQ(Parsed<IntRange>("4"), IntRange(4));
  EXPECT_THROW(Parsed<Curve>(R"([[0, 1, "OutBak"]])"), JsonError);
  EXPECT_THROW(Parsed<Curve>("[[0]]"), JsonError);
}

}  // namespace
