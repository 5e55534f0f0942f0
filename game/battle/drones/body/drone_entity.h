// A drone in battle: it appears, starts its two attacks when their cooldowns are over, and leaves. Its
// template is assets/templates/drones/NAME.json, named by the drone's profile.
#pragma once

#include "game/battle/drones/body/drone_attack.h"

namespace game::drones {

class PlayerDroneEntity : public Component {
 public:
  int droneIndex = -1;
  Ref<SkeletalAnimManager> animManager;
  Ref<PlayerDroneMoveControl> moveControl;
  bool isLookToTarget = false, isTargetingSingleEnemy = false;  // between attacks
  Ref<PlayerDroneAttackBase> attackNormal, attackSpecial;       // optional
  TemplateRef prefabVfxAppear, prefabVfxVanish;
  Ref<Effect> vfxOutOfEnergy;
  Curve cooldownNormalOverLevel = OverLevel(3, 2), cooldownSpecialOverLevel = OverLevel(30, 25);
  Curve cooldownNormalMultiplierPerPowerLevel = ConstantCurvePerShipPowerLevel(1),
        cooldownSpecialMultiplierPerPowerLevel = ConstantCurvePerShipPowerLevel(1);

  // Also takes back a drone that is leaving. Its first cooldowns are those of the stats that it has by then.
  virtual void SetupSpawn(PlayerDroneTargetScanner& targets);
  virtual void UpdateStats(int level, int powerLevel);
  virtual void ChangeUpgradeLevel(int level) { UpdateStats(level, shipPowerLevel); }
  virtual void ChangedShipPowerLevel(int powerLevel);
  void FlyAwayOnOutOfEnergy();
  void FlyAwayOnPlayerDie();
  void ForceAttackSpecial();  // breaks off the running attack; the special one is due

  int DroneLevel() const { return droneLevel; }
  int ShipPowerLevel() const { return shipPowerLevel; }
  bool IsPerformingSpecialAttack() const { return attackSpecial && attackSpecial->IsAttacking(); }
  float SpecialCooldownProgress() const;  // 0 at its start, 1 when the attack is due, then more

  // For balancing. A missing attack has no formula and deals 0.
  std::string FormulaEstimateNormalDamage() const { return FormulaOf(attackNormal); }
  std::string FormulaEstimateSpecialDamage() const { return FormulaOf(attackSpecial); }
  float EstimateNormalTotalDamage(const Estimate& of) const { return TotalOf(attackNormal, of); }
  float EstimateSpecialTotalDamage(const Estimate& of) const { return TotalOf(attackSpecial, of); }
  float EstimateNormalDPS(const Estimate& of) const;
  float EstimateSpecialDPS(const Estimate& of) const;

  void Update() override;

 protected:
  virtual void OnStartBehaviour() {}
  virtual void OnEndBehaviour() {}

 private:
  static std::string FormulaOf(const Ref<PlayerDroneAttackBase>& attack);
  static float TotalOf(const Ref<PlayerDroneAttackBase>& attack, const Estimate& of);
  float CooldownNormal(float level) const;
  float CooldownSpecial(float level) const;
  Routine EnableDroneBehaviour();
  void TakeOwnTurning();
  void OnNormalEnded();
  void OnSpecialEnded();
  void CancelAttack();
  void DisableDrone();

  Ref<PlayerDroneTargetScanner> scanner;
  Ref<PlayerDroneAttackBase> currentAttack;
  double nextTimeCanAttackNormal = 0, nextTimeCanAttackSpecial = 0;
  bool canAttack = false;
  int droneLevel = 1, shipPowerLevel = 1;
};

}  // namespace game::drones
