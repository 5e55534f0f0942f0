// A boss that is being hit loses a bonus every ten to twenty seconds, but not in heroic battles.
#pragma once

#include "engine/particles/effect.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/enemies/entity/enemy_entity.h"

namespace game::fight {

class BossDropBoosterOnFighting : public Component {
 public:
  Ref<EnemyEntity> enemyEntity;  // default: the one beside it
  Ref<SceneObject> dropPoint;    // default: itself
  float radiusRandomPositionDrop = 1;
  Ref<engine::Effect> vfxExplodeDrop;
  bool isUseCustomDropBonusConfig = false;
  DropTable boosterDropConfigs, boosterDropConfigsBossMode;

  void EnableDrop();
  void DisableDrop() { isEnableDrop = false; }

  void Start() override;

 private:
  void OnAttacked();
  bool isEnableDrop = false;
  double nextTimeDropBonus = 0;
};

}  // namespace game::fight
