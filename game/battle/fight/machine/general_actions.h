// Actions that bosses and mini-bosses have in common. `Action` is EnemyActionBase or MiniBossActionSequence.
#pragma once

#include "game/battle/fight/body/boss_looks.h"
#include "game/battle/fight/body/collider_control.h"
#include "game/battle/fight/machine/animation_step.h"
#include "game/core/util/effects.h"
#include "game/fx/shake.h"

namespace game::fight {

// An entrance out of a flash, where it will fight.
template <class Action>
class QuickAppear : public Action {
 public:
  Ref<engine::Drawer> renderer;  // default: its skeleton
  Vec2 rPositionAppear;          // relative, in the units of its kind
  Ref<engine::Effect> vfxOnStart, vfxAppear;
  SoundFxToPlay sfxOnStart, sfxOnAppear;
  float delayBeforeAppear = 0.5f, delayShowRenderer = 0.1f, delayAfterAppear = 0.5f;
  std::optional<ShakingConfig> shakingOnAppear;
  bool isAimToTargetOnAppear = true;
  Ref<MiniBossTintBackgroundColor> originTintColorHandler, bossTintColorHandler;
  engine::Event<> onStart, onAppear, onEnd;

 protected:
  virtual void Aim(bool atTarget) = 0;  // else straight ahead
  virtual void PlayAppearing() = 0;
  virtual void PlayIdle() = 0;

  // The body is moved and hidden first, and can't be hit until it is shown again. With the default
  // delays it appears after 0.6 seconds and a tick, and the whole entrance takes 1.35 seconds and
  // a tick.
  engine::Routine Appear(SceneObject& body, Vec2 place) {
    using namespace ParticleSystemExtension;
    body.SetWorldPosition(place);
    body.SetWorldAngle(0);
    Show(false);
    Aim(false);
    // The origin is sampled before the boss's own tint starts further down, or the sample could
    // already contain it.
    if (originTintColorHandler) originTintColorHandler->SampleOriginTint();
    onStart.Raise();
    co_await engine::NextTick();

    PlayIfExisted(vfxOnStart.Get());
    sfxOnStart.PlaySound();
    co_await engine::Seconds(delayBeforeAppear);

    StopIfExisted(vfxOnStart.Get());
    PlayIfExisted(vfxAppear.Get());
    sfxOnAppear.PlaySound();
    if (shakingOnAppear) shakingOnAppear->StartShake();
    if (bossTintColorHandler) bossTintColorHandler->StartApply();
    // The animation starts while the body is still hidden, so that it comes into view already in
    // motion and not in its old pose.
    PlayAppearing();
    co_await engine::Seconds(delayShowRenderer);

    Show(true);
    if (isAimToTargetOnAppear) Aim(true);
    onAppear.Raise();
    co_await engine::Seconds(delayAfterAppear);
    PlayIdle();
    co_await engine::Seconds(0.25f);
  }

  void OnFinishedAction() override {
    Action::OnFinishedAction();
    // Raising it here and not at the end of Appear also reaches the listeners when the entrance is
    // ended early as finished.
    onEnd.Raise();
  }
  void CleanUp() override {
    ParticleSystemExtension::StopIfExisted(vfxOnStart.Get());
    // The entrance may be cut while the body is hidden. Without this it would stay invisible and
    // its colliders off.
    Show(true);
  }

 private:
  void Show(bool on) {
    (renderer ? *renderer : this->SkeletonAnimation()).SetEnabled(on);
    // The result is used unchecked: a MiniBossColliderControl must be found from this object
    // upwards.
    auto& colliders = *this->object->template GetAbove<MiniBossColliderControl>();
    on ? colliders.EnableAllColliders() : colliders.DisableAllColliders();
  }
};

// Lists a kind's own fields after those that both have.
#define DESCRIBE_QUICK_APPEAR(Kind, ...)                                                                   \
  DESCRIBE(Kind, renderer, rPositionAppear, vfxOnStart, vfxAppear, sfxOnStart, sfxOnAppear,                \
           delayBeforeAppear, delayShowRenderer, delayAfterAppear, shakingOnAppear, isAimToTargetOnAppear, \
           originTintColorHandler, bossTintColorHandler, onStart, onAppear, onEnd, __VA_ARGS__)

// Plays animation steps one after the other. It is their StepAnimator too, so that templates set both in one.
template <class Action, class Step>
class PlayAnimation : public Action, public StepAnimator {
 public:
  // The routine and `current` point into this list, so it must not change while the steps play.
  std::vector<Step> animationSequence;
  float scaleOnEnd = -1;  // of the body; below 0 it stays
  engine::Event<> onFinishedAllAnimation;

  void Disabled() override { StopListening(); }

 protected:
  virtual std::optional<float> Pose(const Step& step) = 0;  // see AnimationStep::Pose
  virtual void EndPose(const Step&) {}

  engine::Routine PlaySteps(SceneObject& body) {
    const StepAnimator& beside = *this;
    skeleton = &this->SkeletonAnimation();
    // One listener serves the whole sequence, and an event goes only to the step that is playing
    // then.
    skeleton->happened.Add(this, [this](const engine::SkeletonEvent& event) {
      if (current) current->Hear(event);
    });
    // Each step counts its own jumps, from 0 in every run. If the third step has loopbackIndex 0
    // and loopbackTimes 2, the first three play three times in all before the fourth. A count is
    // not reset when a later step jumps back over it.
    std::vector<int> loopedBack(animationSequence.size());
    for (size_t index = 0; index < animationSequence.size();) {
      current = &animationSequence[index];
      co_await current->Play(*this, beside, [this] { return Pose(*current); });
      // This also comes after a step that is not enabled, for which Pose was not called; an
      // override has to allow for that.
      EndPose(*current);
      index = current->Next(index, loopedBack[index]);
    }
    // Cleared so that CleanUp does not end the last pose a second time.
    current = nullptr;
    if (scaleOnEnd >= 0) body.SetScale(scaleOnEnd);
    onFinishedAllAnimation.Raise();
  }

  void CleanUp() override {
    StopListening();
    // A step is still set here only if the sequence was cut during it. Its pose is then ended, as
    // PlaySteps no longer gets to do it.
    if (const Step* cutShort = std::exchange(current, nullptr)) EndPose(*cutShort);
    Rest();
  }

 private:
  void StopListening() {
    // The skeleton is known only once the steps have begun, but the action may be disabled or
    // cleaned up before that.
    if (skeleton) skeleton->happened.RemoveOwner(this);
  }

  Ref<engine::Skeleton> skeleton;
  const Step* current = nullptr;
};

}  // namespace game::fight
