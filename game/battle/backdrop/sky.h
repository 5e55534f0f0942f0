// The sky's layers: pictures without an end, and how far each of them lies behind the battle.
#pragma once

#include "engine/object/component.h"

namespace game {

// A tiled picture that runs on for ever: beside a sprite that is a whole tile larger than what is seen.
class KtBGImageScroll : public engine::Component {
 public:
  float speed = 1;  // units a second
  engine::Vec2 direction{0, -1};
  engine::Vec2 tile{7.2f, 12.8f};  // one picture, in units

  void SetNewSpeed(float newVal, float transitionTime);
  engine::Routine ChangeSpeedInsideTime(float newSpeed, float duration, float transitionTime);
  void Update() override;

 private:
  engine::Vec2 _Offset;
};

// Follows the camera by a share, so that what is far seems to stand still.
class SkyDepth : public engine::Component {
 public:
  float follows = 0.8f;  // 1: infinitely far
  void LateUpdate() override;
};

}  // namespace game
