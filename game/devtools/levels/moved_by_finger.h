// Lets a part of a developer's page be dragged.
#pragma once

#include "engine/ui/frame.h"
#include "engine/ui/touch.h"

namespace game::devtools {

class MovedByFinger : public engine::Component, public engine::Touchable {
 public:
  bool TakesDrag(engine::Vec2) override { return true; }
  void Dragged(const engine::Touch& touch) override {
    constexpr float kUnits = 100;  // of the interface in one of the world
    engine::Frame& frame = *Get<engine::Frame>();
    frame.SetAnchoredPosition(frame.AnchoredPosition() + touch.moved * kUnits);
  }
};

}  // namespace game::devtools
