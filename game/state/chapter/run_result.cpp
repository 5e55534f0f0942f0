/*
 * Turns the result of a run into lasting changes: a deed, mission progress, currency, gifts and
 * the progress of the chapter or trial. SettleRun does all the writing and runs its steps in a
 * fixed order, because the deed reads the turns that the next step updates. SettleDecidedRun feeds
 * it an outcome found in the continue save. RunResult counts chapters from 1, so calls that take
 * an index get one less.
 */
#include "game/state/chapter/run_result.h"

#include "game/app/game_manager.h"
#include "game/data/deeds.h"
#include "game/data/files/account_file.h"
#include "game/state/chapter/arrivals.h"
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/chapter/milestones.h"
#include "game/state/chapter/player_data_manager.h"

namespace game::chapter {

DESCRIBE(RunResult, chapter, won, isTrial, wave, seconds, enemiesKilled, collected, finish);

namespace {

// playedBefore is read from the saved turns, so this has to run before SettleRun calls
// SetChapterPlayerTurn.
void RaiseDeed(const RunResult& run) {
  const int difficulty = PlayerDataManager::Instance()->Data().arenaDifficultIndexSelected;
  deeds::Raise(
      deeds::StageEnded{.mode = static_cast<int>(run.isTrial ? GamePlayMode::Trial : GamePlayMode::Chapter),
                        .difficulty = run.isTrial ? difficulty : 0,
                        .level = run.chapter,
                        .won = run.won,
                        .wave = run.wave,
                        .playedBefore = ChapterSavingManager::GetChapterPlayerTurn(run.chapter)});
}

// Indexes by chapter - 1 without a check, so the caller must have confirmed that the chapter is in
// the list. A win makes each milestone claimable, a defeat only those whose time was reached: with
// times of 60, 120 and 180, a defeat at 130 seconds opens the first two.
void RecordRunProgress(const RunResult& run) {
  PlayerDataManager& profile = *PlayerDataManager::Instance();
  const PlayerDataManager::MilestoneTimes& times = profile.PlanetTimeRequired()[run.chapter - 1];
  for (int milestone = 0; milestone < kMilestones; ++milestone) {
    if (run.won || run.seconds >= times[milestone])
      RewardChapterManager::SetRewardStatus(run.chapter - 1, milestone, MilestoneStatus::Claimable);
  }
  // A defeat, in a trial too, ends here with its seconds and leaves the pass and arena status
  // alone.
  if (!run.won) return profile.SetChapterLongest(run.chapter, run.seconds);

  if (!run.isTrial) return profile.SetChapterPass(run.chapter);
  // RunResult has no difficulty, so it comes from the selection in the profile.
  profile.SetArenaModeStatus(run.chapter - 1, profile.Data().arenaDifficultIndexSelected,
                             ArenaStatus::Cleared);
}

}  // namespace

RunRewards FinishRewards(bool won) {
  using enum rewards::NewCurrency;
  return won ? RunRewards{{Gold, 5000}, {Exp, 1000}} : RunRewards{{Gold, 2500}, {Exp, 500}};
}

engine::Wording GoldGivenUp(int found) {
  // With 1200 gold found, the text shows 1200 + 2500 = 3700.
  return engine::Wording::Key("run-lost-gold", found + FinishRewards(false)[rewards::NewCurrency::Gold]);
}

std::vector<rewards::GiftData> GiftsOf(const RunResult& run) {
  std::vector<rewards::GiftData> gifts;
  // A currency in both maps yields two gifts, the finish reward first: a win with 300 gold found
  // lists 5000 and then 300.
  for (const RunRewards* paid : {&run.finish, &run.collected}) {
    for (const auto& [currency, amount] : *paid) {
      if (currency != rewards::NewCurrency::Exp && amount > 0)
        gifts.push_back(CurrencyGift(static_cast<CurrencyType>(currency), amount));
    }
  }
  return gifts;
}

void SettleRun(const RunResult& run) {
  const engine::Files::Together set;
  RaiseDeed(run);
  ChapterSavingManager::SetChapterPlayerTurn(run.chapter);
  ChapterSavingManager::ClearPlayingData();
  ChapterVelmOther::Hubs().evtPushMission.Raise(MissionType::DefeatEnemy, run.enemiesKilled);
  for (const RunRewards* paid : {&run.collected, &run.finish}) {
    for (const auto& [currency, amount] : *paid) CurrencyConverter::ChangeCurrency(currency, amount);
  }
  Arrivals::Add(GiftsOf(run));
  const auto chapters = std::ssize(PlayerDataManager::Instance()->PlanetTimeRequired());
  // A chapter outside the list is still paid and counted as a turn, but records no progress.
  if (run.chapter >= 1 && run.chapter <= chapters) RecordRunProgress(run);
}

void SettleDecidedRun() {
  // The optional is a copy on purpose: SettleRun clears the playing data midway and goes on
  // reading the run after that.
  if (const std::optional run = ChapterSavingManager::GetPlayingData().marks.outcome) SettleRun(*run);
}

}  // namespace game::chapter
