// Bodies: points that fly by themselves. Only what is thrown needs one; contacts do not.
#pragma once

#include "engine/object/component.h"

namespace engine {

class Body : public Component {
 public:
  // After the steps of others, which may push it.
  static constexpr int kOrder = 1000;

  Vec2 velocity;      // world units a second
  float spin = 0;     // degrees a second
  float gravity = 0;  // share of the world's
  float mass = 1;

  void Push(Vec2 impulse) { velocity += impulse / mass; }
  void PushSpin(float impulse) { spin += impulse / mass; }
  // Acts during the next step only: call it in every Step for a lasting one.
  void AddForce(Vec2 force) { forces += force; }

  void Step() override;

 private:
  Vec2 forces;
};

}  // namespace engine
