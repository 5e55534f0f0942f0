// What a ship's own numbers and its bonuses come to in a battle.
#pragma once

#include "game/data/ship_id.h"

namespace game::KtFormulas {

// Of one bullet of its main gun. Power 0 to 16, where 16 is super mode.
float GetDamageShipByLevelPower(ShipIndex ship, int power, int upgradeLevel);
float GetShipHPMax(ShipNumber ship);

// Bonuses of the running battle.
float& DmgMultiplyByWing();     // percent, while a wing's super mode lasts
float& DmgIncreaseByBooster();  // a share, by the booster that was taken along

}  // namespace game::KtFormulas
