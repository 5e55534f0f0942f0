// Colliders: shapes that tell their object what they touch.
//
//   "CircleCollider": { "radius": 0.2 }
//
//   void Touched(const Contact& contact) override {
//     if (auto* target = contact.object.Get<TakesDamage>()) target->Take(damage);
//   }
//
// They move, turn and grow with their object, whoever writes its transform. All fields may be changed at any
// time. Contacts go to the components on the collider's own object; a ContactForwarder hands them on to
// another.
#pragma once

#include "engine/collision/outline.h"
#include "engine/object/component.h"

namespace engine {

// The larger of the x and y scale factors.
inline float WidestScale(const Affine& at) {
  const float scale = std::max(LengthSquared(at.x.XY()), LengthSquared(at.y.XY()));
  return scale == 1 ? 1 : std::sqrt(scale);
}

class Collider : public Component {
 public:
  // Disabled before other components, so that those on its object still get Parted for the ending contacts.
  static constexpr int kOrder = -1000;

  Vec2 offset;

  // The current outline in world space. Its corners are valid until the next call.
  const Outline& InWorld() {
    Lay(object->InWorld());
    return outline;
  }
  Rect Bounds();  // in the world
  bool Contains(Vec2 point) { return Overlap(InWorld(), {{&point, 1}}); }
  Vec2 ClosestPoint(Vec2 to) { return engine::ClosestPoint(InWorld(), to); }

  void Enabled() final;
  void Disabled() final;

 protected:
  // Computes `outline` for the given world transform.
  virtual void Lay(const Affine& at) = 0;
  void SetCorners(const Affine& at, std::span<const Vec2> points, bool closed, float radius = 0);

  Outline outline;
  std::vector<Vec2> corners;

 private:
  friend class Collisions;
  int layer = -1, place = -1;  // index of its Collisions::Spot, while enabled
  int pairs = -1;              // head of its list of contact pairs
};

// With a non-uniform scale, the larger factor scales the radius.
class CircleCollider final : public Collider {
 public:
  float radius = 0.5f;
  void Lay(const Affine& at) override;

 private:
  Vec2 center;  // in the world
};

class BoxCollider : public Collider {
 public:
  Vec2 size{1, 1};
  void Lay(const Affine& at) override;
};

// A capsule that fits a box of this size; the shorter sides are round.
class CapsuleCollider : public Collider {
 public:
  Vec2 size{1, 2};
  void Lay(const Affine& at) override;
};

// Any outline that does not cross itself.
class PolygonCollider : public Collider {
 public:
  std::vector<Vec2> points;
  void Lay(const Affine& at) override;
};

// A chain of lines without an inside.
class EdgeCollider : public Collider {
 public:
  std::vector<Vec2> points;
  float radius = 0;  // half its thickness
  void Lay(const Affine& at) override;
};

}  // namespace engine
