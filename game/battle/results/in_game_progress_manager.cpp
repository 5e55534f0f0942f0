#include "game/battle/results/in_game_progress_manager.h"

#include <numeric>

#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/drops/loot/loot.h"
#include "game/battle/drops/loot/stones.h"
#include "game/battle/enemies/spawn/diamond_enemy_manager.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/holds.h"
#include "game/battle/hud/gameplay_scene_control.h"
#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/battle/player/player.h"
#include "game/battle/player/player_controller.h"
#include "game/core/game_event_manager.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/net/login/login.h"
#include "game/services/analytics/tracking_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/progress/clear_enemy_mission.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/progress/player_level.h"
#include "game/state/progress/stages/stage_deeds.h"
#include "game/state/rewards/reward_kinds.h"
#include "game/state/ships/durability.h"

namespace game {

DESCRIBE(InGameProgressManager, expEarnedByEachShip);

void InGameProgressManager::Created() {
  Singleton::Created();
  account = &AccountData::Now();
  const GameManager& setup = *GameManager::Instance();
  result = {.mode = setup.modePlay,
            .difficulty = setup.trialModePlay,
            .level = setup.LevelPlay,
            .ship = setup.ShipUsing()};
  currentShipIndex = setup.ShipUsingIndex();
  OnCollideResource().Add(this, &InGameProgressManager::IncreaseSourceCollide);
  deeds::On<deeds::EnemyKilled>().Add(this, &InGameProgressManager::CountKill);
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this, &InGameProgressManager::IncreaseExp);
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this,
                                   &InGameProgressManager::UpdateWaveAchievement);
}

void InGameProgressManager::Start() {
  Player::Instance()->playerController->ChangeShipAction.Add(this, &InGameProgressManager::ChangeShip);
  if (const Ref<GameplayUiManager> hud = GameplayUiManager::Instance())
    hud->onOutcome.Add(this, &InGameProgressManager::IsEndLevelWinLose);
  TrackStart();
}

void InGameProgressManager::TrackStart() const {
  services::TrackingManager& tracking = *services::TrackingManager::Instance();
  if (result.mode == GamePlayMode::Tutorial) return tracking.PlayTutorial();
  if (result.mode == GamePlayMode::Heroic) tracking.HeroicPlay(result.level);
  tracking.PlayMode(result.mode);
  tracking.PlayShipLevel(result.level, result.ship);
}

void InGameProgressManager::Update() {
  if (endLevelWin != 0 || ControlTime().On()) return;
  timeCount += engine::Time().delta;
  result.timeCount += engine::Time().delta;
}

// --- While the stage runs ---

void InGameProgressManager::IncreaseResource(RewardItem item, int amount) {
  AddToResourceEarned(item, amount);
  const Ref<GameplayUiManager> hud = GameplayUiManager::Instance();
  if (!hud) return;
  if (item == RewardItem::Gold) hud->UpdateCoinTxt(result.Earned(item));
  if (item == RewardItem::PumpkinCoin) hud->UpdatePumpkinCoin(result.Earned(item));
  if (item == RewardItem::NoelSock) hud->UpdateNoelSock(result.Earned(item));
  if (item >= RewardItem::Stone1 && item <= RewardItem::Stone10)
    hud->UpdateStoneTxt(static_cast<int>(item) - static_cast<int>(RewardItem::Stone1), result.Earned(item));
}

// What is collected after the stage's end would be shown, and not paid.
void InGameProgressManager::IncreaseSourceCollide(RewardItem item, int amount) {
  if (endLevelWin == 0) IncreaseResource(item, amount);
}

void InGameProgressManager::ChangeShip(ShipIndex ship) {
  timeCount = 0;
  currentShipIndex = ship;
  Player::Instance()->Health->StartDurable = ships::ShipDamageManager::GetShipDurability(ship);
}

void InGameProgressManager::CountKill(const deeds::EnemyKilled& kill) {
  ++(kill.isBoss ? result.killBossCount : result.killEnemyCount);
  if (static_cast<EnemyType>(kill.enemyType) == EnemyType::Captain) ++result.killCaptainCount;
}

void InGameProgressManager::IncreaseExp() {
  timeCount = 0;
  int& exp = expEarnedByEachShip.at(currentShipIndex.value);
  exp = std::clamp(exp + 1, 1, 30);
}

int InGameProgressManager::GetTotalExpEarned() const {
  return std::clamp(std::reduce(expEarnedByEachShip.begin(), expEarnedByEachShip.end()), 1, 100);
}

void InGameProgressManager::UpdateWaveAchievement() {
  if (result.mode == GamePlayMode::Campaign) deeds::Raise(deeds::CampaignWaveEntered{});
}

void InGameProgressManager::IncreaseBpPointInGameplay(int val) {
  const int granted = std::min(val, liveops::BattlePassManager::MaxBpEarnInGame - bpInGameCount);
  if (granted <= 0) return;
  bpInGameCount += granted;
  liveops::BattlePassManager::IncreaseBpPoint(granted, false);
}

// --- Its end ---

void InGameProgressManager::IsEndLevelWinLose(bool isWin) {
  if (endLevelWin != 0) return;
  if (isWin) {
    for (CountedLoot* loot : engine::Objects().FindAll<CountedLoot>()) loot->Count();
  }
  endLevelWin = isWin ? 1 : 2;
  result.won = isWin;
  int& streak = GameManager::Instance()->LoseStreak;
  streak = isWin ? 0 : streak + 1;
  LevelFinish();
}

void InGameProgressManager::LevelFinish() {
  before = {.level = progress::PlayerLevelAndExpManager::GetCurrentLevel(),
            .exp = progress::PlayerLevelAndExpManager::GetCurrentExp(),
            .nextStage = progress::LevelDataRuntime::MaxLevelNormal(),
            .piggyBank = progress::PiggyBankFill::OfAccount()};
  const GameplaySceneControl& scene = *GameplaySceneControl::Instance();
  result.startedAt = scene.utcTimeStartLevel;
  result.duration = static_cast<int>(engine::Time().time - scene.timeStartLevel);
  result.turn = EnemyManager::Instance()->GetTurnCurrentIndex();
  result.exp = GetTotalExpEarned();
  // The drones save and forget their part when they hear of the stage's end.
  if (const auto drones = drones::PlayerDroneGameplayManager::Instance())
    dronePart = {drones->droneIndexCollectedCurrentLevel, drones->partIndexCollectedCurrentLevel};
  SettleClearEnemy();
  GameplayModesEndProcess();
  SaveDataEndStage();
}

void InGameProgressManager::GameplayModesEndProcess() {
  if (progress::PaysLoot(result.mode)) {
    for (const auto& [type, count] : ItemdropOnGamePlayManager::Instance()->dictRecipeCollect) {
      if (count > 0) AddToResourceEarned(rewards::ConvertRecipeTypeToRewardItem(type), count);
    }
  }
  progress::AddEndBonus(result);
}

void InGameProgressManager::SettleClearEnemy() {
  result.clearedPercent = StageKills::Instance()->ClearedPercent();
  if (result.mode != GamePlayMode::Campaign || !LightweightLoginProcess::IsOnlineType()) return;
  if (progress::ClearEnemyMission::Settle(result.level, result.difficulty, result.clearedPercent))
    processClearEnemy = result.clearedPercent;
}

void InGameProgressManager::SaveDataEndStage() {
  if (DiamondEnemyManager::instanceExists()) DiamondEnemyManager::Instance()->PushDataToServer();
  if (const auto stones = InfiniteStoneDropManager::Instance()) stones->UpdateStoneCollectedData();
  progress::Save(result);
  progress::Deliver(result);
  if (DataManager::GetDataInt(progress::SaveMe::kAccountKey, -1) < 0)
    DataManager::SendSetDataAsync(progress::SaveMe::kAccountKey, saveMeFree);
  onSaveDataEndStage.Raise();
}

// The account may be closed by then, and whatever is written now would open the next one.
void InGameProgressManager::Destroyed() {
  if (account) DataManager::SendSetDataAsync(progress::SaveMe::kAccountKey, saveMeFree);
  Singleton::Destroyed();
}

kit::StageEarnings InGameProgressManager::Earnings() const {
  return {.endBonus = result.rewardEndBonus,
          .resources = result.allResourcesEarned,
          .items = ItemdropOnGamePlayManager::Instance()->listEquipCollect,
          .dronePart = dronePart};
}

}  // namespace game
