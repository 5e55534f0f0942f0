/*
 * Runs a boss's death as a chain of routines: EXP waits for the small explosions, then for the
 * fall or the flight, and then reports the end of the show. The fall leads to Explode, which an
 * ExplodeAtOnce event can trigger earlier; hasExploded is the shared flag that lets just the first
 * call through. EXPTutorial reuses the small explosions and the start of the main one, but
 * bypasses Explode and its flag.
 */
#include "game/battle/bosses/framework/boss_die_fx.h"

#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/fx/vfx_control.h"

namespace game::bosses {

DESCRIBE(BossDieFX, parent, scale, anim, showDieAnim, startAnim, loopAnim, expAnim, dieAnimSpeed,
         hideAnimOnDonePlaying, miniExpFX, rangeEXP, timeMiniExp, fallWhileMiniExp, mainExpFX, moveTo,
         preExpDur, postExpDur, isFlyAway, animator, flyAwayAnim, flyAwayDuration, sfxSmallExplosion,
         sfxPrepareExplosion, sfxMainExplosion, sfxGroup, onEnterShowFXEvents, onExplosion, onShowDoneEvents,
         Show);

void BossDieFX::Created() {
  // The event does not shorten the show: EXP keeps its timing, and the later call from Fall
  // returns at once.
  GameEventManager::StartListening(KtCommonDatas::ExplodeAtOnce, this, &BossDieFX::Explode);
}

void BossDieFX::Show() {
  if (anim && showDieAnim && startAnim.Empty() && loopAnim.Empty()) {
    anim->Play("die", {.speed = dieAnimSpeed});
  } else if (anim && showDieAnim) {
    anim->Fade(0, 0.25f);
    if (!startAnim.Empty()) anim->Queue(startAnim);
    if (!loopAnim.Empty()) anim->Queue(loopAnim, {.loop = true});
  }
  sfxSmallExplosion.PlaySound();
  Run(EXP());
  onEnterShowFXEvents.Raise();
  sfxGroup.PlaySounds();
}

Routine BossDieFX::EXP() {
  const RunningRoutine smallOnes = Run(MiniExp());
  if (!fallWhileMiniExp) co_await smallOnes;
  co_await (isFlyAway ? FlyAway() : Fall());
  co_await Seconds(0.5f);
  onShowDoneEvents.Raise();
  // In this mode Explode ties HideRoot to the completion of expAnim, so the timed hiding is left
  // out.
  if (hideAnimOnDonePlaying) co_return;
  co_await Seconds(postExpDur);
  HideRoot();
}

Routine BossDieFX::MiniExp() {
  constexpr float kInterval = 0.15f;
  Random& random = App().showRandom;
  // One explosion per 0.15 s step, rounded up: a timeMiniExp of 1 gives seven, with 1, 0.85 and so
  // on down to 0.1 left, and takes 1.05 s. The small threshold keeps a float remainder from adding
  // one more; zero gives none.
  for (float left = timeMiniExp; left > 1e-4f; left -= kInterval) {
    const Vec2 offset = random.InCircle() * (random.Range(0.f, rangeEXP) * scale);
    KtVfxRuntime::ShowMiniExpBoss(object->WorldPosition() + Vec3(offset),
                                  (miniExpFX ? miniExpFX->Scale().x : 1) * scale);
    co_await Seconds(kInterval);
    Tween(parent).ShakePosition(0.2f, 0.1f, {20, 180});
  }
}

Routine BossDieFX::FlyAway() {
  if (animator) {
    animator->SetEnabled(true);
    animator->Play(flyAwayAnim);
  }
  co_await Seconds(flyAwayDuration);
}

Routine BossDieFX::Fall() {
  constexpr float kFallSeconds = 4, kFallDepth = 4, kTilt = -30;
  BeginMainExplosion();
  // A zero moveTo means unset, so the world origin itself cannot be a target. A root at y = 3 then
  // sinks to y = -1.
  const Vec3 to = moveTo != Vec3() ? moveTo : parent->WorldPosition() - Vec3(0, kFallDepth, 0);
  Tween(parent).InWorld().MoveTo(to, kFallSeconds);
  Tween(parent).TurnTo(kTilt, kFallSeconds);
  // Nothing waits for the tweens: preExpDur alone sets the moment of the explosion, so a value
  // below 4 bursts the boss in mid-fall.
  co_await Seconds(preExpDur);

  Explode();
}

void BossDieFX::Explode() {
  if (std::exchange(hasExploded, true)) return;
  sfxMainExplosion.PlaySound();
  if (anim && !expAnim.Empty()) {
    TrackEntry& bursting = anim->Play(expAnim, {.speed = dieAnimSpeed});
    if (hideAnimOnDonePlaying) bursting.completed.Add(this, &BossDieFX::HideRoot);
  }
  onExplosion.Raise();
}

void BossDieFX::BeginMainExplosion() {
  if (mainExpFX) Clone(*mainExpFX, {.parent = object, .position = Vec3()}).SetScale(scale);
  sfxPrepareExplosion.PlaySound();
}

Routine BossDieFX::EXPTutorial(engine::Callback<> onDone) {
  if (anim && showDieAnim) anim->Play("die", {.speed = 0.255f});
  sfxSmallExplosion.PlaySound();
  co_await MiniExp();
  BeginMainExplosion();
  co_await Seconds(3.5f);
  sfxMainExplosion.PlaySound();
  onDone();
}

}  // namespace game::bosses
