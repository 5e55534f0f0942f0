/*
 * Runs one tutorial step at a time. A routine brings up the dark layer, waits, then lays the tap
 * effect on the control; if a press is to end the step, it also raises the control and listens to
 * it. The press ends the step before it calls the caller's action. A new step clears the one
 * before it through MakeWay, and Update ends a step whose control is gone or asleep.
 */
#include "game/ui/popups/highlight.h"

#include "engine/draw/properties.h"
#include "engine/ui/button.h"
#include "engine/ui/raise.h"
#include "engine/ui/toggle.h"
#include "game/app/hub.h"

namespace game {

using engine::SceneObject;

namespace {
void SetTutorial(bool on) {
  if (VelmManager::Exists()) VelmManager::Instance()->tutorial.isTutorial = on;
}
}  // namespace

void TutorialHighlight::ShowTutorial(SceneObject& target) {
  MakeWay();
  running = Run(Highlight(&target, false, kLiftDelay));
}

void TutorialHighlight::Begin(SceneObject& target, engine::Callback<> act, bool isLast, float delay) {
  // Checked before MakeWay, so a wrong target throws while the step that is running stays as it
  // was.
  if (!target.Get<engine::Button>() && !target.Get<engine::Toggle>())
    throw std::invalid_argument(target.Describe() + " is nothing that a player could use");
  MakeWay();
  then = std::move(act);
  endsAll = isLast;
  running = Run(Highlight(&target, true, delay));
}

engine::Routine TutorialHighlight::Highlight(engine::Ref<SceneObject> target, bool isHooked, float delay) {
  SetTutorial(true);
  isOn = true;
  shown = target;
  cvasTutorial->object->SetActive(true);
  engine::Tween(cvasTutorial).To(engine::kSpriteAlpha, 0.65f, 0.1f).InRealTime();
  if (delay > 0) co_await engine::RealSeconds(delay);
  // The control may vanish during the wait. isOn is still set, so the next Update clears the dark
  // layer.
  if (!shown) co_return;
  efxTutClick->SetWorldPosition(shown->WorldPosition());
  efxTutClick->SetActive(true);
  if (!isHooked) co_return;
  raised = engine::Raise(*shown, "tutorial", 1);
  if (engine::Button* button = shown->Get<engine::Button>())
    button->onClick.Add(this, &TutorialHighlight::Used);
  if (engine::Toggle* toggle = shown->Get<engine::Toggle>())
    toggle->onChange.Add(this, &TutorialHighlight::Used);
}

// The control's own handlers run before ours. If one of them begins the next step, this step was used.
void TutorialHighlight::MakeWay() {
  const engine::Button* button = shown && raised ? shown->Get<engine::Button>() : nullptr;
  if (button && button->onClick.Raising()) Used();
  EndTutorialStep();
}

void TutorialHighlight::Used() {
  // Both are taken out first and the action is called last, because it may begin the next step.
  // That would overwrite `then` and endsAll, and an EndTutorialStep after it would tear the new
  // step down.
  const engine::Callback<> act = std::move(then);
  const bool isLast = endsAll;
  EndTutorialStep();
  if (isLast) SetTutorial(false);
  act();
}

// Can be called at any stage, even with no step running. The routine stops first, so it can't
// raise or hook the control afterwards. The tutorial flag stays on, for the steps that may follow.
void TutorialHighlight::EndTutorialStep() {
  running.Stop();
  raised.End();
  if (shown) {
    if (engine::Button* button = shown->Get<engine::Button>()) button->onClick.RemoveOwner(this);
    if (engine::Toggle* toggle = shown->Get<engine::Toggle>()) toggle->onChange.RemoveOwner(this);
  }
  shown = nullptr;
  isOn = false;
  efxTutClick->SetActive(false);
  cvasTutorial->color.a = 0;
  cvasTutorial->object->SetActive(false);
}

void TutorialHighlight::EndTutorialWithLastStep() {
  SetTutorial(false);
  EndTutorialStep();
}

void TutorialHighlight::Update() {
  if (isOn && (!shown || !shown->Awake())) EndTutorialStep();
}

DESCRIBE(TutorialHighlight, cvasTutorial, efxTutClick, EndTutorialStep, EndTutorialWithLastStep);

}  // namespace game
