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

namespace {
void FadeSky(Color fill, Color additive, float seconds) {
  const Ref<BGFadeColor> sky = BGFadeColor::Instance();
  if (!sky) return;
  sky->FadeFillToColor(fill, seconds);
  sky->FadeAdditiveToColor(additive, seconds);
}
}  // namespace

// --- It appears ---

void BossStateAppear::OnStateEnter() {
  EnemyState::OnStateEnter();
  if (meshRenderer) meshRenderer->SetEnabled(true);
  if (colliderControl) colliderControl->DisableAllColliders();
  isFinished = false;
  OnStartAppear();
}

void BossStateAppear::OnStateExit() {
  EnemyState::OnStateExit();
  if (colliderControl) colliderControl->EnableAllColliders();
}

void BossStateAppear::FinishAppear() {
  OnFinishedAppear();
  isFinished = true;
}

void BossStateAppearActionsSequence::OnStartAppear() {
  if (isChangeBGColor)
    ComponentExtension::WaitToDo(
        *this, [this] { FadeSky(fillColorBG, additiveColorBG, fadeDurationBG); }, delayChangeBgr);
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
  if (std::exchange(hasFinished, true)) return;
  OnFinishDying();
  if (meshRenderer) meshRenderer->SetEnabled(false);
}

void BossStateDieGeneral::SetUp() {
  if (!bossMainEntity) bossMainEntity = object->GetAbove<BossMainEntity>();
  // A twin that came earlier has tinted the sky already, and knows what it was.
  for (const BossStateDieGeneral* twin : Objects().FindAll<BossStateDieGeneral>()) {
    if (twin->origin) origin = twin->origin;
  }
  if (const Ref<BGFadeColor> sky = BGFadeColor::Instance(); sky && !origin)
    origin = Sky{sky->GetFillColor(), sky->GetAdditiveColor()};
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
  AnnounceBossExplosion(*bossMainEntity, bossDieFX->object->WorldPosition());
  const Sky to = isChangeToOriginColor ? origin.value_or(Sky()) : Sky{fillColorBG, additiveColorBG};
  if (isChangeBGColor) FadeSky(to.fill, to.additive, fadeDurationBG);
  bossMainEntity->After(delayDisableAfterFinishedDie, &BossMainEntity::DestroyBoss);
}

}  // namespace game::bosses
