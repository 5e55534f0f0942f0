// The actions that any mini-boss may list: it appears, changes its place, threatens.
#include "game/battle/fight/machine/general_actions.h"
#include "game/battle/fight/machine/mini_boss_state.h"
#include "game/battle/miniboss/movement/movers.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

class MiniBossActionSequenceQuickAppear : public QuickAppear<MiniBossActionSequence> {
 public:
  TessarSkeletalAnimStack animOnStartAppear, animIdle;

 private:
  Routine Act() override {
    return Appear(ShipTransform(), UIPosToWorld::RelativeToWorldPosition(rPositionAppear));
  }
  void Aim(bool atTarget) override { atTarget ? context->SetAimToTarget() : context->SetAimForward(); }
  void PlayAppearing() override { PlayAnim(animOnStartAppear); }
  void PlayIdle() override { PlayAnim(animIdle); }
};
DESCRIBE_QUICK_APPEAR(MiniBossActionSequenceQuickAppear, animOnStartAppear, animIdle);

// Goes silently to a point of an area: on each axis as near to the target as it allows, or anywhere.
class MiniBossActionGoesToArea : public MiniBossActionSequence {
 public:
  bool matchPlayerPositionX = true, matchPlayerPositionY = false;
  Rect areaToMove{0, 0, 1, 1};

 protected:
  bool IsSilent() const override { return true; }
  Vec2 PickPoint(bool isRelative) const {
    const Vec2 unit = isRelative ? UIPosToWorld::RelativeToWorldPosition({1, 1}) : Vec2{1, 1};
    const Vec2 low = areaToMove.Min() * unit, high = areaToMove.Max() * unit;
    const FloatRange x{low.x, high.x}, y{low.y, high.y};
    return {matchPlayerPositionX ? x.Clamp(TargetPosition().x) : x.Pick(Rules()),
            matchPlayerPositionY ? y.Clamp(TargetPosition().y) : y.Pick(Rules())};
  }
};
DESCRIBE(MiniBossActionGoesToArea, matchPlayerPositionX, matchPlayerPositionY, areaToMove);

// By a mover; its area is in play-area units.
class MiniBossActionChangePosition : public MiniBossActionGoesToArea {
 public:
  Ref<MiniBossSimpleMove> move;

 protected:
  Routine Act() override { co_await move->MoveTo(PickPoint(true)); }
  void CleanUp() override { move->CancelCurrentMove(); }
};
DESCRIBE(MiniBossActionChangePosition, move);

// By a tween of its own.
class MiniBossPreStateChangePosition : public MiniBossActionGoesToArea {
 public:
  Name animMove;
  bool useRelativePosition = false;
  float moveSpeed = 4;
  Easing moveEase = Ease::Linear;

 protected:
  Routine Act() override {
    PlayLoop(animMove);
    SceneObject& root = *context->object;
    const Vec2 point = PickPoint(useRelativePosition) + context->TwinOffset();
    const float seconds = Distance(root.WorldPosition().XY(), point) / moveSpeed;
    co_await Owned(Tween(root).InWorld().MoveTo(point, seconds).Ease(moveEase));
  }
};
DESCRIBE(MiniBossPreStateChangePosition, animMove, useRelativePosition, moveSpeed, moveEase);

// One animation, for a fixed time, silently. With a sound it is a step of MiniBossPlayAnimation.
class MinibossPreStatePlayAnimation : public MiniBossActionSequence {
 public:
  Name anim;
  int trackIndex = 0;
  float animSpeed = 1, duration = 1;
  bool isLoop = false, setEmptyAnimAfterFinished = false;

 protected:
  bool IsSilent() const override { return true; }
  Routine Act() override {
    SkeletonAnimation().Play(anim, {.track = trackIndex, .loop = isLoop});
    SkeletonAnimation().speed = animSpeed;
    co_await Seconds(duration);
  }

  void CleanUp() override {
    SkeletonAnimation().speed = 1;
    if (setEmptyAnimAfterFinished) SkeletonAnimation().Fade(trackIndex, 0.25f);
  }
};
DESCRIBE(MinibossPreStatePlayAnimation, anim, trackIndex, animSpeed, duration, isLoop,
         setEmptyAnimAfterFinished);

struct ObjectActivator {
  Ref<SceneObject> target;
  float delay = 0;

  // The wait is the target's own: it ends neither with the action nor with the boss's activity.
  void Activate() const {
    if (delay == 0) return target->SetActive(true);
    SceneObject* const later = target.Get();
    Timers::Get().After(delay, Callback<>(later, [later] { later->SetActive(true); }), TimeKind::Game);
  }
};
struct ObjectActivatorGroup {
  std::vector<ObjectActivator> activators;
  void ActivateObjects() const {
    for (const ObjectActivator& activator : activators) activator.Activate();
  }
};
DESCRIBE(ObjectActivator, target, delay);
DESCRIBE(ObjectActivatorGroup, activators);

// A roar.
class MiniBossThreaten : public MiniBossActionSequence {
 public:
  Event<> startThreaten, endThreaten;
  float delayBeforeThreaten = 0.5f, threatenDuration = 0.5f;
  TessarSkeletalAnimStack animThreaten;
  TessarShakingTweenConfig threatenCameraShake;
  SoundFxToPlay sfxThreaten;
  SoundFxGroup sfxGroup;
  float sfxDelay = 0;
  ObjectActivatorGroup objActivators;
  bool aimToTargetOnStart = true;

 protected:
  Routine Act() override {
    context->miniBossColliderControl->EnableAllColliders();
    if (aimToTargetOnStart) context->SetAimToTarget();
    co_await Seconds(delayBeforeThreaten);
    startThreaten.Raise();
    PlayAnim(animThreaten);
    TessarCameraExtension::ShakePosition(nullptr, threatenCameraShake);
    Run(Sound());
    objActivators.ActivateObjects();
    co_await Seconds(threatenDuration);
    endThreaten.Raise();
  }

  void CleanUp() override { ClearLoops(animThreaten); }

 private:
  Routine Sound() {
    if (sfxDelay > 0) co_await Seconds(sfxDelay);
    sfxThreaten.PlaySound();
    sfxGroup.PlaySounds();
  }
};
DESCRIBE(MiniBossThreaten, startThreaten, endThreaten, delayBeforeThreaten, threatenDuration, animThreaten,
         threatenCameraShake, sfxThreaten, sfxGroup, sfxDelay, objActivators, aimToTargetOnStart);

// Holds a place in a list of actions, and is over at once.
class MiniBossPreState : public MiniBossActionSequence {
 protected:
  bool IsSilent() const override { return true; }
  Routine Act() override { co_return; }
};
DESCRIBE(MiniBossPreState);

// A flinch and its sounds; nobody waits for it.
class MiniBossSmallExplode : public MiniBossActionSequence {
 public:
  TessarSkeletalAnimStack animHurt;

 protected:
  Routine Act() override { co_return PlayAnim(animHurt); }
};
DESCRIBE(MiniBossSmallExplode, animHurt);

}  // namespace
}  // namespace game::miniboss
