/*
 * Moves a row of slides so that one is in view, and lets a finger pull that slide and turn the
 * row. Start lays the slides out and sets the gap that every later move needs; after that Showroom
 * moves only its own frame, and slide i is in view at x = -gap * i. A swipe moves the single slide
 * instead, and raises `next` or `back` for listeners to act on.
 */
#include "game/ui/kit/showroom.h"

#include "engine/ui/properties.h"

namespace game::kit {

DESCRIBE(Showroom, showroomSlideTime);
DESCRIBE(EachItemInShowroom);
DESCRIBE(SwipeShowroomHandler, showroom, next, back);

void Showroom::Start() {
  gapBetweenShips = Get<engine::Frame>()->Width();
  for (int i = 0; i < Count(); ++i) {
    engine::Frame& slide = *object->Children()[i]->Get<engine::Frame>();
    slide.SetAnchoredPosition(slide.AnchoredPosition() + engine::Vec2{gapBetweenShips * i, 0});
  }
}

// Round an end it comes from far beyond the target, so that it still moves the way the finger went.
int Showroom::CaculateIndex(bool plus) {
  // With four slides, a step back from 0 starts at place 6 and runs to 3; a step on from 3 starts
  // at place -3 and runs to 0.
  const int last = Count() - 1, index = CurrentSlideIndex + (plus ? 1 : -1);
  if (index < 0) {
    ShowroomSlide(last, 2 * last);
  } else if (index > last) {
    ShowroomSlide(0, -last);
  } else {
    ShowroomSlide(index);
  }
  slideOneTime = true;
  return CurrentSlideIndex;
}

void Showroom::JumpTo(int index) {
  if (!slideOneTime && index != CurrentSlideIndex) ShowroomSlide(index);
  CurrentSlideIndex = index;
}

void Showroom::SetSlide(int index) {
  move.End();  // it may have been left in the middle of a step
  engine::Frame& frame = *Get<engine::Frame>();
  frame.SetAnchoredPosition({-gapBetweenShips * index, frame.AnchoredPosition().y});
}

void Showroom::ShowroomSlide(int index, std::optional<int> from) {
  move.Complete();
  if (from) SetSlide(*from);
  CurrentSlideIndex = index;
  move = engine::Tween(Get<engine::Frame>())
             .To(engine::kAnchoredX, -gapBetweenShips * index, showroomSlideTime)
             .OnEnd(this, &Showroom::Entry);
}

// --- Swiping ---

void EachItemInShowroom::DragBy(float units) {
  bounce.End();
  engine::Frame& frame = *Get<engine::Frame>();
  // Recorded only once, before the first move, so a drag that interrupts a bounce doesn't take a
  // halfway position for the slide's place.
  if (!oriPosAtShowroom) oriPosAtShowroom = frame.AnchoredPosition().x;
  frame.SetAnchoredPosition(frame.AnchoredPosition() + engine::Vec2{units, 0});
}

void EachItemInShowroom::BounceBackOriPos() {
  if (!oriPosAtShowroom) return;
  bounce = engine::Tween(Get<engine::Frame>())
               .To(engine::kAnchoredX, *oriPosAtShowroom, 0.1f)
               .Ease(engine::Ease::Linear);
}

void EachItemInShowroom::PutBack() {
  // Moves by what is missing: from 650 to a place of 800 by 150. DragBy also ends a running
  // bounce.
  if (oriPosAtShowroom) DragBy(*oriPosAtShowroom - Get<engine::Frame>()->AnchoredPosition().x);
}

void SwipeShowroomHandler::DragBegan(const engine::Touch&) {
  deltaValue = 0;
  item = showroom->object->Children().at(showroom->CurrentSlideIndex)->Get<EachItemInShowroom>();
}

void SwipeShowroomHandler::Dragged(const engine::Touch& touch) {
  const float pulled = (touch.inWorld.x - touch.from.x) * 100;
  // `pulled` counts from where the touch began, so only the change is applied: 30 and then 50 move
  // the slide by 30 and by 20.
  item->DragBy(pulled - std::exchange(deltaValue, pulled));
}

void SwipeShowroomHandler::DragEnded(const engine::Touch&) {
  constexpr float kTurnsFrom = 100;
  // A pull of exactly 100 still bounces back; after rounding it takes 101 to turn.
  if (std::round(std::abs(deltaValue)) <= kTurnsFrom) return item->BounceBackOriPos();
  (deltaValue < 0 ? next : back).Raise();
  item->PutBack();
}

}  // namespace game::kit
