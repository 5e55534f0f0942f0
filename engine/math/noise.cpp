// Gradient noise: each corner of the grid has a random direction; what it says about a point is faded into
// what the other three say.
#include "engine/math/noise.h"

#include <cstdint>

namespace engine {
namespace {

uint32_t Mixed(int x, int y) {
  uint32_t h =
      static_cast<uint32_t>(x) * 0x9E3779B1u ^ (static_cast<uint32_t>(y) * 0x85EBCA77u + 0x27D4EB2Fu);
  h = (h ^ (h >> 15)) * 0x2C1B3C6Du;
  h = (h ^ (h >> 12)) * 0x297A2D39u;
  return h ^ (h >> 15);
}

float Corner(int x, int y, float dx, float dy) {
  constexpr float d = 0.70710678f;
  constexpr Vec2 kDirections[] = {{1, 0}, {d, d}, {0, 1}, {-d, d}, {-1, 0}, {-d, -d}, {0, -1}, {d, -d}};
  return Dot(kDirections[Mixed(x, y) & 7], {dx, dy});
}
float Fade(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

template <class Wrap>
float At(float x, float y, Wrap wrapX, Wrap wrapY) {
  const float left = std::floor(x), low = std::floor(y);
  const float dx = x - left, dy = y - low;
  const int x0 = static_cast<int>(left), y0 = static_cast<int>(low);
  const int ax = wrapX(x0), bx = wrapX(x0 + 1), ay = wrapY(y0), by = wrapY(y0 + 1);
  const float u = Fade(dx), v = Fade(dy);
  const float lower = Lerp(Corner(ax, ay, dx, dy), Corner(bx, ay, dx - 1, dy), u);
  const float upper = Lerp(Corner(ax, by, dx, dy - 1), Corner(bx, by, dx - 1, dy - 1), u);
  return Lerp(lower, upper, v) * 1.41421356f;  // so that it fills -1 to 1
}

}  // namespace

float Noise(float x, float y) {
  const auto same = [](int i) { return i; };
  return At(x, y, same, same);
}

float NoiseRepeating(Vec2 at, int periodX, int periodY) {
  struct Wrap {
    int period;
    int operator()(int i) const { return (i % period + period) % period; }
  };
  return At(at.x, at.y, Wrap{std::max(1, periodX)}, Wrap{std::max(1, periodY)});
}

}  // namespace engine
