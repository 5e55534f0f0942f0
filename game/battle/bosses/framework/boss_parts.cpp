/*
 * Sets up the pieces of a boss that take hits, and offers a test component that starts a boss and
 * hurts it on demand.
 */
#include "game/battle/bosses/framework/boss_parts.h"

#include "game/battle/bosses/framework/boss_main_entity.h"

namespace game::bosses {

DESCRIBE(BossPartEntity, isRedirectDamageToParentEntity, colliderControl, maxHealth, damage, speed,
         difficulty);
DESCRIBE(BossPartNotifyTaskedHit, skeletonAnimation, skeletalSlotNames, colorWhenTakedHit, durationFlash,
         SetUp);
DESCRIBE(SkeletalSlotColorControl, skeletonAnimation);
DESCRIBE(BossInfoSO::TransformInfo, partInfos, damageMutiply);
DESCRIBE(BossInfoSO, laserDamageRatio, bombDamageRatio, flameDamageRatio, infos);
DESCRIBE(EnemyActionBehaviorBase, ExitAction, FinishAction);

void BossPartEntity::SetUp(EnemyEntity& parent) {
  owner = &parent;
  enemyData.reset();
  // SetUpMetric just stores its numbers, so it has to run before this for them to reach the health
  // and entityDamageBase.
  if (Health()) Health()->Setup(maxHealth);
  entityDamageBase = Rounded(damage);
}

void BossPartNotifyTaskedHit::SetUp() {
  // Cleared first, so that a second SetUp does not double the slots.
  skeletalSlots.clear();
  for (const Name name : skeletalSlotNames) skeletalSlots.push_back(skeletonAnimation->FindSlot(name));
}

namespace {

// Tries a boss in a test scene, without a level.
class TempEnemySetup : public Component {
 public:
  Ref<BossMainEntity> bossMain;
  Ref<EnemyHealth> enemyHealth;
  int hp = 1, dmg = 1, bossType = 0;
  float damageRatio = 10;

  void SetUp() { bossMain->Setup(hp, dmg, bossType); }
  // The hit is filtered by the boss's current state, so an immune state swallows it. With a
  // maximum health of 200, the default ratio deals 2000.
  void InflictDamage() { bossMain->TakedDamageOnEntity(damageRatio * enemyHealth->GetMaxHp()); }
};
DESCRIBE(TempEnemySetup, bossMain, enemyHealth, hp, dmg, bossType, damageRatio, SetUp, InflictDamage);

}  // namespace
}  // namespace game::bosses
