// The sky's layers: endless scrolling and parallax.
#pragma once

#include "engine/object/component.h"

namespace game {

// What scrolls along with the background, faster in a warp. Its own speed can change at once, slowly, or for
// a while.
class ScrollsWithSky : public engine::Component {
 public:
  float speed = 1;

  void SetNewSpeed(float newVal, float transitionTime);
  engine::Routine ChangeSpeedInsideTime(float newSpeed, float duration, float transitionTime);
};

// Scrolls a tiled picture endlessly, also in a pause. The Sprite on its object must be a whole tile larger
// than the view.
class KtBGImageScroll : public ScrollsWithSky {
 public:
  engine::Vec2 direction{0, -1};   // units a real second, at speed 1
  engine::Vec2 tile{7.2f, 12.8f};  // one picture, in units

  void Update() override;

 private:
  engine::Vec2 offset;
};

// Parallax: follows the camera by a share of its movement, so that far layers seem to stand still.
class SkyDepth : public engine::Component {
 public:
  float follows = 0.8f;  // 1: infinitely far
  void LateUpdate() override;
};

}  // namespace game
