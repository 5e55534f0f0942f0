/*
 * Answers geometric questions about rounded outlines: what lies inside, which points are closest,
 * where two shapes meet and how far one can move before it touches another. Between does the core
 * work on bare corners and edges, and Overlap, Meeting and ClosestPoint bring in the radii.
 * SweepTo uses these for shapes that touch already and casts rays for the rest. An outline needs
 * at least one corner, because corners[0] is read unchecked.
 */
#include "engine/collision/outline.h"

namespace engine {

bool Outline::Surrounds(Vec2 point) const {
  if (!closed || corners.size() < 3) return false;
  bool inside = false;  // a ray to the right crosses the outline an odd number of times
  for (int edge = 0; edge < Edges(); ++edge) {
    const Vec2 p = From(edge), q = To(edge);
    // An edge counts only if exactly one end lies above the point. This skips level edges, which
    // would divide by zero, and keeps a crossing at a shared corner from counting twice.
    if ((p.y > point.y) == (q.y > point.y)) continue;
    if (point.x < p.x + (q.x - p.x) * (point.y - p.y) / (q.y - p.y)) inside = !inside;
  }
  return inside;
}

Vec2 Outline::Center() const {
  Vec2 low = corners[0], high = corners[0];
  for (const Vec2 corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return (low + high) / 2;
}

namespace {

Vec2 OnEdge(Vec2 from, Vec2 to, Vec2 point) {
  const Vec2 along = to - from;
  const float length = LengthSquared(along);
  // `length` is squared, which gives the share without a root: from (0, 0) to (4, 0), the point
  // (1, 3) gives 4 / 16 and so (1, 0).
  return length > 0 ? from + along * Clamp01(Dot(point - from, along) / length) : from;
}

// Where two edges cross, as a share of the first.
bool Cross(Vec2 p, Vec2 q, Vec2 r, Vec2 s, float& share) {
  const Vec2 a = q - p, b = s - r;
  const float turn = Cross(a, b);
  if (turn == 0) return false;  // parallel ones are nearest at an end
  share = Cross(r - p, b) / turn;
  const float other = Cross(r - p, a) / turn;
  return share >= 0 && share <= 1 && other >= 0 && other <= 1;
}

}  // namespace

Nearest Between(const Outline& a, const Outline& b) {
  if (a.corners.size() == 1 && b.corners.size() == 1) {
    return {a.corners[0], b.corners[0], Distance(a.corners[0], b.corners[0])};
  }
  // One corner is enough: if it lies outside but others lie inside, the edges cross and the loop
  // finds that.
  if (b.Surrounds(a.corners[0])) return {a.corners[0], a.corners[0], 0};
  if (a.Surrounds(b.corners[0])) return {b.corners[0], b.corners[0], 0};
  Nearest nearest{{}, {}, INFINITY};
  const auto look = [&nearest](Vec2 onA, Vec2 onB) {
    const float distance = LengthSquared(onB - onA);
    if (distance < nearest.distance) nearest = {onA, onB, distance};
  };
  for (int i = 0; i < a.Edges(); ++i) {
    const Vec2 p = a.From(i), q = a.To(i);
    for (int j = 0; j < b.Edges(); ++j) {
      const Vec2 r = b.From(j), s = b.To(j);
      float share;
      if (Cross(p, q, r, s, share)) {
        const Vec2 crossing = p + (q - p) * share;
        return {crossing, crossing, 0};
      }
      look(p, OnEdge(r, s, p));
      look(q, OnEdge(r, s, q));
      look(OnEdge(p, q, r), r);
      look(OnEdge(p, q, s), s);
    }
  }
  nearest.distance = std::sqrt(nearest.distance);
  return nearest;
}

bool Overlap(const Outline& a, const Outline& b) { return Between(a, b).distance <= a.radius + b.radius; }

Vec2 Meeting(const Outline& a, const Outline& b) {
  const Nearest near = Between(a, b);
  if (near.distance == 0) return near.a;
  // Between the two centers lies the stretch that both cover; its middle serves, or the nearer center.
  const float middle = (near.distance - b.radius + a.radius) / 2;
  return near.a + (near.b - near.a) * Clamp01(middle / near.distance);
}

Vec2 ClosestPoint(const Outline& shape, Vec2 to) {
  const Nearest near = Between({{&to, 1}}, shape);
  if (near.distance <= shape.radius) return to;
  return near.b + (to - near.b) * (shape.radius / near.distance);
}

// --- Sweeps. Two shapes first meet where a corner of one meets an edge of the other, so that rays from all
// corners against rounded edges find it. ---

namespace {

// How far a ray goes to a circle, or infinity.
float ToCircle(Vec2 from, Vec2 way, Vec2 center, float radius) {
  const Vec2 away = from - center;
  const float along = Dot(away, way), outside = LengthSquared(away) - radius * radius;
  const float root = along * along - outside;
  // Starting inside counts as a hit at 0 even when moving away, so this comes before the test of
  // the direction.
  if (outside <= 0) return 0;
  if (along > 0 || root < 0) return INFINITY;
  return -along - std::sqrt(root);
}

float ToRoundedEdge(Vec2 from, Vec2 way, Vec2 p, Vec2 q, float radius) {
  float nearest = std::min(ToCircle(from, way, p, radius), ToCircle(from, way, q, radius));
  const Vec2 edge = q - p;
  if (edge == Vec2{}) return nearest;
  if (LengthSquared(from - OnEdge(p, q, from)) <= radius * radius) return 0;
  const Vec2 side = Normalized(Vec2{-edge.y, edge.x}) * radius;
  const float turn = Cross(way, edge);
  // A parallel ray from outside can only hit the round ends.
  if (turn == 0) return nearest;
  for (const Vec2 offset : {side, -side}) {
    const Vec2 to = p + offset - from;
    const float distance = Cross(to, edge) / turn, share = Cross(to, way) / turn;
    if (distance >= 0 && share >= 0 && share <= 1) nearest = std::min(nearest, distance);
  }
  return nearest;
}

}  // namespace

Sweep SweepTo(const Outline& moving, Vec2 way, float length, const Outline& still) {
  if (Overlap(moving, still)) return {0, Meeting(moving, still)};
  // The moving shape shrinks to its corners and the still one grows by its radius. A circle of
  // radius 0.5 at x = 0 and one of radius 1 at x = 5 touch after 3.5, at x = 4.
  const float radius = moving.radius + still.radius;
  Sweep sweep{INFINITY, {}};
  for (const Vec2 corner : moving.corners) {
    for (int edge = 0; edge < still.Edges(); ++edge) {
      const Vec2 p = still.From(edge), q = still.To(edge);
      const float distance = ToRoundedEdge(corner, way, p, q, radius);
      if (distance >= sweep.distance) continue;
      const Vec2 at = corner + way * distance, on = OnEdge(p, q, at);
      sweep = {distance, on + Normalized(at - on) * still.radius};
    }
  }
  // A lone corner needs no second pass, since the round ends of the still edges have covered it.
  if (moving.corners.size() > 1) {
    for (const Vec2 corner : still.corners) {
      for (int edge = 0; edge < moving.Edges(); ++edge) {
        const Vec2 p = moving.From(edge), q = moving.To(edge);
        // Seen from the moving shape, the still corner comes the opposite way.
        const float distance = ToRoundedEdge(corner, -way, p, q, radius);
        if (distance >= sweep.distance) continue;
        const Vec2 on = OnEdge(p, q, corner - way * distance) + way * distance;
        sweep = {distance, corner + Normalized(on - corner) * still.radius};
      }
    }
  }
  // With no hit the distance is still INFINITY, which exceeds a finite length and so gives -1.
  return sweep.distance <= length ? sweep : Sweep{};
}

}  // namespace engine
