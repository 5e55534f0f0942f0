/*
 * Lists the gun's references and the methods its animation calls.
 */
#include "game/battle/enemies/attack/enemy_gun_ctr.h"

namespace game {

DESCRIBE(EnemyGunCtr, zizShot, anim, SetAnim, StartShot);

}  // namespace game
