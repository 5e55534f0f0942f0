/*
 * Moves the tree's content with the finger and, after a quick flick, lets it glide to a target.
 * The drag handlers set vTarget, a delayed KeepInBounds corrects it, and Update moves the content
 * while isMove is on. A new touch stops the glide through StopMoving.
 */
#include "game/meta/chapter/talents/talent_scroll.h"

#include "game/state/chapter/talents/talent_manager.h"

namespace game::chapter {

DESCRIBE(TalentScroll, rectContent, graphicRaycastContent, isActiveMove, vMaxPos, vMinPos, ActiveMove,
         FirstShowMoveToCurrent);

constexpr float kUnitsPerWorldUnit = 100, kBoundsCheckDelay = 0.1f;

void TalentScroll::FirstShowMoveToCurrent() {
  // Whole division: 20 unlocked sub talents give 2 steps, so y becomes -800.
  const int steps = TalentManager::Instance()->GetTotalSubTalentUnlockLevel() / 7;
  rectContent->SetAnchoredPosition({0, -400.f * steps});
}

void TalentScroll::StopMoving() {
  isMove = false;
  graphicRaycastContent->catchesTouches = true;
}

void TalentScroll::DragBegan(const engine::Touch& touch) {
  posYStart = fLastDragPos = touch.inWorld.y;
  timeEnter = touch.seconds;
  StopMoving();
}

void TalentScroll::Dragged(const engine::Touch& touch) {
  const float moved = touch.inWorld.y - std::exchange(fLastDragPos, touch.inWorld.y);
  vTarget = rectContent->AnchoredPosition() + engine::Vec2{0, moved * kUnitsPerWorldUnit};
  rectContent->SetAnchoredPosition(vTarget);
  After(kBoundsCheckDelay, &TalentScroll::KeepInBounds, engine::TimeKind::Real);
}

void TalentScroll::DragEnded(const engine::Touch& touch) {
  constexpr float kLongestFlick = 0.2f, kShortestWay = 10, kGlide = 50;
  // At least one tick, since the glide below divides by it.
  const float seconds = std::max(touch.seconds - timeEnter, engine::Clock::kTick);
  const float way = touch.inWorld.y - posYStart;
  if (seconds < kLongestFlick && std::abs(way) * kUnitsPerWorldUnit > kShortestWay) {
    isMove = true;
    graphicRaycastContent->catchesTouches = false;
    // A way of 0.5 in 0.1 seconds sets the target 0.5 * 50 / 0.1 = 250 units further on.
    vTarget.y = rectContent->AnchoredPosition().y + way * kGlide / seconds;
  }
  After(kBoundsCheckDelay, &TalentScroll::KeepInBounds, engine::TimeKind::Real);
}

void TalentScroll::KeepInBounds() {
  // vMinPos holds the highest y and vMaxPos the lowest, 0 and -19920 by default.
  if (vTarget.y >= vMinPos.y) {
    vTarget = vMinPos;
    isMove = true;
    return;
  }
  if (vTarget.y < vMaxPos.y) {
    vTarget = vMaxPos;
    isMove = true;
  }
  if (isMove) graphicRaycastContent->catchesTouches = false;
}

void TalentScroll::Update() {
  if (isActiveMove && isMove)
    rectContent->SetAnchoredPosition(
        Lerp(rectContent->AnchoredPosition(), vTarget, 2 * engine::Clock::kTick));
}

}  // namespace game::chapter
