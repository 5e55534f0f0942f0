/*
 * Sorts color keys by time and blends linearly between the two around a time, holding the end
 * colors outside.
 */
#include "engine/math/gradient.h"

namespace engine {

Gradient::Gradient(std::vector<Key> given) : keys(std::move(given)) {
  std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

Color Gradient::At(float time) const {
  if (keys.empty()) return {};
  if (time <= keys.front().time) return keys.front().color;
  for (size_t i = 1; i < keys.size(); ++i) {
    const Key &a = keys[i - 1], &b = keys[i];
    // Earlier keys are not after `time`, so the divisor is above zero.
    if (time < b.time) return Lerp(a.color, b.color, (time - a.time) / (b.time - a.time));
  }
  return keys.back().color;
}

}  // namespace engine
