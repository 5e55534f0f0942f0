// Flash Machine's dashes: it hovers over the ship, lunges down and is gone, crosses the screen along warned
// lanes, and drops back in. Nothing hurts it from the lunge until it drops in.
#include "engine/math/noise.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/field/dash_config.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/shooting/in_turns.h"
#include "game/fx/vfx_control.h"

namespace game::miniboss {

namespace {

using namespace engine;
using namespace fight;

// Extends the shared config of the same name; in this file the plain name means this one.
struct DashConfig : game::DashConfig {
  float delay = 0;  // before its warning; below 0: the attack's own
  int shootBulletAmount = 0;
};
struct DashSequence {
  // Also a divisor of waiting times, so it must not be 0. At 2, a wait of 1 s after the warning
  // becomes 0.5 s.
  float notificationTimeScale = 1;  // its warnings are so much quicker
  std::vector<DashConfig> dashConfigs;
};
DESCRIBE(DashConfig, delay, direction, dashPositionType, specificStartPosition, shootBulletAmount);
DESCRIBE(DashSequence, notificationTimeScale, dashConfigs);

// Attack runs Hover, Lunge, a Cross for each dash of the current sequence, then DropIn. Two flags
// span these steps: isDashing blocks damage from the lunge until the boss is placed for its
// return, while preventStateTransition holds the state until it has come down. CleanUp stops the
// effects and bullets and straightens the body if the attack ends in between.
class MiniBoss002StateAttack4MultipleDash : public MiniBossStateAttack {
 public:
  TessarSkeletalAnimStack animPrepare, animDash, animReAppear;
  Ref<TessarVfxControl> effectDashs;  // its trail
  // Warnings lie along their right side.
  Ref<TessarVfxControl> effectNotifyDashVertical, effectNotifyDashHorizontal;
  SoundFxToPlay sfxStartPrepare, sfxStartNotify, sfxStartDash;
  TessarShakingTweenConfig cameraShake;
  bool onlyVibrateOnFirstDash = true;
  // Hovering, with a jitter by noise.
  float preparePositionY = 0, prepareDuration = 2, prepareMoveLerpRatio = 0.1f;
  Vec2 randomOffset, randomRange{1, 1}, randomFrequency{1, 1};
  // The lunge.
  float delayBeforeFirstDash = 0.5f, firstDashDistance = 0.5f, firstDashSpeed = 30;
  Easing firstDashEase = Ease::Linear;
  // The crossings; each attack takes the next sequence.
  std::vector<DashSequence> dashSequences;
  float delayDurationBetweenDash = 1, delayAfterNotify = 1;
  Easing dashEase = Ease::Linear;
  float minibossRotationOffset = 0;
  FloatRange rangeStartPositionX{-5, 5}, rangeStartPositionY{-5, 5};
  // A crossing starts this far before the middle of its lane, so it ends at distance minus offset
  // beyond it: offset 20 with distance 40 ends 20 past the middle.
  float verticalDashStartOffsetY = 20, verticalDashDistance = 20, verticalDashDuration = 0.5f;
  float horizontalDashStartOffsetX = 20, horizontalDashDistance = 20, horizontalDashDuration = 0.5f;
  Ref<ZedoShotCtrl> shotCtrl;
  std::vector<Ref<ZedoBaseShot>> shooters;
  float damageScale = 1;
  // Dropping back in.
  float delayBeforeReAppear = 1, reAppearDuration = 1, reAppearDistance = 4;
  Easing reAppearEase = Ease::Linear;
  float reAppearPositionY = 5;  // a note for designers: the drop ends at `preparePositionY`

  void SetUp(MiniBossStateMachine& boss) override {
    MiniBossStateAttack::SetUp(boss);
    // A warning is placed once, in world coordinates, and must stay there while the boss dashes
    // along it.
    Detach(*effectNotifyDashVertical->object, *boss.object);
    Detach(*effectNotifyDashHorizontal->object, *boss.object);
    currentSequenceIndex = static_cast<int>(dashSequences.size());  // the first attack stirs them too
  }

  void OnStateEnter() override {
    // Moves on before the base class enters the state, so that the whole attack reads the same
    // sequence.
    NextInTurn(dashSequences, currentSequenceIndex);
    MiniBossStateAttack::OnStateEnter();
  }

  // The flag stays set in the pauses between crossings, so damage is 0 there too.
  float CalculateDamage(float damage) override { return isDashing ? 0 : damage; }
  // Valid once OnStateEnter has picked an index; before that, `at` throws for the index that SetUp
  // leaves.
  const DashSequence& CurrentDashSequence() const { return dashSequences.at(currentSequenceIndex); }

 protected:
  Routine Attack() override {
    co_await Hover();
    co_await Lunge();
    for (const DashConfig& dash : CurrentDashSequence().dashConfigs) co_await Cross(dash);
    co_await DropIn();
  }

  void CleanUp() override {
    effectNotifyDashVertical->Stop();
    effectNotifyDashHorizontal->Stop();
    effectDashs->Stop();
    if (shotCtrl) shotCtrl->StopShotRoutine();
    // After a full run DropIn has already cleared the flag and the angle, so this acts on an
    // attack cut short while dashing.
    if (std::exchange(isDashing, false)) ShipTransform().SetWorldAngle(0);
  }

 private:
  Routine Hover() {
    PlayAnim(animPrepare);
    effectDashs->Play();
    sfxStartPrepare.PlaySound();
    for (const double end = Time().time + prepareDuration; Time().time < end;) {
      const auto now = static_cast<float>(Time().time);
      // Follows the ship in x within the range: with -5 to 5, a ship at 8 gives a goal of 5.
      const Vec2 goal{rangeStartPositionX.Clamp(TargetPosition().x), preparePositionY};
      // Subtracting 0.5 centres the noise on 0, so a randomRange of 1 shifts the body by up to 0.5
      // either way.
      const Vec2 jitter{Noise01(randomOffset.x, randomFrequency.x * now) - 0.5f,
                        Noise01(randomOffset.y, randomFrequency.y * now) - 0.5f};
      // Covers a share of the remaining way per step, not per second: at 0.1, a gap of 10 shrinks
      // to 9, then 8.1, before jitter.
      PlaceBody(Lerp(BodyPosition(), goal, prepareMoveLerpRatio) + jitter * randomRange);
      co_await NextStep();
    }
  }

  Routine Lunge() {
    const float warningPace = CurrentDashSequence().notificationTimeScale;
    context->SetAimForward();
    // Both warnings get their pace here for the whole sequence; Cross plays them without setting
    // it again.
    effectNotifyDashVertical->SetPlaySpeed(warningPace);
    effectNotifyDashHorizontal->SetPlaySpeed(warningPace);
    // Marks the lane straight down through the spot where hovering ended.
    PlaceWarning(*effectNotifyDashVertical, {BodyPosition().x, verticalDashStartOffsetY}, -90);
    effectNotifyDashVertical->Play();
    sfxStartNotify.PlaySound();
    co_await Seconds(delayBeforeFirstDash / warningPace);

    PlayAnim(animDash);
    TessarCameraExtension::ShakePosition(nullptr, cameraShake);
    sfxStartDash.PlaySound();
    // Set after the warning, so the boss can still be hurt while it waits to lunge.
    isDashing = preventStateTransition = true;
    // Distance over speed gives the time: 0.5 at 30 takes about 0.017 s. The speed must not be 0.
    co_await Dash({0, -firstDashDistance}, firstDashDistance / firstDashSpeed, firstDashEase);
    effectNotifyDashVertical->Stop();
    co_await Seconds(delayDurationBetweenDash);
    effectDashs->Stop();
  }

  Routine Cross(const DashConfig& dash) {
    const Vec2 heading = dash.DrawHeading();
    // A heading with any x part takes the horizontal settings.
    const bool isVertical = heading.x == 0;
    // Steps back from the lane's middle against the heading: going right through (0, 3) with an
    // offset of 20 starts at (-20, 3).
    const Vec2 start =
        dash.DrawMiddle(heading, isVertical ? rangeStartPositionX : rangeStartPositionY, TargetPosition()) -
        heading * (isVertical ? verticalDashStartOffsetY : horizontalDashStartOffsetX);
    TessarVfxControl& warning = isVertical ? *effectNotifyDashVertical : *effectNotifyDashHorizontal;
    PlaceBody(start);
    ShipTransform().SetWorldAngle(AngleOf(heading) + minibossRotationOffset);
    PlaceWarning(warning, start, AngleOf(heading));
    sfxStartNotify.PlaySound();
    // A delay of 0 is kept and means no wait; -1 falls back on delayDurationBetweenDash.
    co_await Seconds(dash.delay < 0 ? delayDurationBetweenDash : dash.delay);
    warning.Play();
    co_await Seconds(delayAfterNotify / CurrentDashSequence().notificationTimeScale);

    effectDashs->Play();
    if (dash.shootBulletAmount > 0) Shoot(dash.shootBulletAmount);
    if (!onlyVibrateOnFirstDash) TessarCameraExtension::ShakePosition(nullptr, cameraShake);
    sfxStartDash.PlaySound();
    co_await Dash(heading * (isVertical ? verticalDashDistance : horizontalDashDistance),
                  isVertical ? verticalDashDuration : horizontalDashDuration, dashEase);
    warning.Stop();
    effectDashs->Stop();
    // Ends the bullet pattern with the crossing, so it doesn't run on while the boss waits for its
    // next lane.
    if (shotCtrl) shotCtrl->StopShotRoutine();
  }

  Routine DropIn() {
    PlayAnim(animReAppear);
    const Vec2 end{rangeStartPositionX.Pick(Rules()), preparePositionY};
    // Starts straight above the landing point: for an end at y = 0 and a distance of 4, at y = 4.
    PlaceBody(end + Vec2{0, reAppearDistance});
    ShipTransform().SetWorldAngle(0);
    // Damage counts again from here, through the wait and the drop, though the state can't change
    // until the landing.
    isDashing = false;
    co_await Seconds(delayBeforeReAppear);
    co_await Owned(Tween(ShipTransform()).InWorld().MoveTo(end, reAppearDuration).Ease(reAppearEase));
    context->SetAimToTarget();
    preventStateTransition = false;
  }

  Owned Dash(Vec2 way, float seconds, const Easing& ease) {
    return Owned(Tween(context->object).InWorld().MoveBy(way, seconds).Ease(ease));
  }

  void PlaceWarning(TessarVfxControl& warning, Vec2 at, float angle) {
    // A z one below the boss's keeps the two at different depths.
    warning.object->SetWorldPosition({at, ShipTransform().WorldPosition().z - 1});
    warning.object->SetWorldAngle(angle);
  }

  // Dashes differ in their bullet count, so the shooters are set before the pattern starts. Needs
  // shotCtrl to be set.
  void Shoot(int bullets) {
    for (const Ref<ZedoBaseShot>& shooter : shooters) {
      shooter->bulletNum = bullets;
      shooter->SetDamage(Damage(damageScale));
    }
    shotCtrl->StartShotRoutine();
  }

  int currentSequenceIndex = -1;
  bool isDashing = false;
};
DESCRIBE(MiniBoss002StateAttack4MultipleDash, animPrepare, animDash, animReAppear, effectDashs,
         effectNotifyDashVertical, effectNotifyDashHorizontal, sfxStartPrepare, sfxStartNotify, sfxStartDash,
         cameraShake, onlyVibrateOnFirstDash, preparePositionY, prepareDuration, prepareMoveLerpRatio,
         randomOffset, randomRange, randomFrequency, delayBeforeFirstDash, firstDashDistance, firstDashSpeed,
         firstDashEase, dashSequences, delayDurationBetweenDash, delayAfterNotify, dashEase,
         minibossRotationOffset, rangeStartPositionX, rangeStartPositionY, verticalDashStartOffsetY,
         verticalDashDistance, verticalDashDuration, horizontalDashStartOffsetX, horizontalDashDistance,
         horizontalDashDuration, shotCtrl, shooters, damageScale, delayBeforeReAppear, reAppearDuration,
         reAppearDistance, reAppearEase, reAppearPositionY);

}  // namespace
}  // namespace game::miniboss
