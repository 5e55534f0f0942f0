/*
 * Plays the wave and boss banners, each as one routine that sets its start state, moves through
 * timed steps and switches its object off at the end. WarningsOfBattle starts them from the
 * battle's events. Each banner keeps a handle to its running routine, so a new call stops the old
 * run and begins again from the first step.
 */
#include "game/battle/hud/gameplay_warning.h"

#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "engine/ui/properties.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/fx/shake.h"
#include "game/fx/sound_manager.h"

namespace game {

using namespace engine;

DESCRIBE(GameplayWarning, playOnEnable, playDelay, canvasGroup, redStripe, begin, last, Play);
DESCRIBE(GameplayWarningBoss, imgsThatDoFade, warningTxt, redStripe, begin, last, rectMask, gotHurtRedImg,
         Play2);
DESCRIBE(WarningsOfBattle, normalWarning, bossWarning);

void GameplayWarning::Enabled() {
  if (playOnEnable) running = Run(Announce());
}

void GameplayWarning::Play() {
  object->SetActive(true);
  // Stopping comes after the object is switched on, because that can itself start a run through
  // Enabled when playOnEnable is set. Two runs at once would fight over the same scale and alpha.
  running.Stop();
  running = Run(Announce());
}

Routine GameplayWarning::Announce() {
  if (playDelay > 0) co_await Seconds(playDelay);
  auto* whole = Get<FadeGroup>();
  whole->SetAlpha(1), canvasGroup->SetAlpha(1);
  object->SetScale({1, 0, 1});
  redStripe->SetAnchoredPosition({begin, redStripe->AnchoredPosition().y});
  SoundManager::PlaySoundUI("WaveWarning");
  co_await Tween(object).ScaleTo({1, 1.2f, 1}, 0.25f);
  co_await Tween(object).ScaleTo({1, 1, 1}, 0.05f);
  // Not awaited: the stripe travels while the band blinks. Three blinks of 0.75 seconds and the
  // closing of 0.25 make 2.5, so it arrives just as the band is shut.
  Tween(redStripe).To(kAnchoredX, last, 2.5f).Ease(Ease::Linear);
  for (int i = 0; i < 3; ++i) {
    co_await Tween(canvasGroup).To(&FadeGroup::alpha, 0, 0.25f);
    co_await Tween(canvasGroup).To(&FadeGroup::alpha, 1, 0.25f);
    co_await Seconds(0.25f);
  }
  canvasGroup->SetAlpha(0);
  co_await Tween(object).ScaleTo({1, 0, 1}, 0.25f);
  object->SetActive(false);
}

// Takes the designed width and colors before the first run, since ResetToDefault clears the alphas
// and Announce stretches the frame. Despite its name, oriAlpha holds whole colors, in the order of
// imgsThatDoFade.
void GameplayWarningBoss::Created() {
  oriWidth = Get<Frame>()->Width();
  for (const Ref<Image>& image : imgsThatDoFade) oriAlpha.push_back(image->color);
}

void GameplayWarningBoss::ResetToDefault() {
  Get<Frame>()->SetWidth(oriWidth);
  redStripe->SetAnchoredPosition({begin, redStripe->AnchoredPosition().y});
  for (const Ref<Image>& image : imgsThatDoFade) image->color.a = 0;
  rectMask->softness = {kSoft, kSoft};
  Get<FadeGroup>()->SetAlpha(1);
  warningTxt->object->SetScale(1);
  warningTxt->color.a = 0;
}

void GameplayWarningBoss::Play2() {
  object->SetActive(true);
  running.Stop();
  running = Run(Announce());
}

Routine GameplayWarningBoss::Announce() {
  ResetToDefault();
  // Widens the band from its designed width to that of its parent. Without a parent it keeps the
  // designed width.
  if (Frame* parent = Get<Frame>()->Parent()) {
    Tween(this)
        .Roll(oriWidth, parent->Width(), 0.15f,
              [frame = Ref<Frame>(Get<Frame>())](float width) { frame->SetWidth(width); })
        .Ease(Ease::Linear);
  }
  co_await NextTick();
  SoundManager::PlaySoundUI("BossWarning");
  SoundManager::StopMusic();
  // Counts from here, beside the routine: the steps below reach their fade-out after about 3.7
  // seconds, so the boss music sets in while the banner is still up.
  After(3, &GameplayWarningBoss::PlayBossMusic);
  co_await Tween(rectMask).To(&Mask::softness, {0, 0}, 0.5f);

  // Both lists must keep the same length and order. Images added after Created would have no color
  // to return to.
  for (size_t i = 0; i < imgsThatDoFade.size(); ++i) imgsThatDoFade[i]->color = oriAlpha[i];
  warningTxt->color = {1, 1, 1};
  warningTxt->object->SetScale(3);
  Tween(redStripe).To(kAnchoredX, last, 3).Ease(Ease::Linear);
  co_await Tween(warningTxt->object).ScaleTo(1, 0.2f);
  DoShakeCamera(1);
  co_await Seconds(0.5f);

  // The mask, the images and the word swing eight times at 0.25 seconds, the red vignette four
  // times at 0.5. It pulses at half their pace, and all of them end together.
  Tween(rectMask).To(&Mask::softness, {100, 100}, 0.25f).BackAndForth(8);
  for (const Ref<Image>& image : imgsThatDoFade) {
    Tween(image).To(kSpriteAlpha, 0, 0.25f).Ease(Ease::Linear).BackAndForth(8);
  }
  if (gotHurtRedImg) Tween(gotHurtRedImg).To(kSpriteAlpha, 1, 0.5f).Ease(Ease::Linear).BackAndForth(4);
  Tween(warningTxt->object).ScaleTo(1.2f, 0.25f).Ease(Ease::Linear).BackAndForth(8);
  co_await Seconds(2.5f);
  co_await Tween(Get<FadeGroup>()).To(&FadeGroup::alpha, 0, 0.2f);
  object->SetActive(false);
}

void GameplayWarningBoss::PlayBossMusic() { SoundManager::PlayBossMusic(); }

void WarningsOfBattle::Created() {
  GameEventManager::StartListening(EventString::ShowNormalWarning, this, &WarningsOfBattle::ShowNormal);
  GameEventManager::StartListening(EventString::ShowBossWarning, this, &WarningsOfBattle::ShowBoss);
}

}  // namespace game
