// A saw blade: it swings out around its anchor on an orbit that widens and shrinks, and cuts what it passes.
#pragma once

#include "game/battle/drones/shots/drone_bullets.h"
#include "game/battle/drones/shots/hit_counts.h"
#include "game/core/util/effects.h"

namespace game::drones {

class PlayerDrone003SawBlade : public CountsHits {
 public:
  engine::Ref<SceneObject> spriteTransform;
  float spriteRotateSpeed = 360;
  engine::Ref<engine::Trail> trail;
  engine::Ref<SceneObject> anchorFlyAround;
  float flyDuration = 1, angleSpeed = 1, flyRadius = 1;
  // Factors over its flight, from 0 to 1.
  engine::Curve angleSpeedOverTime = 1;
  engine::Curve flyRadiusOverTime{{0, 0, 0, 0}, {0.5f, 1, 0, 0}, {1, 0, 0, 0}};
  float flyLerpRatio = 0.5f;  // share of the way to its orbit in each tick
  float damage = 1, critRatio = 0;
  float intervalAllowNextHitOnSameEntity = 0.25f;
  engine::TemplateRef prefabVfxVanish;
  engine::Ref<Effect> vfxHit;
  SoundFxToPlay sfxHit;
  ShakingConfig shakeOnHit{.isEnableShake = false};

  // The orbit begins in `direction`. The callback comes once, however the flight ends.
  void StartFly(Vec2 position, Vec2 direction, engine::Callback<PlayerDrone003SawBlade*> onFinished = {});
  void Disappear();

  void Update() override;
  void Disabled() override { std::exchange(onFinishedFly, {})(this); }
  void Touched(const engine::Contact& contact) override;

 private:
  struct Cut {
    engine::LifeRef<SceneObject> target;
    double time;
  };

  float flyAngle = 0;
  double timeStartFly = 0;
  engine::Callback<PlayerDrone003SawBlade*> onFinishedFly;
  std::vector<Cut> recentCuts;
};

}  // namespace game::drones
