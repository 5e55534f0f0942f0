// What kills of a run are worth: experience at once, and coins that spring out and fly to the counter. The
// gold is credited with the kill; the coins are only visual.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/kills.h"
#include "game/battle/survivor/run/lucky_train_box.h"
#include "game/core/singletons.h"

namespace game {

struct CoinConfig {
  engine::Vec2 coinRandomSpeedRange{2, 5};  // least and most
  float explosionStrength = 1;
  float valueMultiplier = 1;
  int leftRightMaxBounce = 1, bottomMaxBounce = 1;
};

class ItemDropManagerBase : public Singleton<ItemDropManagerBase> {
 public:
  engine::TemplateRef coinPrefab, coinBossPrefab, luckyTrainBoxPrefab;
  CoinConfig coinConfig;
  engine::Ref<engine::SceneObject> destintion;  // where coins fly to; default: the upper right corner
  Vec3 Destination() const;

  void DropCoin(Vec3 position);
  void DropCoinBoss(Vec3 position);
  // By default it comes from above the screen, with three trains. nullptr where nobody has skills to gain.
  LuckyTrainBox* DropLuckyTrainBox(Vec3 position = {0, 7}, int trains = 3);

  void Created() override;
  void Start() override;
  void Update() override;
#ifdef STARVEIL_DEV
  void Test() { DropLuckyTrainBox(); }  // on the Insert key
#endif
};

// Listens for kills and pays their rewards; for a boss, when it has exploded.
class EnemyEntityDie : public engine::Component {
 public:
  void Created() override;

 private:
  void Die(IEnemy* enemy, Vec3 at);
  void DropBossGold(Vec3 at);
  void BossDie(IEnemy* boss, Vec3 at);
  engine::Routine DropBossBox(bool endsBossTurn);
};

}  // namespace game
