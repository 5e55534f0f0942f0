// Tutorial highlights outside battles: all but one control goes dark, a tap effect lies on it, and the step
// ends when the player uses it.
//
//   TutorialHighlight::Instance()->ShowTutorialWithBTN(*shopButton, {this, &Home::OpenShop});
//
// A control that goes away ends its step too.
#pragma once

#include "engine/event/token.h"
#include "engine/ui/image.h"
#include "game/core/singletons.h"

namespace game {

class TutorialHighlight : public OSingeton<TutorialHighlight> {
 public:
  engine::Ref<engine::Image> cvasTutorial;       // the dark layer
  engine::Ref<engine::SceneObject> efxTutClick;  // the tap effect

  void ShowTutorial(engine::SceneObject& target);  // the caller must end the step
  void ShowTutorialWithBTN(engine::SceneObject& target, engine::Callback<> act) { Begin(target, act, false); }
  // Lifts the control together with the dark layer, not a moment after it.
  void ShowTutorialAtOnce(engine::SceneObject& target, engine::Callback<> act) {
    Begin(target, act, false, 0);
  }
  void ShowTutorialWithBTNLastStep(engine::SceneObject& target) { Begin(target, {}, true); }
  void ShowTutorialWithToggle(engine::SceneObject& target) { Begin(target, {}, false); }
  void ShowTutorialWithToggleLastStep(engine::SceneObject& target) { Begin(target, {}, true); }
  void EndTutorialStep();
  void EndTutorialWithLastStep();

  void Update() override;

 private:
  static constexpr float kLiftDelay = 0.3f;  // real seconds

  void Begin(engine::SceneObject& target, engine::Callback<> act, bool isLast, float delay = kLiftDelay);
  engine::Routine Highlight(engine::Ref<engine::SceneObject> target, bool isHooked, float delay);
  void MakeWay();
  void Used();

  engine::Ref<engine::SceneObject> shown;
  engine::Callback<> then;
  bool isOn = false, endsAll = false;
  engine::Token raised;
  engine::RunningRoutine running;
};

}  // namespace game
