// The enemies' bullets as a whole.
#pragma once

#include "engine/object/world.h"

namespace game {

// Takes every one of them out of the battle.
inline void ClearEnemyBullets() {
  for (engine::SceneObject* bullet : engine::Objects().FindAllByTag("Ebull")) bullet->SetActive(false);
}

}  // namespace game
