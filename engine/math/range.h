// Ranges to pick random values from.
#pragma once

#include "engine/math/random.h"

namespace engine {

// A span of floats, both ends included. A single number converts to a range of just that value.
struct FloatRange {
  float from = 0, to = 0;

  constexpr FloatRange() = default;
  constexpr FloatRange(float value) : from(value), to(value) {}
  constexpr FloatRange(float from, float to) : from(from), to(to) {}
  // A range of one value draws nothing, so it leaves the generator's sequence where it was.
  float Pick(Random& random) const { return from == to ? from : random.Range(from, to); }
  constexpr float At(float t) const { return Lerp(from, to, t); }
  constexpr float Clamp(float value) const { return value < from ? from : value > to ? to : value; }
  constexpr bool Contains(float value) const { return value >= from && value <= to; }
  friend constexpr bool operator==(FloatRange, FloatRange) = default;
};

struct IntRange {  // both ends inclusive
  int from = 0, to = 0;

  constexpr IntRange() = default;
  constexpr IntRange(int value) : from(value), to(value) {}
  constexpr IntRange(int from, int to) : from(from), to(to) {}
  // Unlike FloatRange, equal ends still use up a draw. From 2 to 4 it adds 0, 1 or 2 to 2; if `to`
  // lies below `from`, the result is `from` without a draw.
  int Pick(Random& random) const { return random.Within(from, to); }
  constexpr int Clamp(int value) const { return value < from ? from : value > to ? to : value; }
  constexpr bool Contains(int value) const { return value >= from && value <= to; }
  friend constexpr bool operator==(IntRange, IntRange) = default;
};

}  // namespace engine
