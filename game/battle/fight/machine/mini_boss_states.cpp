/*
 * Carries a mini-boss through the moments outside its ordinary attacks. Entering a state does the
 * immediate work, and where something must play out over time it also starts a routine, which ends
 * by setting isFinished or by destroying the boss. Leaving a state undoes what may only last as
 * long as the state does, such as blocked damage or the frozen enemy state, so an early exit ends
 * as a full run does. All of it acts on the boss through the shared context.
 */
#include "game/battle/fight/machine/mini_boss_states.h"

#include "game/battle/enemies/entity/enemy_health.h"
#include "game/battle/fight/companions/boss_drop_booster.h"

namespace game::fight {

using namespace engine;

DESCRIBE(MiniBossStateEnterPhase, actionSequences, quickAppearActionSequence, specificNextState,
         stopMovingOnEnter);
DESCRIBE(MiniBossStateDead, removeTracks, durationDying, effectDying, shakeStrength, shakeVibrato,
         animExplosion, animExplosionTrackIndex, animExplosionSpeed, prefabEffectDie,
         positionSpawnExplosionEffect, vibrateDuration, vibrateStrength, vibrateVibrato,
         durationDelayDestroyObject);
DESCRIBE(MiniBossStateDeadSimple, dead);
DESCRIBE(MiniBossStateFreeze, freeze, onFinish, animSequence);

bool MiniBossStateEnterPhase::IsInGameModeUseQuickAppear() {
  return std::ranges::count(ModeUseQuickAppear, GameManager::Instance()->modePlay) > 0;
}

// --- A phase opens ---

void MiniBossStateEnterPhase::SetUp(MiniBossStateMachine& boss) {
  MiniBossState::SetUp(boss);
  // Both sequences are prepared, because the choice between them is only made when Open runs.
  SetUpActions(actionSequences);
  SetUpActions(quickAppearActionSequence);
}

void MiniBossStateEnterPhase::OnStateEnter() {
  MiniBossState::OnStateEnter();
  SkeletonAnimation().ClearAll();
  context->isBlockDamage = true;
  if (context->bossDropBooster) context->bossDropBooster->DisableDrop();
  if (stopMovingOnEnter) context->StopMoving();
  Run(Open());
}

Routine MiniBossStateEnterPhase::Open() {
  // The mode is asked at each entry, so one boss template serves both kinds of game.
  co_await Perform(IsInGameModeUseQuickAppear() ? quickAppearActionSequence : actionSequences);
  if (specificNextState) context->ForceNextState(specificNextState.Get());
  isFinished = true;
}

void MiniBossStateEnterPhase::OnStateExit() {
  MiniBossState::OnStateExit();
  // The bar appears only here, once the entrance is over or has been cut short.
  context->Health()->ShowHealthBar();
  context->isBlockDamage = false;
  if (context->bossDropBooster) context->bossDropBooster->EnableDrop();
}

// --- Death ---

void MiniBossStateDead::OnStateEnter() {
  MiniBossState::OnStateEnter();
  context->SetEnemyState(EnemyState::Die);
  if (context->aimToPlayer) context->aimToPlayer->SetEnabled(false);
  for (const int track : removeTracks) SkeletonAnimation().Fade(track, 0.25f);
  Run(Dying());
  // A boss that has a parent entity leaves the health bar as it is.
  if (!context->parentEntity) context->Health()->HideHealthBar();
}

// With the default values the body shakes for 3 seconds, then explodes, and is destroyed 3 seconds
// after that, so about 6 seconds after the state was entered.
Routine MiniBossStateDead::Dying() {
  SkeletonAnimation().speed = 0;
  PlayIfExisted(effectDying.Get());
  Tween(ShipTransform()).ShakePosition(shakeStrength, durationDying, {static_cast<float>(shakeVibrato)});
  co_await Seconds(durationDying);

  StopIfExisted(effectDying.Get());
  // Until this point the colliders were still on, all through the shake.
  context->miniBossColliderControl->DisableAllColliders();
  // The speed has been 0 since the routine began; without this the explosion animation would stand
  // still.
  SkeletonAnimation().speed = animExplosionSpeed;
  if (!animExplosion.Empty()) SkeletonAnimation().Play(animExplosion, {.track = animExplosionTrackIndex});
  TessarCameraExtension::ShakePosition(
      nullptr, {.duration = vibrateDuration, .strength = vibrateStrength, .vibrato = vibrateVibrato});
  const SceneObject& place = positionSpawnExplosionEffect ? *positionSpawnExplosionEffect : ShipTransform();
  if (prefabEffectDie) Spawn(*prefabEffectDie, {.angle = 0.f, .inWorld = place.WorldPosition()});
  Destroy(*context->object, durationDelayDestroyObject);
}

// Neither shakes nor destroys anything itself. `dead` is raised last, so its listeners find the
// enemy state, the animation and the health bar already dealt with.
void MiniBossStateDeadSimple::OnStateEnter() {
  MiniBossState::OnStateEnter();
  context->SetEnemyState(EnemyState::Die);
  SkeletonAnimation().ClearAll();
  context->Health()->HideHealthBar();
  dead.Raise();
}

// --- Frozen ---

void MiniBossStateFreeze::SetUp(MiniBossStateMachine& boss) {
  MiniBossState::SetUp(boss);
  // A sequence given by the template wins over one found on the object. If neither exists, the
  // pointer stays null and Recover is never started.
  if (!animSequence) animSequence = Get<MiniBossActionSequence>();
  if (animSequence) SetUpActions({animSequence});
}

void MiniBossStateFreeze::OnStateEnter() {
  MiniBossState::OnStateEnter();
  context->SetEnemyState(EnemyState::Freeze);
  SkeletonAnimation().ClearAll();
  freeze.Raise();
  if (animSequence) Run(Recover());
}

Routine MiniBossStateFreeze::Recover() {
  const Actions thaw{animSequence};
  co_await Perform(thaw);
  // Only a boss that is still frozen goes back to flying. If it died during the wait, for example,
  // its Die state must not be overwritten.
  if (context->state == EnemyState::Freeze) context->state = EnemyState::Fly;
  isFinished = true;
}

void MiniBossStateFreeze::OnStateExit() {
  MiniBossState::OnStateExit();
  // After a full Recover the state is already Fly and this changes nothing. onFinish is raised on
  // both paths, so what `freeze` started can be ended there.
  if (context->state == EnemyState::Freeze) context->state = EnemyState::Fly;  // a new phase cut it short
  onFinish.Raise();
}

}  // namespace game::fight
