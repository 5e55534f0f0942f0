// The rare stones. As a turn begins, a roll decides whether it holds one, and which of its kills sets it
// free.
#pragma once

#include "game/battle/drops/loot/coins_and_gems.h"

namespace game {

class InfiniteStoneDropManager : public TessarSingleton<InfiniteStoneDropManager> {
 public:
  static constexpr const char KEY_AMOUNT_INFINITE_STONE_COLLECTED_IN_DAY[] = "InfStoneCollectedDay";
  struct DropRateByGameLevel {
    int maxLevelToApply = 0;
    std::vector<float> dropRates;  // a weight for each type of stone
  };

  std::vector<TemplateRef> prefabStones;  // by type
  bool isEnableCapping = true;
  int maxStoneEachLevel = 1, maxStoneEachDay = 10;
  // Percent of turns, and what is taken off for each level that lies between this one and the next to pass.
  float highestDropRateCampaignMedium = 4, highestDropRateCampaignHard = 5, highestDropRateCampaignCrazy = 6;
  float decreaseDropRateEachLowerLevel = 0.2f;
  float itemPositionZ = -1;
  std::vector<GamePlayMode> gameModesAllowDrop;
  std::vector<DropRateByGameLevel> dropRateByGameLevels;
  int stoneCollectedIndex = -1;  // the type of the last one

  int CountEnemyDeathToDrop() const { return countEnemyDeathToDrop; }
  float DropRate() const { return dropRate; }
  int StoneCollectedInLevel() const { return stoneCollectedInLevel; }
  int CountStoneShownOnScreen() const { return countStoneShownOnScreen; }
  int AmountStonesCollectedInDay() const { return amountStonesCollectedInDay; }
  std::vector<int> GetUnlockedShips() const;  // their indices, below the number of stone types

  void TryDropStoneOnEnemyDead(Vec3 position, bool enableBonuce);  // once for each kill
  void DropStone(Vec3 position, int stoneType, bool enableBonuce);
  void DropStoneNonCapping(Vec3 position, bool enableBonuce);
  int GetRandomStoneType() const;  // -1: none

  void SetupOnStartLevel();
  void SetupOnEnterWave();
  void UpdateDropRate();
  bool IsCappingAllowDrop() const;
  void ResetLevelCapping() { stoneCollectedInLevel = stonesInDaysCount = countStoneShownOnScreen = 0; }
  void UpdateStoneCollectedData();  // adds the level's stones to the day's, each once
  static void ResetDailyCapping();  // what each new day does too, without a battle

  // A pause does it too.
  void HideActiveStones() { hiddenStones.Hide<InfiniteStoneObject>(); }
  void ShowHiddenActiveStones() { hiddenStones.Show(); }

  void Start() override;

 private:
  InfiniteStoneObject* Take(int stoneType) const;
  void Collected(int stoneType);
  void Vanished() { --countStoneShownOnScreen; }

  HiddenItems hiddenStones;
  int countEnemyDeathToDrop = -1;
  float dropRate = 0;
  int stoneCollectedInLevel = 0, countStoneShownOnScreen = 0, amountStonesCollectedInDay = 0;
  int stonesInDaysCount = 0;  // how many of the level's stones the day's count holds already
};

}  // namespace game
