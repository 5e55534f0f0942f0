#include "game/state/chapter/run_result.h"

#include "game/data/files/account_file.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/milestones.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {

namespace {

void RecordRunProgress(const RunResult& run, const ChapterConfig& planet) {
  PlayerDataManager& profile = *PlayerDataManager::Instance();
  for (int milestone = 0; milestone < kMilestones; ++milestone) {
    if (run.won || run.seconds >= planet.chapterRewards[milestone].time)
      RewardChapterManager::SetRewardStatus(run.chapter - 1, milestone, MilestoneStatus::Claimable);
  }
  if (!run.won) return profile.SetChapterLongest(run.chapter, run.seconds);

  if (!run.isTrial) return profile.SetChapterPass(run.chapter);
  profile.SetArenaModeStatus(run.chapter - 1, profile.Data().arenaDifficultIndexSelected,
                             ArenaStatus::Cleared);
}

}  // namespace

void SettleRun(const RunResult& run) {
  const QFile::Together set;
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::DefeatEnemy, run.enemiesKilled);
  for (const RunRewards* paid : {&run.collected, &run.finish}) {
    for (const auto& [currency, amount] : *paid) CurrencyConverter::ChangeCurrency(currency, amount);
  }
  const std::vector<ChapterConfig>& planets = PlayerDataManager::Planets().chapterConfigs;
  if (run.chapter >= 1 && run.chapter <= std::ssize(planets))
    RecordRunProgress(run, planets[run.chapter - 1]);
}

}  // namespace game::chapter
