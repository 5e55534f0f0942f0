// SamuraiZ meditates in a rain of petals. Then, again and again, it appears above the ship, winds up while
// time slows and the sky darkens, and cuts once.
#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/fight/motion/areas.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/samurai_z/attack_bases.h"
#include "game/core/time/time_control.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// The petals run as a routine of their own beside meditation and cuts. Three flags record what is
// in force: isZen the reduced damage, isSlowTime the registered time scale, isCutting the held sky
// and the aim that is switched off. CleanUp reads or clears them, so the attack can be left at any
// wait.
class MiniBoss007StateAttackLightningKatana : public MiniBoss007TeleportingAttack {
 public:
  // Meditation.
  TessarSkeletalAnimStack animZen;
  Ref<Effect> effectZen, effectWake;
  // At a scale of 0.5 a hit of 10 counts as 5. This lasts through the wait after waking too, 3 +
  // 0.5 seconds in all.
  float zenDuration = 3, waitDurationAfterWake = 0.5f, zenTakeDamageScale = 0.5f;
  // Petals. Areas are in play-area units.
  Rect areaStartShoot{-1, 2, 1, 0.1f};
  Ref<SceneObject> shooterContainer;
  // At 10 seconds the rain outlasts the meditation of 3.5 seconds and goes on during the cuts.
  float sakuraShootInterval = 0.2f, sakuraShootDuration = 10;
  // Coming near.
  int numOfSlash = 3;
  Rect appearArea{-1, 2, 0, 1};
  Ref<Effect> effectDisappear;
  // Winding up.
  TessarSkeletalAnimStack animIdle, animPrepare, animHold, animSlash;
  float prepareDuration = 0.5f, holdDuration = 0.5f, timeScaleOnSlash = 0.9f;
  Ref<Effect> vfxNotify;
  Color backgroundFillOnStartHold;
  // The cut; its times count from the start of its animation.
  Ref<Collider> colliderSword;  // beside a MiniBossBodyInflictDamage that reports entries
  std::vector<Ref<Effect>> swordParticles;
  // The sword is live from 0.1 to 0.5 seconds, which is just the end of the slash. The first and
  // third times together should not exceed slashDuration, as the rest is what Cut waits for at the
  // end.
  float slashDuration = 0.5f, timeActiveSwordCollider = 0.1f, swordColliderLiveDuration = 0.4f;
  float delayBetweenSlash = 1;

  MiniBoss007StateAttackLightningKatana() { distanceYFromPlayer = 2; }

  void SetUp(MiniBossStateMachine& boss) override {
    MiniBoss007TeleportingAttack::SetUp(boss);
    // RainPetals places the container in the world, apart from the boss's own movement.
    Detach(*shooterContainer, *object);
    Sword().HandleContactsBy(this, &MiniBoss007StateAttackLightningKatana::OnTriggerSwordEnter);
    // Off until the first cut turns it on.
    colliderSword->SetEnabled(false);
  }

  void SetDamage(float damage) override {
    MiniBoss007TeleportingAttack::SetDamage(damage);
    // The sword deals its damage through its own component, which has to be told of each change.
    Sword().SetDamage(damage);
  }

  float CalculateDamage(float damage) override { return isZen ? damage * zenTakeDamageScale : damage; }

 protected:
  Routine Attack() override {
    // Not awaited, so the meditation starts at once.
    Run(RainPetals());
    co_await Meditate();
    for (int slash = 0; slash < numOfSlash; ++slash) {
      PlayIfExisted(effectDisappear.Get());
      co_await TeleportAboveTarget(appearArea);
      co_await Cut();
      co_await Seconds(delayBetweenSlash);
    }
    co_await Perform(miniBossPostStates);
  }

  void CleanUp() override {
    // The base lands a flight that was broken off. The steps after it may run in any phase, so
    // each must do no harm when its phase was not reached.
    MiniBoss007TeleportingAttack::CleanUp();
    isZen = false;
    StopIfExisted(effectZen.Get());
    EndWindUp();
    SetSword(false);
    // Only during a cut, since EndCut also plays the idle animation and turns the aim on.
    if (isCutting) EndCut();
  }

 private:
  Routine RainPetals() {
    const float z = object->WorldPosition().z - 1;
    const double start = Time().time;
    for (bool isLast = false; !isLast;) {
      // Checked before the shot and acted on after it, so the round that finds the time up still
      // fires. Even a duration of 0 gives one volley.
      isLast = Time().time - start >= sakuraShootDuration;
      shooterContainer->SetWorldPosition({RandomPlaceIn(areaStartShoot), z});
      StartShooters();
      co_await Seconds(sakuraShootInterval);
    }
  }

  Routine Meditate() {
    context->SetAimForward();
    isZen = true;
    PlayIfExisted(effectZen.Get());
    SkeletonAnimationExtension::ClearAllLoopAnimations(SkeletonAnimation());
    PlayAnim(animZen);
    co_await Seconds(zenDuration);
    StopIfExisted(effectZen.Get());
    PlayIfExisted(effectWake.Get());
    co_await Seconds(waitDurationAfterWake);
    isZen = false;
    context->SetAimToTarget();
  }

  Routine Cut() {
    isCutting = true;
    SkeletonAnimationExtension::ClearAllLoopAnimations(SkeletonAnimation());
    // Off from the wind-up to EndCut, so the boss doesn't turn after the ship while it cuts.
    SetAim(false);
    PlayAnim(animPrepare);
    // Registered under this object, the same key that EndWindUp uses to take it back.
    TimeControl::Instance()->RegisterTimeScale(this, timeScaleOnSlash);
    isSlowTime = true;
    PlayIfExisted(vfxNotify.Get());
    BGFadeColor::Hold(this, {.fill = backgroundFillOnStartHold}, 0.1f);
    co_await Seconds(prepareDuration);

    PlayAnim(animHold);
    // Time runs normally again from here, while the sky stays as it is until EndCut.
    EndWindUp();
    co_await Seconds(holdDuration);

    PlayAnim(animSlash);
    co_await Seconds(timeActiveSwordCollider);
    SetSword(true);
    co_await Seconds(swordColliderLiveDuration);
    SetSword(false);
    // With the default times 0.5 - 0.1 - 0.4 leaves nothing. A longer slash keeps the sky and the
    // aim as they are for the remainder.
    co_await Seconds(slashDuration - timeActiveSwordCollider - swordColliderLiveDuration);
    EndCut();
  }

  void EndWindUp() {
    // The exchange lets each registration be taken back once, though both Cut and CleanUp call
    // this.
    if (std::exchange(isSlowTime, false)) TimeControl::Instance()->UnregisterTimeScale(this);
    StopIfExisted(vfxNotify.Get());
  }

  void EndCut() {
    isCutting = false;
    BGFadeColor::LetGo(this, 0.25f);
    PlayAnim(animIdle);
    SetAim(true);
  }

  void SetSword(bool cuts) {
    using namespace ParticleSystemExtension;
    colliderSword->SetEnabled(cuts);
    cuts ? PlayParticlesGroup(swordParticles) : StopParticlesGroup(swordParticles);
  }

  bool OnTriggerSwordEnter(SceneObject& other, int damage) {
    // Contact with anything else leaves the collider on, so the ship can still be hit later in the
    // same cut.
    if (other.tag != "Player" || !Ship()) return false;
    Ship()->TakeHitInCollision(static_cast<float>(damage));
    colliderSword->SetEnabled(false);  // one hit for each cut
    return true;
  }

  void SetAim(bool on) {
    if (context->aimToPlayer) context->aimToPlayer->SetEnabled(on);
  }
  // The component must be there: it is used without a check, from SetUp on.
  MiniBossBodyInflictDamage& Sword() const { return *colliderSword->Get<MiniBossBodyInflictDamage>(); }

  bool isZen = false, isCutting = false, isSlowTime = false;
};
DESCRIBE(MiniBoss007StateAttackLightningKatana, animZen, effectZen, effectWake, zenDuration,
         waitDurationAfterWake, zenTakeDamageScale, areaStartShoot, shooterContainer, sakuraShootInterval,
         sakuraShootDuration, numOfSlash, appearArea, effectDisappear, animIdle, animPrepare, animHold,
         animSlash, prepareDuration, holdDuration, timeScaleOnSlash, vfxNotify, backgroundFillOnStartHold,
         colliderSword, swordParticles, slashDuration, timeActiveSwordCollider, swordColliderLiveDuration,
         delayBetweenSlash);

}  // namespace
}  // namespace game::miniboss
