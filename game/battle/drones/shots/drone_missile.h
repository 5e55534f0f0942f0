// A missile: it waits in its place around a drone, then flies straight on and explodes on what it touches.
#pragma once

#include "engine/collision/collider.h"
#include "game/battle/drones/shots/drone_bullets.h"
#include "game/core/util/effects.h"

namespace game::drones {

class PlayerDroneMissile : public DroneProjectile {
 public:
  enum class State { NONE, FOLLOW, SHOOT, EXPLODE };

  float lerpRatio = 0.5f;  // share of the way to its place in each tick
  float shootFlySpeed = 9, shootFlyDistance = 20;
  engine::Ease shootFlyEase = engine::Ease::InQuart;
  engine::Ref<engine::Collider> collider;         // on in flight only
  engine::Ref<engine::Collider> explodeCollider;  // the shape of its blast, on a child
  float explodeScale = 1;
  engine::Ref<Effect> vfxlFollowing, vfxStartShoot, vfxlFlyShoot;
  engine::Ref<engine::Trail> trailShoot;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode{.isEnableShake = false};

  PlayerDroneMissile() { critRatio = 0.1f, isForceShowTextDamageGroup = false; }
  void Follow(SceneObject& anchor, Vec3 offset);
  void Shoot();
  virtual void Explode();
  void Disappear();

  void Enabled() override;
  void Update() override;
  void Touched(const engine::Contact&) override {
    if (currentState == State::SHOOT) Explode();
  }

 protected:
  engine::Probe Burst();  // shows the explosion, and returns its area

  State currentState = State::NONE;

 private:
  engine::Ref<SceneObject> followAnchor;
  Vec3 followOffsetPosition;
};

}  // namespace game::drones
