/*
 * Spawns orbs at one point and sends each by its own tween to a random place in the throw area,
 * returning references to them at once, while they are still flying.
 */
#include "game/battle/miniboss/flash_machine/throw_orb.h"

#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/battle/fight/motion/steering.h"
#include "game/core/util/random_utility.h"

namespace game::miniboss {

using namespace engine;

DESCRIBE(MiniBoss002ThrowOrb, throwAreaLimit, prefabOrb, orbSpawnPosition, orbFlyEase);

// An amount of 0 or less gives an empty list.
std::vector<LifeRef<SceneObject>> MiniBoss002ThrowOrb::ThrowOrb(int amount, float flyDuration) {
  std::vector<LifeRef<SceneObject>> orbs;
  for (int i = 0; i < amount; ++i) {
    SceneObject& orb = Spawn(*prefabOrb, {.inWorld = orbSpawnPosition->WorldPosition()});
    const Vec3 place(fight::RandomPointIn(throwAreaLimit, Rules()));
    Tween(orb).InWorld().MoveTo(place, flyDuration).Ease(orbFlyEase);
    orbs.emplace_back(&orb);
  }
  return orbs;
}

}  // namespace game::miniboss
