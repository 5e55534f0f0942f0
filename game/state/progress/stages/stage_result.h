// What a stage of the wave modes has brought, and how that is paid, recorded and reported. Whoever ends a
// stage calls the three steps in this order, each once:
//
//   AddEndBonus(result);
//   Save(result);              needs no connection
//   Deliver(result);           to the server, as soon as it listens
#pragma once

#include "game/app/game_manager.h"
#include "game/data/deeds.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::progress {

struct StageResult {
  GamePlayMode mode = GamePlayMode::Campaign;
  TrialModePlay difficulty = TrialModePlay::NORMAL;
  int level = 1;
  ShipNumber ship{1};
  int energy = GameManager::LastEnergyConsume();  // that was paid for it
  bool won = false;
  int turn = 0;  // the index of the last one that began
  int exp = 0;   // that a win pays
  int killEnemyCount = 0, killBossCount = 0, killCaptainCount = 0;
  int clearedPercent = 0;  // of the enemies that the turns name
  float timeCount = 0;     // seconds of fighting
  int duration = 0;        // seconds from the scene's start
  int64_t startedAt = 0;   // Unix time in milliseconds

  rewards::Rewards allResourcesEarned = {};  // in the order in which they first came
  rewards::Rewards rewardEndBonus = {};
  std::optional<int> reportedLevel = {};                   // if the server counts the mode's levels otherwise
  int paidExp = 0;                                         // by Save; the last level may be full
  std::optional<rewards::RewardBonus> levelUpReward = {};  // paid by Save, if the account rose by a level

  void CountKill(const deeds::EnemyKilled& kill);
  int Earned(RewardItem item) const;
};

// A mode's own step at the end of its stages, won or lost: it adds to the result and records the mode's
// progress. It runs after a win's gold was doubled and before anything is paid.
//
//   static const ModeEnd bosses(GamePlayMode::BossMode, &BossModeManager::EndStage);
struct ModeEnd {
  ModeEnd(GamePlayMode mode, void (*step)(StageResult&));
};

// Whether the mode pays recipes, at least one gold, and a bonus for a video.
bool PaysLoot(GamePlayMode mode);

// Raises deeds::StageEnded. Throws std::out_of_range for chapters, trials and PvP, which end otherwise.
void AddEndBonus(StageResult& result);
void Save(StageResult& result);
void Deliver(const StageResult& result);

}  // namespace game::progress
