#include "game/battle/survivor/screens/chapter_summary.h"

#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/time/time_texts.h"
#include "game/core/ui/ui_extension.h"
#include "game/fx/shake.h"
#include "game/fx/sound_manager.h"
#include "game/ui/kit/view.h"

namespace game {

using namespace engine;

DESCRIBE(ChapterSummaryBase, mainCg, figures, nextBtn, logo, rays, logoText, ChapterNumTxt, TimeSurvive,
         EnemyKilled, LevelReached, rewards, Next);

void ChapterSummaryBase::Created() {
  GameEventManager::StartListening(KtCommonDatas::LevelWin, this, &ChapterSummaryBase::ShowSummary);
  GameEventManager::StartListening(KtCommonDatas::LevelLose, this, &ChapterSummaryBase::ShowSummary);
  UIExtension::HideImmedialyCanvas(mainCg.Get());
}

void ChapterSummaryBase::ShowSummary() {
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
  ChapterNumTxt->SetText(Wording::Key("run-chapter-title", run->ChapterLevelPlaying()));
  TimeSurvive->SetText(TimeExtension::ConvertSecondToMS(run->Time));
  LevelReached->SetText(std::to_string(run->Level));
  EnemyKilled->SetText("0");
  UIExtension::HideImmedialyCanvas(figures.Get());
  UIExtension::HideImmedialyCanvas(nextBtn.Get());

  SoundManager::PlayMusic(won ? "Victory1" : "Defeat1", false);
  UIExtension::ShowCanvas(mainCg.Get());
  logo->SetScale(4);
  co_await Tween(logo).ScaleTo(1, 0.25f).Ease(Ease::InQuad);
  DoShakeCamera(0);
  Tween(logo).PunchScale(0.12f, 0.4f);
  co_await Seconds(0.5f);
  UIExtension::ShowCanvas(figures.Get());
  UITextExtension::LinearIntN0(*EnemyKilled, 0, run->EnemyKilled, 0.6f);
  co_await Seconds(0.6f);

  RunRewards all = run->DictRewardFinish;
  for (const auto& [currency, number] : run->DictRewardCollected) all[currency] += number;
  std::vector<rewards::NewReward> earned;
  for (const auto& [currency, number] : all) {
    if (number != 0) earned.push_back({currency, number});
  }
  if (earned.empty()) earned.push_back({NewCurrency::Gold, 0});
  rewards->Show(earned);
  for (SceneObject* cell : rewards->object->Children()) cell->Get<Frame>()->SetZoom(0);
  for (size_t i = 0; i < earned.size(); ++i) {
    SoundManager::PlaySound("gem");
    co_await Tween(rewards->object->Children()[i]->Get<Frame>()).To(kZoom, 1, 0.25f).Ease(Ease::OutBack);
  }
  co_await Seconds(0.2f);
  UIExtension::ShowCanvas(nextBtn.Get());
}

void ChapterSummaryBase::Next() {
  GameManager::Instance()->modePlay = GamePlayMode::Chapter;
  LoadSceneManager::LoadScene(SceneName::Home, true);
}

}  // namespace game
