/*
 * Collects what one stage earns and settles it once the outcome is known. Created copies the setup
 * into result and subscribes to pickups, kills and turns; Start adds the ship and the HUD.
 * KeepOutcome stores a provisional copy of the result whenever the ship's outcome changes, while
 * IsEndLevelWinLose closes the stage and has it settled. They share endLevelWin: once it leaves 0,
 * the clock stands still and touched pickups and further outcomes are ignored.
 */
#include "game/battle/results/in_game_progress_manager.h"

#include <numeric>

#include "game/battle/drops/loot/loot.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/holds.h"
#include "game/battle/field/kills.h"
#include "game/battle/hud/stage/gameplay_ui_manager.h"
#include "game/battle/player/player.h"
#include "game/battle/player/player_controller.h"
#include "game/core/game_event_manager.h"
#include "game/data/account/account_data.h"
#include "game/data/account/data_manager.h"
#include "game/state/liveops/battle_pass/battle_pass_manager.h"
#include "game/state/progress/stages/decided_stage.h"
#include "game/state/progress/stages/end_offers.h"
#include "game/state/progress/stages/stage_deeds.h"
#include "game/state/ships/durability.h"

namespace game {

DESCRIBE(InGameProgressManager, expEarnedByEachShip);

void InGameProgressManager::Created() {
  Singleton::Created();
  account = &AccountData::Now();
  const GameManager& setup = *GameManager::Instance();
  // Replaces the whole result, so whatever is not named here starts from its default.
  result = {.mode = setup.modePlay,
            .difficulty = setup.trialModePlay,
            .level = setup.LevelPlay,
            .ship = setup.ShipUsing()};
  currentShipIndex = setup.ShipUsingIndex();
  OnCollideResource().Add(this, &InGameProgressManager::IncreaseSourceCollide);
  deeds::On<deeds::EnemyKilled>().Add(this,
                                      [this](const deeds::EnemyKilled& kill) { result.CountKill(kill); });
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this, &InGameProgressManager::IncreaseExp);
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this,
                                   &InGameProgressManager::UpdateWaveAchievement);
}

// The player must exist by now. The HUD may be absent, and then nothing is subscribed to its
// outcome.
void InGameProgressManager::Start() {
  Player& ship = *Player::Instance();
  ship.playerController->ChangeShipAction.Add(this, &InGameProgressManager::ChangeShip);
  ship.outcomeChanged.Add(this, &InGameProgressManager::KeepOutcome);
  if (const Ref<GameplayUiManager> hud = GameplayUiManager::Instance())
    hud->onOutcome.Add(this, &InGameProgressManager::IsEndLevelWinLose);
}

void InGameProgressManager::Update() {
  if (endLevelWin != 0 || ControlTime().On()) return;
  timeCount += engine::Time().delta;
  // Runs through the whole stage, whereas timeCount starts again at a change of ship and at each
  // turn.
  result.timeCount += engine::Time().delta;
}

// --- While the stage runs ---

void InGameProgressManager::IncreaseResource(RewardItem item, int amount) {
  // Added first, because the HUD is given the new total and not the amount.
  AddToResourceEarned(item, amount);
  const Ref<GameplayUiManager> hud = GameplayUiManager::Instance();
  if (!hud) return;
  if (item == RewardItem::Gold) hud->UpdateCoinTxt(result.Earned(item));
  if (item == RewardItem::PumpkinCoin) hud->UpdatePumpkinCoin(result.Earned(item));
  if (item == RewardItem::NoelSock) hud->UpdateNoelSock(result.Earned(item));
  // The HUD counts stones from 0, so Stone1 becomes index 0.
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

void InGameProgressManager::IncreaseExp() {
  timeCount = 0;
  int& exp = expEarnedByEachShip.at(currentShipIndex.value);
  // The first turn gives 1, and from the 30th on a ship stays at 30.
  exp = std::clamp(exp + 1, 1, 30);
}

int InGameProgressManager::GetTotalExpEarned() const {
  // Ships with 30, 30, 30 and 20 add up to 110 and yield 100; a stage that ends before any turn
  // still yields 1.
  return std::clamp(std::reduce(expEarnedByEachShip.begin(), expEarnedByEachShip.end()), 1, 100);
}

void InGameProgressManager::UpdateWaveAchievement() {
  if (result.mode == GamePlayMode::Campaign) deeds::Raise(deeds::CampaignWaveEntered{});
}

void InGameProgressManager::IncreaseBpPointInGameplay(int val) {
  // Cut to the room left: with 3 points left, a call for 5 grants 3 and the next one nothing. Zero
  // or negative values return early, so the count cannot fall.
  const int granted = std::min(val, liveops::BattlePassManager::MaxBpEarnInGame - bpInGameCount);
  if (granted <= 0) return;
  bpInGameCount += granted;
  liveops::BattlePassManager::IncreaseBpPoint(granted, false);
}

// --- Its end ---

void InGameProgressManager::TakeOutcome(bool isWin) {
  if (isWin) {
    // A win also brings in the loot that still lies on the field; a loss leaves it.
    for (CountedLoot* loot : engine::Objects().FindAll<CountedLoot>()) loot->Count();
  }
  result.won = isWin;
  result.exp = GetTotalExpEarned();
}

void InGameProgressManager::KeepOutcome() {
  if (endLevelWin != 0 || !progress::PaysLoot(result.mode)) return;
  const std::optional<bool> won = Ship()->Outcome();
  // The ship has no outcome any more, so the copy kept for an earlier one must not stand.
  if (!won) return progress::DecidedStage::Forget();
  TakeOutcome(*won);
  CountEarnings(result, settlement);
  // Loot that bosses still hold goes into this copy alone. In the running result it would count
  // twice if it were picked up later.
  progress::StageResult kept = result;
  if (kept.won) {
    for (const auto& [item, amount] : LootHeldByBosses()) AddUp(kept.allResourcesEarned, {item, amount});
  }
  progress::DecidedStage::Keep(kept);
}

void InGameProgressManager::IsEndLevelWinLose(bool isWin) {
  if (endLevelWin != 0) return;
  // Comes before endLevelWin is set, as IncreaseSourceCollide turns away whatever arrives after
  // that.
  TakeOutcome(isWin);
  endLevelWin = isWin ? 1 : 2;
  int& streak = GameManager::Instance()->LoseStreak;
  streak = isWin ? 0 : streak + 1;
  LevelFinish();
}

void InGameProgressManager::LevelFinish() {
  // Settled before the event is raised, so that listeners find the result and the settlement
  // complete.
  SettleStage(result, settlement);
  // A missing entry reads as -1 and is filled in; a stored value of 0 or more stays.
  if (DataManager::GetDataInt(progress::SaveMe::kAccountKey, -1) < 0)
    DataManager::SendSetDataAsync(progress::SaveMe::kAccountKey, saveMeFree);
  onSaveDataEndStage.Raise();
}

// The account may be closed by then, and whatever is written now would open the next one.
void InGameProgressManager::Destroyed() {
  if (account) DataManager::SendSetDataAsync(progress::SaveMe::kAccountKey, saveMeFree);
  Singleton::Destroyed();
}

}  // namespace game
