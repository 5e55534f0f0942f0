/*
 * Describes both pattern attack bases with the same fields: the bullet prototype and the curves
 * they share through their template.
 */
#include "game/battle/drones/attacks/pattern_attack.h"

namespace game::drones {

DESCRIBE(NormalPatternAttack, bulletPrototype, numWaveOverUpgrade, bulletSpeedOverUpgrade,
         critRatioOverUpgrade, bulletScaleOverShipPowerLevel);
DESCRIBE(SpecialPatternAttack, bulletPrototype, numWaveOverUpgrade, bulletSpeedOverUpgrade,
         critRatioOverUpgrade, bulletScaleOverShipPowerLevel);

}  // namespace game::drones
