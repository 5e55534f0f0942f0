// More helpers for parts of the interface: for code outside this repository. The game calls none of them.
#pragma once

#include "game/core/ui/ui_extension.h"

namespace game {

namespace UIExtension {
void DisAppear90(SceneObject& object, Action callback = {});  // shrinks a little
void DisAppear90Now(SceneObject& object, Action callback = {});
}  // namespace UIExtension

namespace QExtension {
template <class... Values>
void text(Label& label, const Values&... values) {
  label.SetText(JoinString(values...));
}
void ShowOrHiden(FadeGroup& group, bool isShow);  // leaves `interactable` as it is
}  // namespace QExtension

namespace RendererExtensions {
// How many of the four corners lie on the screen, which is given in world units.
int CountCornersVisibleFrom(Frame& frame, const engine::Rect& screen);
bool IsFullyVisibleFrom(Frame& frame, const engine::Rect& screen);
void StretchRect(Frame& frame);  // makes it fill its parent
}  // namespace RendererExtensions

}  // namespace game
