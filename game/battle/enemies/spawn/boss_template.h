// Which template a level's boss is made of.
#pragma once

#include "game/battle/enemies/spawn/enemy_manager.h"

namespace game {

// For the difficulty being played; empty if the chapter has no such boss.
TemplateRef BossTemplateOf(const EnemyManager& enemies, const BossData& boss);

// Reads it and its skeletons in the background, so that the boss's entrance does not stall a tick.
void PreloadBoss(EnemyManager& enemies, const BossData& boss);

}  // namespace game
