// A seeded random number generator that gives the same sequence on every machine.
#pragma once

#include <cstdint>
#include <utility>

#include "engine/math/vec.h"

namespace engine {

class Random {
 public:
  explicit Random(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed);

  uint32_t Bits();
  float Unit() { return (Bits() >> 8) * (1.f / 16777216); }  // in [0, 1)
  float Range(float from, float to) {
    return from + (to - from) * ((Bits() >> 8) * (1.f / 16777215));
  }                      // inclusive
  int Below(int count);  // 0 to count - 1; 0 if there is nothing to choose
  // Excludes `past`.
  int Range(int from, int past) { return past <= from ? from : from + Below(past - from); }
  int Within(int from, int to) { return Range(from, to + 1); }  // includes `to`
  bool Chance(float share) { return Unit() < share; }
  Vec2 InCircle(float radius = 1);
  Vec2 OnCircle(float radius = 1) { return Direction(Unit() * 360) * radius; }
  Vec3 InSphere(float radius = 1);

  template <class List>
  auto& Pick(List& list) {  // of a list that is not empty
    return list[Below(static_cast<int>(list.size()))];
  }
  template <class List>
  void Shuffle(List& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) std::swap(list[i], list[Below(i + 1)]);
  }

 private:
  uint64_t state = 0;
};

}  // namespace engine
