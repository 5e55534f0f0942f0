// The account's level, and its experience within that level. Battles of the wave modes pay experience.
//
//   PlayerLevelAndExpManager::IncreaseExp(earned);        when a stage is won
//   PlayerLevelAndExpManager::SaveLevelAndExpData();      when the stage is saved
#pragma once

namespace game::progress {

namespace PlayerLv {
constexpr int kLastLevel = 150;
// Experience that leads from this level to the next. Outside 1 to 149 the nearest of those counts.
int PlayerExpTotalEachLv(int level);
}  // namespace PlayerLv

namespace PlayerLevelAndExpManager {

// As they are stored: without a gain that has not been saved yet.
int GetCurrentLevel();
int GetCurrentExp();

bool CheckOverheadLevel(int exp);  // whether this gain would reach the next level
// At most one level for each call, which is saved at once; the rest carries over. The tutorial pays nothing.
// Returns what was paid.
int IncreaseExp(int exp);
void SaveLevelAndExpData();

}  // namespace PlayerLevelAndExpManager
}  // namespace game::progress
