/*
 * Pays for new runs and loads the battle for new and unfinished ones alike. StartChapter and
 * StartTrial have PayForRun write a fresh continue save and take the energy; ContinueRun then
 * reads that save to set up GameManager and load the scene. Resuming calls ContinueRun alone,
 * which is why it costs nothing.
 */
#include "game/state/chapter/run_start.h"

#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/data/files/account_file.h"
#include "game/services/analytics/chapter_tracking_manager.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {

bool IsRunStarting() { return WaitScene::Instance()->loading->IsShown(); }

void ContinueRun() {
  const PlayingSaveData& run = ChapterSavingManager::GetPlayingData();
  const std::optional<int> trial = run.marks.trial;
  GameManager& next = *GameManager::Instance();
  next.modePlay = trial ? GamePlayMode::Trial : GamePlayMode::Chapter;
  next.LevelPlay = run.levelPlaying;
  next.trialModePlay = static_cast<TrialModePlay>(trial.value_or(0));
  next.ResetBoosterUsing();
  // The save counts levels from 1 and this call from 0, so level 4 becomes index 3. SettleRun
  // later takes the trial's difficulty from the profile, so it must be set for a resumed trial as
  // well.
  if (trial) PlayerDataManager::Instance()->SetChapterArenaPlay(run.levelPlaying - 1, *trial);
  LoadSceneManager::LoadScene(SceneName::NEW_Gameplay, false);
}

static bool PayForRun(int chapterIndex, std::optional<int> trial, int energyCost) {
  // Both checks come before the first write, so a refusal changes nothing. The loading screen
  // check keeps a second press from paying again while the battle loads.
  if (IsRunStarting() || !ChapterCurrency::isEnough(CurrencyType::Energy, energyCost)) return false;
  const engine::Files::Together set;
  ChapterSavingManager::SetPlayingData({.levelPlaying = chapterIndex + 1, .marks = {.trial = trial}});
  ChapterSavingManager::SavePlayingData();
  ChapterCurrency::Change(CurrencyType::Energy, -energyCost);
  return true;
}

bool StartChapter(int chapterIndex, int energyCost) {
  // Also covers the mission event, which comes after PayForRun's own scope has closed.
  const engine::Files::Together set;
  if (!PayForRun(chapterIndex, {}, energyCost)) return false;
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::PlayChapter, 1);
  ContinueRun();
  return true;
}

bool StartTrial(int chapterIndex, int diffIndex) {
  if (!PayForRun(chapterIndex, diffIndex, kRunEnergy)) return false;
  ContinueRun();
  services::ChapterTrackingManager::Instance()->Trials_Play(chapterIndex + 1,
                                                            static_cast<TrialModePlay>(diffIndex));
  return true;
}

int64_t EnergyToPlay() {
  // With 2 energy and an unfinished run this answers 5, enough for the usual cost; without that
  // run it answers 2.
  return ChapterSavingManager::GetPlayingData().HoldsRun() ? kRunEnergy
                                                           : ChapterCurrency::Get(CurrencyType::Energy);
}

}  // namespace game::chapter
