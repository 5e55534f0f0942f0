/*
 * Turns whatever enters a circle around the station into counted hits, and the last hit into its
 * fall. Each Update during play compares the colliders in the circle with those of the pass
 * before, and only newcomers reach TakeHit. When the hits run out, onDestroyed makes the mode's
 * flow lose the game.
 */
#include "game/battle/modes/side/protect_station.h"

#include "engine/collision/collisions.h"
#include "engine/draw/properties.h"
#include "engine/tween/tween.h"
#include "game/battle/bullets/plain/bullet_enemy.h"
#include "game/core/constants.h"
#include "game/core/util/lists.h"

namespace game::side {

DESCRIBE(ProtectedStation, hitsMax, radius, shield, wornColor, vfxHit, vfxDie, sfxHit, sfxDie);
DESCRIBE(GameplayFlowManagerProtectStation, station);

void ProtectedStation::Update() {
  const Ref<GameplayFlowManagerAbstract> flow = GameplayFlowManagerAbstract::Instance();
  if (!flow || !flow->IsPlaying()) return;
  // The list is rebuilt in each pass, so a collider that leaves the circle and comes back hits
  // again.
  const std::vector<int> before = std::exchange(inside, {});
  const auto reach = engine::Probe::Circle(object->WorldPosition().XY(), radius);
  for (const engine::Hit& hit :
       engine::Colliders().All(reach, Layers::EnemyAndTrapAndEBulletMask(), engine::SortBy::Id)) {
    SceneObject& other = *hit.collider->object;
    if (!other.GetBelow<IGetDamage>()) continue;
    inside.push_back(hit.collider->Id());
    if (MGExtensionMethods::Contains(before, inside.back())) continue;
    TakeHit(hit.collider->ClosestPoint(object->WorldPosition().XY()));
    if (const auto* bullet = other.Get<BulletEnemy>(); bullet && bullet->disableOnHit) other.SetActive(false);
  }
}

void ProtectedStation::TakeHit(Vec3 at) {
  // One pass can bring several newcomers, and the loop goes on after the station falls. This keeps
  // onDestroyed to a single call.
  if (hitsTaken >= hitsMax) return;
  engine::Spawn(*vfxHit, {.inWorld = at});
  sfxHit.PlaySound();
  // With hitsMax at 60, the 15th hit gives 0.25 and the 60th gives 1, the full worn colour.
  const float wear = static_cast<float>(++hitsTaken) / static_cast<float>(hitsMax);
  Get<engine::Sprite>()->color = Lerp(engine::Color{1, 1, 1}, wornColor, wear);
  shield->color.a = 1;
  engine::Tween(shield).To(engine::kSpriteAlpha, 0.3f, 0.4f);
  if (hitsTaken < hitsMax) return;
  engine::Spawn(*vfxDie, {.inWorld = object->WorldPosition()});
  sfxDie.PlaySound();
  onDestroyed.Raise();
  object->SetActive(false);
}

}  // namespace game::side
