// A beam along its object's up axis. It ends at the first target in its way, and hurts that by the time that
// has passed. Its lines run along their own x axis.
#pragma once

#include "engine/object/layers.h"
#include "game/battle/drones/shots/hit_counts.h"
#include "game/core/util/effects.h"

namespace game::drones {

class PlayerDroneLaser : public CountsHits {
 public:
  static constexpr float DEFAULT_LASER_LENGTH = 20;
  enum class State { None, Notify, Shooting };

  engine::Ref<engine::Line> lineNotify, lineLaser;
  float baseWidthLineLaser = 1, baseHitRadius = 0.1f;
  float laserScale = 1;  // of both
  float damagePerSecond = 1;
  engine::LayerMask hitLayers;
  float checkHitInterval = 0.1f, inflictDamageInterval = 0.1f;
  engine::Ref<Effect> vfxStart, vfxlShooting, vfxEnd, vfxlHitting;

  void SetUp();
  void Notify() { Show(State::Notify); }  // a thin warning line
  // The observer hears of each amount that the beam offers a target, taken or not.
  void BeginShoot(engine::Callback<float> observer = {});
  void EndShoot();
  State CurrentState() const { return currentState; }

  void Step() override;
  void Update() override;

 private:
  void Show(State state);
  void InflictDamage();

  State currentState = State::None;
  double nextTimeCheckHit = 0, lastTimeInflictDamage = 0;
  engine::LifeRef<SceneObject> target;
  bool showsHit = false;
  engine::Callback<float> onInflictDamage;
};

}  // namespace game::drones
