// The equipment's seeking rocket: it turns towards its target and explodes on contact, or when its time is
// up.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"

namespace game::gear {

class Rocket : public Component, public IBulletInfo {
 public:
  bool autoSetTarget = true, randomAngle = true;
  float radiusExplosion = 0;  // 0: only what it touches is hurt, and never critically
  engine::TemplateRef expEff;
  float speed = 8, rotateSpeed = 5, timelife = 4;

  void Setup(float damage) { dmg = damage; }
  void SetTarget(SceneObject* to) { target = to; }
  void SetTarget();  // a random living enemy

  float GetDamage() const override { return dmg; }
  float GetCritRatio() const override { return 0; }

  void Enabled() override;
  void Update() override;
  void LateUpdate() override;
  void Touched(const engine::Contact& contact) override;

 private:
  bool HasTarget() const;
  void Explode();

  float dmg = 0, timelifeRuntime = 0;
  engine::LifeRef<SceneObject> target;
};

}  // namespace game::gear
