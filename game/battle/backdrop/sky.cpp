/*
 * Moves the sky's layers, either by adding up a wrapped offset or by following the camera's x.
 * Scrolling multiplies a layer's own speed by the background's common one.
 */
#include "game/battle/backdrop/sky.h"

#include "engine/draw/camera.h"
#include "engine/tween/tween.h"
#include "game/battle/backdrop/bg_manager.h"

namespace game {

using namespace engine;

DESCRIBE(ScrollsWithSky, speed);
DESCRIBE(KtBGImageScroll, direction, tile);
DESCRIBE(SkyDepth, follows);

void ScrollsWithSky::SetNewSpeed(float newVal, float transitionTime) {
  // An earlier transition would otherwise go on writing speed.
  TweensOf(*this).End();
  if (transitionTime == 0) {
    speed = newVal;
  } else {
    Tween(this).To(&ScrollsWithSky::speed, newVal, transitionTime);
  }
}

Routine ScrollsWithSky::ChangeSpeedInsideTime(float newSpeed, float duration, float transitionTime) {
  const float before = speed;
  SetNewSpeed(newSpeed, transitionTime);
  // The duration includes the first transition: with 2 and 0.6, the way back starts at 2 s and
  // takes 0.2 s.
  co_await Seconds(duration);
  SetNewSpeed(before, transitionTime / 3);
}

void KtBGImageScroll::Update() {
  // With a tile height of 12.8, an offset of -6.5 wraps to 6.3, a whole tile further, where the
  // picture looks the same.
  offset += direction * (speed * BGManager::SpeedMultCommon() * Clock::kTick);
  // Within half a tile to either side of the middle.
  offset = {Repeat(offset.x + tile.x / 2, tile.x) - tile.x / 2,
            Repeat(offset.y + tile.y / 2, tile.y) - tile.y / 2};
  object->SetPosition({offset, object->Position().z});
}

void SkyDepth::LateUpdate() {
  const Camera* camera = Camera::Main();
  if (!camera) return;
  Vec3 at = object->Position();
  at.x = camera->object->WorldPosition().x * follows;
  object->SetPosition(at);
}

}  // namespace game
