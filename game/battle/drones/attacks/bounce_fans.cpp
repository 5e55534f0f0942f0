/*
 * Sets or takes back, under the source's id, a factor on the damage the ship takes; without a
 * player or its health, nothing happens.
 */
#include "game/battle/drones/attacks/bounce_fans.h"

#include "game/battle/player/player.h"

namespace game::drones {

void ScaleShipDamage(const Component& source, std::optional<float> scale) {
  if (!Player::Instance() || !Player::Instance()->Health) return;
  PlayerHealth& health = *Player::Instance()->Health;
  scale ? health.SetTakedDamageScaleModifier(source.Id(), *scale)
        : health.RemoveTakedDamageScaleModifier(source.Id());
}

}  // namespace game::drones
