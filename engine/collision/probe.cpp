/*
 * Answers overlap and cast queries. A probe supplies an outline and perhaps a path; Find compares
 * it with the colliders of the wanted layers, by bounding box first and by exact shape only where
 * the boxes meet. First, All and Into differ only in what they take from Find's sorted result.
 * Find refills one shared list, so the reference it returns holds only until the next query.
 */
#include "engine/collision/probe.h"

#include "engine/collision/collisions.h"

namespace engine {

Probe Probe::Box(Vec2 center, Vec2 size, float angle) {
  // Half edges, turned: size {2, 4} at angle 0 gives x = {1, 0} and y = {0, 2}, so the first
  // corner is center - {1, 2}.
  const Vec2 x = Turned({size.x / 2, 0}, angle), y = Turned({0, size.y / 2}, angle);
  return Probe({center - x - y, center + x - y, center + x + y, center - x + y}, 4, true, 0);
}

Probe Probe::Of(Collider& collider) {
  const Outline& shape = collider.InWorld();
  Probe probe({}, 0, shape.closed, shape.radius);
  // Count stays 0, so Shape() depends on these corners. They are a copy: the probe does not follow
  // the collider if it moves later.
  probe.many.assign(shape.corners.begin(), shape.corners.end());
  probe.except = &collider;
  return probe;
}

Probe Probe::Moved(Vec2 way, float length) const {
  Probe moved = *this;
  moved.moves = true;
  moved.way = Normalized(way);
  moved.length = length;
  return moved;
}

const std::vector<Hit>& Collisions::Find(const Probe& probe, LayerMask layers, SortBy sort) {
  hits.clear();
  const Outline shape = probe.Shape();
  const Vec2 center = shape.Center();
  Vec2 half{shape.radius, shape.radius};
  for (const Vec2 corner : shape.corners) {
    half = {std::max(half.x, std::abs(corner.x - center.x) + shape.radius),
            std::max(half.y, std::abs(corner.y - center.y) + shape.radius)};
  }
  // The box covers the whole path: a circle of radius 1 moving by {8, 0} gets a middle 4 to the
  // right and a half size of {5, 1}.
  const Vec2 path = probe.way * probe.length, middle = center + path / 2;
  half += Vec2{std::abs(path.x), std::abs(path.y)} / 2;

  for (int layer = 0; layer < 32; ++layer) {
    if (!layers.Has(layer)) continue;
    for (Spot& spot : spots[layer]) {
      if (spot.collider == probe.except) continue;
      Look(spot);
      if (std::abs(spot.center.x - middle.x) > spot.half.x + half.x) continue;
      if (std::abs(spot.center.y - middle.y) > spot.half.y + half.y) continue;
      const Outline other = ShapeOf(spot);
      if (probe.moves) {
        const Sweep sweep = SweepTo(shape, probe.way, probe.length, other);
        // A negative distance means no contact; 0 counts as a hit.
        if (sweep.distance >= 0) hits.push_back({spot.collider, sweep.point, sweep.distance});
      } else if (Overlap(shape, other)) {
        const Vec2 point = ClosestPoint(other, center);
        hits.push_back({spot.collider, point, Distance(center, point)});
      }
    }
  }
  std::sort(hits.begin(), hits.end(), [sort](const Hit& a, const Hit& b) {
    // Equal distances fall through to the ids, which keeps the order of ties repeatable.
    if (sort == SortBy::Distance && a.distance != b.distance) return a.distance < b.distance;
    return a.collider->Id() < b.collider->Id();
  });
  return hits;
}

Hit Collisions::First(const Probe& probe, LayerMask layers, SortBy sort) {
  const std::vector<Hit>& found = Find(probe, layers, sort);
  return found.empty() ? Hit{} : found.front();
}
std::vector<Hit> Collisions::All(const Probe& probe, LayerMask layers, SortBy sort) {
  return Find(probe, layers, sort);
}
int Collisions::Into(std::span<Hit> room, const Probe& probe, LayerMask layers, SortBy sort) {
  const std::vector<Hit>& found = Find(probe, layers, sort);
  // Hits beyond the room are dropped from the end of the sorted order.
  const size_t count = std::min(room.size(), found.size());
  std::copy_n(found.begin(), count, room.begin());
  return static_cast<int>(count);
}

}  // namespace engine
