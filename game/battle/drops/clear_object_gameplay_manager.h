// Wipes the battlefield: bullets, enemies, traps.
#pragma once

#include "game/battle/field/enemy_facts.h"
#include "game/core/singletons.h"

namespace game {

class ClearObjectGameplayManager : public Singleton<ClearObjectGameplayManager> {
 public:
  using SceneObject = engine::SceneObject;

  float boosterDamage = 1;  // bomb damage multiplier from the ship's equipment

  void ClearEnemyBullets();
  // Bosses too, and all their bullets; traps only if asked for.
  void KillAllEnemy(bool killTrap);
  // Regular enemies die, larger ones lose a share of their health, traps burst.
  void ClearEnemyByBooster();
  void ClearByBombBooster();       // also clears bullets, with the ship's flash
  SceneObject* GetRandomAEnemy();  // nullptr if there is none
};

}  // namespace game
