// The battle's camera: it goes a share of the ship's way to the side, so that a ship at the edge is still
// framed. Shakes lie on top.
#pragma once

#include "engine/object/component.h"

namespace game {

class CameraMovement : public engine::Component {
 public:
  static constexpr int kOrder = 1;  // updates after the ship, so that it never lags a tick behind

  // Not in LateUpdate: by then a shake lies on the position, and writing it back would keep that offset.
  void Update() override;
};

// Keeps the field's width on screens that are taller than the one it was made for. Only perspective cameras
// need it.
class Camera189 : public engine::Component {
 public:
  float fieldOfViewDefault = 45;  // degrees, on a screen of 720 by 1280
  void Created() override;
};

}  // namespace game
