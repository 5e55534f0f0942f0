/*
 * Works out angles, positions inside the screen's box and curved paths. The results depend on the
 * arguments alone, except for BezierPath2, which draws its bend from Rules().
 */
#include "game/core/util/geometry.h"

#include "game/core/util/random_utility.h"

namespace game {

float MathExtension::AngleDownTo(Vec2 direction) {
  // Measured from straight down, -90: a direction to the right has angle 0 and gives 90.
  return engine::AngleBetween(-90, engine::AngleOf(direction));
}

Vec2 VelmUtil::GetPosOnScreenWithBasePos(Vec3 position) {
  constexpr float kStep = 0.3f;
  const auto back = [](float value, float edge) {
    // Infinity and NaN can't be stepped back, so they go to the middle.
    if (!std::isfinite(value)) return 0.f;
    // As many whole steps as bring it strictly inside.
    const float beyond = std::abs(value) - edge;
    if (beyond < 0) return value;
    // For x = 4, 0.7 beyond 3.3, this is 2 + 1 steps and gives 3.1. On the edge itself one step is
    // taken, to 3.0.
    const float steps = std::floor(beyond / kStep) + 1;
    return value > 0 ? value - steps * kStep : value + steps * kStep;
  };
  return {back(position.x, kBoxX), back(position.y, kBoxY)};
}

std::vector<Vec2> VelmUtil::BezierPath2(Vec2 from, Vec2 target, float tAmount, float maxTime) {
  const Vec2 control = from + target / Rules().Range(2.f, 3.f);
  std::vector<Vec2> path{from};
  // A step of 0 or less would never reach maxTime, so the path is then just the two ends.
  for (float t = 0; tAmount > 0 && t < maxTime;) {
    t += tAmount;
    const float rest = maxTime - t;
    path.push_back(from * (rest * rest) + control * (2 * t * rest) + target * (t * t));
  }
  path.push_back(target);
  return path;
}

}  // namespace game
