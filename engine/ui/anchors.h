// Where a frame hangs in its parent: a point or a span, as shares of the parent's width and height.
#pragma once

#include "engine/object/value_type.h"

namespace engine {

struct Anchors {
  Vec2 min{0.5f, 0.5f}, max{0.5f, 0.5f};

  static constexpr Anchors At(Vec2 point) { return {point, point}; }
  static constexpr Anchors All() { return {{0, 0}, {1, 1}}; }
  friend constexpr bool operator==(const Anchors&, const Anchors&) = default;
};

// "center", "topLeft", "bottom" and the like; "all", "stretchTop", "stretchMiddle", "stretchBottom",
// "stretchLeft", "stretchCenter", "stretchRight"; [x, y]; or [minX, minY, maxX, maxY].
template <>
struct Value<Anchors> : PlainValue<Anchors> {
  static void Read(Anchors& to, const Json& from, Reading&);
  static Json Write(const Anchors& from) {
    return Json::List{from.min.x, from.min.y, from.max.x, from.max.y};
  }
};

}  // namespace engine
