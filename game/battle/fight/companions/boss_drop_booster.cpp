/*
 * Lets a boss drop bonuses while it is being attacked. EnableDrop opens the gate and sets the
 * earliest time for a drop; OnAttacked waits for that time to pass, drops, and calls EnableDrop
 * again to draw the next wait. In heroic mode Start leaves before subscribing to the attack event.
 */
#include "game/battle/fight/companions/boss_drop_booster.h"

#include "game/app/game_manager.h"
#include "game/battle/fight/motion/detach.h"
#include "game/core/util/effects.h"
#include "game/core/util/random_utility.h"

namespace game::fight {

DESCRIBE(BossDropBoosterOnFighting, enemyEntity, dropPoint, radiusRandomPositionDrop, vfxExplodeDrop,
         isUseCustomDropBonusConfig, boosterDropConfigs, boosterDropConfigsBossMode, EnableDrop, DisableDrop);

void BossDropBoosterOnFighting::Start() {
  if (GameManager::Instance()->modePlay == GamePlayMode::Heroic) return SetEnabled(false);
  if (!enemyEntity) enemyEntity = Get<EnemyEntity>();
  enemyEntity->onAttackedAction.Add(this, &BossDropBoosterOnFighting::OnAttacked);
  if (vfxExplodeDrop) Detach(*vfxExplodeDrop->object, *object);
}

void BossDropBoosterOnFighting::EnableDrop() {
  constexpr engine::FloatRange kDelayTimeRangeBetweenDrop{10, 20};
  isEnableDrop = true;
  // Enabled at second 100 with a draw of 14, the first attack after second 114 drops one bonus.
  // Time without attacks saves up no extra drops, and calling this again draws the wait anew.
  nextTimeDropBonus = engine::Time().time + kDelayTimeRangeBetweenDrop.Pick(Rules());
}

void BossDropBoosterOnFighting::OnAttacked() {
  if (!isEnableDrop || engine::Time().time <= nextTimeDropBonus) return;
  const SceneObject& middle = dropPoint ? *dropPoint : *object;
  const Vec3 at = middle.WorldPosition() + Rules().InCircle(radiusRandomPositionDrop);
  ParticleSystemExtension::PlayIfExisted(vfxExplodeDrop.Get(), at);
  const bool isBossMode = GameManager::Instance()->modePlay == GamePlayMode::BossMode;
  const DropTable& own = isBossMode ? boosterDropConfigsBossMode : boosterDropConfigs;
  // An empty table is passed when the boss is not to use its own.
  if (DropBonusManager::IsExistInstance())
    DropBonusManager::Instance()->DropBonusOnFightingBoss(at, isUseCustomDropBonusConfig ? own : DropTable());
  EnableDrop();
}

}  // namespace game::fight
