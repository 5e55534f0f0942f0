/*
 * Turns kills and beaten bosses into scattered coins and gems. The coin overloads narrow down step
 * by step: an enemy type finds its config, the config's weights settle coin types and amounts, and
 * the innermost overload checks the game mode and hands the spawning to DropLoot. Gems pass one
 * such gate in DropGems, and for a boss the rest of its allowance is applied before it. In both
 * cases the amount is fixed before the spawning callback is handed over.
 */
#include "game/battle/drops/loot/coins_and_gems.h"

#include <numeric>

#include "engine/object/pool.h"
#include "game/battle/field/kills.h"
#include "game/core/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/numbers.h"
#include "game/core/util/random_utility.h"
#include "game/state/progress/boss_mode/boss_mode_manager.h"

namespace game {

DESCRIBE(CoinDropConfig::CoinConfig, coinType, dropAmountRange, randomWeightOnMinLevel,
         randomWeightOnMaxLevel);
DESCRIBE(CoinDropConfig, isMixCoinType, coinConfigs, coinScale, dropProbability, explosionStrength, useBounce,
         bounceLeftRightCount, bounceBottomCount);
DESCRIBE(CoinDropManager::ForEnemyType, enemyType, config);
DESCRIBE(CoinDropManager, prefabGold, prefabSilver, coinRandomSpeedRange, itemPositionZ,
         dropCoinConfigForEnemyTypes, dropCoinConfigForGoldenEnemyTypes, dropConfigForBossBurned,
         gameModesAllowDrop);
DESCRIBE(GemDropManager::DropConfig, dropRate, dropAmountRange);
DESCRIBE(GemDropManager, prefabGem, isAllowDropOnBossMode, isAllowDropOnCampaignMode, itemPositionZ,
         gemSpeedRange, mediumConfig, hardConfig, crazyConfig, listLimitGemsDropByBoss, gameModesAllowDrop);

// --- Coins ---

namespace {

int AmountOf(const CoinDropConfig::CoinConfig& coins, float times) {
  return Rounded(static_cast<float>(coins.GetRandomAmount()) * times);
}

const CoinDropConfig* ConfigOf(const std::vector<CoinDropManager::ForEnemyType>& table, EnemyType type) {
  const auto found = std::ranges::find(table, type, &CoinDropManager::ForEnemyType::enemyType);
  return found == table.end() ? nullptr : &found->config;
}

}  // namespace

// Progress outside 0 to 1 is clamped. With the default weights 1 and 10, a progress of 0.5 gives
// 5.5.
float CoinDropConfig::CoinConfig::EvaluateRandomWeight(float levelProgress) const {
  return engine::Lerp(randomWeightOnMinLevel, randomWeightOnMaxLevel, std::clamp(levelProgress, 0.f, 1.f));
}
int CoinDropConfig::CoinConfig::GetRandomAmount() const { return dropAmountRange.Pick(Rules()); }

void CoinDropManager::DropCoins(CoinDropItemType type, int amount, Vec3 position, float valueMultiplier,
                                const CoinDropConfig& how) {
  const TemplateRef& prefab = type == CoinDropItemType::GOLD ? prefabGold : prefabSilver;
  if (!prefab || !IsPlayedModeAmong(gameModesAllowDrop)) return;
  // The worth is read from the prefab, as no coin exists yet. The coins must get the same
  // multiplier below, or the total passed to DropLoot would not match them.
  const int gold = amount * prefab->Get<CoinDropItemObject>()->CoinValue(valueMultiplier);
  // Captures copies, `how` included, so that the callback does not depend on the caller's config
  // if it runs after this call has returned.
  const auto scatter = [=, this](Vec3 from) {
    for (int i = 0; i < amount; ++i) {
      SceneObject& coin = engine::Spawn(*prefab);
      coin.SetScale(how.coinScale >= 0 ? how.coinScale : 1);
      const Vec2 velocity = Rules().OnCircle(coinRandomSpeedRange.Pick(Rules()) * how.explosionStrength);
      coin.Get<CoinDropItemObject>()->StartSpawn({from.x, from.y, itemPositionZ}, velocity, valueMultiplier,
                                                 how.useBounce, how.bounceLeftRightCount,
                                                 how.bounceBottomCount);
    }
  };
  DropLoot(position, {this, scatter}, {RewardItem::Gold, gold});
}

void CoinDropManager::DropCoins(Vec3 position, const CoinDropConfig& config, float amountMult,
                                float valueMultiplier) {
  const float progress = static_cast<float>(GameManager::Instance()->LevelPlay) / MAX_LEVEL_PLAY;
  std::vector<float> weights;
  for (const auto& coins : config.coinConfigs) weights.push_back(coins.EvaluateRandomWeight(progress));
  const float total = std::accumulate(weights.begin(), weights.end(), 0.f);
  // Covers an empty list as well as weights that add up to nothing, and keeps the shares below
  // from being divided by zero.
  if (total <= 0) return;
  // This one runs before the method returns, so it may capture by reference.
  const auto scatter = [&](size_t index, float share) {
    const auto& coins = config.coinConfigs[index];
    DropCoins(coins.coinType, AmountOf(coins, share * amountMult), position, valueMultiplier, config);
  };
  // Unmixed, a single type is chosen by weight and drops its full amount. Mixed, each type picks
  // its own amount and scales it by its share: with weights 1 and 3, picks of 8 and 8 become 2 and
  // 6.
  if (!config.isMixCoinType) return scatter(RandomUtility::GetWeightedRandomIndex(weights), 1);
  for (size_t i = 0; i < weights.size(); ++i) scatter(i, weights[i] / total);
}

// Does not roll `dropProbability`; that is left to DropCoinsOfKill. With a given coin type the
// weights play no part either: the first entry of that type drops its full amount, and nothing
// falls if there is none.
void CoinDropManager::DropCoins(Vec3 position, EnemyType enemyType, float amountMult, int coinType) {
  const CoinDropConfig* config = ConfigOf(dropCoinConfigForEnemyTypes, enemyType);
  if (!config) return;
  if (coinType < 0) return DropCoins(position, *config, amountMult);
  const auto type = static_cast<CoinDropItemType>(coinType);
  const auto coins = std::ranges::find(config->coinConfigs, type, &CoinDropConfig::CoinConfig::coinType);
  if (coins != config->coinConfigs.end()) DropCoins(type, AmountOf(*coins, amountMult), position, 1, *config);
}

// A golden enemy whose type has no entry in the golden table drops nothing, as the regular table
// is not tried instead.
void CoinDropManager::DropCoinsOfKill(Vec3 position, EnemyType enemyType, bool isGolden) {
  const CoinDropConfig* config =
      ConfigOf(isGolden ? dropCoinConfigForGoldenEnemyTypes : dropCoinConfigForEnemyTypes, enemyType);
  if (config && MathExtension::IsRandomRight(config->dropProbability, 100)) DropCoins(position, *config);
}

// --- Gems ---

void GemDropManager::Start() {
  GameEventManager::StartListening(EventString::PausedGameplay, this, &GemDropManager::HideActiveGems);
  GameEventManager::StartListening(EventString::ResumedGameplay, this, &GemDropManager::ShowHiddenActiveGems);
}

// Beyond the list the limit grows by 10 a boss: with the eight default entries, id 8 gives 90.
int GemDropManager::GetLimitGemsDropByBoss(int bossId) const {
  if (bossId < 0) return 0;
  return bossId < std::ssize(listLimitGemsDropByBoss) ? listLimitGemsDropByBoss[bossId] : bossId * 10 + 10;
}

// Each boss has three slots in a row, one for each difficulty: boss 2 on the difficulty with value
// 1 reads slot 2 * 3 - 3 + 1 = 4. Without a slot the count is so high that ordinary limits leave
// nothing to drop.
int GemDropManager::GetCollectedGemsByBoss(int bossId) {
  constexpr int kNoMore = 99999;
  const int slot = bossId * 3 - 3 + static_cast<int>(GameManager::Instance()->trialModePlay);
  const progress::BossModeManager::Slots earned = progress::BossModeManager::GetEarnedCrystalInBossMode();
  return slot >= 0 && slot < std::ssize(earned) ? earned[slot] : kNoMore;
}

void GemDropManager::DropGems(Vec3 position, int amount) {
  const GamePlayMode mode = GameManager::Instance()->modePlay;
  // DropGemsOfBoss relies on the refusal of amounts of 0 or less, since its remainder may be
  // negative. The two flags can only forbid a mode; it must be in the list too.
  if (amount <= 0 || !IsPlayedModeAmong(gameModesAllowDrop) ||
      (mode == GamePlayMode::BossMode && !isAllowDropOnBossMode) ||
      (mode == GamePlayMode::Campaign && !isAllowDropOnCampaignMode))
    return;
  const auto scatter = [this, amount](Vec3 from) {
    for (int i = 0; i < amount; ++i) {
      engine::Spawn(*prefabGem)
          .Get<GemDropItem>()
          ->StartSpawn({from.x, from.y, itemPositionZ}, Rules().OnCircle(gemSpeedRange.Pick(Rules())));
    }
  };
  DropLoot(position, {this, scatter}, {RewardItem::Gem, amount});
}

void GemDropManager::DropGemsOfBoss(Vec3 position, int bossId) {
  const std::array configs{mediumConfig, hardConfig, crazyConfig};
  const DropConfig& config = configs.at(static_cast<size_t>(GameManager::Instance()->trialModePlay));
  if (!MathExtension::IsRandomRight(config.dropRate, 100)) return;
  // Set once the roll has succeeded, even if the limit then leaves no gems to drop.
  lastBossIdDropGems = bossId;
  const int left = GetLimitGemsDropByBoss(bossId) - GetCollectedGemsByBoss(bossId);
  // With a limit of 20 and 18 collected, a pick of 3 is cut to 2.
  DropGems(position, std::min(config.dropAmountRange.Pick(Rules()), left));
}

}  // namespace game
