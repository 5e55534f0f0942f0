/*
 * Turns a press or drag along a frame into a value in a range and shows it by moving anchors.
 * Touches and setters alike go through Change, which clamps, stores and redraws. Set alone raises
 * onChange.
 */
#include "engine/ui/slider.h"

#include "engine/ui/fade_group.h"

namespace engine {

DESCRIBE(Slider, value, min, max, whole, upright, interactable, fill, knob, onChange, Set, Show);

void Slider::Set(float to) {
  if (Change(to)) onChange.Raise(value);
}
void Slider::Show(float to) { Change(to); }

void Slider::SetRange(float from, float to) {
  min = from, max = to;
  Change(value);
  // Change draws nothing if the value stays, yet its share may differ: 5 is half of 0 to 10, but a
  // quarter of 0 to 20.
  ShowState();
}

bool Slider::Change(float to) {
  // The bounds are sorted because min may exceed max, for a slider that runs backwards.
  to = std::clamp(whole ? std::round(to) : to, std::min(min, max), std::max(min, max));
  if (to == value) return false;
  value = to;
  ShowState();
  return true;
}

bool Slider::TakesDrag(Vec2 way) { return upright == (std::abs(way.y) > std::abs(way.x)); }

void Slider::Follow(const Touch& touch) {
  if (!interactable || !IsInteractable(*object)) return;
  const Rect area = Get<Frame>()->LocalArea();
  const Vec2 at = object->ToLocal(Vec3(touch.inWorld)).XY() - area.Min();
  Set(min + (max - min) * Clamp01(upright ? at.y / area.height : at.x / area.width));
}

void Slider::ShowState() {
  const float share = Share();
  if (fill) {
    Anchors anchors = fill->anchors;
    (upright ? anchors.max.y : anchors.max.x) = share;
    fill->SetAnchors(anchors);
  }
  if (knob) {
    Anchors anchors = knob->anchors;
    (upright ? anchors.min.y : anchors.min.x) = (upright ? anchors.max.y : anchors.max.x) = share;
    knob->SetAnchors(anchors);
  }
}

}  // namespace engine
