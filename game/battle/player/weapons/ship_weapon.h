// What the weapons of ships 5 to 8 share. Such a weapon is a component of its ship's model and fires while
// that is active. On the player's ship it follows power, bonuses, super mode and the fire block; on a wingman
// it keeps the strength with which it came, and nothing blocks it.
#pragma once

#include "game/battle/player/ship_data_runtime_provider.h"

namespace game {

class IShipAttack {
 public:
  virtual ~IShipAttack() = default;
  virtual void Fire() = 0;
};

class ShipWeapon : public Component, public IShipAttack {
 public:
  using ByPower = ShipGun::ByPower;
  static constexpr int kSuperLevel = ShipDataRuntimeProvider::MAX_POWER;

  virtual void RefreshBulletByLevel(int powerLevel) = 0;
  // Also when the model is shown: the power may have changed while it was hidden.
  virtual void RefreshBulletByCurrentLevel() {
    RefreshBulletByLevel(IsOwnSuper() ? kSuperLevel : ShipDataRuntimeProvider::PowerCurrent());
  }
  virtual void RefreshWhenSuper() { RefreshBulletByLevel(kSuperLevel); }
  virtual void RefreshWhenEndSuper() { RefreshBulletByCurrentLevel(); }
  virtual void DisableFire();  // the battle is won

  void Created() override { shipComp = object->GetAbove<Player>(); }
  void Enabled() override;
  void Disabled() override;
  void Step() override;

 protected:
  struct Strike {
    float damage;
    bool critical;
  };

  bool IsBlocked() const { return shipComp && shipComp->AttackComp->BlockFireCounter() > 0; }
  bool IsOwnSuper() const { return shipComp && shipComp->AttackComp->super; }  // never on a wingman
  static int OrSuper(int level) { return ShipDataRuntimeProvider::IsSuper() ? kSuperLevel : level; }
  // A hit without a bullet, with its number. `critChance`: 0 to 1, to which the equipment adds.
  static Strike Hit(ITakeDamage& target, float damage, float critChance, Vec3 at);

  engine::Ref<Player> shipComp;  // empty on a wingman

 private:
  float damageNoted = 0;
};

}  // namespace game
