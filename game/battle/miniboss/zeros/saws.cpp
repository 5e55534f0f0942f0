// Zeros throws its two saws down warned lanes to the bottom edge, from where they come back.
#include "game/battle/fight/hazards/warned_beam.h"
#include "game/battle/fight/motion/areas.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/shooting/attack_with_shooters.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// Hurts the ship once in each throw at most.
class MiniBoss006Saw : public Component {
 public:
  float sawRadius = 1;  // it turns back half of this above the edge
  Easing easeFlyDown = Ease::Linear, easeFlyUp = Ease::OutQuad;
  int shakeOnCollideBorder = 0;
  Ref<Effect> effectCollideBorder;
  float damage = 1;
  SoundFxToPlay sfxStartThrow, sfxStartReturn;

  // A flight that is under way ends for the new one.
  void StartThrow(Vec3 start, float flyDuration) {
    // An earlier Fly left running would pull the saw towards its own goals and hide it in the
    // middle of the new throw.
    StopRoutines();
    object->SetWorldPosition(start);
    object->SetActive(true);
    canCauseDamage = true;
    sfxStartThrow.PlaySound();
    // The duration is for the whole trip: 1 s means 0.5 s down and 0.5 s back.
    Run(Fly(start, flyDuration / 2));
  }

  void Shake() {
    DoShakeCamera(shakeOnCollideBorder);
    PlayIfExisted(effectCollideBorder.Get());
    sfxStartReturn.PlaySound();
  }

  void Hide() {
    canCauseDamage = false;
    if (effectCollideBorder) effectCollideBorder->object->SetActive(false);  // else the next throw plays it
    object->SetActive(false);
  }

  // Both kinds of contact go the same way, so a ship that the saw already overlaps when it becomes
  // able to hurt is hit too.
  void Touched(const Contact& contact) override { Touching(contact); }
  void Touching(const Contact& contact) override {
    if (!canCauseDamage || contact.object.tag != "Player" || !Ship()) return;
    // Cleared before the hit is dealt and set again only by StartThrow, so the way back cannot
    // hurt a ship that was hit on the way down.
    canCauseDamage = false;
    DoShakeCamera(0);
    Ship()->TakeHitInCollision(Rounded(damage));
  }

 private:
  Routine Fly(Vec3 start, float secondsEachWay) {
    // With the edge at -5 and a radius of 1 the saw turns back at -4.5.
    const float bottom = UIPosToWorld::Get().worldRect.y + sawRadius / 2;
    co_await Owned(Tween(object).InWorld().MoveYTo(bottom, secondsEachWay).Ease(easeFlyDown));
    Shake();
    // The saw returns to the point it was thrown from, even if the boss has moved since.
    co_await Owned(Tween(object).InWorld().MoveTo(start, secondsEachWay).Ease(easeFlyUp));
    Hide();
  }

  bool canCauseDamage = false;
};
DESCRIBE(MiniBoss006Saw, sawRadius, easeFlyDown, easeFlyUp, shakeOnCollideBorder, effectCollideBorder, damage,
         sfxStartThrow, sfxStartReturn, Shake, Hide);

// Each wave moves the body, fires the shooter, shows the lanes and then plays the throw animation,
// whose event releases the saws. The saws fly on their own routines, so Attack does not wait for
// them: throwDuration and the delay after it must leave time for the flight, or the next throw
// cuts it short.
class MiniBoss006StateAttackSaw : public AttackWithShooters {
 public:
  int numOfWaves = 3;
  float delayBetweenWave = 1, delayAfterAttack = 1;
  Rect moveArea{-1, -1, 2, 2};  // in play-area units
  float moveSpeed = 3;
  TessarSkeletalAnimStack animIdle, animPrepare, animHold, animThrow;
  SoundFxToPlay sfxPrepare, sfxSawRotating;
  float prepareDuration = 1.5f, delayBeforeShoot = 1, delayBeforeNotifyThrow = 1, delayBeforeThrow = 1;
  Ref<MiniBossShooterBase> shooter;
  std::vector<Ref<Miniboss003LineNotifySlash>> effectPathThrows;
  Name nameEventShot;  // of the throw animation
  float throwDuration = 1.5f;
  Ref<SceneObject> sawAnchorLeft, sawAnchorRight;
  Ref<MiniBoss006Saw> sawLeft, sawRight;
  float sawDamageScale = 1.5f, sawFlyDuration = 1;

  void SetUp(MiniBossStateMachine& boss) override {
    AttackWithShooters::SetUp(boss);
    // Both saws must be set, as they are used here without a check. They stay hidden until their
    // first throw.
    for (MiniBoss006Saw* saw : {sawLeft.Get(), sawRight.Get()}) {
      Detach(*saw->object, *boss.object);
      saw->Hide();
    }
  }

 protected:
  Shooters AllShooters() const override { return {shooter}; }

  Routine Attack() override {
    for (int wave = 1; wave <= numOfWaves; ++wave) {
      const Vec2 place = RandomPlaceIn(moveArea);
      // The time follows from the distance, so the speed is even from wave to wave: 6 units at
      // speed 3 take 2 s. The speed must not be zero.
      const float seconds = Distance(BodyPosition(), place) / moveSpeed;
      PlayAnim(animIdle);
      co_await Owned(Tween(ShipTransform()).InWorld().MoveTo(place, seconds).Ease(Ease::InOutSine));

      PlayAnim(animPrepare);
      sfxPrepare.PlaySound();
      co_await Seconds(prepareDuration);
      PlayAnim(animHold);
      sfxSawRotating.PlaySound();
      co_await Seconds(delayBeforeShoot);
      StartShooters();
      co_await Seconds(delayBeforeNotifyThrow);
      ShowPaths(true);
      co_await Seconds(delayBeforeThrow);
      ShowPaths(false);

      // Events count only from here to the end of throwDuration, so the throw event has to fall
      // within that time or no saw flies in this wave.
      CountShots(nameEventShot, {this, &MiniBoss006StateAttackSaw::OnShotEvent});
      PlayAnim(animThrow);
      co_await Seconds(throwDuration);
      StopCountingShots();
      SkeletonAnimation().ClearAll();
      PlayAnim(animIdle);
      // Of 3 waves, the first two are followed by delayBetweenWave and the last by
      // delayAfterAttack.
      co_await Seconds(wave == numOfWaves ? delayAfterAttack : delayBetweenWave);
    }
  }

  // Hides the lanes in case the attack ends while they are shown. A saw in flight is left alone,
  // as its own routine brings it back and hides it.
  void CleanUp() override {
    ShowPaths(false);
    StopShooters();
  }

 private:
  void ShowPaths(bool on) const {
    for (const Ref<Miniboss003LineNotifySlash>& path : effectPathThrows) on ? path->ShowHere() : path->Hide();
  }

  void OnShotEvent(int) {
    // The damage is worked out anew at each throw, so a change of baseDamage counts from the next
    // one: 10 at a scale of 1.5 gives 15.
    sawLeft->damage = sawRight->damage = sawDamageScale * baseDamage;
    sawLeft->StartThrow(sawAnchorLeft->WorldPosition(), sawFlyDuration);
    sawRight->StartThrow(sawAnchorRight->WorldPosition(), sawFlyDuration);
    DoShakeCamera(0);
  }
};
DESCRIBE(MiniBoss006StateAttackSaw, numOfWaves, delayBetweenWave, delayAfterAttack, moveArea, moveSpeed,
         animIdle, animPrepare, animHold, animThrow, sfxPrepare, sfxSawRotating, prepareDuration,
         delayBeforeShoot, delayBeforeNotifyThrow, delayBeforeThrow, shooter, effectPathThrows, nameEventShot,
         throwDuration, sawAnchorLeft, sawAnchorRight, sawLeft, sawRight, sawDamageScale, sawFlyDuration);

}  // namespace
}  // namespace game::miniboss
