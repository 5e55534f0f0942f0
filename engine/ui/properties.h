// Values of the interface that tweens can move:
//
//   Tween(group).To(kFade, 0, 0.3f);
//   Tween(frame).To(kAnchoredY, 120, 0.3f).Ease(Ease::OutBack);
//
// Sprites have them too where they are a sprite's.
#pragma once

#include "engine/draw/sprite.h"
#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/mask.h"

namespace engine {

inline const Property<FadeGroup, float> kFade{"alpha", [](FadeGroup& group) { return group.alpha; },
                                              [](FadeGroup& group, float to) { group.alpha = to; }};
inline const Property<FadeGroup, float> kGrey{"grey", [](FadeGroup& group) { return group.grey; },
                                              [](FadeGroup& group, float to) { group.grey = to; }};

inline const Property<Frame, Vec2> kAnchored{"anchored",
                                             [](Frame& frame) { return frame.AnchoredPosition(); },
                                             [](Frame& frame, Vec2 to) { frame.SetAnchoredPosition(to); }};
inline const Property<Frame, float> kAnchoredX{"anchored",
                                               [](Frame& frame) { return frame.AnchoredPosition().x; },
                                               [](Frame& frame, float to) {
                                                 frame.SetAnchoredPosition({to, frame.AnchoredPosition().y});
                                               },
                                               axes::kX};
inline const Property<Frame, float> kAnchoredY{"anchored",
                                               [](Frame& frame) { return frame.AnchoredPosition().y; },
                                               [](Frame& frame, float to) {
                                                 frame.SetAnchoredPosition({frame.AnchoredPosition().x, to});
                                               },
                                               axes::kY};
inline const Property<Frame, Vec2> kSize{"size", [](Frame& frame) { return frame.Size(); },
                                         [](Frame& frame, Vec2 to) { frame.SetSize(to); }};
inline const Property<Frame, float> kZoom{"zoom", [](Frame& frame) { return frame.Zoom(); },
                                          [](Frame& frame, float to) { frame.SetZoom(to); }};
inline const Property<Mask, Vec2> kSoftness{"softness", [](Mask& mask) { return mask.softness; },
                                            [](Mask& mask, Vec2 to) { mask.softness = to; }};

inline const Property<Sprite, Color> kColor{"color", [](Sprite& sprite) { return sprite.color; },
                                            [](Sprite& sprite, Color to) { sprite.color = to; }};
inline const Property<Sprite, float> kAlpha{"color", [](Sprite& sprite) { return sprite.color.a; },
                                            [](Sprite& sprite, float to) { sprite.color.a = to; },
                                            axes::kAlpha};
inline const Property<Sprite, float> kFilled{"filled", [](Sprite& sprite) { return sprite.filled; },
                                             [](Sprite& sprite, float to) { sprite.filled = to; }};

}  // namespace engine
