#include "game/battle/backdrop/camera_movement.h"

#include "engine/draw/camera.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"

namespace game {

using namespace engine;

DESCRIBE(CameraMovement, lerpSpeed, xDistanceUpdate);
DESCRIBE(Camera189, fieldOfViewDefault);

void CameraMovement::Update() {
  if (!Ship() || !UIPosToWorld::Exists()) return;
  const float farthest = UIPosToWorld::Get().width / 4;  // half of the area's half width
  Vec3 at = object->WorldPosition();
  const float ship = ShipPosition().x;
  if (std::abs(at.x - ship) < xDistanceUpdate) return;
  at.x = Lerp(at.x, std::clamp(ship, -farthest, farthest), std::min(1.f, lerpSpeed * Time().delta));
  object->SetWorldPosition(at);
}

void Camera189::Created() {
  auto* camera = Get<Camera>();
  const float tall = 1 / Camera::ScreenAspect();
  if (tall > 1.8f && camera->perspective) camera->fieldOfView = fieldOfViewDefault * tall / (1280.f / 720);
}

}  // namespace game
