/*
 * Shows and ends the effects of traps and tests or hits the ship, and does nothing where the
 * effect, the template or the ship is missing.
 */
#include "game/battle/traps/trap_effects.h"

#include "game/battle/field/danger_zone.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/pools/tessar_object_pool.h"
#include "game/core/util/effects.h"
#include "game/core/util/numbers.h"

namespace game::traps {

void ShowWarningZone(Effect* zone, float radius, float seconds) {
  if (!zone) return;
  // The scale is the radius itself, so a blast of 3 shows at scale 3.
  zone->object->SetScale(radius);
  if (auto* danger = zone->Get<DangerZone>()) danger->radius = radius;
  zone->SetSeconds(seconds);
  ParticleSystemExtension::PlayIfExisted(zone);
}

void PlayOnce(const TemplateRef& effect, Vec3 at, float scale) {
  if (effect) TessarObjectPool::Instance()->PlayParticleOnce(&*effect, at, scale);
}

void SwitchOff(std::initializer_list<Effect*> effects) {
  for (Effect* effect : effects) {
    if (effect) effect->object->SetActive(false);
  }
}

void BlastShip(Vec2 centre, float radius, float damage) {
  // Rounded before the test, so a damage that comes to 0 makes no hit at all. A ship exactly at
  // the radius is spared too.
  const int whole = Rounded(damage);
  if (whole > 0 && Ship() && Distance(ShipPosition().XY(), centre) < radius)
    Ship()->TakeHit(static_cast<float>(whole));
}

bool ReachesShip(const engine::Probe& probe, engine::LayerMask layers) {
  // The tag is read from the collider's own object, so a collider on an untagged child doesn't
  // count as the ship.
  const auto isShip = [](const engine::Hit& hit) { return hit.collider->object->tag == "Player"; };
  return Ship() && std::ranges::any_of(engine::Colliders().All(probe, layers), isShip);
}

}  // namespace game::traps
