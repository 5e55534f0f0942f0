// How a value moves: its distance from where it began, over a share of the way from 0 to 1.
#pragma once

#include <memory>

#include "engine/math/path.h"
#include "engine/math/vec.h"

namespace engine {

struct Motion {
  virtual ~Motion() = default;
  virtual void Begin(Vec4 from, float seconds) = 0;
  virtual Vec4 At(float t) const = 0;
  // New ends for a tween that is restarted.
  virtual void SetEnd(Vec4) {}
  // Swings around the value, whoever else moves it, and leaves it as it was.
  virtual bool Swings() const { return false; }
};

// To a value, or by a distance.
struct Straight : Motion {
  enum How { kTo, kBy, kShortestTurn };
  Straight(Vec4 end, How how) : end(end), how(how) {}
  void Begin(Vec4 from, float) override;
  Vec4 At(float t) const override { return way * t; }
  void SetEnd(Vec4 to) override { end = to; }

  Vec4 end, way;
  How how;
};

// In bows, `power` high.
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

// Thrown out once, it swings back. With an elasticity of 0 it never passes its rest.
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
