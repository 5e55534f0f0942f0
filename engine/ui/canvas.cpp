/*
 * Fits a canvas without a parent to what the camera sees, and keeps a frame's anchors within the
 * screen's safe area. FillView acts only when the view differs from the one it last stored.
 */
#include "engine/ui/canvas.h"

#include "engine/draw/screen.h"
#include "engine/object/game.h"
#include "engine/ui/layout.h"

namespace engine {

DESCRIBE(Canvas, fillsView, match, camera, SetFillsView);
DESCRIBE(SafeArea, bottom, top);

void Canvas::SetFillsView(bool on) {
  fillsView = on;
  // Forgets the stored view, so that the next FillView works everything out anew.
  view = {};
  Get<Frame>()->Changed();
}

void Canvas::SetMatch(CanvasMatch to) {
  match = to;
  view = {};
  Get<Frame>()->Changed();
}

Rect Canvas::View() const {
  const Camera* from = camera ? camera.Get() : Camera::Main();
  if (!from) return Rect::Around({}, {7.2f, 7.2f / Camera::ScreenAspect()});
  if (!from->perspective) return from->View();
  // A perspective camera sees more the farther away it looks, so the corners are taken at the
  // canvas's own depth.
  const float distance = object->Position().z - from->object->WorldPosition().z;
  const Vec3 corner = from->ViewportToWorld({0, 0, distance}),
             across = from->ViewportToWorld({1, 1, distance});
  return {corner.x, corner.y, across.x - corner.x, across.y - corner.y};
}

bool Canvas::FillView(Frame& frame) {
  if (!fillsView || object->Parent()) return false;
  const Rect now = View();
  if (view == now) return false;
  view = now;
  const float byWidth = now.width / kReference.x, byHeight = now.height / kReference.y;
  const float unit = match == CanvasMatch::Width    ? byWidth
                     : match == CanvasMatch::Height ? byHeight
                                                    : std::min(byWidth, byHeight);
  const Vec2 at = now.Min() + frame.pivot * now.Size();
  object->SetPosition(Vec3(at, object->Position().z));
  object->SetScale(unit * 100);
  frame.position = at * 100;
  frame.laidAt = at;
  // Must come before the new size is stored, as it compares with the old one.
  if (frame.changed || frame.size != now.Size() / unit) frame.Mark();
  frame.size = now.Size() / unit;
  return frame.changed;
}

void SafeArea::Apply() {
  if (!Screen::Exists()) return;
  const Screen& screen = Screen::Get();
  const Rect safe = screen.SafeArea();
  const float height = screen.Size().y;
  Anchors anchors = Get<Frame>()->anchors;
  // Anchors are shares of the height: a safe area from 100 to 1900 on a screen 2000 high gives
  // 0.05 and 0.95.
  if (bottom) anchors.min = {0, safe.y / height};
  if (top) anchors.max = {1, (safe.y + safe.height) / height};
  Get<Frame>()->SetAnchors(anchors);
}

}  // namespace engine
