/*
 * Moves the camera sideways by a share of the ship's x, leaving its height and depth alone, and
 * widens the view once on tall screens.
 */
#include "game/battle/backdrop/camera_movement.h"

#include "engine/draw/camera.h"
#include "game/battle/field/constants.h"
#include "game/battle/field/ship_facts.h"

namespace game {

using namespace engine;

DESCRIBE(CameraMovement);
DESCRIBE(Camera189, fieldOfViewDefault);

void CameraMovement::Update() {
  if (!Ship()) return;
  Vec3 at = object->WorldPosition();
  at.x = ShipPosition().x * Const::cameraFollows;
  object->SetWorldPosition(at);
}

void Camera189::Created() {
  auto* camera = Get<Camera>();
  const float tall = 1 / Camera::ScreenAspect();
  // At 720 by 1600, tall is 2.22, and 45 degrees become 45 * 2.22 / 1.78 = 56.25.
  if (tall > 1.8f && camera->perspective) camera->fieldOfView = fieldOfViewDefault * tall / (1280.f / 720);
}

}  // namespace game
