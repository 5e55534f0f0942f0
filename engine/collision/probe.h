// Collision queries: overlap tests, ray casts and shape casts.
//
//   Colliders().First(Probe::Ray(muzzle, {0, 1}, 12), enemies)
//   Colliders().All(Probe::Circle(center, 2), enemies)
//   Colliders().All(Probe::Circle(center, 0.3f).Moved({0, 1}, 8), enemies)
#pragma once

#include "engine/collision/collider.h"

namespace engine {

class Probe {
 public:
  static Probe Point(Vec2 at) { return Circle(at, 0); }
  static Probe Circle(Vec2 center, float radius) { return Probe({center}, 1, false, radius); }
  static Probe Box(Vec2 center, Vec2 size, float angle = 0);
  static Probe Capsule(Vec2 from, Vec2 to, float radius) { return Probe({from, to}, 2, false, radius); }
  // Finds what overlaps this collider now, excluding itself.
  static Probe Of(Collider& collider);
  static Probe Ray(Vec2 from, Vec2 way, float length) { return Point(from).Moved(way, length); }
  static Probe Line(Vec2 from, Vec2 to) { return Ray(from, to - from, Distance(from, to)); }
  // Turns the probe into a cast over `length` along `way`, which need not be normalized.
  Probe Moved(Vec2 way, float length) const;

 private:
  friend class Collisions;
  Probe(std::array<Vec2, 4> few, int count, bool closed, float radius)
      : few(few), count(count), closed(closed), radius(radius) {}
  Outline Shape() const {
    if (!many.empty()) return {many, radius, closed};
    return {{few.data(), static_cast<size_t>(count)}, radius, closed};
  }

  std::array<Vec2, 4> few;
  std::vector<Vec2> many;  // replaces `few` for shapes with more corners
  int count;
  bool closed, moves = false;
  float radius, length = 0;
  Vec2 way;
  const Collider* except = nullptr;
};

struct Hit {
  Collider* collider = nullptr;
  Vec2 point;          // on the collider: where it is met, or nearest to the probe's center
  float distance = 0;  // to that point: along the way, or from the center

  explicit operator bool() const { return collider; }
  SceneObject* operator->() const { return collider->object; }
};

enum class SortBy { Distance, Id };

}  // namespace engine
