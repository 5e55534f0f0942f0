// The actions that all bosses share: a quick entrance, animations, a threat, a move.
#include "game/battle/fight/machine/general_actions.h"
#include "engine/object/pool.h"
#include "game/battle/bosses/framework/enemy_move.h"

namespace game::bosses {
namespace {

// Enters from a place given relative to the screen. The shared QuickAppear supplies the routine,
// and the overrides here tie its aiming and its poses to the boss's own helper and animations.
class EnemyActionQuickAppear : public QuickAppear<EnemyActionBase> {
 public:
  AnimAssetGroupConfig animOnStartAppear;

 private:
  Routine OnStartAction() override { return Appear(*mainTransform, ScreenPlace(rPositionAppear)); }
  void Aim(bool atTarget) override {
    auto* helper = object->GetAbove<EnemyAimToPlayerHelper>();
    // The helper is optional: without one above this object, the boss enters without turning its
    // aim.
    if (helper) atTarget ? helper->SetAimTarget() : helper->SetAimForward();
  }
  void PlayAppearing() override { animManager->PlayAnimGroup(animOnStartAppear); }
  void PlayIdle() override { animManager->DoIdle(); }
};
DESCRIBE_QUICK_APPEAR(EnemyActionQuickAppear, animOnStartAppear);

struct SingleAnimationConfig : AnimationStep {
  AnimAssetGroupConfig animGroup;
  int skeletalLoops = 0;  // stored only
  bool addEmpty = false;  // stored only
};
DESCRIBE_ANIMATION_STEP(SingleAnimationConfig, animGroup, skeletalLoops, addEmpty);

class EnemyPlayAnimation : public PlayAnimation<EnemyActionBase, SingleAnimationConfig> {
  Routine OnStartAction() override { return PlaySteps(*mainTransform); }
  // Starts the group and returns an empty optional, so PlaySteps learns no length from the
  // animation.
  std::optional<float> Pose(const SingleAnimationConfig& step) override {
    animManager->PlayAnimGroup(step.animGroup);
    return {};
  }
};
DESCRIBE(EnemyPlayAnimation, animationSequence, animator, useAnimatorDur, animatorTimeScale, scaleOnEnd,
         onFinishedAllAnimation);

// Idles, plays one animation and shows an effect beside it. The effect has its own routine, so the
// action lasts delayBeforePlayAnim plus duration, whatever delayEffect is. With 1, 1 and 0.5, the
// effect comes after 1.5 seconds and the action ends after 2.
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
    // Run and not awaited; otherwise delayEffect would be added to the duration.
    Run(ShowEffect());
    co_await Seconds(duration);
  }
  void CleanUp() override {
    // Only the placed effect is stopped. An instance spawned from prefabVfx is not remembered
    // here, so nothing in this class ends it.
    StopIfExisted(vfx.Get());
    animManager->PlayAnimGroup(animIdle);
  }

 private:
  Routine ShowEffect() {
    // Zero or less skips the wait altogether.
    if (delayEffect > 0) co_await Seconds(delayEffect);
    onStartEffect.Raise();
    PlayIfExisted(vfx.Get());
    // The template is a fallback for a missing vfx. The offset is added in world space, so it does
    // not turn with the object.
    if (!vfx && prefabVfx) Spawn(*prefabVfx, {.inWorld = object->WorldPosition() + vfxSpawnPositionOffset});
    sfx.PlaySounds();
    shakingConfig.StartShake();
  }
};
DESCRIBE(BossActionPlaySingleAnimWithEffect, delayBeforePlayAnim, delayAfterPlayAnim, anim, animIdle,
         duration, delayEffect, vfx, prefabVfx, vfxSpawnPositionOffset, sfx, shakingConfig, onStartAnim,
         onStartEffect);

// Idles, then threatens with an animation, a camera shake, sounds and an effect. All of it is one
// routine, so the three times add up: with 1, 0.5 and 1 the action lasts 2.5 seconds, and the
// shake comes after 1.5.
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
  // Brings the idle pose back, so that the threat's animation is not left on the boss.
  void CleanUp() override { animManager->PlayAnimGroup(animIdle); }
};
DESCRIBE(BossActionThreaten, delayBeforeThreaten, delayEffect, threatenDuration, animThreaten, animIdle,
         sfxThreaten, vfxThreaten, threatenCameraShake);

// Canceling it does not stop the mover.
class EnemyMoveToPosition : public EnemyActionBase {
 public:
  // Selects which of the two destinations below is used; the other is ignored.
  bool isUseRelativePosition = true;
  Vec2 desitnationRelativePosition, destinationWorldPosition;
  Ref<EnemyMoveBase> movement;

 protected:
  Routine OnStartAction() override {
    // The result of the wait is dropped, so the action ends on arrival and also when another move
    // replaces this one. The relative place is converted here, at the start, and not when the
    // action is set up.
    co_await movement->MoveTo(isUseRelativePosition ? ScreenPlace(desitnationRelativePosition)
                                                    : destinationWorldPosition);
  }
};
DESCRIBE(EnemyMoveToPosition, isUseRelativePosition, desitnationRelativePosition, destinationWorldPosition,
         movement);

}  // namespace
}  // namespace game::bosses
