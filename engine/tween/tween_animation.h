// A tween set up in data:
//
//   "TweenAnimation": { "what": ".scale", "to": 1.1, "seconds": 0.4, "ease": "InOutSine", "laps": -1,
//                       "looping": "BackAndForth" }
//
// It plays whenever it is enabled, or when Play is called.
#pragma once

#include "engine/object/math_values.h"
#include "engine/tween/number_field.h"
#include "engine/tween/tween.h"

namespace engine {

ENUM_NAMES(Looping, Restart, BackAndForth, Onward);

class TweenAnimation : public Component {
 public:
  std::string what = ".position";  // see number_field.h
  Json to, from;    // a number, [x, y], or a color; without `from` it starts where the value stands
  bool by = false;  // `to` is an offset, not an end value
  float seconds = 1, delay = 0;
  Easing ease;
  int laps = 1;  // -1: endless
  Looping looping = Looping::Restart;
  bool realTime = false, playsWhenEnabled = true;
  bool stopsWhenDisabled = true;  // and is back at its start
  Name id;
  Event<> lapped, ended;

  void Play();    // on from where it was paused, or from the start
  void Replay();  // from the start
  void Pause() { tween.Pause(); }
  void Rewind() { tween.Rewind(); }
  void End() { tween.End(); }
  void Complete() { tween.Complete(); }
  bool Playing() const { return tween.Running(); }

  void Enabled() override;
  void Disabled() override;

 private:
  void Lap() { lapped.Raise(); }
  void Ended() { ended.Raise(); }
  RunningTween tween;
};

}  // namespace engine
