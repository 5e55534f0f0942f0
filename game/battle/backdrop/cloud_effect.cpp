/*
 * Keeps a clear hole in the clouds around the ship by handing its place on the screen and
 * hideRange to each cloud's material every frame. Hiding only tweens hideRange; LateUpdate carries
 * the growing value to the materials until the object turns itself off.
 */
#include "game/battle/backdrop/cloud_effect.h"

#include "engine/draw/camera.h"
#include "engine/object/pool.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/game_event_manager.h"

namespace game {

using namespace engine;

DESCRIBE(CloudEffect, timeHide, expEff, rends, Hide);

void CloudEffect::Created() {
  Singleton::Created();
  GameEventManager::StartListening(KtCommonDatas::ShowGameplayUI, this, &CloudEffect::Hide);
}

void CloudEffect::LateUpdate() {
  const Camera* camera = Camera::Main();
  if (!camera || !Ship()) return;
  constexpr float kRangeOfScreen = 4, kSoft = 0.35f;
  const Vec3 ship = camera->WorldToViewport(ShipPosition());
  // The starting range of 0.3 arrives as 0.3 / 4 = 0.075.
  for (const Ref<Drawer>& cloud : rends)
    cloud->own.Set("_HideRange", Vec4{ship.x, ship.y, hideRange / kRangeOfScreen, kSoft});
}

void CloudEffect::Hide() {
  if (On()) Run(BlowAway());
}

Routine CloudEffect::BlowAway() {
  if (Ship() && expEff) Spawn(*expEff, {.parent = &Ship()->Object(), .position = Vec3{}});
  co_await Tween(this).To(&CloudEffect::hideRange, 10, timeHide).Delay(0.1f).Ease(Ease::InQuad);
  co_await Tween(this).To(&CloudEffect::hideRange, kGone, 0.5f).Ease(Ease::Linear);
  // Switching off also runs Disabled, which leaves the range at kGone.
  object->SetActive(false);
}

}  // namespace game
