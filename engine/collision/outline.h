// Flat shapes in the world, all described alike: corners, rounded by a radius. One corner makes a circle, two
// make a capsule, more make a polygon if the outline is closed and a chain of edges if it is open.
#pragma once

#include <span>

#include "engine/math/vec.h"

namespace engine {

struct Outline {
  std::span<const Vec2> corners;
  float radius = 0;
  bool closed = false;  // a filled polygon

  int Edges() const {
    const int count = static_cast<int>(corners.size());
    return count < 3 ? 1 : closed ? count : count - 1;
  }
  Vec2 From(int edge) const { return corners[edge]; }
  Vec2 To(int edge) const { return corners[edge + 1 < static_cast<int>(corners.size()) ? edge + 1 : 0]; }
  bool Surrounds(Vec2 point) const;  // ignores the radius
  Vec2 Center() const;               // of what its corners cover
};

// The closest points of two outlines, ignoring their radii. Where they cross, both are the same.
struct Nearest {
  Vec2 a, b;
  float distance;
};
Nearest Between(const Outline& a, const Outline& b);

// Shapes that merely touch count as overlapping.
bool Overlap(const Outline& a, const Outline& b);
// A point that lies in both, if they overlap.
Vec2 Meeting(const Outline& a, const Outline& b);
// The point of the shape, inside included, that is nearest to `to`.
Vec2 ClosestPoint(const Outline& shape, Vec2 to);

// A shape cast: how far `moving` goes along the unit vector `way` until it touches `still`, and where.
// `distance` is negative if nothing is hit within `length`.
struct Sweep {
  float distance = -1;
  Vec2 point;
};
Sweep SweepTo(const Outline& moving, Vec2 way, float length, const Outline& still);

}  // namespace engine
