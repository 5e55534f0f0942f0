// Whether parts of the interface are on the screen, and making one fill its parent.
#pragma once

#include "engine/ui/frame.h"

namespace game::RendererExtensions {

// How many of the four corners lie on the screen, which is given in world units.
inline int CountCornersVisibleFrom(engine::Frame& frame, const engine::Rect& screen) {
  const auto corners = frame.Corners();
  return static_cast<int>(std::count_if(corners.begin(), corners.end(),
                                        [&](engine::Vec3 corner) { return screen.Contains(corner.XY()); }));
}
inline bool IsFullyVisibleFrom(engine::Frame& frame, const engine::Rect& screen) {
  return frame.object->Awake() && CountCornersVisibleFrom(frame, screen) == 4;
}
inline void StretchRect(engine::Frame& frame) {
  frame.SetAnchors(engine::Anchors::All());
  frame.SetOffsets({}, {});
}

}  // namespace game::RendererExtensions
