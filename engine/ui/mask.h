// Clips the drawers below it to its frame.
#pragma once

#include "engine/draw/drawer.h"
#include "engine/ui/frame.h"

namespace engine {

class Mask : public Component {
 public:
  using Requires = Frame;
  Vec2 softness;     // how far inside its edges it fades, in interface units; may be animated
  float corner = 0;  // corner radius

  // Its clip area, intersected with an outer mask's.
  const MaskArea& Within(const MaskArea* outer);
  bool Shows(Vec2 inWorld) { return !On() || Get<Frame>()->Contains(inWorld); }

 private:
  MaskArea clip;
};

}  // namespace engine
