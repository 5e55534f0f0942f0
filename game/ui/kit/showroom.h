// A carousel of slides side by side, one screen apart.
#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/frame.h"
#include "engine/ui/touch.h"

namespace game::kit {

// Its children are the slides.
class Showroom : public engine::Component {
 public:
  float showroomSlideTime = 0.5f;
  int CurrentSlideIndex = 0;
  bool slideOneTime = false;  // a step has been made, so a jump only records its index

  int CaculateIndex(bool plus);  // goes one step, round the ends, and returns the new index
  void JumpTo(int index);
  void ResetShowroomSlide() { slideOneTime = false; }
  void SetSlide(int index);  // at once
  virtual void Entry() {}    // a slide has come to rest

  void Start() override;

 private:
  int Count() const { return static_cast<int>(object->Children().size()); }
  void ShowroomSlide(int index, std::optional<int> from = {});

  float gapBetweenShips = 0;  // interface units
  engine::RunningTween move;
};

class EachItemInShowroom : public engine::Component {
 public:
  void DragBy(float units);
  void BounceBackOriPos();
  void PutBack();
  void Disabled() override { PutBack(); }

 private:
  std::optional<float> oriPosAtShowroom;  // its place in the row, while it is dragged away from there
  engine::RunningTween bounce;
};

// Lets a finger drag the shown slide sideways, and turns the carousel if it goes far enough.
class SwipeShowroomHandler : public engine::Component, public engine::Touchable {
 public:
  engine::Ref<Showroom> showroom;
  engine::Event<> next, back;

  bool TakesDrag(engine::Vec2 way) override { return std::abs(way.x) > std::abs(way.y); }
  void DragBegan(const engine::Touch& touch) override;
  void Dragged(const engine::Touch& touch) override;
  void DragEnded(const engine::Touch& touch) override;

 private:
  engine::Ref<EachItemInShowroom> item;
  float deltaValue = 0;  // interface units
};

}  // namespace game::kit
