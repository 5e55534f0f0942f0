// What helps in a battle and is bought before it.
#pragma once

#include "engine/value/enum_names.h"

namespace game {

enum class BoosterType { Power = 1, Super, Bomb, Shield, ShipDamage };
ENUM_NAMES(BoosterType, Power, Super, Bomb, Shield, ShipDamage);

}  // namespace game
