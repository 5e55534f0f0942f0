/*
 * Converts curves, eases, gradients and ranges between JSON and their objects. The readers choose
 * by JSON type: a bare number or text is the short form, while a list holds keys or the two ends
 * of a range. A list of the wrong length throws a JsonError at that element. The curve and
 * gradient writers return to the short form when there is a single key.
 */
#include "engine/object/math_values.h"

namespace engine {
namespace {

constexpr const char* kStep = "Step";

Curve::Key ReadKey(const Json& from) {
  const Json::List& parts = from.Items();
  if (parts.size() < 2 || parts.size() > 4) {
    throw JsonError(from, "a key of a curve is [time, value], [time, value, ease] or [time, value, in, out]");
  }
  Curve::Key key{parts[0].Float(), parts[1].Float()};
  // A null slope means straight: [0.5, 2, null, 0] comes in straight and leaves with slope 0.
  const auto slope = [&](size_t i) { return parts[i].IsNull() ? Curve::Key::kStraight : parts[i].Float(); };
  if (parts.size() == 4) {
    key.in = slope(2), key.out = slope(3);
  } else if (parts.size() == 3 && parts[2].IsText() && parts[2].Text() == kStep) {
    // A step is kept as a special outgoing slope, not as an Ease, so the name has to be caught
    // before ReadEnum sees it.
    key.out = Curve::Key::kStep;
  } else if (parts.size() == 3) {
    key.ease = static_cast<Ease>(ReadEnum(NamesOf<Ease>(), parts[2]));
  }
  return key;
}

Json WriteKey(const Curve::Key& key) {
  Json::List parts{key.time, key.value};
  const auto slope = [](float of) { return of == Curve::Key::kStraight ? Json() : Json(of); };
  // The step comes first, or its marker would be written below as if it were a slope. A key with
  // no ease and two straight slopes stays [time, value].
  if (key.out == Curve::Key::kStep) {
    parts.push_back(kStep);
  } else if (key.ease != Ease::Unset) {
    parts.push_back(NameOf(key.ease));
  } else if (key.in != Curve::Key::kStraight || key.out != Curve::Key::kStraight) {
    parts.push_back(slope(key.in));
    parts.push_back(slope(key.out));
  }
  return parts;
}

}  // namespace

void Value<Curve>::Read(Curve& to, const Json& from, Reading&) {
  if (from.IsNumber()) return to = Curve(from.Float()), void();
  if (from.IsText()) return to = Curve::Eased(static_cast<Ease>(ReadEnum(NamesOf<Ease>(), from))), void();
  std::vector<Curve::Key> keys;
  for (const Json& key : from.Items()) keys.push_back(ReadKey(key));
  to = Curve(std::move(keys));
}

Json Value<Curve>::Write(const Curve& from) {
  // A lone key becomes its bare value; its time is not written.
  if (from.Keys().size() == 1) return from.Keys()[0].value;
  Json::List keys;
  for (const Curve::Key& key : from.Keys()) keys.push_back(WriteKey(key));
  return keys;
}

void Value<Easing>::Read(Easing& to, const Json& from, Reading& reading) {
  // Write prefers the curve when it has keys, so one left over from before would hide the newly
  // read ease.
  to = {};
  // Only a list is a curve here. A bare number goes to ReadEnum as an ease's number, whereas
  // Value<Curve> takes it as a constant.
  if (from.IsList()) return Value<Curve>::Read(to.curve, from, reading);
  to.ease = static_cast<Ease>(ReadEnum(NamesOf<Ease>(), from));
}
Json Value<Easing>::Write(const Easing& from) {
  return from.curve.Empty() ? Json(NameOf(from.ease)) : Value<Curve>::Write(from.curve);
}

void Value<Gradient>::Read(Gradient& to, const Json& from, Reading& reading) {
  if (from.IsText()) {
    Color color;
    Value<Color>::Read(color, from, reading);
    to = color;
    return;
  }
  std::vector<Gradient::Key> keys;
  for (const Json& key : from.Items()) {
    if (key.Items().size() != 2) throw JsonError(key, "a key of a gradient is [time, colour]");
    // The colour is filled in place, before the next push_back can move the keys.
    keys.push_back({key.Items()[0].Float(), {}});
    Value<Color>::Read(keys.back().color, key.Items()[1], reading);
  }
  to = Gradient(std::move(keys));
}
Json Value<Gradient>::Write(const Gradient& from) {
  if (from.Keys().size() == 1) return Value<Color>::Write(from.Keys()[0].color);
  Json::List keys;
  for (const Gradient::Key& key : from.Keys())
    keys.push_back(Json::List{key.time, Value<Color>::Write(key.color)});
  return keys;
}

void Value<FloatRange>::Read(FloatRange& to, const Json& from, Reading&) {
  if (from.IsNumber()) return to = from.Float(), void();
  if (from.Items().size() != 2) throw JsonError(from, "a range is one number or [from, to]");
  to = {from.Items()[0].Float(), from.Items()[1].Float()};
}
void Value<IntRange>::Read(IntRange& to, const Json& from, Reading&) {
  if (from.IsNumber()) return to = from.Int(), void();
  if (from.Items().size() != 2) throw JsonError(from, "a range is one whole number or [from, to]");
  to = {from.Items()[0].Int(), from.Items()[1].Int()};
}

}  // namespace engine
