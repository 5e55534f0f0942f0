// The actions that all bosses share: a quick entrance, animations, a threat, a move.
#include "engine/object/pool.h"
#include "game/battle/bosses/framework/enemy_move.h"
#include "game/battle/fight/body/collider_control.h"
#include "game/battle/fight/machine/animation_step.h"

namespace game::bosses {
namespace {

// Out of a flash, where it will fight.
class EnemyActionQuickAppear : public EnemyActionBase {
 public:
  Ref<Drawer> renderer;
  Ref<MiniBossColliderControl> miniBossColliderControl;
  Ref<EnemyAimToPlayerHelper> enemyAimToPlayerHelper;  // may be none
  Vec2 rPositionAppear;
  Ref<Effect> vfxOnStart, vfxAppear;
  SoundFxToPlay sfxOnStart, sfxOnAppear;
  float delayBeforeAppear = 0.5f, delayShowRenderer = 0.1f, delayAfterAppear = 0.5f;
  ShakingConfig shakingOnAppear;
  AnimAssetGroupConfig animOnStartAppear;
  bool isAimToTargetOnAppear = true;
  Event<> onStart, onAppear, onEnd;

 protected:
  Routine OnStartAction() override {
    mainTransform->SetWorldPosition(Vec3(ScreenPlace(rPositionAppear)));
    mainTransform->SetAngle(0);
    miniBossColliderControl->DisableAllColliders();
    renderer->SetEnabled(false);
    if (enemyAimToPlayerHelper) enemyAimToPlayerHelper->SetAimForward();
    onStart.Raise();
    co_await NextTick();
    PlayIfExisted(vfxOnStart.Get());
    sfxOnStart.PlaySound();
    co_await Seconds(delayBeforeAppear);

    StopIfExisted(vfxOnStart.Get());
    PlayIfExisted(vfxAppear.Get());
    sfxOnAppear.PlaySound();
    shakingOnAppear.StartShake();
    animManager->PlayAnimGroup(animOnStartAppear);
    co_await Seconds(delayShowRenderer);

    renderer->SetEnabled(true);
    miniBossColliderControl->EnableAllColliders();
    if (isAimToTargetOnAppear && enemyAimToPlayerHelper) enemyAimToPlayerHelper->SetAimTarget();
    onAppear.Raise();
    co_await Seconds(delayAfterAppear);
    animManager->DoIdle();
    co_await Seconds(0.25f);
  }
  void OnFinishedAction() override { onEnd.Raise(); }
};
DESCRIBE(EnemyActionQuickAppear, renderer, miniBossColliderControl, enemyAimToPlayerHelper, rPositionAppear,
         vfxOnStart, vfxAppear, sfxOnStart, sfxOnAppear, delayBeforeAppear, delayShowRenderer,
         delayAfterAppear, shakingOnAppear, animOnStartAppear, isAimToTargetOnAppear, onStart, onAppear,
         onEnd);

class EnemyPlayAnimation : public EnemyActionBase {
 public:
  struct SingleAnimationConfig : AnimationStep {
    bool isEnabled = true;
    AnimAssetGroupConfig animGroup;
    int skeletalLoops = 0;  // stored only
    bool addEmpty = false;  // stored only
  };

  std::vector<SingleAnimationConfig> animationSequence;
  Ref<ClipPlayer> animator;  // may be none
  bool useAnimatorDur = false;
  float animatorTimeScale = 1;  // between steps
  float scaleOnEnd = -1;        // of the body; below 0 it stays
  Event<> onFinishedAllAnimation;

  void Disabled() override { StopListening(); }

 protected:
  Routine OnStartAction() override {
    std::vector<int> loopedBack(animationSequence.size());
    for (size_t index = 0; index < animationSequence.size();) {
      const SingleAnimationConfig& step = animationSequence[index];
      SkeletonAnimation().happened.Add(this, [&step](const SkeletonEvent& event) { step.Hear(event); });
      const auto pose = [&] { return animManager->PlayAnimGroup(step.animGroup), std::optional<float>(); };
      if (step.isEnabled) co_await step.Play(*this, Animator(), pose);
      StopListening();
      index = step.Next(index, loopedBack[index]);
    }
    if (scaleOnEnd >= 0) mainTransform->SetScale(scaleOnEnd);
    onFinishedAllAnimation.Raise();
  }
  void CleanUp() override {
    StopListening();
    Animator().Rest();
  }

 private:
  StepAnimator Animator() const { return {animator, useAnimatorDur, animatorTimeScale}; }
  void StopListening() {
    if (Skeleton* skeleton = animManager ? animManager->Get<Skeleton>() : nullptr)
      skeleton->happened.RemoveOwner(this);
  }
};
DESCRIBE_ANIMATION_STEP(EnemyPlayAnimation::SingleAnimationConfig, isEnabled, animGroup, skeletalLoops,
                        addEmpty);
DESCRIBE(EnemyPlayAnimation, animationSequence, animator, useAnimatorDur, animatorTimeScale, scaleOnEnd,
         onFinishedAllAnimation);

class BossActionPlaySingleAnimWithEffect : public EnemyActionBase {
 public:
  float delayBeforePlayAnim = 1;
  float delayAfterPlayAnim = 1;  // stored only
  AnimAssetGroupConfig anim, animIdle;
  float duration = 1, delayEffect = 0;  // both from the start of `anim`
  Ref<Effect> vfx;
  TemplateRef prefabVfx;  // without a `vfx`
  Vec3 vfxSpawnPositionOffset;
  SoundFxGroup sfx;
  ShakingConfig shakingConfig;
  Event<> onStartAnim, onStartEffect;

 protected:
  Routine OnStartAction() override {
    animManager->PlayAnimGroup(animIdle);
    co_await Seconds(delayBeforePlayAnim);
    onStartAnim.Raise();
    animManager->PlayAnimGroup(anim);
    Run(ShowEffect());
    co_await Seconds(duration);
  }
  void CleanUp() override {
    StopIfExisted(vfx.Get());
    animManager->PlayAnimGroup(animIdle);
  }

 private:
  Routine ShowEffect() {
    if (delayEffect > 0) co_await Seconds(delayEffect);
    onStartEffect.Raise();
    PlayIfExisted(vfx.Get());
    if (!vfx && prefabVfx) Spawn(*prefabVfx, {.inWorld = object->WorldPosition() + vfxSpawnPositionOffset});
    sfx.PlaySounds();
    shakingConfig.StartShake();
  }
};
DESCRIBE(BossActionPlaySingleAnimWithEffect, delayBeforePlayAnim, delayAfterPlayAnim, anim, animIdle,
         duration, delayEffect, vfx, prefabVfx, vfxSpawnPositionOffset, sfx, shakingConfig, onStartAnim,
         onStartEffect);

class BossActionThreaten : public EnemyActionBase {
 public:
  float delayBeforeThreaten = 1, delayEffect = 0, threatenDuration = 1;
  AnimAssetGroupConfig animThreaten, animIdle;
  SoundFxGroup sfxThreaten;
  Ref<Effect> vfxThreaten;
  TessarShakingTweenConfig threatenCameraShake = TessarShakingTweenConfig::SmallShake;

 protected:
  Routine OnStartAction() override {
    animManager->PlayAnimGroup(animIdle);
    co_await Seconds(delayBeforeThreaten);
    animManager->PlayAnimGroup(animThreaten);
    if (delayEffect > 0) co_await Seconds(delayEffect);
    TessarCameraExtension::ShakePosition(nullptr, threatenCameraShake);
    sfxThreaten.PlaySounds();
    PlayIfExisted(vfxThreaten.Get());
    co_await Seconds(threatenDuration);
  }
  void CleanUp() override { animManager->PlayAnimGroup(animIdle); }
};
DESCRIBE(BossActionThreaten, delayBeforeThreaten, delayEffect, threatenDuration, animThreaten, animIdle,
         sfxThreaten, vfxThreaten, threatenCameraShake);

// Cancelling it does not stop the mover.
class EnemyMoveToPosition : public EnemyActionBase {
 public:
  bool isUseRelativePosition = true;
  Vec2 desitnationRelativePosition, destinationWorldPosition;
  Ref<EnemyMoveBase> movement;

 protected:
  Routine OnStartAction() override {
    co_await movement->MoveTo(isUseRelativePosition ? ScreenPlace(desitnationRelativePosition)
                                                    : destinationWorldPosition);
  }
};
DESCRIBE(EnemyMoveToPosition, isUseRelativePosition, desitnationRelativePosition, destinationWorldPosition,
         movement);

}  // namespace
}  // namespace game::bosses
