/*
 * Holds the DESCRIBE for SurvivorJobBulletAttack, whose code is all in the header.
 */
#include "game/battle/skills/drones/job_bullet_attack.h"

namespace game::skills {

DESCRIBE(SurvivorJobBulletAttack, shooter);

}  // namespace game::skills
