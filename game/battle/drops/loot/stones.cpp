/*
 * Decides when a killed enemy leaves a stone and of which type, and keeps the counts that limit
 * the drops. A level's start clears its counts, reads the day's count and works out the drop rate.
 * Each turn then rolls against that rate and picks the kill to count down to. The kill that brings
 * the countdown to zero drops a stone if stage, mode and limits allow it. The stone reports back
 * through Collected or Vanished, and UpdateStoneCollectedData adds what was gathered to the stored
 * day's count.
 */
#include "game/battle/drops/loot/stones.h"

#include "engine/object/pool.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/kills.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/random_utility.h"
#include "game/data/account/data_manager.h"
#include "game/net/login/login.h"
#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/equipment/loadout.h"
#include "game/state/ships/ship_data_manager.h"

namespace game {

DESCRIBE(InfiniteStoneDropManager::DropRateByGameLevel, maxLevelToApply, dropRates);
DESCRIBE(InfiniteStoneDropManager, prefabStones, isEnableCapping, maxStoneEachLevel, maxStoneEachDay,
         highestDropRateCampaignMedium, highestDropRateCampaignHard, highestDropRateCampaignCrazy,
         decreaseDropRateEachLowerLevel, itemPositionZ, gameModesAllowDrop, dropRateByGameLevels);

void InfiniteStoneDropManager::Start() {
  SetupOnStartLevel();
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this,
                                   &InfiniteStoneDropManager::SetupOnEnterWave);
  GameEventManager::StartListening(EventString::PausedGameplay, this,
                                   &InfiniteStoneDropManager::HideActiveStones);
  GameEventManager::StartListening(EventString::ResumedGameplay, this,
                                   &InfiniteStoneDropManager::ShowHiddenActiveStones);
}

void InfiniteStoneDropManager::SetupOnStartLevel() {
  ResetLevelCapping();
  amountStonesCollectedInDay = DataManager::GetDataInt(KEY_AMOUNT_INFINITE_STONE_COLLECTED_IN_DAY);
  UpdateDropRate();
}

void InfiniteStoneDropManager::UpdateDropRate() {
  const GameManager& battle = *GameManager::Instance();
  const std::array highest{highestDropRateCampaignMedium, highestDropRateCampaignHard,
                           highestDropRateCampaignCrazy};
  // On level 10, with 15 as the highest normal level and the default 4 percent, the rate is 4 -
  // 0.2 * 5 = 3, plus the equipment's bonus. The max keeps levels above the highest from raising
  // it.
  const int levelsBelow = std::max(progress::LevelDataRuntime::MaxLevelNormal() - battle.LevelPlay, 0);
  dropRate = highest.at(static_cast<size_t>(battle.trialModePlay)) -
             decreaseDropRateEachLowerLevel * static_cast<float>(levelsBelow) +
             ships::ItemEquippedDataManager::GetSkillValue(ships::ItemSkill::IncreaseStoneDrop);
  // Comes last, so that offline not even the equipment's bonus is left.
  if (!Login::Get().IsOnline()) dropRate = 0;
}

void InfiniteStoneDropManager::SetupOnEnterWave() {
  const int enemies =
      EnemyManager::instanceExists() ? EnemyManager::Instance()->GetEnemyNumberByTurnCurrent() : 0;
  // A 3 frees the stone at the third kill. -1 marks a turn without one: the countdown only sinks
  // further from there and does not meet zero.
  countEnemyDeathToDrop =
      Rules().Range(0.f, 100.f) < dropRate && enemies > 0 ? Rules().Within(1, enemies) : -1;
}

bool InfiniteStoneDropManager::IsCappingAllowDrop() const {
  // Stones count from the moment they drop, so a limit of 1 allows no second stone while the first
  // still falls.
  return !isEnableCapping ||
         (countStoneShownOnScreen < maxStoneEachLevel && stoneCollectedInLevel < maxStoneEachLevel &&
          amountStonesCollectedInDay < maxStoneEachDay);
}

void InfiniteStoneDropManager::TryDropStoneOnEnemyDead(Vec3 position, bool enableBonuce) {
  const GameManager& battle = *GameManager::Instance();
  const bool isFirstStage = battle.modePlay == GamePlayMode::Campaign &&
                            battle.trialModePlay == TrialModePlay::NORMAL && battle.LevelPlay < 2;
  // The decrement stands first, so each call counts as a kill even where no stone may drop. If the
  // limits or a missing ship refuse the stone at zero, the turn has no other.
  if (--countEnemyDeathToDrop != 0 || isFirstStage || !IsPlayedModeAmong(gameModesAllowDrop)) return;
  if (IsCappingAllowDrop() && Ship()) DropStone(position, GetRandomStoneType(), enableBonuce);
}

int InfiniteStoneDropManager::GetRandomStoneType() const {
  if (dropRateByGameLevels.empty()) return -1;
  // The first match wins, so entries must be sorted by rising maxLevelToApply. With entries for 10
  // and 20, level 15 uses the second; level 25 matches none and uses the last, as does an entry
  // without weights.
  const auto entry = std::ranges::find_if(dropRateByGameLevels, [](const DropRateByGameLevel& one) {
    return one.maxLevelToApply >= GameManager::Instance()->LevelPlay;
  });
  const bool applies = entry != dropRateByGameLevels.end() && !entry->dropRates.empty();
  return RandomUtility::GetWeightedRandomIndex((applies ? *entry : dropRateByGameLevels.back()).dropRates);
}

InfiniteStoneObject* InfiniteStoneDropManager::Take(int stoneType) const {
  if (stoneType < 0 || stoneType >= std::ssize(prefabStones)) return nullptr;
  return engine::Spawn(*prefabStones[stoneType]).Get<InfiniteStoneObject>();
}

void InfiniteStoneDropManager::DropStone(Vec3 position, int stoneType, bool enableBonuce) {
  // The launch below uses the result of Take without a null check, so a bad type has to stop here,
  // before it is counted.
  if (stoneType < 0 || stoneType >= std::ssize(prefabStones)) return;
  ++countStoneShownOnScreen;
  const auto launch = [=, this](Vec3 from) {
    Take(stoneType)->StartSpawn({from.x, from.y, itemPositionZ}, {this, &InfiniteStoneDropManager::Collected},
                                {this, &InfiniteStoneDropManager::Vanished}, enableBonuce);
  };
  DropLoot(position, {this, launch}, {prefabStones[stoneType]->Get<InfiniteStoneObject>()->rewardItem, 1});
}

void InfiniteStoneDropManager::DropStoneNonCapping(Vec3 position, bool enableBonuce) {
  // Empty callbacks keep this stone out of the level's counts, both when it drops and when it
  // ends.
  if (InfiniteStoneObject* stone = Take(GetRandomStoneType()))
    stone->StartSpawn({position.x, position.y, itemPositionZ}, {}, {}, enableBonuce);
}

void InfiniteStoneDropManager::Collected(int stoneType) {
  stoneCollectedIndex = stoneType;
  ++stoneCollectedInLevel;
  --countStoneShownOnScreen;
}

void InfiniteStoneDropManager::UpdateStoneCollectedData() {
  // With 3 stones collected and 1 already passed on, this yields 2 and remembers 3, so a second
  // call yields 0 and sends nothing.
  const int fresh = stoneCollectedInLevel - std::exchange(stonesInDaysCount, stoneCollectedInLevel);
  if (fresh == 0) return;
  DataManager::SendChangeDataAsync(KEY_AMOUNT_INFINITE_STONE_COLLECTED_IN_DAY, fresh);
  amountStonesCollectedInDay = DataManager::GetDataInt(KEY_AMOUNT_INFINITE_STONE_COLLECTED_IN_DAY);
}

void InfiniteStoneDropManager::ResetDailyCapping() {
  DataManager::SendSetDataAsync(KEY_AMOUNT_INFINITE_STONE_COLLECTED_IN_DAY, 0);
}

std::vector<int> InfiniteStoneDropManager::GetUnlockedShips() const {
  std::vector<int> unlocked;
  for (const ShipIndex ship : kAllShips) {
    if (ship.value < std::ssize(prefabStones) && ShipDataManager::GetShipUnlock(ship))
      unlocked.push_back(ship.value);
  }
  return unlocked;
}

}  // namespace game
