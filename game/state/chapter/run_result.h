// What a finished run does to the chapter mode's wallet, profile, milestones and trials.
#pragma once

#include "engine/text/texts.h"
#include "engine/value/ordered_map.h"
#include "game/state/rewards/gift_data.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::chapter {

using RunRewards = engine::OrderedMap<rewards::NewCurrency, int>;

struct RunResult {
  int chapter = 1;
  bool won = false;
  bool isTrial = false;  // at the difficulty that PlayerDataManager::SetChapterArenaPlay named
  int wave = 0;          // that was reached
  int seconds = 0, enemiesKilled = 0;
  RunRewards collected = {}, finish = {};
};

RunRewards FinishRewards(bool won);  // beside what was found in the run
// For whoever is about to give up a run: the gold that even a defeat would pay him.
engine::Wording GoldGivenUp(int found);
// What it pays into the wallet: all but the experience.
std::vector<rewards::GiftData> GiftsOf(const RunResult& run);
// Call it once for each run. It also removes the run's checkpoint. Its gifts are on the list of arrivals.h
// until the summary shows them.
void SettleRun(const RunResult& run);
// Settles the run that an earlier game has left with an outcome (RunMarks), if there is one.
void SettleDecidedRun();

}  // namespace game::chapter
