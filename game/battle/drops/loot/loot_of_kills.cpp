// Lets every kill of a stage drop its loot: coins, a stone, equipment and recipes, and in boss mode gems.
// At a station of the map it may also drop that station's kind of reward.
#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/drops/loot/stones.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/kills.h"
#include "game/core/util/random_utility.h"

namespace game {

class LootOfKills : public Component {
 public:
  std::vector<float> stationDropRates;  // percent of kills, by DailyChallengeType

  void Created() override { EnemyKilled().Add(this, &LootOfKills::OnKill); }

 private:
  void OnKill(IEnemy* enemy, Vec3 at) {
    if (IsBoss(enemy->Type())) return DropOfBoss(*enemy, at);
    const auto* entity = dynamic_cast<EnemyEntity*>(enemy);
    const bool isGolden = entity && entity->enemyData && entity->enemyData->baseData.isGolden;
    CoinDropManager::Instance()->DropCoinsOfKill(at, enemy->Type(), isGolden);
    RollForRareLoot(*enemy, at);
    if (GameManager::Instance()->modePlay == GamePlayMode::DailyChallenge) RollForStationLoot(*enemy, at);
  }

  void RollForStationLoot(const IEnemy& enemy, Vec3 at) const {
    const DailyChallengeType station = GameManager::Instance()->dailyChallengeType;
    if (Rules().Below(10000) >= stationDropRates.at(static_cast<size_t>(station)) * 100) return;
    switch (station) {
      case DailyChallengeType::Gold:
        return CoinDropManager::Instance()->DropCoins(at, enemy.Type(), 2);
      case DailyChallengeType::Gem:
        return GemDropManager::Instance()->DropGems(at, 1);
      case DailyChallengeType::Stone:
        return InfiniteStoneDropManager::Instance()->DropStoneNonCapping(at, true);
      case DailyChallengeType::Recipe:
        return ItemdropOnGamePlayManager::Instance()->DropRecipe(
            EnumUtil::RandomInsideEnumTo<RecipeType>(4));  // never a wing's
    }
  }

  static void DropOfBoss(const IEnemy& boss, Vec3 at) {
    CoinDropManager::Instance()->DropCoinOnBossBurned(at);
    const GameManager& battle = *GameManager::Instance();
    if (battle.modePlay == GamePlayMode::BossMode)
      GemDropManager::Instance()->DropGemsOfBoss(at, battle.LevelPlay / 5);
    RollForRareLoot(boss, at);
  }

  static void RollForRareLoot(const IEnemy& enemy, Vec3 at) {
    InfiniteStoneDropManager::Instance()->TryDropStoneOnEnemyDead(at, true);
    ItemdropOnGamePlayManager::Instance()->HandleEnemyDie(enemy.Type(), at.XY());
  }
};
DESCRIBE(LootOfKills, stationDropRates);

}  // namespace game
