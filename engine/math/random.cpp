/*
 * Produces random numbers from one 64-bit state that each draw advances. Everything else is built
 * on Bits, so the order of calls decides the results.
 */
#include "engine/math/random.h"

namespace engine {

void Random::Seed(uint64_t seed) {
  state = 0;
  Bits();
  state += seed;
  Bits();
}

uint32_t Random::Bits() {  // a permuted congruential generator
  const uint64_t old = state;
  state = old * 6364136223846793005u + 1442695040888963407u;
  const uint32_t mixed = static_cast<uint32_t>(((old >> 18) ^ old) >> 27);
  const uint32_t turn = static_cast<uint32_t>(old >> 59);
  // A rotation to the right; the mask keeps the left shift below 32 when turn is 0.
  return (mixed >> turn) | (mixed << ((32 - turn) & 31));
}

int Random::Below(int count) {
  // Scales instead of taking a remainder: for count 6, 0x80000000 gives 3.
  return count <= 0 ? 0
                    : static_cast<int>(static_cast<uint64_t>(Bits()) * static_cast<uint32_t>(count) >> 32);
}

Vec2 Random::InCircle(float radius) {
  // Area grows with the square of the radius; without the root, points would crowd the middle.
  const float distance = std::sqrt(Unit());
  return OnCircle(radius * distance);
}

Vec3 Random::InSphere(float radius) {
  while (true) {
    const Vec3 p{Range(-1.f, 1.f), Range(-1.f, 1.f), Range(-1.f, 1.f)};
    if (LengthSquared(p) <= 1) return p * radius;
  }
}

}  // namespace engine
