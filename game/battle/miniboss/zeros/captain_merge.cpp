// Zeros's entrance: two captains fly in, charge one after the other and crash into one point, where the boss
// then stands. They are for show only, and the entrance uses them up.
#include "game/battle/fight/machine/mini_boss_state.h"
#include "game/battle/fight/motion/detach.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// Act is a script on timers: it waits for set numbers of seconds, not for a tween to finish, so a
// changed tween needs its wait changed too. With the default values, and leaving out the waits for
// a tick, the left captain charges at 6.2 s and the right at 7.2 s, both start for the merge point
// at 8.2 s, and the boss is put there at 10.4 s.
class MiniBoss006ActionCaptainMerge : public MiniBossActionSequence {
 public:
  Ref<Skeleton> captainLeft, captainRight;  // on inactive children
  // Flying in.
  TessarSkeletalAnimStack animCaptainEnter;
  Vec3 positionStartCaptainLeft{0, 1, 0}, positionStartCaptainRight{0, 1, 0};  // where they stop
  float distanceMoveFromOutsideToStartPoint = 4, durationMoveFromOutsideToStartPoint = 4;
  Easing easeMoveFromOutsideToStartPoint = Ease::OutSine;
  float captainRightEnterDelay = 0.2f;
  // Charging.
  TessarSkeletalAnimStack animCaptainCharge;
  Ref<Effect> effectChargeCaptainLeft, effectChargeCaptainRight, effectCenter;
  float durationWaitChargeLeft = 2, durationWaitChargeRight = 1;
  int shakeWhenCharge = 1;
  SoundFxToPlay sfxCaptainStartCharge;
  // Merging.
  Vec3 mergePoint, bossAppearOffset;
  float durationWaitMerge = 1, durationMoveToMerge = 2, durationWaitAfterMerge = 0.2f;
  Easing easeMoveToMerge = Ease::Linear;
  TessarShakingTweenConfig shakingWhenMerge;
  Ref<Effect> explosion;
  int shakeAfterMerge = 1;
  SoundFxToPlay sfxMerging, sfxExplosionMerge;
  Event<> onBossAppear;

 protected:
  Routine Act() override {
    PlaceBodyOutOfSight();
    // Both effects are dereferenced here, so they must be set, even though they are later played
    // through PlayIfExisted.
    Detach(*effectCenter->object, *context->object);
    Detach(*explosion->object, *context->object);
    co_await NextTick();
    for (const Ref<Skeleton>* captain : {&captainLeft, &captainRight}) {
      (*captain)->object->SetActive(true);
      Detach(*(*captain)->object, *context->object);
      co_await NextTick();
    }

    FlyIn(*captainLeft, positionStartCaptainLeft, 0);
    FlyIn(*captainRight, positionStartCaptainRight, captainRightEnterDelay);
    // The right captain starts later by its delay, so the wait has to cover both: 4 + 0.2 = 4.2 s.
    co_await Seconds(durationMoveFromOutsideToStartPoint + captainRightEnterDelay);
    co_await Seconds(durationWaitChargeLeft);
    Charge(*captainLeft, effectChargeCaptainLeft.Get());
    co_await Seconds(durationWaitChargeRight);
    Charge(*captainRight, effectChargeCaptainRight.Get());
    PlayIfExisted(effectCenter.Get(), mergePoint);
    co_await Seconds(durationWaitMerge);

    for (Skeleton* captain : {captainLeft.Get(), captainRight.Get()})
      Tween(captain->object).InWorld().MoveTo(mergePoint, durationMoveToMerge).Ease(easeMoveToMerge);
    TessarCameraExtension::ShakePosition(nullptr, shakingWhenMerge);
    sfxMerging.PlaySound();
    co_await Seconds(durationMoveToMerge);
    co_await Seconds(durationWaitAfterMerge);

    // The event goes out before the body is moved, so a listener cannot count on the boss being at
    // the merge point yet.
    onBossAppear.Raise();
    PlayIfExisted(explosion.Get(), mergePoint);
    DoShakeCamera(shakeAfterMerge);
    sfxExplosionMerge.PlaySound();
    ShipTransform().SetWorldPosition(mergePoint + bossAppearOffset);
  }

  // The explosion is left out of the list because it has only just begun when Act ends. The charge
  // effects are stopped before the captains are destroyed.
  void CleanUp() override {
    StopIfExisted(effectChargeCaptainLeft.Get());
    StopIfExisted(effectChargeCaptainRight.Get());
    for (Component* used :
         std::initializer_list<Component*>{captainLeft.Get(), captainRight.Get(), effectCenter.Get()}) {
      if (used) Destroy(*used->object);
    }
  }

 private:
  void FlyIn(Skeleton& captain, Vec3 stop, float delay) const {
    SkeletonAnimationExtension::PlayAnimStack(captain, animCaptainEnter, true);
    // The flight starts at the captain's own depth but ends at the z of the stop, as the tween
    // moves all three coordinates.
    const float depth = captain.object->WorldPosition().z;
    // The start is straight above the stop: with the default values 1 + 4 = 5. It is set at once,
    // so a captain with a delay waits up there, already playing its animation.
    captain.object->SetWorldPosition({stop.x, stop.y + distanceMoveFromOutsideToStartPoint, depth});
    Tween(captain.object)
        .InWorld()
        .MoveTo(stop, durationMoveFromOutsideToStartPoint)
        .Ease(easeMoveFromOutsideToStartPoint)
        .Delay(delay);
  }

  void Charge(Skeleton& captain, Effect* effect) const {
    SkeletonAnimationExtension::PlayAnimStack(captain, animCaptainCharge, true);
    PlayIfExisted(effect);
    sfxCaptainStartCharge.PlaySound();
    DoShakeCamera(shakeWhenCharge);
  }
};
DESCRIBE(MiniBoss006ActionCaptainMerge, captainLeft, captainRight, animCaptainEnter, positionStartCaptainLeft,
         positionStartCaptainRight, distanceMoveFromOutsideToStartPoint, durationMoveFromOutsideToStartPoint,
         easeMoveFromOutsideToStartPoint, captainRightEnterDelay, animCaptainCharge, effectChargeCaptainLeft,
         effectChargeCaptainRight, effectCenter, durationWaitChargeLeft, durationWaitChargeRight,
         shakeWhenCharge, sfxCaptainStartCharge, mergePoint, bossAppearOffset, durationWaitMerge,
         durationMoveToMerge, durationWaitAfterMerge, easeMoveToMerge, shakingWhenMerge, explosion,
         shakeAfterMerge, sfxMerging, sfxExplosionMerge, onBossAppear);

}  // namespace
}  // namespace game::miniboss
