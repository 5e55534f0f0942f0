// Tween properties of drawers and materials:
//
//   Tween(sprite).To(kSpriteAlpha, 0, 0.3f);
//   Tween(sprite).To(&Sprite::flash, 1, 0.1f);              plain fields need no property
//   Tween(boss).To(MaterialFloat("_Level"), 1, 2);          the drawer's own value, not everybody's
//   Tween(laser).To(LinePoint(1), target, 0.2f);
#pragma once

#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/tween/tween.h"

namespace engine {

// Sets all four channels, alpha included, so it also overwrites what kSpriteAlpha has set.
inline const Property<Sprite, Color> kSpriteColor{"color", [](Sprite& s) { return s.color; },
                                                  [](Sprite& s, Color to) { s.color = to; }};
// Goes by the same name as the whole color, but with axes::kAlpha, and leaves red, green and blue
// as they are.
inline const Property<Sprite, float> kSpriteAlpha{"color", [](Sprite& s) { return s.color.a; },
                                                  [](Sprite& s, float to) { s.color.a = to; }, axes::kAlpha};
inline const Property<Band, Color> kLineColor{"color", [](Band& b) { return b.color; },
                                              [](Band& b, Color to) { b.color = to; }};
inline const Property<Band, float> kLineAlpha{"color", [](Band& b) { return b.color.a; },
                                              [](Band& b, float to) { b.color.a = to; }, axes::kAlpha};

// Keeps the index and looks the point up at each read and write, so no reference into the points
// is held while they change. The index is part of the name: LinePoint(1) is "point 1".
inline Property<Line, Vec3> LinePoint(int index) {
  return {Name("point " + std::to_string(index)), [index](Line& line) { return line.points.at(index); },
          [index](Line& line, Vec3 to) { line.points.at(index) = to; }};
}

// Both ends at once: x is the width at the start, y the one at the end.
inline const Property<Band, Vec2> kLineWidths{"width",
                                              [](Band& b) { return Vec2(b.StartWidth(), b.EndWidth()); },
                                              [](Band& b, Vec2 to) { b.SetWidths(to.x, to.y); }};

// Reads through drawer.Value but writes into drawer.own, so the two sides don't go the same way.
inline Property<Drawer, Vec4> MaterialVector(Name name) {  // colors too
  return {name, [name](Drawer& drawer) { return drawer.Value(name); },
          [name](Drawer& drawer, Vec4 to) { drawer.own.Set(name, to); }};
}
// A single number is the x of the four that Value gives.
inline Property<Drawer, float> MaterialFloat(Name name) {
  return {name, [name](Drawer& drawer) { return drawer.Value(name).x; },
          [name](Drawer& drawer, float to) { drawer.own.Set(name, to); }};
}

}  // namespace engine
