/*
 * Handles two kinds of drop. A boss's death leads, if mode and collection allow, to a note in the
 * fleet and a part that rises, falls and is drawn to the ship until it is reached or sinks out of
 * view. The bonus item draws a drone by weight when it is enabled and hands that index to the
 * fleet when it is taken.
 */
#include "game/battle/drones/fleet/drone_pickups.h"

#include "engine/object/pool.h"
#include "engine/tween/tween.h"
#include "game/app/game_manager.h"
#include "game/battle/drones/fleet/gameplay_manager.h"
#include "game/battle/field/kills.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/state/drones/player_drone_data_manager.h"

namespace game::drones {

DESCRIBE(BossDropDronePart, prefabDronePartObject, droneIndex, TryDropDronePart);
DESCRIBE(DronePartObject, body, spriteRenderer, particleColorToChange, vfxOnFly, vfxCollected, sfxCollected,
         speedFlyDown, positionYDisappear, enableMagnetic, pull, durationFlyUp, relativePositionYFlyUp);
DESCRIBE(BonusItemObjectDrone, droneDropRates, icon);

// --- Parts ---

void BossDropDronePart::Created() { EnemyKilled().Add(this, &BossDropDronePart::OnKill); }

void BossDropDronePart::OnKill(IEnemy* killed, Vec3) {
  // The event reports other enemies' deaths too, so the killed one is compared with the enemy that
  // this component sits on.
  if (killed == object->GetAbove<IEnemy>()) TryDropDronePart();
}

void BossDropDronePart::TryDropDronePart() {
  const PlayerDroneDataManager& owned = *PlayerDroneDataManager::Instance();
  const GameManager& battle = *GameManager::Instance();
  if (!owned.GetDroneProfile(droneIndex)) return;
  if (battle.modePlay != GamePlayMode::Campaign && battle.modePlay != GamePlayMode::BossMode) return;
  // The difficulty's number serves directly as the index of the part.
  const int part = static_cast<int>(battle.trialModePlay);
  if (owned.IsDronePartCollected(droneIndex, part)) return;
  if (const Ref<PlayerDroneGameplayManager> fleet = PlayerDroneGameplayManager::Instance()) {
    // This is just a note for SaveDroppedPart, which writes it to the player's collection. Without
    // a fleet the part still falls, but nothing is noted.
    fleet->droneIndexCollectedCurrentLevel = droneIndex;
    fleet->partIndexCollectedCurrentLevel = part;
  }
  const auto drop = [this, part](Vec3) {
    SceneObject& dropped = engine::Spawn(*prefabDronePartObject, {.inWorld = object->WorldPosition()});
    dropped.Get<DronePartObject>()->Spawn(droneIndex, part);
  };
  DropLoot({}, {this, drop});
}

void DronePartObject::Spawn(int droneIndex, int partIndex) {
  const SOPlayerDrone* profile = PlayerDroneDataManager::Instance()->GetDroneProfile(droneIndex);
  if (!profile) return;
  spriteRenderer->picture = profile->parts[partIndex];
  for (const Ref<Effect>& effect : particleColorToChange) effect->SetColor(profile->colorTheme);
  ParticleSystemExtension::PlayIfExisted(vfxOnFly.Get());
  // The tween moves the part while it rises, so no old velocity may add to it; Step also keeps out
  // until isFlyUp is cleared.
  body->velocity = {};
  pull.Begin();
  Run(FlyUp());
}

Routine DronePartObject::FlyUp() {
  isFlyUp = true;
  // A height in the world, not a distance from the boss: 0.8 with a play area 20 high gives y = 8.
  const float height = relativePositionYFlyUp * UIPosToWorld::Get().height / 2;
  co_await engine::Tween(object).MoveYTo(height, durationFlyUp).Ease(engine::Ease::OutBack);
  isFlyUp = false;
}

void DronePartObject::Step() {
  constexpr float kReachSquared = 0.1f;
  if (isFlyUp) return;
  const Vec3 at = object->WorldPosition();
  if (at.y < positionYDisappear) return Disappear();
  // flies is read before Draws is called, so the pull grows only if it was already flying before
  // this tick.
  const bool flew = pull.flies, isDrawn = enableMagnetic && pull.Draws(at);
  if (isDrawn && flew) pull.Grow();
  body->velocity =
      isDrawn ? pull.Steer(at, body->velocity) : pull.Towards(body->velocity, {0, -speedFlyDown});
  // The limit is a squared distance, so the part is taken within about 0.32 units. Without a ship
  // it just goes on falling.
  if (!Ship() || LengthSquared((ShipPosition() - at).XY()) >= kReachSquared) return;
  if (vfxCollected) engine::Spawn(*vfxCollected, {.inWorld = ShipPosition()});
  sfxCollected.PlaySound();
  Disappear();
}

// --- Drones ---

void BonusItemObjectDrone::Enabled() {
  const std::vector<int> crafted = CraftedDronesThatFly();
  std::vector<float> weights;
  // Weights follow the order of the crafted list. With rates 2 and 0.5 and crafted drones 0, 1 and
  // 4 they are 2, 0.5 and 1.
  for (const int index : crafted)
    weights.push_back(index < std::ssize(droneDropRates) ? droneDropRates[index] : 1);
  const int drawn = RandomUtility::GetWeightedRandomIndex(weights);
  // The draw gives a place in that list, not a drone: place 2 in the example means drone 4. A
  // negative result leaves the item without a drone.
  droneToChange = drawn < 0 ? kNoDrone : crafted[drawn];
  if (drawn >= 0) icon->picture = PlayerDroneDataManager::Instance()->GetDroneProfile(droneToChange)->icon;
}

bool BonusItemObjectDrone::GiveBonus() {
  const Ref<PlayerDroneGameplayManager> fleet = PlayerDroneGameplayManager::Instance();
  if (fleet && droneToChange != kNoDrone) fleet->CollectDroneBonusItem(droneToChange);
  return true;
}

}  // namespace game::drones
