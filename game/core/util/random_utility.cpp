/*
 * Shapes draws from the shared generator of Rules() into indices, points and numbers;
 * WeightedIndexAt() alone takes its draw as an argument, so its result can be repeated.
 */
#include "game/core/util/random_utility.h"

#include <numeric>

namespace game {

int RandomUtility::WeightedIndexAt(std::span<const float> weights, float draw) {
  const float target = std::accumulate(weights.begin(), weights.end(), 0.f) * draw;
  float sum = 0;
  int last = -1;  // where rounding or a draw of exactly 1 leaves the walk without an answer
  for (size_t i = 0; i < weights.size(); ++i) {
    if (weights[i] == 0) continue;
    sum += weights[i];
    last = static_cast<int>(i);
    // With weights 1, 0, 3 and a draw of 0.5 the target is 2; the sums are 1, then 4, so index 2
    // is returned.
    if (target < sum) return last;
  }
  return last;
}

int RandomUtility::GetWeightedRandomIndex(std::span<const float> weights) {
  return WeightedIndexAt(weights, Rules().Range(0.f, 1.f));
}

std::vector<int> RandomUtility::GetShuffledIndexArray(int length) {
  std::vector<int> indices(std::max(length, 0));
  std::iota(indices.begin(), indices.end(), 0);
  // Each place swaps with itself or a later one, so placed indices are not moved again.
  for (int i = 0; i + 1 < length; ++i) std::swap(indices[i], indices[Rules().Range(i, length)]);
  return indices;
}

engine::Vec3 RandomUtility::InsideBox(engine::Vec3 from, engine::Vec3 to) {
  Random& random = Rules();
  const float x = random.Range(from.x, to.x), y = random.Range(from.y, to.y);
  return {x, y, random.Range(from.z, to.z)};
}

float RandomUtility::OnEitherSide(float absMin, float absMax) {
  const float sign = Rules().Range(0.f, 1.f) > 0.5f ? 1.f : -1.f;
  return sign * Rules().Range(std::abs(absMin), std::abs(absMax));
}

DESCRIBE(RandomRangeWithStep, min, max, step);

float RandomRangeWithStep::GetRandomValue() const {
  if (!(step > 0)) return Rules().Range(min, max);
  // Steps count from 0, not from min: 0.75 to 2 with step 0.5 gives low 2 and high 4, so 1 is the
  // smallest result.
  const int low = static_cast<int>(std::ceil(min / step)), high = static_cast<int>(std::floor(max / step));
  return high < low ? min : step * Rules().Within(low, high);
}

bool MathExtension::IsRandomRight(float ratio, float maxVal) {
  // A draw of exactly 0 would pass the <= test, so a ratio of 0 is ruled out first.
  return ratio != 0 && Rules().Range(0.f, maxVal) <= ratio;
}

}  // namespace game
