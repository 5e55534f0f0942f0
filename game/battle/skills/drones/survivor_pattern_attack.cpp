/*
 * Describes the normal and the special form of one attack template, which take the same list of
 * fields.
 */
#include "game/battle/skills/drones/survivor_pattern_attack.h"

namespace game::skills {

DESCRIBE(SurvivorNormalPatternAttack, bulletPrototype, numWavePerLevel, bulletSpeedPerLevel,
         critRatioPerLevel, bulletScalePerLevel);
DESCRIBE(SurvivorSpecialPatternAttack, bulletPrototype, numWavePerLevel, bulletSpeedPerLevel,
         critRatioPerLevel, bulletScalePerLevel);

}  // namespace game::skills
