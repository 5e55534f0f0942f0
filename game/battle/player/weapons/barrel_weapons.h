// The weapons of ships 6 and 7, which fire gun barrels on two timers.
#pragma once

#include "game/battle/player/weapons/ship_gun_barrel.h"
#include "game/battle/player/weapons/ship_weapon.h"

namespace game {

// The timers run on under a fire block, so the first shot after one comes at once.
class BarrelWeapon : public ShipWeapon {
 public:
  void Update() override {
    if (!IsBlocked() && !engine::Time().Paused()) Fire();
  }
  void LateUpdate() override { TimeCDTick(); }
  void TimeCDTick() {
    attackTimeCDRuntime -= engine::Time().delta;
    secondTimeCDRuntime -= engine::Time().delta;
  }

 protected:
  float attackTimeCDRuntime = 0, secondTimeCDRuntime = 0;
};

// Heavy shells that break into a fan of fragments, and a pair of light bullets.
class Ship6Attack : public BarrelWeapon {
 public:
  ShipGunBarrel mainFire, leftFire, rightFire;
  ByPower attackTimeCDs{}, subAttackTimeCDs{};
  int circleBulletNumberDefault = 4;
  ShipBulletExplosion bulletExp;

  void Fire() override;
  void RefreshBulletByLevel(int level) override;
  void CircleBulletExp(Vec3 at);                // a fan of fragments, as where a shell hits
  static int GetSubBulletExpNumber(int level);  // what the power adds to their number

  void Created() override;

 private:
  float expDamage = 0, mainTimeCD = 0, subTimeCD = 0;
  int levelPowerCurrent = 0;
};

// Weaving bullets from the left and the right in turn, and now and then a core shot against tough enemies.
class Ship7Attack : public BarrelWeapon {
 public:
  std::vector<ShipGunBarrel> leftMainGuns, rightMainGuns;
  ShipGunBarrel coreGun;
  ByPower attackTimeCDs{}, coreAttackTimeCDs{};
  ByPower rangeBullets{}, bulletSpeedMutiply{}, scaleBulletMutiply{};  // of the weaving bullets

  void Fire() override;
  void RefreshBulletByLevel(int level) override;
  void RefreshWhenSuper() override;
  // What a core shot does to an enemy besides its plain hit: nothing to a normal one.
  void TakeDmgEntityCoreGun(Component* hit);

  void Enabled() override;

 private:
  void FireCore(int level);

  int levelCurrent = 0, bulletCounter = 0;
  float coreDamage = 0;
};

}  // namespace game
