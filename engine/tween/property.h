// A value that tweens can move: how it is read and written on its owner.
//
//   inline const Property<Sprite, Color> kSpriteColor{
//       "color", [](Sprite& s) { return s.color; }, [](Sprite& s, Color c) { s.color = c; }};
//   Tween(sprite).To(kSpriteColor, {1, 0, 0}, 0.3f);
//
// Properties of one name on one owner are one value: a new tween of it ends the old one. Where a property is
// only a part of a value, as alpha is of a color, it says which.
#pragma once

#include <functional>

#include "engine/math/vec.h"
#include "engine/value/name.h"

namespace engine {

namespace axes {
enum : unsigned { kX = 1, kY = 2, kZ = 4, kW = 8, kAlpha = 8, kAll = 15 };
}

template <class Owner, class T>
struct Property {
  Name name;
  std::function<T(Owner&)> get;
  std::function<void(Owner&, T)> set;
  unsigned parts = axes::kAll;
};

// Whatever is tweened is up to four numbers.
constexpr Vec4 ToNumbers(float v) { return {v, 0, 0, 0}; }
constexpr Vec4 ToNumbers(int v) { return {static_cast<float>(v), 0, 0, 0}; }
constexpr Vec4 ToNumbers(Vec2 v) { return {v.x, v.y, 0, 0}; }
constexpr Vec4 ToNumbers(Vec3 v) { return {v.x, v.y, v.z, 0}; }
constexpr Vec4 ToNumbers(Vec4 v) { return v; }
constexpr Vec4 ToNumbers(Color v) { return {v.r, v.g, v.b, v.a}; }

template <class T>
T FromNumbers(Vec4 v) {
  if constexpr (std::is_same_v<T, int>) {
    return static_cast<int>(std::lround(v.x));
  } else if constexpr (std::is_arithmetic_v<T>) {
    return static_cast<T>(v.x);
  } else if constexpr (std::is_same_v<T, Vec2>) {
    return {v.x, v.y};
  } else if constexpr (std::is_same_v<T, Vec3>) {
    return {v.x, v.y, v.z};
  } else {
    return {v.x, v.y, v.z, v.w};
  }
}

}  // namespace engine
