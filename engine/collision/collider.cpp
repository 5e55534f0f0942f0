/*
 * Turns the local fields of each collider into an outline in the world. InWorld calls the shape's
 * Lay, which writes `corners` through SetCorners, or the single `center` of a circle, and points
 * `outline` at that storage. Enabling enters the collider in Collisions and disabling takes it
 * out.
 */
#include "engine/collision/collider.h"

#include "engine/collision/collisions.h"

namespace engine {

DESCRIBE(Collider, offset);
DESCRIBE(CircleCollider, radius);
DESCRIBE(BoxCollider, size);
DESCRIBE(CapsuleCollider, size);
DESCRIBE(PolygonCollider, points);
DESCRIBE(EdgeCollider, points, radius);

void Collider::Enabled() { Colliders().Join(*this); }
void Collider::Disabled() { Colliders().Leave(*this); }

Rect Collider::Bounds() {
  const Outline& shape = InWorld();
  Vec2 low = shape.corners[0], high = low;
  for (const Vec2 corner : shape.corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  const Vec2 size = high - low + Vec2{shape.radius, shape.radius} * 2;
  return Rect::Around((low + high) / 2, size);
}

void Collider::SetCorners(const Affine& at, std::span<const Vec2> points, bool closed, float radius) {
  // Without points the shape shrinks to one corner at the offset, because Bounds and Between read
  // corners[0] unchecked.
  corners.resize(std::max<size_t>(points.size(), 1));
  if (points.empty()) corners[0] = at.Point(offset);
  for (size_t i = 0; i < points.size(); ++i) corners[i] = at.Point(points[i] + offset);
  outline = {corners, radius * WidestScale(at), closed};
}

void CircleCollider::Lay(const Affine& at) {
  center = at.Point(offset);
  outline = {{&center, 1}, radius * WidestScale(at)};
}

void BoxCollider::Lay(const Affine& at) {
  const Vec2 half = size / 2;
  const Vec2 points[] = {-half, {half.x, -half.y}, half, {-half.x, half.y}};
  SetCorners(at, points, true);
}

void CapsuleCollider::Lay(const Affine& at) {
  // A size of 1 by 2 gives thin = 0.5 and ends at y = -0.5 and 0.5, so the round caps reach -1 and
  // 1.
  const float thin = std::min(size.x, size.y) / 2;
  const Vec2 end = size / 2 - Vec2{thin, thin};
  const Vec2 points[] = {-end, end};
  SetCorners(at, points, false, thin);
}

void PolygonCollider::Lay(const Affine& at) { SetCorners(at, points, true); }
void EdgeCollider::Lay(const Affine& at) { SetCorners(at, points, false, radius); }

}  // namespace engine
