/*
 * Holds what the pattern guns share: the start of a volley, the taking and launching of its
 * bullets, and their release. Shot prepares the gun through ActualShot, GetBullet takes a bullet
 * from the pool and fits it out, and ShotBullet adds the gun's flight settings and launches it.
 * AutoReleaseBullet sets the time of its end with BulletFlight. The controller above the gun
 * supplies the plane of flight, and FinishedShot closes a volley that ran out or was cancelled.
 */
#include "game/battle/bullets/shots/zedo_base_shot.h"

#include "engine/tween/tween.h"
#include "game/battle/bullets/plain/bouncing_bullets.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/battle/bullets/shots/explosive_bullet.h"
#include "game/battle/bullets/shots/recoil.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/pools/pool_by_id.h"
#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"
#include "game/fx/sound_manager.h"

namespace game {

DESCRIBE(ZedoBaseShot, bulletTemplate, bulletNum, bulletSpeed, accelerationSpeed, accelerationTurn,
         acceTurnFlipChance, minSpeed, usePauseAndResume, pauseTime, resumeTime, resetOnResume,
         initialPooling, damage, damageScale, bulletProcessor, vertDesOffset, hasVisualContainer,
         visualTurnSpin, scaleBullets, bulletScale, scaleBulletTime, maxBounces, hasExplosiveBullet,
         expBullNumOverride, expBulletDelay, useAutoRelease, autoReleaseTime, autoReleaseTimeMax,
         shrinkOnRelease, fxReleaseBullet, templateReleaseBullet, impactUsesReleaseFx, acReleaseBullet,
         shootOnEnable, delayedShootOnEnable, betweenDelayMult, shotOrigin, useOriginRotation,
         snapMuzzleToOrigin, snapShotToOrigin, shotRandomRotationRange, shotRandomRotationOri,
         useShotRandomRotationOri, templateMuzzleFlash, muzzleContainer, muzzleFlash, muzzleFlashSubs,
         eachBulletHasFx, shotAudioClips, shotAudioClip, shotAudio, shotAudioMinGap, anim, firingAnim,
         finishFiringAnim, animFire, gunPivot, pivotSyncSpeed, tBarrel, barrelRecoilDir, barrelOriPos,
         barrelRecoilDur, recoilCtrl, recoilDistance, recoilOneTimeUseTween, recoilTweenTime, onGetBullet,
         onDisableBullet, onReleaseBullet, callbackReceiver, callbackMethod, canSetSpdMult, updateHomingMult,
         homingMult, CancelShot, SetDamage, SetSpeedMult, SetHomingMult);

// --- A volley ---

void ZedoBaseShot::Shot() {
  // The sign stays flipped for later volleys. At a chance of 1 the turn changes direction with
  // each volley; at 0 no random number is drawn.
  if (acceTurnFlipChance > 0 && acceTurnFlipChance >= Rules().Range(0.f, 1.f))
    accelerationTurn = -accelerationTurn;
  // A dead ship stops the volley, but having no ship at all does not.
  if (!game::Ship() || !game::Ship()->IsDead()) ActualShot();
}
void ZedoBaseShot::Shot(SceneObject& origin) {
  shotOrigin = &origin;
  Shot();
}

// Puts the gun in place for the volley and plays its effects; it takes no bullets itself.
void ZedoBaseShot::ActualShot() {
  if (shotOrigin && snapShotToOrigin) {
    object->SetWorldPosition(shotOrigin->WorldPosition());
    if (useOriginRotation) object->SetWorldRotation(shotOrigin->WorldRotation());
  }
  const Vec3 range = shotRandomRotationRange;
  if (range != Vec3()) {
    // Around a fixed center the gun stays within its range: 90 with a range of 10 gives 80 to 100.
    // Around its current rotation, the random turns add up from volley to volley unless something
    // sets the rotation in between.
    const Vec3 center = useShotRandomRotationOri ? shotRandomRotationOri : object->Rotation().ToEuler();
    object->SetRotation(Quat::Euler(center + RandomUtility::InsideBox(-range, range)));
  }
  if (!eachBulletHasFx) PlayFx();
  if (recoilCtrl && recoilDistance != 0 && !recoilOneTimeUseTween && ShotCtrl()) {
    if (const auto* attack = ShotCtrl()->object->GetAbove<IAllowRecoil>()) {
      recoilCtrl->oriPos = recoilCtrl->Container().WorldPosition();
      recoilCtrl->allowRecoil = attack->AllowRecoil();
    }
  }
}

void ZedoBaseShot::FinishedShot() {
  if (callbackReceiver && !callbackMethod.empty()) {
    // Goes through a copy of the list, because the called operation may add or remove components.
    for (Component* component : std::vector(callbackReceiver->Components())) {
      if (const engine::Operation* operation = component->Class().FindOperation(callbackMethod))
        engine::BoundCall{component, operation, {}}({});
    }
  }
  shooting = false;
  if (anim && !finishFiringAnim.empty()) anim->Play(finishFiringAnim);
}

void ZedoBaseShot::CancelShot() {
  // The routines stop first, so that none fires on after the end has been reported. The callback
  // and the finishing animation run for a cancelled volley too.
  StopRoutines();
  FinishedShot();
}

// --- Its bullets ---

ZedoBullet* ZedoBaseShot::GetBullet(Vec3 position, Quat rotation, bool force) {
  if (!bulletTemplate) {
    engine::LogWarning(Describe() + ": no bullet can be fired, because bulletTemplate is not set");
    return nullptr;
  }
  SceneObject* const made =
      ZedoObjectPool::Instance()->GetObject(&*bulletTemplate, position, rotation, force);
  ZedoBullet& bullet = made->GetOrAdd<ZedoBullet>();
  if (hasExplosiveBullet) {
    if (auto* explosive = made->Get<MGEBull>()) {
      // Values that are not set, 0 or an empty list, leave the bullet its own.
      if (expBullNumOverride > 0) explosive->expBullNumOverride = expBullNumOverride;
      if (!expBulletDelay.empty()) explosive->explodeDelayRange = expBulletDelay;
    }
  }
  if (maxBounces > 0) {
    if (auto* bouncing = made->Get<MGBouncingBullet>()) bouncing->maxBounces = maxBounces;
    if (auto* bouncing = made->Get<BouncingBullet>()) bouncing->existBounces = maxBounces;
  }
  // Searched for only if one of the settings below needs it.
  EBull* const falling =
      hasVisualContainer || damage != 0 || vertDesOffset ? made->GetBelow<EBull>() : nullptr;
  if (hasVisualContainer) {
    // A container set on the bullet itself is kept.
    if (!bullet.visualContainer && falling) bullet.visualContainer = falling->visualContainer;
    bullet.visualTurnSpin = visualTurnSpin;
  }
  // A damage of 0 leaves the bullet its own, and then the processor is not run either.
  if (damage != 0) {
    if (falling) falling->damage = damage;
    if (auto* hurting = made->Get<BulletEnemy>()) {
      // The fraction is cut off: 2.7 becomes 2.
      hurting->SetDamage(static_cast<int>(damage));
      if (impactUsesReleaseFx) hurting->SetHitEff(templateReleaseBullet);
    }
    if (bulletProcessor) bulletProcessor->Process(*made, *this);
  }
  if (vertDesOffset && falling) falling->vertDesOffset = *vertDesOffset;
  // Set before the event, so that its listeners already find the bullet's owner.
  bullet.owner = this;
  lastBullet = &bullet;
  onGetBullet.Raise(&bullet);
  bullet.onDisable.Add(this, &ZedoBaseShot::OnDisableBullet);
  return &bullet;
}

void ZedoBaseShot::ShotBullet(ZedoBullet* bullet, BulletLaunch how) {
  // GetBullet returns null without a template, and callers may pass that straight on.
  if (!bullet) return;
  SceneObject& flying = *bullet->object;
  // The launch turns the bullet to its own angle, so its origin's counts only for the muzzle.
  if (shotOrigin && snapMuzzleToOrigin && muzzleFlash && (how.mutates || !snapShotToOrigin)) {
    muzzleFlash->object->SetWorldPosition(shotOrigin->WorldPosition());
    muzzleFlash->object->SetWorldRotation(shotOrigin->WorldRotation());
  }
  if (hasExplosiveBullet) {
    if (auto* explosive = flying.Get<MGEBull>()) explosive->speedMult = speedMult;
  }
  if (gunPivot) {
    // Turns the pivot part of the way to the bullet's angle, so a burst swings it gradually
    // instead of making it jump.
    gunPivot->SetWorldRotation(engine::Slerp(gunPivot->WorldRotation(), Quat::Angle(how.angle),
                                             engine::Time().delta * pivotSyncSpeed));
  }
  if (scaleBullets) engine::Tween(flying).ScaleTo(bulletScale, scaleBulletTime);
  // From here the gun's own settings replace whatever the caller put into these fields. Speed,
  // angle, homing and wave remain the caller's.
  how.accelSpeed = accelerationSpeed;
  how.accelTurn = accelerationTurn;
  how.clampSpeed = minSpeed;
  how.pauseAndResume = usePauseAndResume;
  how.pauseTime = pauseTime;
  how.resumeTime = resumeTime;
  how.resetOnResume = resetOnResume;
  how.axis = Axis();
  bullet->Shot(how);
  if (eachBulletHasFx) PlayFx();
}

void ZedoBaseShot::AutoReleaseBullet(SceneObject& bullet) {
  ZedoBullet* flying = bullet.Get<ZedoBullet>();
  // A negative time means that the gun does not end the flight.
  if (!useAutoRelease || autoReleaseTime < 0 || !flying || !bullet.Awake()) return;
  // A maximum above the time makes it random: 2 and 3 give something from 2 to 3 seconds.
  // Otherwise the time is exact.
  const float seconds = autoReleaseTimeMax > autoReleaseTime
                            ? Rules().Range(autoReleaseTime, autoReleaseTimeMax)
                            : autoReleaseTime;
  // A time of 0 releases at once, without waiting for the next tick of BulletFlight.
  if (seconds == 0) return Release(*flying);
  BulletFlight::Made().ReleaseAfter(*flying, seconds);
}

void ZedoBaseShot::Release(ZedoBullet& bullet) {
  SceneObject& flying = *bullet.object;
  // The listeners below may destroy the bullet, so this is asked before it is touched again.
  const LifeRef<SceneObject> life = &flying;
  const Vec3 at = flying.WorldPosition();
  ParticleSystemExtension::PlayIfExisted(fxReleaseBullet.Get(), at);
  SceneObject* const effect = templateReleaseBullet ? &PoolByID::Instance()->GetInstance(
                                                          *templateReleaseBullet, at, flying.WorldRotation())
                                                    : nullptr;
  // Raised without an effect template too; listeners then get null.
  onReleaseBullet.Raise(effect);
  if (!acReleaseBullet.empty()) SoundManager::PlaySoundFx(acReleaseBullet);
  if (!life) return;
  if (shrinkOnRelease) {
    // The bullet stays active for the 0.2 s that it shrinks and is switched off only at the end.
    engine::Tween(flying).ScaleTo(0, 0.2f).OnEnd(&flying, [&flying] { flying.SetActive(false); });
  } else {
    flying.SetActive(false);
  }
}

// --- Controller and multipliers ---

ZedoShotCtrl* ZedoBaseShot::ShotCtrl() {
  // Looked up once and remembered; SetShotCtrl can replace it, and after null the next call
  // searches again.
  if (!shotCtrl) shotCtrl = object->GetAbove<ZedoShotCtrl>();
  return shotCtrl.Get();
}
void ZedoBaseShot::SetShotCtrl(ZedoShotCtrl* to) { shotCtrl = to; }
ZedoUtil::AXIS ZedoBaseShot::Axis() {
  const ZedoShotCtrl* controller = ShotCtrl();
  return controller ? controller->axisMove : ZedoUtil::AXIS::X_AND_Y;
}

void ZedoBaseShot::SetSpeedMult(float to) {
  if (!canSetSpdMult || hasExplosiveBullet) return;
  // Below 0 means that the original speed is not yet stored. Each factor applies to that speed and
  // not to the last result: 5 with 2 and then 3 gives 10 and then 15, not 30.
  if (oriBulletSpeed < 0) oriBulletSpeed = bulletSpeed;
  bulletSpeed = oriBulletSpeed * to;
  if (updateHomingMult) homingMult = to;
  speedMult = to;
}

// --- Its life ---

void ZedoBaseShot::Created() {
  if (gunPivot) defaultPivot = gunPivot->Rotation();
  // A rest position of zero counts as not set and is read from the barrel.
  if (tBarrel && barrelOriPos == Vec3()) barrelOriPos = tBarrel->Position();
  if (initialPooling && bulletTemplate) {
    // All bullets are taken before the first is switched off. Returned one by one, the same object
    // could come back each time and the pool would not fill.
    std::vector<ZedoBullet*> made;
    for (int i = 0; i < bulletNum; ++i) made.push_back(GetBullet({}, {}));
    for (ZedoBullet* bullet : made) bullet->object->SetActive(false);
  }
  InitMuzzle();
}

void ZedoBaseShot::Enabled() {
  // Lets the first sound play at once after the gun is enabled again.
  audioUntil = 0;
  if (!shootOnEnable) return;
  if (delayedShootOnEnable) {
    // Leaves the rest of this tick for setting up the gun before it fires.
    Run(ShootNextTick());
  } else {
    Shot();
  }
}
engine::Routine ZedoBaseShot::ShootNextTick() {
  co_await engine::NextTick();
  Shot();
}

void ZedoBaseShot::LateUpdate() {
  // During a volley ShotBullet turns the pivot; only afterwards does it ease back to the rotation
  // it had when created.
  if (!gunPivot || shooting || gunPivot->Rotation() == defaultPivot) return;
  gunPivot->SetRotation(
      engine::Slerp(gunPivot->Rotation(), defaultPivot, engine::Time().delta * pivotSyncSpeed));
}

}  // namespace game
