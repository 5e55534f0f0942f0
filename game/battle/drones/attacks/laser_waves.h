// Waves of a laser along the drone's up axis: the beam hurts at once, and a wider afterglow a moment later.
#pragma once

#include "engine/object/template.h"
#include "game/battle/drones/body/attack_cycle.h"
#include "game/fx/shake.h"

namespace game::drones {

struct LaserHit {
  LifeRef<SceneObject> target;
  Vec2 point;
};
using LaserHits = std::vector<LaserHit>;

// The line's width and the afterglow's scale are also those of their hits.
template <class Attack>
class FiresLaserWaves : public Attack {
 public:
  AnimAssetGroupConfig animShoot;
  engine::LayerMask layerAffected;
  float delayBetweenWave = 0.5f;
  // --- The beam ---
  Ref<engine::Line> lineLaser;  // in the world, so that it stays where it was fired
  float laserColliderRadius = 1;
  Ref<Effect> vfxShootLaser;
  SoundFxToPlay sfxShootLaser;
  engine::TemplateRef prefabVfxHitLaser;
  // --- The afterglow ---
  Ref<Effect> vfxPostLaser;
  ShakingConfig shakeOnShootLaser;
  float timeTriggerEffectPostLaser = 1, timeTurnOffLaserAfterShowEffect = 0.2f, delayPostDamage = 0.2f;
  float postLaserColliderRadius = 1;

 protected:
  virtual Routine HurtInBeam(LaserHits hits) = 0;
  virtual Routine HurtInAfterglow(LaserHits hits) = 0;

  Routine ShootWave() {
    this->animManager->PlayAnimGroup(animShoot);
    const Vec2 from = this->object->WorldPosition().XY(), way = this->object->Up().XY();
    lineLaser->points = {from, from + way * kLength};
    ShowBeam(true);
    sfxShootLaser.PlaySound();
    ParticleSystemExtension::PlayIfExisted(vfxShootLaser.Get());
    co_await HurtInBeam(Cast(from, way, laserColliderRadius * lineLaser->widthFactor));
    co_await engine::Seconds(timeTriggerEffectPostLaser);

    shakeOnShootLaser.StartShake();
    ParticleSystemExtension::PlayIfExisted(vfxPostLaser.Get());
    co_await engine::Seconds(timeTurnOffLaserAfterShowEffect);
    ShowBeam(false);
    const LaserHits inGlow = Cast(from, way, postLaserColliderRadius * vfxPostLaser->object->Scale().y);
    co_await engine::Seconds(delayPostDamage);
    co_await HurtInAfterglow(inGlow);
    co_await engine::Seconds(delayBetweenWave);
  }
  void OnCanceledAttack() override {
    ShowBeam(false);
    ParticleSystemExtension::StopIfExisted(vfxPostLaser.Get());
  }

 private:
  static constexpr float kLength = 20;

  // The drone holds its aim while the beam is on.
  void ShowBeam(bool on) {
    lineLaser->object->SetActive(on);
    this->droneMoveControl->canRotate = !on;
  }
  LaserHits Cast(Vec2 from, Vec2 way, float radius) const {
    LaserHits hits;
    const engine::Probe path = engine::Probe::Circle(from, radius).Moved(way, kLength);
    for (const engine::Hit& hit : engine::Colliders().All(path, layerAffected)) {
      if (hit->Get<ITakeDamage>()) hits.push_back({hit.collider->object, hit.point});
    }
    return hits;
  }
};
#define DESCRIBE_LASER_WAVES(Type, ...)                                                                     \
  DESCRIBE(Type, animShoot, layerAffected, delayBetweenWave, lineLaser, laserColliderRadius, vfxShootLaser, \
           sfxShootLaser, prefabVfxHitLaser, vfxPostLaser, shakeOnShootLaser, timeTriggerEffectPostLaser,   \
           timeTurnOffLaserAfterShowEffect, delayPostDamage, postLaserColliderRadius, __VA_ARGS__)

}  // namespace game::drones
