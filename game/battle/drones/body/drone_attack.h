// The attacks of the fleet's drones. The entity starts one when its cooldown is over; attack_cycle.h says how
// one is written.
//
// Curves "OverUpgrade" are read at the drone's level with At and Count, those over the ship's power with
// AtPower.
#pragma once

#include "engine/object/math_values.h"
#include "game/battle/drones/body/attack_cycle.h"
#include "game/core/util/numbers.h"
#include "game/state/drones/drone_profile.h"

namespace game::drones {

using engine::Curve;
using engine::TemplateRef;

inline constexpr int MAX_PLAYER_LEVEL_BULLET = 15;
inline float GetDroneProgressByShipPowerLevel(int powerLevel) { return static_cast<float>(powerLevel); }
inline Curve LinearCurvePerShipPowerLevel(float start, float end) {
  return {{0, start}, {MAX_PLAYER_LEVEL_BULLET, end}};
}
inline Curve ConstantCurvePerShipPowerLevel(float value) {
  return LinearCurvePerShipPowerLevel(value, value);
}
inline Curve EaseCurvePerShipPowerLevel(float start, float end) {
  return Curve::Smooth({0, start}, {MAX_PLAYER_LEVEL_BULLET, end});
}
inline Curve OverLevel(float start, float end) { return SOPlayerDrone::LinearCurveOverLevel(start, end); }

// What a balancing estimate is asked for.
struct Estimate {
  float droneLevel = 1, shipPowerLevel = 0;
  float enemyDensity = 1;  // enemies in a square unit
};

using FleetAttackCycle = AttackCycle<Component>;

class PlayerDroneAttackBase : public FleetAttackCycle {
 public:
  Curve damageOverUpgrade = OverLevel(12, 100);
  Curve damageMultiplierPerShipPowerLevel = ConstantCurvePerShipPowerLevel(1);

  virtual void SetUp(PlayerDroneTargetScanner& targets);
  void UpdateStats(int level, int powerLevel);
  void UpdateStatsOnChangedUpgradeLevel(int level) { UpdateStats(level, shipPowerLevel); }
  void UpdateStatsOnChangedShipPowerLevel(int powerLevel);
  float Damage() const { return damage; }

  // For balancing; no battle reads them.
  virtual std::string FormulaEstimateDamagePerShoot() const { return {}; }
  virtual float EstimateDamagePerShoot(const Estimate&) const { return 0; }

 protected:
  virtual void OnChangedUpgradeLevel() {}

  float Level() const { return SOPlayerDrone::GetDroneUpgradeProgress(droneLevel); }
  float At(const Curve& curve) const { return curve(Level()); }
  int Count(const Curve& curve) const { return Rounded(At(curve)); }
  float AtPower(const Curve& curve) const { return curve(GetDroneProgressByShipPowerLevel(shipPowerLevel)); }
  float DamageOf(const Estimate& of) const {
    return damageOverUpgrade(of.droneLevel) * damageMultiplierPerShipPowerLevel(of.shipPowerLevel);
  }
  static float AverageCritMultiplier(float critRatio);

  Ref<PlayerDroneTargetScanner> scanner;

 private:
  void UpdateDamage();

  int droneLevel = 1, shipPowerLevel = 0;
  float damage = 1;
};

using PlayerDroneAttackSpecialGeneral = WindsUp<PlayerDroneAttackBase>;

}  // namespace game::drones
