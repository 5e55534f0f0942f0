// One step of a scripted animation, with calls of its own. Steps repeat, and may jump back.
#pragma once

#include "engine/clip/clip_player.h"
#include "engine/skeleton/skeleton.h"
#include "game/battle/fight/machine/bound_calls.h"
#include "game/fx/sound_fx.h"

namespace game::fight {

struct MGAnimEventTrigger {
  Name eventId;  // of the skeleton
  BoundCalls handler;
};

// The state-machine animator that steps may play beside the skeleton.
struct StepAnimator {
  engine::Ref<engine::ClipPlayer> animator;  // may be none
  bool useAnimatorDur = false;
  float animatorTimeScale = 1;  // between steps

  void Rest() const;
};

// Each kind of boss adds how its skeleton is posed.
struct AnimationStep {
  bool isEnabled = true;
  float delay = 0;
  int wholeLoops = 1;
  float duration = 0;         // of one loop; 0: as long as the animator's state, or as the pose says
  std::string animationName;  // a state of the animator
  float animationTimeScale = 1;
  bool useRootMotion = false;  // the state moves the animator's object on from where it is
  SoundFxToPlay sfxOnStartAnim;
  BoundCalls startAnim, endAnim;  // of each loop
  float startInvokeDelay = 0;
  std::vector<MGAnimEventTrigger> animEventTriggers;
  int loopbackIndex = -1, loopbackTimes = 0;  // the step to jump back to, and how often

  // All its loops. `pose` starts the skeleton's animation and gives its length, if that is to be waited for.
  using Pose = std::function<std::optional<float>()>;
  Routine Play(engine::Component& owner, const StepAnimator& beside, Pose pose) const;
  void Hear(const engine::SkeletonEvent& event) const;
  // The index of the step that comes after this one. `loopedBack` counts this step's jumps.
  size_t Next(size_t index, int& loopedBack) const {
    return loopbackIndex >= 0 && loopedBack++ < loopbackTimes ? loopbackIndex : index + 1;
  }

 private:
  Routine RaiseStart() const;
};

// A record's description does not inherit fields: this lists a step's own before those of its kind.
#define DESCRIBE_ANIMATION_STEP(Kind, ...)                                                                 \
  DESCRIBE(Kind, isEnabled, delay, wholeLoops, duration, animationName, animationTimeScale, useRootMotion, \
           sfxOnStartAnim, startAnim, endAnim, startInvokeDelay, animEventTriggers, loopbackIndex,         \
           loopbackTimes, __VA_ARGS__)

}  // namespace game::fight
