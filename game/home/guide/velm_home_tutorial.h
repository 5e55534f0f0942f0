// The fleet home's own highlight, for the first step of the shop and talent tutorials. The caller lifts the
// control above the dark layer, and ends the step.
#pragma once

#include "engine/ui/fade_group.h"
#include "game/core/singletons.h"

namespace game::home {

class VelmHomeTutorial : public Singleton<VelmHomeTutorial> {
 public:
  engine::Ref<engine::FadeGroup> cvas;           // the dark layer, with an Image
  engine::Ref<engine::SceneObject> gobParticle;  // the tap effect

  void ShowTutorial(engine::Vec2 inWorld) { Play(Darken(inWorld)); }
  void EndTutorialWithoutLastStep() { Play(Lighten(false)); }
  void EndTutorial() { Play(Lighten(true)); }

  void Destroyed() override;

 private:
  void Play(engine::Routine step);
  engine::Routine Darken(engine::Vec2 inWorld);
  engine::Routine Lighten(bool isLastStep);
  engine::Routine Fade(float groupAlpha, float imageAlpha);

  engine::RunningRoutine playing;
};

}  // namespace game::home
