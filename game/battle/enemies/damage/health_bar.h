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

// A small bar of a boss's part. It comes with a hit, stays level however the part turns, and leaves a while
// after the last hit.
class EnemyHealthBar : public BaseHealthBar {
 public:
  Ref<SceneObject> container;  // what is switched on and off
  Ref<engine::Sprite> core;
  bool autoHideWhenStart = false;  // off: it is there from the start
  float timeShowDefault = 2;       // seconds after a hit

  void Show() override { container->SetActive(true); }
  void Hide() override { container->SetActive(false); }
  void SetValue(float ratio) override;

  void Start() override;
  void Update() override;

 private:
  float timeShow = 0;
};

// The bar above a wave enemy, on an object that is switched off at rest. It fades in and out, and keeps its
// place above the enemy however that turns.
class EnemyHealthBarMini : public BaseHealthBar {
 public:
  Ref<engine::Sprite> core, back;
  bool drawsWhole = true;    // off: a full bar is not drawn, so that a fresh swarm is not covered by them
  float showTimeOrigin = 2;  // seconds after its hit points were set, and after a hit
  bool isAutoHide = true;    // off: it is there from the start
  bool keepRotationZero = false;  // on: it turns with its enemy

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
  float value = 1, shown = 1, fillSpeed = 0, showTime = 0, alpha = 0;
  bool leaves = false;
};

}  // namespace game
