// Boss mode's records: the difficulties passed, the gems earned and the rewards taken, for each of the
// campaign's sixteen bosses. Boss indexes count from 0; boss b is that of campaign level 5 (b + 1).
//
// All of it is read from the account's data when it is asked for, so it ends with the account.
#pragma once

#include <array>

#include "game/app/catalogs.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::progress {

// What "ShowDialogBossMode" is opened with.
struct BossChoice {
  int bossNumber = 1;  // a BossName
};

namespace BossModeManager {

constexpr int TotalBoss = 16, kDifficulties = 3;
constexpr int LevelOf(int boss) { return 5 * (boss + 1); }
constexpr int BossOf(int campaignLevel) { return campaignLevel / 5 - 1; }
constexpr int MaxCrystalCanEarnByEachMode(int boss) { return 20 + 10 * boss; }

// The boss and difficulty that were chosen last; they outlast the battle.
struct Selection {
  int LastBossModeSelected = 0;
  int CurrentBossLevelIndex = 5;  // the boss's campaign level
  std::string CurrentBossSelectedName;
};
Selection& Selected();
void Select(int boss);
std::string NameOf(int boss);  // in upper case

bool IsReached(int boss);           // only then can it be fought
int GetBossModePlayable(int boss);  // difficulties passed, which are also its stars; -1: never played
int TotalBossModeStar();
void SetBossModePlayable();  // the selected difficulty is passed; the count only grows
void SetBossModePlayable(int boss, int value);

// Stored as text: each number is followed by a space. What is missing or no number reads as 0.
using Slots = std::array<int, 100>;
Slots ConvertStringToArr(const std::string& text);
std::string ConvertArrToString(const Slots& slots);

Slots GetEarnedCrystalInBossMode();  // slot 3 * boss + difficulty
void IncreaseCrystalEarnInBossMode(int value);
void IncreaseCrystalEarnInBossMode(int campaignLevel, int bossHardMode,
                                   int value);  // only a boss's level counts

rewards::RewardBonus RewardForThreeStar(int boss);
int GetReceivedReward(int boss);  // 1 once that was taken
void SetReceivedReward(int boss, int value);
bool CanTakeThreeStarReward(int boss);

const rewards::Rewards& RewardForMode(int boss);  // for the first win on each difficulty
int GetEndBonusBossMode();                        // gold, for every win of the selection
constexpr int GetSaveMeMoney(int lvHard) { return lvHard == 0 ? 20 : lvHard == 1 ? 25 : 30; }

}  // namespace BossModeManager
}  // namespace game::progress
