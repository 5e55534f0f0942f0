/*
 * Drives the two bodies of the boss: their shields, the jolts they take, their anger and their way
 * to the merging. The shared part works through Movement and SpeedUp, which each body answers with
 * its own mover. A shield scales down the damage taken and remembers the former scales; each jolt,
 * from a laser or a phase's end, drops it and freezes the animation. The bat's charging and both
 * approaches to the merging report back through callbacks, so the caller decides what follows.
 */
#include "game/battle/bosses/boss11/bodies.h"

#include "game/battle/fight/motion/detach.h"
#include "game/fx/play_anim.h"

namespace game::bosses {

DESCRIBE(Boss11SeparatedBoss, damage, speed, difficulty, mainTransform, mainEntity, colliderControl,
         attackManager, animManager, skeletonAnimation, vfxChargeShield, vfxFinishedChargeShield,
         customMaterial, materialShieldIndex, shieldBubble, enemyTakedDamages, takedDamageScaleOnShield,
         vfxHitByLaser, vfxHurt, shakeOnHitByLaser, damagePercentageOnHitByLaser, shakeBodyStrength,
         durationShakeBody, shakeRotateAngle, durationStun, delayAfterHurt, sfxHurt, animIdleAngry,
         animTransform, vfxAngry, vfxMerging, vfxTransform, sfxAngry, sfxMerging, moveSpeedOnAngry,
         shakeOnStartMerging, easeTransformAndMerge);
DESCRIBE(Boss11Bat, bossMove, animOpen, animCharge, animClose, durationOpen, durationChargeShield,
         durationClose, sfxOpen, sfxClose, maxSteeringOnAngry);
DESCRIBE(Boss11Shark, bossMove, animPrepareMerge, lookTargetOnMerging, vfxPrepareMerge);
DESCRIBE(Boss11BatTakedDamageByLaser, bat);
DESCRIBE(Boss11SharkTakedDamageByLaser, shark);

void Boss11SeparatedBoss::SetUp() {
  Detach(*mainTransform, *mainEntity->object);
  attackManager->SetUpAttacks();
  ShowShield(false);
}

void Boss11SeparatedBoss::SetUpMetric(float newDamage, float newSpeed, float newDifficulty) {
  damage = newDamage, speed = newSpeed, difficulty = newDifficulty;
  // The colliders and the attacks are handed the numbers, so a change to the fields alone wouldn't
  // reach them.
  colliderControl->SetDamage(damage);
  attackManager->SetUpMetric(damage, speed, difficulty);
}

// --- The shield ---

void Boss11SeparatedBoss::ShowShield(bool on) {
  on ? customMaterial->ApplyOverrideMaterial(materialShieldIndex)
     : customMaterial->RemoveOverrideMaterial(materialShieldIndex);
  if (shieldBubble) shieldBubble->SetActive(on);
}

void Boss11SeparatedBoss::CreateShield() {
  StopIfExisted(vfxChargeShield.Get());
  PlayIfExisted(vfxFinishedChargeShield.Get());
  // The scales are recorded only when no shield is up. A second charge would otherwise take the
  // lowered 0.05 for the original and lower it again to 0.0025.
  if (!std::exchange(isShieldActive, true)) {
    originTakedDamageScale.clear();
    for (const Ref<EnemyTakedDamage>& intake : enemyTakedDamages)
      originTakedDamageScale.push_back(intake->takedDamageScale);
  }
  ShowShield(true);
  for (size_t i = 0; i < enemyTakedDamages.size(); ++i)
    enemyTakedDamages[i]->takedDamageScale = takedDamageScaleOnShield * originTakedDamageScale[i];
}

void Boss11SeparatedBoss::DropShield() {
  ShowShield(false);
  // Without an active shield there are no recorded scales to put back, and the list may be empty.
  if (!std::exchange(isShieldActive, false)) return;
  for (size_t i = 0; i < enemyTakedDamages.size(); ++i)
    enemyTakedDamages[i]->takedDamageScale = originTakedDamageScale[i];
}

// --- Being hurt ---

void Boss11SeparatedBoss::Hurt(engine::Callback<> onFinishedHurt) {
  PlayIfExisted(vfxHurt.Get());
  sfxHurt.PlaySound();
  Run(Jolt(delayAfterHurt, std::move(onFinishedHurt)));
}

void Boss11SeparatedBoss::TakeLaserHit() {
  PlayIfExisted(vfxHitByLaser.Get());
  shakeOnHitByLaser.StartShake();
  // At difficulty 2 and a base health of 1000 the default costs 0.1 / 2 * 1000 = 50.
  mainEntity->TakedDamage(
      damagePercentageOnHitByLaser / difficulty * static_cast<float>(mainEntity->BaseHP()),
      mainEntity->object->WorldPosition(), kNeverCritical);
  // The stun ends by letting the animation run again, which Hurt leaves to its own callback.
  Run(Jolt(durationStun / speed, {this, [this] { skeletonAnimation->speed = 1; }}));
}

// It waits for the time and not for the tweens, which a second jolt or a recoil may end.
Routine Boss11SeparatedBoss::Jolt(float restSeconds, engine::Callback<> then) {
  DropShield();
  skeletonAnimation->speed = 0;
  // Only the first of overlapping jolts pauses the mover and notes the place. A second one would
  // note a place already shaken, and the body would settle there.
  if (jolts++ == 0) {
    Movement().PauseMove();
    joltedFrom = mainTransform->WorldPosition().XY();
  }
  const Vec2 away = joltedFrom + Rules().InCircle() * shakeBodyStrength;
  const float tilt = Rules().Range(0.f, 1.f) > 0.5f ? shakeRotateAngle : -shakeRotateAngle;
  const float half = durationShakeBody / 2;
  // Half the time goes out and half back. The angle to return to is read while the sequence is
  // built, before this jolt has tilted the body.
  Sequence()
      .Append(Tween(mainTransform).MoveTo(away, half).Ease(Ease::OutQuart))
      .Join(Tween(mainTransform).TurnBy(tilt, half).Ease(Ease::OutQuart))
      .Append(Tween(mainTransform).MoveTo(joltedFrom, half).Ease(Ease::InOutSine))
      .Join(Tween(mainTransform).TurnTo(mainTransform->WorldAngle(), half).Ease(Ease::InOutSine));
  co_await Seconds(durationShakeBody);
  // The last jolt to end releases the mover: with two under way the count falls from 2 to 1 and
  // then to 0. Moving resumes before the rest is over, while the animation may still stand still.
  if (--jolts == 0) Movement().ContinueMove();
  co_await Seconds(restSeconds);
  then();
}

// --- Anger and merging ---

void Boss11SeparatedBoss::Rage() {
  animManager->PlayAnimGroup(animIdleAngry);
  PlayIfExisted(vfxAngry.Get());
  sfxAngry.PlaySound();
  // Raised first, so that the new round of moving starts at the angry speed.
  SpeedUp();
  MoveAround();
}

void Boss11SeparatedBoss::ShowMerging() {
  PlayIfExisted(vfxMerging.Get());
  sfxMerging.PlaySound();
  shakeOnStartMerging.StartShake();
}

void Boss11SeparatedBoss::StartTransformAndMerge(Vec2 position, float duration) {
  // A mover still at work would pull against the tween. The cast is to a reference, so a movement
  // that is no Component throws.
  dynamic_cast<Component&>(Movement()).SetEnabled(false);
  animManager->PlayAnimGroup(animTransform);
  PlayIfExisted(vfxTransform.Get());
  Tween(mainTransform).MoveTo(position, duration).Ease(easeTransformAndMerge);
}

// --- The bat ---

void Boss11Bat::StartCreateShield(engine::Callback<> onStartCharge, engine::Callback<> onFinishedCharge,
                                  engine::Callback<> onFinishedAll) {
  // The handle is kept for CancelChargeShield.
  charging = Run(Charge(std::move(onStartCharge), std::move(onFinishedCharge), std::move(onFinishedAll)));
}

Routine Boss11Bat::Charge(engine::Callback<> onStartCharge, engine::Callback<> onFinishedCharge,
                          engine::Callback<> onFinishedAll) {
  co_await ComponentExtension::PlayAnimAndWait(
      *this, *animManager, animOpen, durationOpen, speed, [] {}, &sfxOpen);
  ChargeShield();
  onStartCharge();
  co_await Seconds(durationChargeShield / speed);
  // The shield is up before the callback, so whoever is told can rely on it. The closing follows,
  // and only then the last callback.
  CreateShield();
  onFinishedCharge();
  co_await ComponentExtension::PlayAnimAndWait(
      *this, *animManager, animClose, durationClose, speed, [] {}, &sfxClose);
  onFinishedAll();
}

// Callbacks still due are not called once the routine is stopped. A shield that is already up
// stays.
void Boss11Bat::CancelChargeShield() {
  Boss11SeparatedBoss::CancelChargeShield();
  animManager->DoIdle();
  charging.Stop();
}

void Boss11Bat::StartPrepareMerge(Vec2 position, engine::Callback<> onFinished) {
  bossMove->PauseMove();
  // The time comes from the distance, so the speed is the same from anywhere: 20 units at a speed
  // of 10 take 2 seconds. The mover is paused above so that it doesn't work against the tween.
  Tween(mainTransform)
      .MoveTo(position, Distance(mainTransform->WorldPosition().XY(), position) / moveSpeedOnAngry)
      .Ease(Ease::InOutSine)
      .OnEnd(this, [this, onFinished] {
        animManager->PlayAnimGroup(animOpen);
        animManager->AppendAnim(animCharge);
        StopIfExisted(vfxAngry.Get());
        ShowMerging();
        onFinished();
      });
}

// --- The shark ---

void Boss11Shark::HurtAndAngry() {
  // Enabled before the base class pauses the mover for the jolt and, through Rage, sends it moving
  // again.
  bossMove->SetEnabled(true);
  Boss11SeparatedBoss::HurtAndAngry();
}

void Boss11Shark::StartPrepareMerge(Vec2 position, engine::Callback<> onFinished) {
  // The mover must stop turning the body, or it would fight the tween below that brings the angle
  // to 0.
  bossMove->isEnableRotate = false;
  const engine::Callback<> inPlace(this, [this, onFinished] {
    animManager->PlayAnimGroup(animPrepareMerge);
    bossMove->target = lookTargetOnMerging.Get();
    ShowMerging();
    onFinished();
  });
  // Unlike the bat, the shark gets there by its own mover. It is given a target to look at only
  // once it is in place.
  bossMove->MoveToPosition(position, {}, inPlace);
  Tween(mainTransform).TurnTo(0, 0.5f).Ease(Ease::InOutSine);
}

}  // namespace game::bosses
