// What is offered around a stage's end: a revival, a bonus for a video, and the piggy bank.
#pragma once

#include "game/state/progress/stages/stage_result.h"

namespace game::progress {

namespace SaveMe {
inline constexpr const char kFreeOneUsed[] = "FTSM";  // a preference of the device
inline constexpr const char kAccountKey[] = "FTSM";   // a number of the account, which nothing reads

inline int GemPrice(int level) { return 50 * std::clamp((level + 19) / 20, 1, 4); }
inline int PercentByVideo(int level) { return level > 20 ? 30 : 50; }  // of the ship's health
}  // namespace SaveMe

inline int MostGemsByVideo(int level) { return level == 2 ? 19 : 29; }  // at a gem station

// Drawn anew at each call. None for a challenge that has brought nothing of its kind. Throws
// std::out_of_range for a mode that pays no loot.
std::optional<rewards::RewardBonus> GetDoubleReward(const StageResult& result, DailyChallengeType challenge);

// What the end screens show of the account's piggy bank; its keeper writes it. Without a capacity there is
// none.
struct PiggyBankFill {
  int current = 0, max = 0;
  int expToPiggyEarn = 5;  // gems for each point of a stage's experience

  bool IsFull() const { return max > 0 && current >= max; }
  static PiggyBankFill& OfAccount();
};

}  // namespace game::progress
