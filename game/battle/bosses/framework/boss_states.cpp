/*
 * Carries a boss through its appearance, the start of a phase and its death. The appearance runs
 * an action sequence and the death runs a show, and both learn of the end through a callback; the
 * appearance then sets a flag that the boss's machine polls. The background tint taken at the
 * appearance is held in the boss's name and let go at its death.
 */
#include "game/battle/bosses/framework/boss_states.h"

#include "game/battle/backdrop/bg_fade_color.h"
#include "game/battle/bosses/framework/boss_main_entity.h"
#include "game/battle/field/kills.h"
#include "game/battle/fight/machine/mini_boss_states.h"
#include "game/core/time/wait_for_second_cache.h"

namespace game::bosses {

DESCRIBE(BossStateAppear, colliderControl, meshRenderer, FinishAppear);
DESCRIBE(BossStateAppearActionsSequence, actionsSequence, actionsSequenceQuickAppear, isChangeBGColor,
         delayChangeBgr, fadeDurationBG, fillColorBG, additiveColorBG);
DESCRIBE(BossStateStartPhase, actionsSequenceQuickAppear);
DESCRIBE(BossStateEndPhase);
DESCRIBE(BossStateDie, colliderControl, meshRenderer, FinishDying);
DESCRIBE(BossStateDieGeneral, animManager, animDying, animDead, bossMainEntity, bossDieFX,
         delayDisableAfterFinishedDie, burnedEffect, isChangeBGColor, isChangeToOriginColor, fillColorBG,
         additiveColorBG, fadeDurationBG);

// --- It appears ---

void BossStateAppear::OnStateEnter() {
  EnemyState::OnStateEnter();
  if (meshRenderer) meshRenderer->SetEnabled(true);
  if (colliderControl) colliderControl->DisableAllColliders();
  // Must precede OnStartAppear: an empty sequence finishes inside that call, and a later reset
  // would erase the flag and leave the boss in this state.
  isFinished = false;
  OnStartAppear();
}

void BossStateAppear::OnStateExit() {
  EnemyState::OnStateExit();
  // The colliders return on leaving the state rather than in FinishAppear, so they stay off until
  // the machine has moved on.
  if (colliderControl) colliderControl->EnableAllColliders();
}

void BossStateAppear::FinishAppear() {
  OnFinishedAppear();
  isFinished = true;
}

void BossStateAppearActionsSequence::OnStartAppear() {
  const auto tint = [this] {
    BGFadeColor::Hold(object->GetAbove<EnemyEntity>(), {fillColorBG, additiveColorBG}, fadeDurationBG);
  };
  // The tint has its own timer and runs beside the sequence, which does not wait for it.
  if (isChangeBGColor) ComponentExtension::WaitToDo(*this, tint, delayChangeBgr);
  EnemyActionSequence& used =
      MiniBossStateEnterPhase::IsInGameModeUseQuickAppear() ? actionsSequenceQuickAppear : actionsSequence;
  used.StartSequence({this, &BossStateAppear::FinishAppear});
}

EnemyActionSequence& BossStateStartPhase::ChooseSequence() {
  return MiniBossStateEnterPhase::IsInGameModeUseQuickAppear() ? actionsSequenceQuickAppear : actionsSequence;
}

// --- It dies ---

void BossStateDie::OnStateEnter() {
  EnemyState::OnStateEnter();
  if (colliderControl) colliderControl->DisableAllColliders();
  StartDying();
}

void BossStateDie::FinishDying() {
  // A boss that falls raises both events that lead here: the explosion and, half a second later,
  // the end of the show. Without the flag it would be announced twice and its destruction
  // scheduled twice.
  if (std::exchange(hasFinished, true)) return;
  OnFinishDying();
  if (meshRenderer) meshRenderer->SetEnabled(false);
}

void BossStateDieGeneral::SetUp() {
  if (!bossMainEntity) bossMainEntity = object->GetAbove<BossMainEntity>();
  bossDieFX->onExplosion.Add(this, &BossStateDie::FinishDying);
  bossDieFX->onShowDoneEvents.Add(this, &BossStateDie::FinishDying);  // one that flies away never explodes
}

void BossStateDieGeneral::StartDying() {
  animManager->PlayAnimGroup(animDying);
  animManager->AppendAnim(animDead);
  bossDieFX->Show();
}

// A BossDropDronePart on the boss hears the announcement, and drops its part.
void BossStateDieGeneral::OnFinishDying() {
  if (burnedEffect) burnedEffect->ClearPhaseEffect();
  // Comes ahead of the delayed DestroyBoss, so whoever hears it still finds the boss.
  AnnounceBossExplosion(*bossMainEntity, bossDieFX->object->WorldPosition());
  if (const Ref<BGFadeColor> sky = BGFadeColor::Instance(); sky && isChangeBGColor) {
    // With isChangeToOriginColor off, the sky is first faded to the new colors. LetGo gives up
    // this boss's hold either way.
    if (!isChangeToOriginColor) {
      sky->FadeFillToColor(fillColorBG, fadeDurationBG);
      sky->FadeAdditiveToColor(additiveColorBG, fadeDurationBG);
    }
    BGFadeColor::LetGo(bossMainEntity.Get(), fadeDurationBG);
  }
  // The delay counts from the first of the two events, so by default a boss that falls is
  // destroyed one second after its explosion.
  bossMainEntity->After(delayDisableAfterFinishedDie, &BossMainEntity::DestroyBoss);
}

}  // namespace game::bosses
