#include "game/battle/backdrop/bg_scroll_repeat.h"

#include "engine/tween/tween.h"
#include "game/battle/backdrop/bg_manager.h"
#include "game/fx/looks/colors.h"

namespace game {

void UIBgScrollRepeat::SetNewSpeed(float newVal, float transitionTime) {
  engine::TweensOf(*this).End();
  if (transitionTime == 0) {
    speed = newVal;
  } else {
    engine::Tween(this).To(&UIBgScrollRepeat::speed, newVal, transitionTime);
  }
}

engine::Routine UIBgScrollRepeat::ChangeSpeedInsideTime(float newSpeed, float duration,
                                                        float transitionTime) {
  const float before = speed;
  SetNewSpeed(newSpeed, transitionTime);
  co_await engine::Seconds(duration);
  SetNewSpeed(before, transitionTime / 3);
}

void UIBgScrollRepeat::Update() {
  offset += direction * (speed * BGManager::SpeedMultCommon());
  SetPictureOffset(*Get<engine::Drawer>(), offset);
}

DESCRIBE(UIBgScrollRepeat, speed, direction);

}  // namespace game
