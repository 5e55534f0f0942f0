// Values of frames that tweens can move:
//
//   Tween(frame).To(kAnchoredY, 120, 0.3f).Ease(Ease::OutBack);
//   Tween(group).To(&FadeGroup::alpha, 0, 0.3f);        plain fields need no property
//   Tween(image).To(kSpriteAlpha, 0, 0.3f);             see engine/draw/properties.h
#pragma once

#include "engine/draw/properties.h"
#include "engine/ui/frame.h"

namespace engine {

// Each write sets both axes, whereas the two properties below leave the other axis as they find
// it.
inline const Property<Frame, Vec2> kAnchored{"anchored",
                                             [](Frame& frame) { return frame.AnchoredPosition(); },
                                             [](Frame& frame, Vec2 to) { frame.SetAnchoredPosition(to); }};
inline const Property<Frame, float> kAnchoredX{"anchored",
                                               [](Frame& frame) { return frame.AnchoredPosition().x; },
                                               [](Frame& frame, float to) {
                                                 // The y is read at the moment of writing, so tweens
                                                 // of x and y can run side by side: at (10, 50),
                                                 // writing 120 gives (120, 50).
                                                 frame.SetAnchoredPosition({to, frame.AnchoredPosition().y});
                                               },
                                               axes::kX};
inline const Property<Frame, float> kAnchoredY{"anchored",
                                               [](Frame& frame) { return frame.AnchoredPosition().y; },
                                               [](Frame& frame, float to) {
                                                 // Likewise keeps the present x: at (120, 50),
                                                 // writing 0 gives (120, 0).
                                                 frame.SetAnchoredPosition({frame.AnchoredPosition().x, to});
                                               },
                                               axes::kY};
// Moves width and height together; to change the width alone, give the present height as the
// goal's y.
inline const Property<Frame, Vec2> kSize{"size", [](Frame& frame) { return frame.Size(); },
                                         [](Frame& frame, Vec2 to) { frame.SetSize(to); }};
// An ease that overshoots, such as OutBack, writes values past the goal, so a Pressable springing
// back to 1 is briefly larger than that.
inline const Property<Frame, float> kZoom{"zoom", [](Frame& frame) { return frame.Zoom(); },
                                          [](Frame& frame, float to) { frame.SetZoom(to); }};

}  // namespace engine
