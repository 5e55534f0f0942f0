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

static void LoadRun(GamePlayMode mode, int chapterIndex, TrialModePlay difficulty) {
  GameManager& next = *GameManager::Instance();
  next.modePlay = mode;
  next.LevelPlay = chapterIndex + 1;
  next.trialModePlay = difficulty;
  next.ResetBoosterUsing();
  LoadSceneManager::LoadScene(SceneName::NEW_Gameplay, false);
}

bool IsRunStarting() { return WaitScene::Instance()->loading->IsShown(); }

bool StartChapter(int chapterIndex, int energyCost) {
  if (IsRunStarting() || !ChapterCurrency::isEnough(CurrencyType::Energy, energyCost)) return false;
  const QFile::Together set;
  ChapterSavingManager::SetPlayingData({.levelPlaying = chapterIndex + 1});
  ChapterSavingManager::SavePlayingData();
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::PlayChapter, 1);
  ChapterCurrency::Change(CurrencyType::Energy, -energyCost);
  LoadRun(GamePlayMode::Chapter, chapterIndex, TrialModePlay::NORMAL);
  return true;
}

void ContinueChapter(int chapterIndex) {
  LoadRun(GamePlayMode::Chapter, chapterIndex, TrialModePlay::NORMAL);
}

bool StartTrial(int chapterIndex, int diffIndex) {
  if (!ChapterCurrency::isEnough(CurrencyType::Energy, kRunEnergy)) return false;
  const auto difficulty = static_cast<TrialModePlay>(diffIndex);
  ChapterCurrency::Change(CurrencyType::Energy, -kRunEnergy);
  PlayerDataManager::Instance()->SetChapterArenaPlay(chapterIndex, diffIndex);
  LoadRun(GamePlayMode::Trial, chapterIndex, difficulty);
  services::ChapterTrackingManager::Instance()->Trials_Play(chapterIndex + 1, difficulty);
  return true;
}

}  // namespace game::chapter
