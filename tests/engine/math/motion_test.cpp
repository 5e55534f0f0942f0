/*
 * Checks easing, keyed curves, gradients, paths and noise by calling them directly with plain
 * numbers. Spot values worked out in advance stand beside sweeps that look for jumps, uneven steps
 * and values out of range. The tests share no state, so their order does not matter.
 */
#include <gtest/gtest.h>

#include "engine/math/curve.h"
#include "engine/math/gradient.h"
#include "engine/math/noise.h"
#include "engine/math/path.h"

using namespace engine;

namespace {

TEST(Eases, KeepTheirNumbersMeetTheirEndsAndHaveNoLeaps) {
  EXPECT_EQ(static_cast<int>(Ease::InOutBack), 28);
  EXPECT_EQ(static_cast<int>(Ease::InOutFlash), 35);
  for (const Ease ease : AllValues<Ease>()) {
    EXPECT_EQ(Eased(ease, 0), 0) << NameOf(ease);
    EXPECT_EQ(Eased(ease, 1), 1) << NameOf(ease);
    for (float t = 0; t < 1; t += 0.001f) {
      // Neighbours 0.001 apart may differ by at most 0.05, which catches a break between the
      // pieces of an ease yet lets steep ones pass.
      ASSERT_NEAR(Eased(ease, t), Eased(ease, t + 0.001f), 0.05f) << NameOf(ease) << " at " << t;
    }
  }
  const struct {
    Ease ease;
    float t, value;
  } cases[] = {{Ease::Unset, 0.5f, 0.75f},         {Ease::InCubic, 0.5f, 0.125f},
               {Ease::InOutQuad, 0.25f, 0.125f},   {Ease::InBack, 0.5f, -0.0877f},
               {Ease::OutBack, 0.5f, 1.0877f},     {Ease::OutBounce, 1 / 2.75f, 1},
               {Ease::OutElastic, 0.15f, 1.3536f}, {Ease::InSine, 0.5f, 0.2929f}};
  for (const auto& c : cases) EXPECT_NEAR(Eased(c.ease, c.t), c.value, 0.001f) << NameOf(c.ease);
}

TEST(Curves, GoFromKeyToKeyAsEachSays) {
  using Key = Curve::Key;
  // A key shapes the stretch that follows it: the step holds 10 until time 2, and flat tangents
  // from 0 to 8 give 8 * (3 * 0.25^2 - 2 * 0.25^3) = 1.25 at time 3.25. Outside the keys the first
  // and last values hold.
  const Curve curve{{1, 10, 0, Key::kStep},      {2, 20}, {3, 0, 0, 0}, {4, 8, 0, 0},
                    {5, 0, 0, 0, Ease::InCubic}, {6, 8}};
  const struct {
    float time, value;
  } cases[] = {{-5, 10}, {1.9f, 10}, {2, 20}, {3, 0}, {3.5f, 4}, {3.25f, 1.25f}, {5.5f, 1}, {400, 8}};
  for (const auto& c : cases) EXPECT_NEAR(curve(c.time), c.value, 1e-4f) << c.time;
  EXPECT_NEAR(Curve({{1, 1}, {0.1f, 0.1f}})(0.55f), 0.55f, 1e-5f) << "keys come in any order";
  EXPECT_EQ(Curve(3)(17), 3);
  const Gradient fire{{0, {1, 1, 1}}, {1, {1, 0, 0, 0}}};
  EXPECT_EQ(fire.At(0.5f), (Color{1, 0.5f, 0.5f, 0.5f}));
}

TEST(Paths, AreWalkedEvenlyThroughTheirPoints) {
  const std::vector<Vec3> points{{0, 0}, {1, 0}, {1, 3}, {5, 3}};
  for (const PathKind kind : {PathKind::Linear, PathKind::CatmullRom, PathKind::Bezier}) {
    for (const bool closed : {false, true}) {
      if (closed && kind == PathKind::Bezier) continue;
      const Path path(points, kind, closed);
      EXPECT_EQ(path.At(0), points.front());
      EXPECT_LT(Distance(path.At(1), closed ? points.front() : points.back()), 1e-4f);
      const float step = path.Length() / 100;
      for (int i = 0; i < 100; ++i) {
        const float way = Distance(path.At(i / 100.f), path.At((i + 1) / 100.f));
        // A chord across a corner is shorter than the way along it. The open linear path has steps
        // of 0.08 and its first corner halves one, so that chord is 0.04 * sqrt(2) = 0.057, some
        // 29% short.
        ASSERT_NEAR(way, step, step * 0.35f) << static_cast<int>(kind) << " at " << i;
      }
    }
  }
  EXPECT_NEAR(Path(points, PathKind::Linear).Length(), 8, 1e-5f);
  // 0.3 of the length 8 is 2.4, which lies on the second stretch, from 1 to 4.
  EXPECT_EQ(Path(points, PathKind::Linear).Direction(0.3f), (Vec3{0, 1}));
  EXPECT_EQ(Path({{2, 2}}).At(0.5f), (Vec3{2, 2}));
  EXPECT_EQ(Path({{2, 2}, {2, 2}}).At(0.5f), (Vec3{2, 2}));
}

TEST(TheNoise, IsSmoothFillsItsRangeAndRepeatsWhereAsked) {
  float least = 1, most = -1;
  for (float x = -20; x < 20; x += 0.37f) {
    for (float y = -20; y < 20; y += 0.41f) {
      const float here = Noise(x, y);
      least = std::min(least, here), most = std::max(most, here);
      ASSERT_NEAR(here, Noise(x + 0.01f, y), 0.06f);
      ASSERT_NEAR(NoiseRepeating({x, y}, 4, 3), NoiseRepeating({x + 4, y - 3}, 4, 3), 1e-4f);
    }
  }
  EXPECT_LT(least, -0.7f);
  EXPECT_GT(most, 0.7f);
  EXPECT_GE(least, -1.001f);
  EXPECT_LE(most, 1.001f);
}

}  // namespace
