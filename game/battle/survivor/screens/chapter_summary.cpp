/*
 * Shows the outcome of a run when LevelWin or LevelLose arrives. Reveal first sets the texts and
 * pictures and hides what comes later, then brings the parts in one after another: headline,
 * figures, rewards and at last the button that leads home. State, figures and rewards come from
 * the run's manager, while wasPassed is remembered from the start.
 */
#include "game/battle/survivor/screens/chapter_summary.h"

#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_texts.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/shake.h"
#include "game/fx/sound_manager.h"
#include "game/state/chapter/arrivals.h"
#include "game/state/chapter/player_data_manager.h"
#include "game/state/chapter/run_result.h"
#include "game/ui/kit/view.h"

namespace game {

using namespace engine;

DESCRIBE(CollectedRect, mainRect, rewardContainer, containerStartHieght, containerEndHieght,
         rectChapterReward);
DESCRIBE(ChapterSummaryBase, mainCg, figures, nextBtn, logo, rays, logoText, ChapterNumTxt, TimeSurvive,
         EnemyKilled, BestTimer, collected, Next);

Tween CollectedRect::TweenOpen() const {
  // Rolls from the height the panel has at this moment, so Close has to set the starting height
  // first.
  return Tween(mainRect).Roll(mainRect->Height(), containerEndHieght, 0.25f, &Frame::SetHeight);
}

void ChapterSummaryBase::Created() {
  GameEventManager::StartListening(KtCommonDatas::LevelWin, this, &ChapterSummaryBase::ShowSummary);
  GameEventManager::StartListening(KtCommonDatas::LevelLose, this, &ChapterSummaryBase::ShowSummary);
  UIExtension::HideImmedialyCanvas(mainCg.Get());
}

void ChapterSummaryBase::Start() {
  // Read at the start and not in the summary, so that a win which moves the chapter pass on cannot
  // change the answer. For level 3 it is true with a pass of 3 and false with a pass of 2.
  wasPassed = GameManager::Instance()->LevelPlay <= chapter::PlayerDataManager::Instance()->GetChapterPass();
}

void ChapterSummaryBase::ShowSummary() {
  // Win and loss share this handler, and only the first of them starts Reveal; a second one would
  // play everything again over the first.
  if (std::exchange(isShown, true)) return;
  GameEventManager::TriggerEvent(EventString::HideUI);
  Run(Reveal());
}

Routine ChapterSummaryBase::Reveal() {
  const Ref<ChapterGameplayManager> run = ChapterGameplayManager::Instance();
  const bool won = run->State == GameplayState::Win;
  logoText->SetText(Wording::Key(won ? "run-victory" : "run-defeat"));
  const kit::View headline(logo.Get());
  headline.SetPicture("Ribbon", won ? "dialogs/ribbon_gold" : "dialogs/ribbon_red");
  headline.SetPicture("Crest", won ? "dialogs/crest" : "dialogs/crest_broken");
  headline.Show("Twinkles", won);
  rays->SetActive(won);
  ChapterNumTxt->SetText(Wording::Key("run-milestone-chapter", run->ChapterLevelPlaying()));
  TimeSurvive->SetText(TimeExtension::ConvertSecondToMS(run->Time));
  // A win counts as the longest time there is, a loss shows the stored one. Neither is seen if the
  // chapter had been passed before, as the text is then fixed.
  const int longest =
      won ? ChapterGameplayManager::kLongest : chapter::PlayerDataManager::Instance()->GetTimeLongest();
  BestTimer->SetText(
      Wording::Key("run-best-time", wasPassed ? " 15 : 00" : TimeExtension::ConvertSecondToMS(longest)));
  EnemyKilled->SetText("0");
  UIExtension::HideImmedialyCanvas(figures.Get());
  // Stays hidden until the rewards have opened, so that its button cannot cut the sequence short.
  UIExtension::HideImmedialyCanvas(nextBtn.Get());

  SoundManager::PlayEndOfBattle(won);
  UIExtension::ShowCanvas(mainCg.Get());
  collected.Close();
  // The row and its badges are filled in while the panel has its starting height, so they are
  // ready when it opens.
  ShowRewards();
  logo->SetScale(5);
  // The logo drops from five times its size to 1.2, and waiting for it lets the shake fall on its
  // landing.
  co_await Tween(logo).ScaleTo(1.2f, 0.2f).Ease(Ease::InQuad);
  DoShakeCamera(0);
  co_await Seconds(1);
  UIExtension::ShowCanvas(figures.Get());
  // Counts up within 0.6 seconds and so is done before the one-second wait below is over.
  UITextExtension::LinearIntN0(*EnemyKilled, 0, run->EnemyKilled, 0.6f);
  co_await Seconds(1);
  SoundManager::PlaySound("gem");
  co_await collected.TweenOpen();
  chapter::Arrivals::Remove(
      chapter::GiftsOf({.collected = run->DictRewardCollected, .finish = run->DictRewardFinish}));
  UIExtension::ShowCanvas(nextBtn.Get());
}

// What the end pays comes first and wears a badge; then what was picked up.
void ChapterSummaryBase::ShowRewards() {
  const Ref<ChapterGameplayManager> run = ChapterGameplayManager::Instance();
  std::vector<rewards::NewReward> earned;
  for (const RunRewards* paid : {&run->DictRewardFinish, &run->DictRewardCollected}) {
    for (const auto& [currency, number] : *paid) earned.push_back({currency, number});
  }
  collected.rewardContainer->Show(earned);
  // Badges go by position and rely on the row having one child for each reward, in the order of
  // the list. With two rewards for the finish and three collected, children 0 and 1 get one;
  // swapping the order above would mark the wrong cells.
  for (int i = 0; i < run->DictRewardFinish.Size(); ++i)
    Clone(*collected.rectChapterReward, {.parent = collected.rewardContainer->object->Children()[i]});
}

void ChapterSummaryBase::Next() {
  GameManager::Instance()->modePlay = GamePlayMode::Chapter;
  LoadSceneManager::LoadScene(SceneName::Home, true);
}

}  // namespace game
