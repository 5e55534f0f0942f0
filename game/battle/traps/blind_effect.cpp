/*
 * Spawns oil puddles, listens to each for the ship entering or leaving, and shows one shared
 * overlay while any puddle holds it. ClearAll drops all puddles and the darkness together.
 */
#include "game/battle/traps/blind_effect.h"

#include "engine/object/pool.h"
#include "game/battle/fight/motion/detach.h"

namespace game::traps {

DESCRIBE(PlayerBlindEffectManager, darkOverlay, prefabOilZone, sfxEnterPuddle, sfxExitPuddle,
         oilPuddlePositionZ);

// A canvas fills the screen only at the root of its scene.
void PlayerBlindEffectManager::Start() {
  if (darkOverlay) fight::Detach(*darkOverlay->object, *object);
}

void PlayerBlindEffectManager::SpawnOilZone(float x, float y, float size, float existDuration) {
  if (!prefabOilZone) return;  // a scene without "battle/traps"
  SceneObject& made = engine::Spawn(*prefabOilZone, {.angle = 0, .inWorld = Vec3{x, y, oilPuddlePositionZ}});
  made.SetScale(size);
  auto* zone = made.Get<fight::Boss10OilZone>();
  zone->SpawnZone({x, y}, existDuration, darkOverlay.Get());
  // A puddle that is already inactive after SpawnZone is neither listened to nor kept.
  if (!made.IsActive()) return;
  zone->onPlayerEnterOrExit.Add(this, &PlayerBlindEffectManager::OnEnterOrExit);
  // Puddles that have gone are dropped at each spawn, so the list does not keep growing.
  std::erase_if(oilPuddles, [](const auto& puddle) { return !puddle; });
  oilPuddles.emplace_back(zone);
}

void PlayerBlindEffectManager::OnEnterOrExit() {
  const bool inside =
      std::ranges::any_of(oilPuddles, [](const auto& puddle) { return puddle && puddle->IsPlayerInside(); });
  // Acts only on a change: leaving one of two overlapping puddles gives true after true, and
  // nothing happens. The flag is updated even without an overlay.
  if (std::exchange(isDarkOverlayShown, inside) == inside || !darkOverlay) return;
  if (inside) {
    darkOverlay->Activate();
    darkOverlay->FadeIn();
    sfxEnterPuddle.PlaySound();
  } else {
    darkOverlay->Deactivate();
    sfxExitPuddle.PlaySound();
  }
}

void PlayerBlindEffectManager::ClearAll() {
  // The list is emptied first and each handler removed before its puddle, so that Remove can't set
  // off OnEnterOrExit.
  for (const auto& puddle : std::exchange(oilPuddles, {})) {
    if (!puddle) continue;
    puddle->onPlayerEnterOrExit.Remove(this, &PlayerBlindEffectManager::OnEnterOrExit);
    puddle->Remove();
  }
  if (std::exchange(isDarkOverlayShown, false) && darkOverlay) darkOverlay->FadeOut();
}

}  // namespace game::traps
