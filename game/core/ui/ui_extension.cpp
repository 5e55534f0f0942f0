/*
 * Shows, hides, resizes and shakes parts of the interface and rolls numbers in labels, mostly with
 * tweens. Fades of a group go through Fade, which first ends the group's running tweens, so the
 * latest call decides; the immediate forms end them too before they set their state. Whether a
 * group takes touches is set apart from its alpha, so it can change before or after the fade.
 * Callbacks run when the tween ends, or inside the call for the forms without one.
 */
#include "game/core/ui/ui_extension.h"

#include "engine/tween/tween.h"
#include "game/core/constants.h"

namespace game {

using engine::Referable;
using engine::Tween;
using engine::TweensOf;
using engine::Vec2;

namespace {

void SetOpen(FadeGroup& group, bool open) { group.interactable = group.catchesTouches = open; }

// Callbacks are empty by default, and calling an empty std::function would throw.
void Call(const Action& action) {
  if (action) action();
}

// A fade that replaces whatever fades the group now.
Tween Fade(FadeGroup& group, float alpha, float time) {
  // Without this an older fade would go on writing alpha, and its end could still deactivate an
  // object that has just been shown again.
  TweensOf(group).End();
  return std::move(Tween(group).To(&FadeGroup::alpha, alpha, time).InRealTime());
}

void Count(Label& text, int from, int to, float duration, const char* format, const Action& callback) {
  TweensOf(text).End();  // a longer count before it would have the last word
  // The lambda keeps the bare `format` pointer until the count ends, so it must outlive the tween,
  // as a string literal does. The label is held by reference.
  Tween(text)
      .Roll(from, to, duration, [&text, format](int now) { text.SetText(engine::Format(format, now)); })
      .InRealTime()
      .OnEnd(&text, [callback] { Call(callback); });
}

}  // namespace

void UIExtension::ShowCanvas(FadeGroup* group, float time, float delay, std::optional<engine::Easing> curve,
                             Action onComplete) {
  if (!group) return;
  SetOpen(*group, true);
  group->object->SetActive(true);
  // Alpha isn't reset, so a show that interrupts a hide goes on from the alpha reached so far.
  Tween fade = Fade(*group, 1, time);
  if (curve) fade.Ease(*curve);
  fade.Delay(delay).OnEnd(group, [onComplete] { Call(onComplete); });
}

void UIExtension::HideCanvas(FadeGroup* group, float time, float alpha, bool isSetActive,
                             std::optional<engine::Easing> curve) {
  if (!group) return;
  Tween fade = Fade(*group, alpha, time);
  if (curve) fade.Ease(*curve);
  // Deactivated only after the fade, as an inactive object would vanish at once.
  if (isSetActive) fade.OnEnd(group, [group] { group->object->SetActive(false); });
  // Touches end at the start of the fade, so a group on its way out can't be pressed.
  SetOpen(*group, false);
}

void UIExtension::ShowImmedialyCanvas(FadeGroup* group) {
  if (!group) return;
  TweensOf(*group).End();
  group->object->SetActive(true);
  group->Show(true);
}

void UIExtension::HideImmedialyCanvas(FadeGroup* group, bool isTurnOff) {
  if (!group) return;
  TweensOf(*group).End();
  group->Show(false);
  if (isTurnOff) group->object->SetActive(false);
}

void UIExtension::ShowCanvasNotGob(FadeGroup* group) {
  if (!group) return;
  TweensOf(*group).End();
  group->Show(true);
}

void UIExtension::SetInteractiveCG(FadeGroup* group, bool isCanInteractive) {
  // Turning it on is a full show that also activates the object. Turning it off leaves the
  // object's active state alone and only dims the group and closes it to touches.
  if (isCanInteractive) return ShowImmedialyCanvas(group);
  if (!group) return;
  TweensOf(*group).End();
  group->alpha = 0.5f;
  SetOpen(*group, false);
}

void UIExtension::SetCanvasGroup(FadeGroup* group, bool isShow) {
  if (isShow) {
    ShowCanvas(group);
  } else {
    // With the defaults the object stays active, only transparent and closed to touches.
    HideCanvas(group);
  }
}

RunningTween UIExtension::PushIn(FadeGroup& group, float scale, float duration1, float duration2,
                                 Action callback) {
  SceneObject& object = *group.object;
  SetOpen(group, false);
  object.SetActive(true);
  // Starts a fifth too large and shrinks to `scale`; z is kept.
  object.SetScale({1.2f, 1.2f, object.Scale().z});
  Tween(object).ScaleTo(scale, duration1).InRealTime();
  Tween fade = Fade(group, 1, duration2);
  // Set after Fade has ended the older tweens, which could write alpha, and before Start(), so
  // that the fade runs from 0.
  group.alpha = 0;
  // The end of the fade opens the group, so touches wait for duration2 even if the scaling takes
  // longer. The callback runs just before that.
  return fade.OnEnd(&group, [&group, callback] { Call(callback), SetOpen(group, true); }).Start();
}

RunningTween UIExtension::PushOut(FadeGroup& group, float scale, float duration1, float duration2,
                                  Action callback) {
  // Scales from whatever size the object has now. The object stays active and keeps the smaller
  // scale until something sets it again, as PushIn does.
  Tween(group.object).ScaleTo(scale, duration1).InRealTime();
  Tween fade = Fade(group, 0, duration2);
  return fade.OnEnd(&group, [&group, callback] { group.catchesTouches = false, Call(callback); }).Start();
}

void UIExtension::Appear(FadeGroup& group, float time, Action callback) {
  // Unlike ShowCanvas this doesn't activate the object, so it must be active already.
  Fade(group, 1, time).OnEnd(&group, [callback] { Call(callback); });
  SetOpen(group, true);
}

void UIExtension::AppearNow(FadeGroup& group, Action callback) {
  ShowCanvasNotGob(&group);
  Call(callback);
}

void UIExtension::DisAppear(FadeGroup& group, Action callback) {
  Fade(group, 0, 0.1f).OnEnd(&group, [callback] { Call(callback); });
  SetOpen(group, false);
}

void UIExtension::DisAppearNow(FadeGroup& group) { HideImmedialyCanvas(&group); }

void UIExtension::Appear(Frame& frame, Vec2 size, Action callback) {
  Tween(frame).To(engine::kSize, size, Const::timeUIScale).OnEnd(&frame, [callback] { Call(callback); });
}

void UIExtension::DisAppear(Frame& frame, Action callback) {
  Tween(frame).To(engine::kSize, Vec2(), 0.1f).OnEnd(&frame, [callback] { Call(callback); });
}

void UIExtension::AppearNow(SceneObject& object, Action callback) {
  object.SetScale(Const::uiScaleNormal);
  Call(callback);
}

void UIExtension::ShakeRotation(Frame& frame, float duration, float angle) {
  // Tweens of the frame and of its object are ended separately. An earlier shake would otherwise
  // turn the object at the same time.
  TweensOf(frame).End();
  TweensOf(*frame.object).End();
  Tween(frame.object).ShakeAngle(angle, duration);
  // Waits until the shake is over, then turns to angle 0, whatever the angle was before the call.
  Tween(frame.object).TurnTo(0, 0.1f).Delay(duration);
}

void UITextExtension::LinearInt(Label& text, int from, int to, float duration, Action callback) {
  Count(text, from, to, duration, "{0}", callback);
}

void UITextExtension::LinearIntN0(Label& text, int from, int to, float duration, Action callback) {
  Count(text, from, to, duration, "{0:N0}", callback);
}

std::optional<RunningTween> UITextExtension::TweenFontSize(Label& text, float to, float duration) {
  // An exact comparison, so a size that differs slightly still starts a tween.
  if (text.Size() == to) return {};
  return Tween(text).To(engine::kTextSize, to, duration).Start();
}

}  // namespace game
