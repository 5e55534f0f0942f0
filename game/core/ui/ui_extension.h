// How parts of the interface come and go, and texts that count. Fades run in real time, so that popups open
// over a battle that stands still.
//
//   UIExtension::HideImmedialyCanvas(group);
//   UIExtension::ShowCanvas(group);                        can be pressed at once, seen 0.2 s later
//   UIExtension::PushIn(*reward)                           a RunningTween: of its fade
//   UITextExtension::LinearIntN0(*gold, 0, 12345, 0.5f);   rolls to 12,345
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "engine/ui/properties.h"
#include "game/core/util/join.h"

namespace game {

using engine::FadeGroup;
using engine::Frame;
using engine::Label;
using engine::RunningTween;
using engine::SceneObject;
using Action = std::function<void()>;

namespace UIExtension {

// The first five accept a null group. A show ends a hide that still runs, and the other way round.
void ShowCanvas(FadeGroup* group, float time = 0.2f, float delay = 0,
                std::optional<engine::Easing> curve = {}, Action onComplete = {});
void HideCanvas(FadeGroup* group, float time = 0.2f, float alpha = 0, bool isSetActive = false,
                std::optional<engine::Easing> curve = {});
void ShowImmedialyCanvas(FadeGroup* group);
void HideImmedialyCanvas(FadeGroup* group, bool isTurnOff = false);
void ShowCanvasNotGob(FadeGroup* group);  // does not activate its object

void SetInteractiveCG(FadeGroup* group, bool isCanInteractive);  // off: half transparent
void SetCanvasGroup(FadeGroup* group, bool isShow);

// Pop-in and pop-out animations, as for a reward that drops into place. Touches count only while it is fully
// shown.
RunningTween PushIn(FadeGroup& group, float scale = 1, float duration1 = 0.1f, float duration2 = 0.1f,
                    Action callback = {});
RunningTween PushOut(FadeGroup& group, float scale = 0.9f, float duration1 = 0.1f, float duration2 = 0.1f,
                     Action callback = {});

void Appear(FadeGroup& group, float time = 0.2f, Action callback = {});
void AppearNow(FadeGroup& group, Action callback = {});
void DisAppear(FadeGroup& group, Action callback = {});
void DisAppearNow(FadeGroup& group);

void Appear(Frame& frame, engine::Vec2 size, Action callback = {});
void DisAppear(Frame& frame, Action callback = {});
void AppearNow(SceneObject& object, Action callback = {});
void ShakeRotation(Frame& frame, float duration, float angle);

}  // namespace UIExtension

namespace UITextExtension {
void LinearInt(Label& text, int from, int to, float duration, Action callback = {});
void LinearIntN0(Label& text, int from, int to, float duration, Action callback = {});  // 12,345
// Returns nullopt, and changes nothing, if the label already has that size.
std::optional<RunningTween> TweenFontSize(Label& text, float to, float duration);
}  // namespace UITextExtension

namespace QExtension {
template <class... Values>
void textf(Label& label, std::string_view format, const Values&... values) {
  label.SetText(engine::Format(format, values...));
}
}  // namespace QExtension

}  // namespace game
