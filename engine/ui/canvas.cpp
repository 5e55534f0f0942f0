#include "engine/ui/canvas.h"

#include "engine/object/game.h"
#include "engine/ui/layout.h"

namespace engine {

DESCRIBE(Canvas, sortingLayer, order, fillsView);
DESCRIBE(SafeArea, left, bottom, right, top);

void Canvas::SetFillsView(bool on) {
  fillsView = on;
  view = {};
  Get<Frame>()->Changed();
}

bool Canvas::FillView(Frame& frame) {
  const Rect now = Layouts().view;
  if (!fillsView || view == now || object->Parent()) return false;
  view = now;
  // At least the reference in both directions.
  const float unit = std::min(now.width / kReference.x, now.height / kReference.y);
  frame.size = now.Size() / unit;
  const Vec2 at = now.Min() + frame.pivot * now.Size();
  frame.position = at * 100;
  object->SetPosition(Vec3(at, object->Position().z));
  object->SetScale(unit * 100);
  frame.laidAt = at;
  frame.changed = true;
  return true;
}

void SafeArea::Apply() {
  Frame& frame = *Get<Frame>();
  const Vec4 covered = Layouts().Covered();
  const auto part = [](bool used, float share) { return used ? share : 0; };
  frame.SetAnchors({{part(left, covered.x), part(bottom, covered.y)},
                    {1 - part(right, covered.z), 1 - part(top, covered.w)}});
}

}  // namespace engine
