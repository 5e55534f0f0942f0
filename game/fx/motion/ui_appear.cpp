/*
 * Brings groups in by lifting them above their places and letting them drop and fade in, and takes
 * them out by the reverse way. Both directions aim at places remembered on the first call, and
 * each call stops the routine of the one before, so callbacks which that one still owed are not
 * called.
 */
#include "game/fx/motion/ui_appear.h"

#include "engine/ui/properties.h"
#include "game/core/constants.h"

namespace game {

using engine::FadeGroup;
using engine::Frame;
using engine::Tween;

namespace {
constexpr float kAppearDrop = 50, kAppearSeconds = 0.15f;
}

void UIAppear::RememberPlaces() {
  StopRoutines();
  // Taken only once, since later a group may be caught in the middle of a move. The list of groups
  // must not grow after that.
  if (!originalPositions.empty()) return;
  for (const auto& group : cvasComponent)
    originalPositions.push_back(group->Get<Frame>()->AnchoredPosition());
}

void UIAppear::Lift(size_t index) {
  cvasComponent.at(index)->Get<Frame>()->SetAnchoredPosition(originalPositions[index] +
                                                             engine::Vec2{0, kAppearDrop});
}

void UIAppear::onIn(engine::Callback<> center, engine::Callback<> complete) {
  RememberPlaces();
  for (size_t i = 0; i < cvasComponent.size(); ++i) Lift(i);
  Run(ComeIn(center, complete));
}

// The whole list still passes through ComeIn, but the other groups start from where they stand. An
// index outside the list makes at() in Lift throw.
void UIAppear::onIn(int index, engine::Callback<> center, engine::Callback<> complete) {
  RememberPlaces();
  Lift(index);
  Run(ComeIn(center, complete));
}

void UIAppear::onOut(bool isActive, engine::Callback<> center) {
  RememberPlaces();
  // Without groups the loop in GoOut would never reach its call of `center`.
  if (isActive && cvasComponent.empty()) return center();
  Run(GoOut(isActive, center));
}

engine::Routine UIAppear::ComeIn(engine::Callback<> center, engine::Callback<> complete) {
  for (size_t i = 0; i < cvasComponent.size(); ++i) {
    FadeGroup& group = *cvasComponent[i];
    Tween(group.Get<Frame>()).To(engine::kAnchored, originalPositions[i], kAppearSeconds).InRealTime();
    Tween(group).To(&FadeGroup::alpha, 1, Const::timeUIAppearFade).InRealTime();
    Tween(group.object).ScaleTo(1, Const::timeUIScale).InRealTime();  // a hide has shrunk it
    group.catchesTouches = true;
    co_await engine::NextTick();
    // With four groups this comes at index 2, one tick after the third has started.
    if (i == cvasComponent.size() / 2) center();
  }
  // The last group started only a tick ago; this waits for its drop, not for its fade.
  co_await engine::RealSeconds(kAppearSeconds);
  complete();
}

engine::Routine UIAppear::GoOut(bool oneByOne, engine::Callback<> center) {
  for (size_t i = 0; i < cvasComponent.size(); ++i) {
    // With six groups two are already leaving by now; with one or two groups it comes before the
    // first moves.
    if (i == cvasComponent.size() / 3) center();
    FadeGroup& group = *cvasComponent[i];
    Tween rise(group.Get<Frame>());
    // Measured from the remembered place, so repeated hides don't climb higher and higher.
    rise.To(engine::kAnchoredY, originalPositions[i].y + kAppearDrop, kAppearSeconds);
    if (oneByOne) rise.InRealTime();
    rise.Start();
    Tween(group).To(&FadeGroup::alpha, 0, Const::timeUIAppearFade).InRealTime();
    if (!oneByOne) continue;
    Tween(group.object).ScaleTo(Const::uiScale90, Const::timeUIScale).InRealTime();
    co_await engine::RealSeconds(Const::timeUIWait);
  }
}

DESCRIBE(UIAppear, cvasComponent);

}  // namespace game
