// Drives a body along a straight way by its velocity, perhaps turning it on the way.
#pragma once

#include "engine/collision/body.h"
#include "engine/object/math_values.h"

namespace game::miniboss {

struct MoveDestinationWithRotationConfig {
  float duration = 2;
  engine::Vec2 position{0, 1};
  float rotation = 0;
  engine::Easing moveEaseX = engine::Curve::Smooth({0, 0}, {1, 1});
  engine::Easing moveEaseY = moveEaseX, rotationEase = moveEaseX;
};

class MoveRb2DAlongPath : public engine::Component {
 public:
  using Vec2 = engine::Vec2;
  engine::Ref<engine::Body> rb2d;
  float fastSpeedThreshold = 20;  // from this speed on, the body's collisions are continuous during the move

  void Move(Vec2 to, float speed, const engine::Easing& ease, engine::Callback<> onFinished = {});
  void Move(Vec2 from, Vec2 to, float speed, const engine::Easing& ease, engine::Callback<> onFinished = {});
  void MoveWithRotation(MoveDestinationWithRotationConfig to, engine::Callback<> onFinished = {});
  void MoveWithRotation(Vec2 from, float rotationFrom, MoveDestinationWithRotationConfig to,
                        engine::Callback<> onFinished = {});
  void Finish();  // at its end at once, with the call
  void Stop();    // where it is, without

 private:
  engine::Routine Drive(Vec2 from, float rotationFrom);
  Vec2 Place() const { return rb2d->object->WorldPosition().XY(); }
  void Put(Vec2 at, float rotation);

  MoveDestinationWithRotationConfig way;
  engine::Callback<> callbackOnFinished;
  bool madeContinuous = false;
};

}  // namespace game::miniboss
