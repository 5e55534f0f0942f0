// The shape of a tween: the value's offset from its start, for a progress from 0 to 1.
#pragma once

#include <memory>

#include "engine/math/path.h"
#include "engine/math/vec.h"

namespace engine {

struct Motion {
  virtual ~Motion() = default;
  virtual void Begin(Vec4 from, float seconds) = 0;
  virtual Vec4 At(float t) const = 0;
  // True for shakes and punches: a temporary offset on top of whatever else moves the value.
  virtual bool Swings() const { return false; }
};

// To a value, or by a distance.
struct Straight : Motion {
  enum How { kTo, kBy, kShortestTurn };
  Straight(Vec4 end, How how) : end(end), how(how) {}
  void Begin(Vec4 from, float) override;
  Vec4 At(float t) const override { return way * t; }

  Vec4 end, way;
  How how;
};

// Jumps in `count` arcs, each `power` high.
struct Jump : Straight {
  Jump(Vec4 end, float power, int count) : Straight(end, kTo), power(power), count(std::max(1, count)) {}
  Vec4 At(float t) const override;

  float power;
  int count;
};

struct AlongPath : Motion {
  explicit AlongPath(Path path) : path(std::move(path)) {}
  void Begin(Vec4 from, float) override { start = from; }
  Vec4 At(float t) const override;

  Path path;
  Vec4 start;
};

struct ShakeStyle {
  float vibrato = 10;     // swings a second
  float randomness = 90;  // degrees by which a swing may miss the opposite side
  bool fadeOut = true;
};

struct Shaking : Motion {
  Shaking(Vec4 strength, ShakeStyle style) : strength(strength), style(style) {}
  void Begin(Vec4 from, float seconds) override;
  Vec4 At(float t) const override;
  bool Swings() const override { return true; }

  Vec4 strength;
  ShakeStyle style;
  std::vector<Vec4> places;
};

// A punch: one kick that oscillates back to rest. With an elasticity of 0 it never overshoots.
struct Punching : Motion {
  Punching(Vec4 strength, float vibrato, float elasticity)
      : strength(strength), vibrato(vibrato), elasticity(elasticity) {}
  void Begin(Vec4, float seconds) override { swings = std::max(2.f, std::round(vibrato * seconds)); }
  Vec4 At(float t) const override;
  bool Swings() const override { return true; }

  Vec4 strength;
  float vibrato, elasticity, swings = 2;
};

}  // namespace engine
