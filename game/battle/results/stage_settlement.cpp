/*
 * Turns the state of the battle into a finished stage result and pays it out. CountEarnings can
 * run several times in a stage, since it overwrites the course and empties the recipe counters it
 * has read. SettleStage notes the account as it was, calls CountEarnings a last time, adds the end
 * bonus, then saves and delivers. The managers of stones, drones and diamonds may be absent; the
 * scene, the enemy manager and the kill count must exist.
 */
#include "game/battle/results/stage_settlement.h"

#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/drops/loot/stones.h"
#include "game/battle/enemies/spawn/diamond_enemy_manager.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/hud/gameplay_scene_control.h"
#include "game/battle/hud/stage/stage_progress.h"
#include "game/net/login/login.h"
#include "game/state/progress/clear_enemy_mission.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/player_level.h"
#include "game/state/progress/stages/decided_stage.h"
#include "game/state/rewards/reward_kinds.h"

namespace game {

namespace {

void TakeCourse(progress::StageResult& result) {
  const GameplaySceneControl& scene = *GameplaySceneControl::Instance();
  result.startedAt = scene.utcTimeStartLevel;
  // The cast drops the fraction: 92.8 seconds become 92.
  result.duration = static_cast<int>(engine::Time().time - scene.timeStartLevel);
  result.turn = EnemyManager::Instance()->GetTurnCurrentIndex();
  result.clearedPercent = StageKills::Instance()->ClearedPercent();
}

void SettleClearEnemy(const progress::StageResult& result, StageSettlement& settlement) {
  if (result.mode != GamePlayMode::Campaign || !Login::Get().IsOnline()) return;
  // Once a percentage is held, later calls replace it even if Settle returns false: 60 from an
  // earlier call becomes 100 at the end.
  if (progress::ClearEnemyMission::Settle(result.level, result.difficulty, result.clearedPercent) ||
      settlement.processClearEnemy)
    settlement.processClearEnemy = result.clearedPercent;
}

}  // namespace

void CountEarnings(progress::StageResult& result, StageSettlement& settlement) {
  TakeCourse(result);
  SettleClearEnemy(result, settlement);
  if (const auto stones = InfiniteStoneDropManager::Instance()) stones->UpdateStoneCollectedData();
  if (const auto drones = drones::PlayerDroneGameplayManager::Instance()) drones->SaveDroppedPart();
  if (!progress::PaysLoot(result.mode)) return;
  for (auto& [type, count] : ItemdropOnGamePlayManager::Instance()->dictRecipeCollect) {
    // Emptied as it is read, so 3 recipes and later 2 more add 3 and then 2, not 3 and then 5.
    if (const int fresh = std::exchange(count, 0))
      AddUp(result.allResourcesEarned, {rewards::ConvertRecipeTypeToRewardItem(type), fresh});
  }
}

void SettleStage(progress::StageResult& result, StageSettlement& settlement) {
  // Read before anything is paid, or the end screen would start from the new level.
  settlement.before = {.level = progress::PlayerLevelAndExpManager::GetCurrentLevel(),
                       .exp = progress::PlayerLevelAndExpManager::GetCurrentExp(),
                       .piggyBank = progress::PiggyBankFill::OfAccount()};
  CountEarnings(result, settlement);
  if (const auto drones = drones::PlayerDroneGameplayManager::Instance())
    settlement.dronePart = {drones->droneIndexCollectedCurrentLevel, drones->partIndexCollectedCurrentLevel};
  // The copy kept by KeepOutcome goes before the payment, so the same stage is not left to be paid
  // twice.
  progress::DecidedStage::Forget();
  // Must precede Save and Deliver, which both take the result with the bonus in it.
  progress::AddEndBonus(result);
  if (DiamondEnemyManager::instanceExists()) DiamondEnemyManager::Instance()->PushDataToServer();
  progress::Save(result);
  progress::Deliver(result);
}

}  // namespace game
