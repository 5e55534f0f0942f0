// A slider along its frame: a fill that grows and a knob that travels.
#pragma once

#include "engine/ui/frame.h"
#include "engine/ui/touch.h"

namespace engine {

class Slider : public Component, public Touchable {
 public:
  using Requires = Frame;
  float value = 0, min = 0, max = 1;
  bool whole = false;    // whole numbers only
  bool upright = false;  // from the bottom up
  bool interactable = true;
  Ref<Frame> fill, knob;  // below this frame
  Event<float> onChange;

  void Set(float to);   // raises onChange if the value changes
  void Show(float to);  // raises no event
  void SetRange(float from, float to);
  float Share() const { return max != min ? Clamp01((value - min) / (max - min)) : 0; }

  void Enabled() override { SetRange(min, max); }
  bool TakesPress() override { return true; }
  void Pressed(const Touch& touch) override { Follow(touch); }
  bool TakesDrag(Vec2 way) override;
  void Dragged(const Touch& touch) override { Follow(touch); }

 private:
  void Follow(const Touch& touch);
  bool Change(float to);
  void ShowState();
};

}  // namespace engine
