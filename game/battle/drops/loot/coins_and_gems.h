// Who scatters coins and gems, and how many.
#pragma once

#include "game/app/game_manager.h"
#include "game/battle/drops/loot/pickups.h"
#include "game/battle/field/enemy_facts.h"

namespace game {

inline bool IsPlayedModeAmong(const std::vector<GamePlayMode>& modes) {
  return std::ranges::count(modes, GameManager::Instance()->modePlay) > 0;
}

struct CoinDropConfig {
  struct CoinConfig {
    CoinDropItemType coinType = CoinDropItemType::GOLD;
    engine::IntRange dropAmountRange{0, 1};
    float randomWeightOnMinLevel = 1, randomWeightOnMaxLevel = 10;

    float EvaluateRandomWeight(float levelProgress) const;
    int GetRandomAmount() const;
  };
  bool isMixCoinType = false;  // every type by its share of the weights; else one of them by chance
  std::vector<CoinConfig> coinConfigs;
  float coinScale = -1;         // below 0: 1
  float dropProbability = 100;  // percent, for a kill
  float explosionStrength = 1;
  bool useBounce = false;
  int bounceLeftRightCount = -1, bounceBottomCount = -1;  // below 0: the coin's own
};

class CoinDropManager : public TessarSingleton<CoinDropManager> {
 public:
  static constexpr int MAX_LEVEL_PLAY = 100;
  struct ForEnemyType {
    EnemyType enemyType = EnemyType::Normal;
    CoinDropConfig config;
  };

  TemplateRef prefabGold, prefabSilver;
  engine::FloatRange coinRandomSpeedRange{0, 1};
  float itemPositionZ = -1;
  std::vector<ForEnemyType> dropCoinConfigForEnemyTypes, dropCoinConfigForGoldenEnemyTypes;
  CoinDropConfig dropConfigForBossBurned;
  std::vector<GamePlayMode> gameModesAllowDrop;

  // `how` gives the coins' scale, speed and bounces.
  void DropCoins(CoinDropItemType type, int amount, Vec3 position, float valueMultiplier,
                 const CoinDropConfig& how);
  void DropCoins(Vec3 position, const CoinDropConfig& config, float amountMult = 1,
                 float valueMultiplier = 1);
  // With a `coinType` that is not negative, only coins of that type.
  void DropCoins(Vec3 position, EnemyType enemyType, float amountMult = 1, int coinType = -1);
  void DropCoinOnBossBurned(Vec3 position, float amountMul = 1) {
    DropCoins(position, dropConfigForBossBurned, amountMul);
  }
  void DropCoinsOfKill(Vec3 position, EnemyType enemyType, bool isGolden);  // by its config's probability

  void HideActiveCoins() { hiddenCoins.Hide<CoinDropItemObject>(); }
  void ShowHiddenActiveCoins() { hiddenCoins.Show(); }

 private:
  HiddenItems hiddenCoins;
};

class GemDropManager : public TessarSingleton<GemDropManager> {
 public:
  struct DropConfig {
    float dropRate = 0;  // percent
    engine::IntRange dropAmountRange;
  };

  TemplateRef prefabGem;
  bool isAllowDropOnBossMode = true, isAllowDropOnCampaignMode = true;  // beside the list of modes
  float itemPositionZ = -1;
  engine::FloatRange gemSpeedRange{0, 1};
  DropConfig mediumConfig{30, {1, 3}}, hardConfig{40, {2, 4}}, crazyConfig{50, {3, 5}};
  std::vector<int> listLimitGemsDropByBoss{20, 20, 20, 30, 30, 30, 30, 40};
  std::vector<GamePlayMode> gameModesAllowDrop;

  // A boss's id is its place, from 1.
  static std::string GetKeyGemsCollectedByBoss(int bossId) {
    return "GemColtBossMode" + std::to_string(bossId);
  }
  std::string KeyGemsCollectedByLastBoss() const { return GetKeyGemsCollectedByBoss(lastBossIdDropGems); }
  int LastBossIdDropGems() const { return lastBossIdDropGems; }
  int GetLimitGemsDropByBoss(int bossId) const;
  static int GetCollectedGemsByBoss(int bossId);  // in all fights on the played difficulty

  void DropGems(Vec3 position, int amount);
  void DropGemsOfBoss(Vec3 position, int bossId);  // by chance, and never beyond the boss's limit

  // A pause does it too.
  void HideActiveGems() { hiddenGems.Hide<GemDropItem>(); }
  void ShowHiddenActiveGems() { hiddenGems.Show(); }

  void Start() override;

 private:
  HiddenItems hiddenGems;
  int lastBossIdDropGems = -1;
};

}  // namespace game
