/*
 * Evaluates a keyed curve: the constructor sorts the keys, and At finds the two around a time and
 * blends them. At relies on that order for its binary search.
 */
#include "engine/math/curve.h"

namespace engine {

Curve::Curve(std::vector<Key> given) : keys(std::move(given)) {
  // Stable, so of two keys at one time the later given stays last and wins from that time on.
  std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.time < b.time; });
}

Curve Curve::Eased(Ease ease, float from, float to) {
  return {{0, from, Key::kStraight, Key::kStraight, ease == Ease::Unset ? Ease::OutQuad : ease}, {1, to}};
}

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  const auto next =
      std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  if (next == keys.begin()) return keys.front().value;
  if (next == keys.end()) return keys.back().value;
  const Key &a = *(next - 1), &b = *next;
  // Tested first, since an infinite slope would spoil the sums below.
  if (a.out == Key::kStep || b.in == Key::kStep) return a.value;
  // Here a.time <= time < b.time, so the span is above zero even with keys at equal times.
  const float span = b.time - a.time, t = (time - a.time) / span;
  if (a.ease != Ease::Unset) return Lerp(a.value, b.value, engine::Eased(a.ease, t));
  if (a.out == Key::kStraight && b.in == Key::kStraight) return Lerp(a.value, b.value, t);
  // Hermite: the slopes count over the whole span.
  const float straight = b.value - a.value;
  const float out = a.out == Key::kStraight ? straight : a.out * span;
  const float in = b.in == Key::kStraight ? straight : b.in * span;
  const float u = 1 - t;
  return a.value * (1 + 2 * t) * u * u + out * t * u * u + b.value * (3 - 2 * t) * t * t - in * u * t * t;
}

}  // namespace engine
