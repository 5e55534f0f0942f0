/*
 * Settles the mission of a finished stage: stores the share and pays gems when the target is first
 * met.
 */
#include "game/state/progress/clear_enemy_mission.h"

#include "game/data/currency/currency_data.h"
#include "game/state/progress/clear_enemy_data_runtime.h"

namespace game::progress {

bool ClearEnemyMission::Settle(int level, TrialModePlay difficulty, int percent) {
  // Must be read before SetProcess, which may close the mission. On HARD, 85 after a best of 60
  // meets the target of 80 and pays 5 gems; a later 90 pays nothing.
  const bool isOpen = ClearEnemyDataRuntime::GetProcess(level, difficulty) < Target(difficulty);
  ClearEnemyDataRuntime::SetProcess(level, difficulty, percent);
  if (isOpen && percent >= Target(difficulty))
    CurrencyDataSystem::ChangeGem(Reward(difficulty), ConsumeGemPos::CLEAR_ENEMY);
  return isOpen;
}

}  // namespace game::progress
