// The account's results in the campaign's 80 levels.
//
//   if (LevelDataRuntime::MaxLevelNormal() >= 6) ShowBossMode();
//   LevelDataRuntime::SetPassLevelData(12, TrialModePlay::HARD);
//
// The account's number "pL12" is the hardest difficulty on which level 12 was passed, 1 to 3, and also its
// stars. Everything else is worked out from these numbers when it is asked for, so it is never stale.
#pragma once

#include "game/app/game_manager.h"

namespace game::progress {

// Stars that another mode adds to the player's total:  static const StarSource bosses(&TotalBossModeStar);
struct StarSource {
  explicit StarSource(int (*count)());
};

namespace LevelDataRuntime {

constexpr int kLevelsInWorld = 20;

struct Standing {
  int nextNormal = 1, nextHard = 1, nextCrazy = 1;  // the level after the highest that was passed
  int stars = 0;
  friend bool operator==(const Standing&, const Standing&) = default;
};
// Walks the levels in order: one without a number is skipped, one with a number below 1 ends the walk.
Standing FindMaxLevelAndStarTotal();
// Stores a pass for the levels that the walk skipped, and tells the lower rooms how far the player is.
void RefreshMaxLevelAndStarTotal();

inline int MaxLevelNormal() { return FindMaxLevelAndStarTotal().nextNormal; }
inline int MaxLevelHard() { return FindMaxLevelAndStarTotal().nextHard; }
inline int MaxLevelCrazy() { return FindMaxLevelAndStarTotal().nextCrazy; }
int MaxLevel(TrialModePlay mode);
inline int StarCampaign() { return FindMaxLevelAndStarTotal().stars; }
int StarTotal();  // with those of every StarSource
int GetLevelPassNormal();
inline int GetPassedWorld() { return (MaxLevelNormal() - 1) / kLevelsInWorld; }
int GetPassedLevel(int level);  // 0 to 3

// Stores a level's stars under its key, such as "pL12", and refreshes what follows from them. Raises nothing.
void SynchronizedLevelProcessData(const std::string& key, int star);
// Records a win, also offline. A level's first result counts as NORMAL, whatever the mode.
void SetPassLevelData(int level, TrialModePlay mode);
// Raises each of the levels 1 to `toLevel` by one difficulty once the server has confirmed it, then goes
// home.
void SetPassToLevel(int toLevel);

// With the level. The first: at its first result. The second: it had 0 stars and was won on NORMAL.
engine::Event<int>& eventPassLevelFirstTime();
engine::Event<int>& OnPassNormalLevelEvent();

// The level that last got its first result since the account was opened; 0: none. The map resets it.
struct LastPassDataStr {
  int level = 0;
  TrialModePlay mode = TrialModePlay::NORMAL;
};
LastPassDataStr& LastPastData();
// A world's last level has got its first result. Whoever checks the next world's download resets it.
bool& HasReachedNewWorld();

}  // namespace LevelDataRuntime
}  // namespace game::progress
