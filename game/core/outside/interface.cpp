/*
 * Stateless helpers that shrink an interface object, switch a fade group and test or stretch a
 * frame. The two shrinking helpers end at the same scale and differ in when the callback runs; the
 * full visibility test builds on the corner count.
 */
#include "game/core/outside/interface.h"

#include "engine/tween/tween.h"
#include "game/core/constants.h"

namespace game {

using engine::Tween;

void UIExtension::DisAppear90(SceneObject& object, Action callback) {
  // The lambda holds its own copy of the callback, since it runs after this call has returned.
  Tween(object).ScaleTo(Const::uiScale90, 0.1f).OnEnd(&object, [callback] {
    if (callback) callback();
  });
}

void UIExtension::DisAppear90Now(SceneObject& object, Action callback) {
  Tween(object).ScaleTo(Const::uiScale90, 0);
  if (callback) callback();
}

void QExtension::ShowOrHiden(FadeGroup& group, bool isShow) {
  // The bool turns into an alpha of 1 or 0, so the change is instant.
  group.alpha = isShow;
  group.catchesTouches = isShow;
}

int RendererExtensions::CountCornersVisibleFrom(Frame& frame, const engine::Rect& screen) {
  const auto corners = frame.Corners();
  return static_cast<int>(std::count_if(corners.begin(), corners.end(),
                                        [&](engine::Vec3 corner) { return screen.Contains(corner.XY()); }));
}
bool RendererExtensions::IsFullyVisibleFrom(Frame& frame, const engine::Rect& screen) {
  return frame.object->Awake() && CountCornersVisibleFrom(frame, screen) == 4;
}
void RendererExtensions::StretchRect(Frame& frame) {
  frame.SetAnchors(engine::Anchors::All());
  frame.SetOffsets({}, {});
}

}  // namespace game
