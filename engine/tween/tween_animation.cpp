/*
 * Plays one tween that data describes: Replay resolves the field named by what, reads to and from
 * as numbers and builds a Tween from them. The tween is kept for this component, so later calls of
 * Play and Replay can resume or restart it through the same handle.
 */
#include "engine/tween/tween_animation.h"

namespace engine {
namespace {

Vec4 Numbers(const Json& from, unsigned& parts) {
  Reading reading;
  if (from.IsText()) {
    Color color;
    Value<Color>::Read(color, from, reading);
    return ToNumbers(color);
  }
  // One number fills all four, so 2 for a scale means 2 on each axis.
  if (from.IsNumber()) return {from.Float(), from.Float(), from.Float(), from.Float()};
  Vec4 numbers;
  float* const all[] = {&numbers.x, &numbers.y, &numbers.z, &numbers.w};
  const size_t count = std::min<size_t>(from.Items().size(), 4);
  for (size_t i = 0; i < count; ++i) *all[i] = from.Items()[i].Float();
  // Two items give (1 << 2) - 1 = 3, the bits of x and y.
  parts &= (1u << count) - 1;  // [x, y] leaves z as it is
  return numbers;
}

}  // namespace

void TweenAnimation::Play() {
  if (tween.Running()) {
    tween.Resume();
  } else {
    Replay();
  }
}

void TweenAnimation::Replay() {
  // A kept tween is restarted as it was built; the settings read below are not looked at again.
  if (tween.Exists()) return tween.Restart();
  const NumberField field = FindNumberField(*object, what);
  Property<Referable, Vec4> property{field.name, [field](Referable&) { return field.get(); },
                                     [field](Referable&, Vec4 value) { field.set(value); }};
  property.parts = field.parts;
  unsigned written = field.parts;
  const Vec4 end = Numbers(to, written);
  Tween made(*field.owner);
  if (by) {
    made.By(property, end, seconds);
  } else {
    made.To(property, end, seconds);
  }
  made.Only(written);
  if (!from.IsNull()) made.From(Numbers(from, written));
  made.Ease(ease).Delay(delay).Loop(laps, looping).Id(id).Group(*this).Kept(*this);
  made.OnLap(this, &TweenAnimation::Lap).OnEnd(this, &TweenAnimation::Ended);
  if (realTime) made.InRealTime();
  // Start takes the run out of made, so its destructor has nothing left to start.
  tween = made.Start();
}

void TweenAnimation::Enabled() {
  if (playsWhenEnabled) Replay();
}
void TweenAnimation::Disabled() {
  if (!stopsWhenDisabled) return;
  tween.Rewind();
  tween.End();
}

DESCRIBE(TweenAnimation, what, to, from, by, seconds, delay, ease, laps, looping, realTime, playsWhenEnabled,
         stopsWhenDisabled, id, lapped, ended, Play, Replay, Pause, Rewind, End, Complete);

}  // namespace engine
