#include "game/battle/backdrop/cloud_effect.h"

#include "engine/draw/camera.h"
#include "engine/object/pool.h"
#include "engine/tween/tween.h"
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
  const Vec3 ship = camera->WorldToViewport(ShipPosition());
  for (const Ref<Drawer>& cloud : rends) cloud->own.Set("_HideRange", Vec4{ship.x, ship.y, hole, 0.35f});
}

void CloudEffect::Hide() {
  if (On()) Run(BlowAway());
}

Routine CloudEffect::BlowAway() {
  if (Ship() && expEff) Spawn(*expEff, {.inWorld = ShipPosition()});
  co_await Tween(this).To(&CloudEffect::hole, 2.4f, timeHide).Delay(0.1f).Ease(Ease::InQuad);
  object->SetActive(false);
}

}  // namespace game
