// An entrance: the boss slides in beneath the ship, flies off the top, comes back and threatens. A phase's
// opening leads to it as its `specificNextState`.
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/fight/machine/mini_boss_state.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// The entrance is one routine, started on entry, in which each leg waits for the one before. It
// changes the material, the colliders and the effect as it goes; OnStateExit() puts these right
// again wherever the routine had got to.
class MiniBossStateAppearFlyUnder : public MiniBossState {
 public:
  Name animFly;
  std::string materialOrigin;  // of the skeleton's slots; empty: its own
  MaterialRef materialOnFlyUnder, materialOnShow;
  // Beneath the ship.
  Vec3 positionStartFlyToTarget;
  float rotationOnFlyUnderTarget = 0;
  bool isFollowTarget = true;
  Vec3 offsetToTarget{0, 0, 1};
  Vec3 flyUnderPosition;  // if it does not follow
  // flyLerpRatio is the share of the remaining way covered in each step. At 0.1 a goal that stands
  // still is approached but not reached: after ten steps 0.9^10, about 35% of the distance, is
  // left.
  float flyDuration = 0.5f, flyLerpRatio = 0.1f;
  // Off the top.
  float distanceExitFly = 10, exitFlyDuration = 5;
  Easing flyEase = Ease::OutQuad;
  // Back.
  float waitTimeBeforeShow = 1;
  Vec3 positionStartAppearAgain, positionThreaten;
  float rotationOnAppear = 0, showDuration = 1;
  Easing showEase = Ease::OutQuad;
  // The threat.
  float waitTimeBeforeThreaten = 1;
  Name animThreaten;
  Ref<Effect> particleThreaten;
  float vibrateDelay = 0, threatenDuration = 0.25f, vibrateStrength = 0.15f;
  int vibrateVibrato = 20;

  void OnStateEnter() override {
    MiniBossState::OnStateEnter();
    Run(Appear());
  }

  void OnStateExit() override {
    MiniBossState::OnStateExit();
    // Drops the entry that Appear() made, whichever of the two materials it holds by now.
    SkeletonAnimation().materials.Remove(materialOrigin);
    StopIfExisted(particleThreaten.Get());
    // Appear() does this too, but only before the return; an exit during the fly-under comes here
    // with the colliders still off.
    context->miniBossColliderControl->EnableAllColliders();
    context->Health()->SetMaxLayerHealthBoss(1);
    context->Health()->ShowHealthBar();
  }

  // Nothing hurts the boss during the whole state, even once its colliders are on again.
  float CalculateDamage(float) override { return 0; }

 private:
  Routine Appear() {
    SceneObject& body = ShipTransform();
    PlayLoop(animFly);
    SkeletonAnimation().materials[materialOrigin] = materialOnFlyUnder;
    context->miniBossColliderControl->DisableAllColliders();
    body.SetWorldAngle(rotationOnFlyUnderTarget);
    body.SetWorldPosition(positionStartFlyToTarget);
    isFollowTarget ? context->SetAimToTarget() : context->SetAimForward();
    // The end is fixed once, and the test includes it, so even a flyDuration of 0 gives one step
    // of the chase.
    for (const double end = Time().time + flyDuration; Time().time <= end;) {
      // Worked out anew each step, so the goal moves with the ship.
      const Vec3 goal = isFollowTarget ? Vec3(TargetPosition()) + offsetToTarget : flyUnderPosition;
      body.SetWorldPosition(Lerp(body.WorldPosition(), goal, flyLerpRatio));
      co_await NextStep();
    }

    context->SetAimForward();
    // Relative, so the boss leaves from wherever the chase ended.
    co_await Owned(Tween(body).InWorld().MoveBy({0, distanceExitFly}, exitFlyDuration).Ease(flyEase));
    co_await Seconds(waitTimeBeforeShow);

    // A jump, not a flight: distanceExitFly must have carried the boss out of view by now.
    body.SetWorldPosition(positionStartAppearAgain);
    body.SetWorldAngle(rotationOnAppear);
    context->miniBossColliderControl->EnableAllColliders();
    SkeletonAnimation().materials[materialOrigin] = materialOnShow;
    co_await Owned(Tween(body).InWorld().MoveTo(positionThreaten, showDuration).Ease(showEase));
    co_await Seconds(waitTimeBeforeThreaten);

    context->SetAimToTarget();
    PlayLoop(animThreaten, 1);
    PlayIfExisted(particleThreaten.Get());
    // The shake starts after vibrateDelay and lasts threatenDuration; the wait below is their sum,
    // so it covers the whole shake.
    TessarCameraExtension::ShakePosition(
        nullptr, {vibrateDelay, threatenDuration, vibrateStrength, vibrateVibrato}, {.randomness = 360});
    co_await Seconds(vibrateDelay + threatenDuration);
    // No wait follows, so the fade of track 1 and the stop of the effect still happen in this same
    // step.
    isFinished = true;
    SkeletonAnimation().Fade(1, 0.25f);
    StopIfExisted(particleThreaten.Get());
  }
};
DESCRIBE(MiniBossStateAppearFlyUnder, animFly, materialOrigin, materialOnFlyUnder, materialOnShow,
         positionStartFlyToTarget, rotationOnFlyUnderTarget, isFollowTarget, offsetToTarget, flyUnderPosition,
         flyDuration, flyLerpRatio, distanceExitFly, exitFlyDuration, flyEase, waitTimeBeforeShow,
         positionStartAppearAgain, positionThreaten, rotationOnAppear, showDuration, showEase,
         waitTimeBeforeThreaten, animThreaten, particleThreaten, vibrateDelay, threatenDuration,
         vibrateStrength, vibrateVibrato);

}  // namespace
}  // namespace game::miniboss
