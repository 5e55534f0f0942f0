// A physics body: a point mass with velocity, spin and gravity. Only thrown objects need one; colliders work
// without.
#pragma once

#include "engine/object/component.h"

namespace engine {

class Body : public Component {
 public:
  // Steps after other components, which may apply forces to it.
  static constexpr int kOrder = 1000;

  Vec2 velocity;      // world units a second
  float spin = 0;     // degrees a second
  float gravity = 0;  // gravity scale
  float mass = 1;
  bool continuous =
      false;  // for the very fast: the colliders beside it also meet what lies between two steps

  void Push(Vec2 impulse) { velocity += impulse / mass; }
  void PushSpin(float impulse) { spin += impulse / mass; }
  // The force acts during the next step only: call this in every Step for a constant force.
  void AddForce(Vec2 force) { forces += force; }

  void Step() override;

 private:
  Vec2 forces;
};

}  // namespace engine
