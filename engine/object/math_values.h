// Curves, eases, gradients, ranges and paths as fields of described classes.
#pragma once

#include "engine/math/curve.h"
#include "engine/math/gradient.h"
#include "engine/math/range.h"
#include "engine/object/value_type.h"

namespace engine {

// 3, or [[0, 1], [0.5, 2], [1, 0]]: time and value of each key. A key may go on with its slopes before and
// behind it, [0.5, 2, 0, 0], or with how it leads to the next one: [0, 1, "OutBack"], [0, 1, "Step"]. An
// ease's name alone is that ease from 0 to 1.
template <>
struct Value<Curve> : PlainValue<Curve> {
  static void Read(Curve& to, const Json& from, Reading&);
  static Json Write(const Curve& from);
};
// "OutBack", its number, or a curve.
template <>
struct Value<Easing> : PlainValue<Easing> {
  static void Read(Easing& to, const Json& from, Reading& reading);
  static Json Write(const Easing& from);
};
// "#FFC93C", or [[0, "#FFFFFF"], [1, "#FFC93C00"]].
template <>
struct Value<Gradient> : PlainValue<Gradient> {
  static void Read(Gradient& to, const Json& from, Reading& reading);
  static Json Write(const Gradient& from);
};
// 2, or [1, 3].
template <>
struct Value<FloatRange> : PlainValue<FloatRange> {
  static void Read(FloatRange& to, const Json& from, Reading&);
  static Json Write(FloatRange from) { return Json::List{from.from, from.to}; }
};
template <>
struct Value<IntRange> : PlainValue<IntRange> {
  static void Read(IntRange& to, const Json& from, Reading&);
  static Json Write(IntRange from) { return Json::List{from.from, from.to}; }
};

}  // namespace engine
