// An animation curve: a value keyed over time, level or distance.
//
//   Curve speed = 3;                              the same everywhere
//   Curve fade{{0, 0}, {0.2f, 1}, {1, 0}};        straight from key to key
//   Curve hill = Curve::Smooth({0, 0}, {1, 5});   level at both ends
#pragma once

#include <initializer_list>
#include <limits>
#include <vector>

#include "engine/math/ease.h"
#include "engine/math/vec.h"

namespace engine {

class Curve {
 public:
  // A keyframe. It interpolates to the next key by its slopes (tangents), or by an ease if one is set.
  struct Key {
    static constexpr float kStraight = std::numeric_limits<float>::max();   // linear to the neighboring key
    static constexpr float kStep = std::numeric_limits<float>::infinity();  // `out`: stays until the next key

    float time = 0, value = 0;
    float in = kStraight, out = kStraight;
    Ease ease = Ease::Unset;
    friend bool operator==(const Key&, const Key&) = default;
  };

  Curve() = default;
  Curve(float value) : keys{{0, value}} {}
  Curve(std::initializer_list<Key> keys) : Curve(std::vector<Key>(keys)) {}
  explicit Curve(std::vector<Key> keys);  // in any order
  static Curve Smooth(Vec2 from, Vec2 to) { return {{from.x, from.y, 0, 0}, {to.x, to.y, 0, 0}}; }
  static Curve Eased(Ease ease, float from = 0, float to = 1);  // over 0 to 1

  // Clamped before the first key and after the last. A curve without keys is 0.
  float At(float time) const;
  float operator()(float time) const { return At(time); }

  const std::vector<Key>& Keys() const { return keys; }
  bool Empty() const { return keys.empty(); }
  bool IsConstant() const { return keys.size() < 2; }
  float Start() const { return keys.empty() ? 0 : keys.front().time; }
  float End() const { return keys.empty() ? 0 : keys.back().time; }
  friend bool operator==(const Curve&, const Curve&) = default;

 private:
  std::vector<Key> keys;
};

// An easing function: a named ease, or a curve sampled from 0 to 1.
struct Easing {
  Ease ease = Ease::Unset;
  Curve curve;  // if it has keys

  Easing() = default;
  Easing(Ease ease) : ease(ease) {}
  Easing(Curve curve) : curve(std::move(curve)) {}
  float operator()(float t) const { return curve.Empty() ? Eased(ease, t) : curve.At(Clamp01(t)); }
  friend bool operator==(const Easing&, const Easing&) = default;
};

}  // namespace engine
