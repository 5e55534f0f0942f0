#include "game/app/game_manager.h"
#include "game/battle/drops/drop_bonus_manager.h"
#include "game/battle/enemies/entity/enemy_health.h"
#include "game/core/play_area.h"
#include "game/state/progress/level_data_runtime.h"

namespace game::fight {

// Lends the player a ship against this boss: once its health is down to a share, in a stage of the campaign
// that was never passed. With a share of 1 the ship drops at once, in any level.
class KtDropShipWhenMeetBoss : public Component {
 public:
  Ref<EnemyHealth> health;
  float dropByHealthRatio = 0.5f;
  int shipDrop = 0;  // ship index

  void Start() override {
    if (dropByHealthRatio == 1) return Drop();
    health->onChangeHealthAction.Add(this, &KtDropShipWhenMeetBoss::HealthChanged);
  }

 private:
  void HealthChanged(float ratio) {
    const GameManager& battle = *GameManager::Instance();
    if (isDrop || ratio > dropByHealthRatio) return;
    // Elsewhere the mode says which ships fly: the arena's lineup, or the one on trial.
    if (battle.modePlay != GamePlayMode::Campaign) return;
    if (progress::LevelDataRuntime::GetPassedLevel(battle.LevelPlay) == 0) Drop();
  }
  void Drop() {
    isDrop = true;
    if (!DropBonus()) return;
    DropBonusManager::Instance()->DropSpecialShip(ShipIndex(shipDrop), UIPosToWorld::RandomInTop().XY(), 100);
  }

  bool isDrop = false;
};
DESCRIBE(KtDropShipWhenMeetBoss, health, dropByHealthRatio, shipDrop);

}  // namespace game::fight
