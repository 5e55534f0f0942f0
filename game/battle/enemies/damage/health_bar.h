// Enemy health bars. The owner of the hit points sets the value; the bar decides how it looks.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/field/damage.h"

namespace game {

using engine::Event;
using engine::LifeRef;
using engine::Ref;
using engine::Routine;

class BaseHealthBar : public Component {
 public:
  virtual void Show() = 0;
  virtual void Hide() = 0;
  virtual void SetValue(float ratio) = 0;  // 0 to 1
  virtual void NextLayer() {}
};

// A small bar above its enemy, on an object below it that is switched off at rest: it comes with a hit, stays
// level and in its place however the enemy turns, and leaves a while after the last hit.
class EnemyHealthBar : public BaseHealthBar {
 public:
  Ref<engine::Sprite> core, back;
  float timeShowDefault = 2;  // seconds after a hit
  bool isAutoHide = true;     // else it is there from the start

  void Show() override;
  void Hide() override;
  void SetValue(float ratio) override;
  // The offset is relative to the template's position, not to the current one.
  void ChangeOffset(Vec3 add) { moved = add; }

  void Created() override;
  void Enabled() override;
  void Disabled() override;
  void LateUpdate() override;

 private:
  Vec3 offset, moved;
  float value = 1, shown = 1, fillSpeed = 0, timeShow = 0, alpha = 0;
  bool leaves = false;
};

}  // namespace game
