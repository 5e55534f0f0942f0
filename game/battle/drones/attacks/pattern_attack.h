// An attack that fires drone bullets with pattern shots at its shot events. Each bullet gets the attack's
// present damage and size as it leaves; a change of stats also reaches those in flight.
#pragma once

#include "engine/object/pool.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/drones/body/drone_attack.h"
#include "game/battle/drones/shots/drone_bullets.h"

namespace game::drones {

template <class Base>
class PatternAttack : public Base {
 public:
  TemplateRef bulletPrototype;  // of this attack alone
  Curve numWaveOverUpgrade = 1, bulletSpeedOverUpgrade = 1;
  Curve critRatioOverUpgrade = OverLevel(0, 0.5f);
  Curve bulletScaleOverShipPowerLevel = OverLevel(1, 1.5f);

  void Created() override {
    for (ZedoBaseShot* shot : Shots()) {
      shot->bulletTemplate = bulletPrototype;
      shot->onGetBullet.Add(this, &PatternAttack::Load);
    }
  }

 protected:
  virtual void Shoot() = 0;
  virtual void OnBulletSpawned(SceneObject&) {}
  virtual float BulletDamage() const { return this->Damage(); }

  Routine FireWaves() {
    return this->ShootAtEvents({this, &PatternAttack::Shoot}, this->Count(numWaveOverUpgrade));
  }
  // The whole of a plain attack.
  Routine AimAndFireWaves() {
    this->FaceTarget();
    co_await FireWaves();
    co_await engine::Seconds(this->delayAfterFinishedShoot);
  }
  void OnCanceledAttack() override {
    for (ZedoBaseShot* shot : Shots()) shot->CancelShot();
    Base::OnCanceledAttack();
  }
  void OnChangedStats() override {
    for (SceneObject* bullet : engine::PoolOf(*bulletPrototype).All()) Arm(*bullet);
  }

  // One bullet of each wave, exploding over `area` at scale 1.
  float EstimateWaves(const Estimate& of, float area) const {
    const float scale = bulletScaleOverShipPowerLevel(of.shipPowerLevel);
    return area * scale * scale * of.enemyDensity * numWaveOverUpgrade(of.droneLevel) *
           this->damageOverUpgrade(of.droneLevel) *
           Base::AverageCritMultiplier(critRatioOverUpgrade(of.droneLevel));
  }
  const PlayerDroneZEDOBulletExplode& Prototype() const {
    return *(*bulletPrototype).template Get<PlayerDroneZEDOBulletExplode>();
  }

 private:
  std::vector<ZedoBaseShot*> Shots() const { return this->object->template AllBelow<ZedoBaseShot>(); }
  void Arm(SceneObject& bullet) const {
    DroneProjectile& projectile = *bullet.Get<DroneProjectile>();
    projectile.damage = BulletDamage();
    projectile.critRatio = this->At(critRatioOverUpgrade);
  }
  void Load(ZedoBullet* bullet) {
    Arm(*bullet->object);
    bullet->object->SetScale(this->AtPower(bulletScaleOverShipPowerLevel));
    OnBulletSpawned(*bullet->object);
  }
};

using NormalPatternAttack = PatternAttack<PlayerDroneAttackBase>;
using SpecialPatternAttack = PatternAttack<PlayerDroneAttackSpecialGeneral>;

}  // namespace game::drones
