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
#include "game/state/rewards/reward_kinds.h"

namespace game {

namespace {

void TakeCourse(progress::StageResult& result) {
  const GameplaySceneControl& scene = *GameplaySceneControl::Instance();
  result.startedAt = scene.utcTimeStartLevel;
  result.duration = static_cast<int>(engine::Time().time - scene.timeStartLevel);
  result.turn = EnemyManager::Instance()->GetTurnCurrentIndex();
  result.clearedPercent = StageKills::Instance()->ClearedPercent();
}

std::optional<int> SettleClearEnemy(const progress::StageResult& result) {
  if (result.mode != GamePlayMode::Campaign || !Login::Get().IsOnline()) return {};
  if (!progress::ClearEnemyMission::Settle(result.level, result.difficulty, result.clearedPercent)) return {};
  return result.clearedPercent;
}

void GameplayModesEndProcess(progress::StageResult& result) {
  if (progress::PaysLoot(result.mode)) {
    for (const auto& [type, count] : ItemdropOnGamePlayManager::Instance()->dictRecipeCollect) {
      if (count > 0) AddUp(result.allResourcesEarned, {rewards::ConvertRecipeTypeToRewardItem(type), count});
    }
  }
  progress::AddEndBonus(result);
}

void SaveDataEndStage(progress::StageResult& result) {
  if (DiamondEnemyManager::instanceExists()) DiamondEnemyManager::Instance()->PushDataToServer();
  if (const auto stones = InfiniteStoneDropManager::Instance()) stones->UpdateStoneCollectedData();
  progress::Save(result);
  progress::Deliver(result);
}

}  // namespace

StageSettlement SettleStage(progress::StageResult& result) {
  StageSettlement settlement{.before = {.level = progress::PlayerLevelAndExpManager::GetCurrentLevel(),
                                        .exp = progress::PlayerLevelAndExpManager::GetCurrentExp(),
                                        .piggyBank = progress::PiggyBankFill::OfAccount()}};
  TakeCourse(result);
  // The drones save and forget their part when they hear of the stage's end.
  if (const auto drones = drones::PlayerDroneGameplayManager::Instance())
    settlement.dronePart = {drones->droneIndexCollectedCurrentLevel, drones->partIndexCollectedCurrentLevel};
  settlement.processClearEnemy = SettleClearEnemy(result);
  GameplayModesEndProcess(result);
  SaveDataEndStage(result);
  return settlement;
}

}  // namespace game
