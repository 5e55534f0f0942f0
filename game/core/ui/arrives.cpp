/*
 * Whenever the component is enabled, puts its frame at an offset, transparent, and lets it move,
 * fade and if wanted zoom to its normal state in real time.
 */
#include "game/core/ui/arrives.h"

#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/properties.h"

namespace game {

using engine::Ease;
using engine::FadeGroup;
using engine::Frame;
using engine::Tween;

void Arrives::Enabled() {
  Frame& frame = *Get<Frame>();
  FadeGroup& group = object->GetOrAdd<FadeGroup>();
  // Kept from the first time only: enabled again in mid-move, the frame would give a shifted
  // position as its place.
  if (!place) place = frame.AnchoredPosition();
  frame.SetAnchoredPosition(*place + from);
  group.alpha = 0;
  // The fade takes 60% of the time, 0.3 s of 0.5, so the part is opaque before it settles.
  Tween(group).To(&FadeGroup::alpha, 1, seconds * 0.6f).Delay(delay).InRealTime();
  Tween(frame).To(engine::kAnchored, *place, seconds).Ease(Ease::OutBack).Delay(delay).InRealTime();
  if (zoom == 1) return;
  frame.SetZoom(zoom);
  Tween(frame).To(engine::kZoom, 1, seconds).Ease(Ease::OutBack).Delay(delay).InRealTime();
}

DESCRIBE(Arrives, from, zoom, delay, seconds);

}  // namespace game
