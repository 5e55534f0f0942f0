// Lets every kill of a stage drop its loot: coins, a stone, equipment and recipes, and in boss mode gems.
#include "game/battle/drops/loot/item_drops.h"
#include "game/battle/drops/loot/stones.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/field/kills.h"

namespace game {

class LootOfKills : public Component {
 public:
  void Created() override {
    EnemyKilled().Add(this, &LootOfKills::OnKill);
    BossExploded().Add(this, &LootOfKills::OnBossExploded);
  }

 private:
  void OnKill(IEnemy* enemy, Vec3 at) {
    if (enemy->Type() > EnemyType::Captain) return;  // a boss drops when it explodes
    const auto* entity = dynamic_cast<EnemyEntity*>(enemy);
    const bool isGolden = entity && entity->enemyData && entity->enemyData->baseData.isGolden;
    CoinDropManager::Instance()->DropCoinsOfKill(at, enemy->Type(), isGolden);
    RollForRareLoot(*enemy, at);
  }

  void OnBossExploded(IEnemy* boss, Vec3 at) {
    CoinDropManager::Instance()->DropCoinOnBossBurned(at);
    const GameManager& battle = *GameManager::Instance();
    if (battle.modePlay == GamePlayMode::BossMode)
      GemDropManager::Instance()->DropGemsOfBoss(at, battle.LevelPlay / 5);
    RollForRareLoot(*boss, at);
  }

  static void RollForRareLoot(const IEnemy& enemy, Vec3 at) {
    InfiniteStoneDropManager::Instance()->TryDropStoneOnEnemyDead(at, true);
    ItemdropOnGamePlayManager::Instance()->HandleEnemyDie(enemy.Type(), at.XY());
  }
};
DESCRIBE(LootOfKills);

}  // namespace game
