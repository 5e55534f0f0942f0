// A drone's attacks. The entity starts one when its cooldown is over; it is one routine, and has finished
// when that returns. A cancel stops all routines of the attack, so nothing of it can end the next one.
//
//   Routine OnStartAttack() override {
//     FaceTarget();
//     co_await ShootAtEvents({this, &Gun::Shoot}, Count(numWaveOverUpgrade));
//     co_await Seconds(delayAfterFinishedShoot);
//   }
//
// Curves "OverUpgrade" are read at the drone's level with At and Count, those over the ship's power with
// AtPower.
#pragma once

#include "engine/object/math_values.h"
#include "game/battle/drones/body/move_control.h"
#include "game/fx/skeletal_events.h"
#include "game/fx/sound_fx.h"
#include "game/state/drones/drone_profile.h"

namespace game::drones {

using engine::Curve;
using engine::TemplateRef;

inline constexpr int MAX_PLAYER_LEVEL_BULLET = 15;
inline Curve LinearCurvePerShipPowerLevel(float start, float end) {
  return {{0, start}, {MAX_PLAYER_LEVEL_BULLET, end}};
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

class PlayerDroneAttackBase : public Component {
 public:
  Curve damageOverUpgrade = OverLevel(12, 100);
  Curve damageMultiplierPerShipPowerLevel = 1;
  Ref<SkeletalAnimManager> animManager;
  SkeletalEventsSequenceListener shootEvent;
  float delayAfterFinishedShoot = 0;
  // How the drone turns during the attack.
  Ref<PlayerDroneMoveControl> droneMoveControl;  // default: the one above it
  bool isLookToTarget = true, isTargetingSingleEnemy = true;

  virtual void SetUp(PlayerDroneTargetScanner& targets);
  void UpdateStats(int level, int powerLevel);
  void UpdateStatsOnChangedUpgradeLevel(int level) { UpdateStats(level, shipPowerLevel); }
  void UpdateStatsOnChangedShipPowerLevel(int powerLevel);
  float Damage() const { return damage; }
  // In a run, hit points and all of the player's damage are ten times those of the other modes.
  static float BattleScale();

  // Each started attack reports exactly one end.
  void StartAttack(engine::Callback<> onFinished, engine::Callback<> onCanceled);
  void FinishAttack();
  void CancelAttack();
  bool IsAttacking() const { return isAttacking; }

  // For balancing; no battle reads them.
  virtual std::string FormulaEstimateDamagePerShoot() const { return {}; }
  virtual float EstimateDamagePerShoot(const Estimate&) const { return 0; }

 protected:
  virtual Routine OnStartAttack() = 0;
  virtual void OnFinishedAttack() {}
  virtual void OnCanceledAttack() {}
  virtual void OnChangedUpgradeLevel() {}
  virtual void OnChangedStats() {}  // level or power; Damage() is current

  void FaceTarget();
  // Plays `shootEvent` until so many of its events have come. With 0 it goes on until the attack is
  // cancelled.
  Routine ShootAtEvents(engine::Callback<int> shoot, int events);

  float Level() const { return SOPlayerDrone::GetDroneUpgradeProgress(droneLevel); }
  float At(const Curve& curve) const { return curve(Level()); }
  int Count(const Curve& curve) const { return static_cast<int>(std::lrint(At(curve))); }
  float AtPower(const Curve& curve) const { return curve(static_cast<float>(shipPowerLevel)); }
  float DamageOf(const Estimate& of) const {
    return damageOverUpgrade(of.droneLevel) * damageMultiplierPerShipPowerLevel(of.shipPowerLevel);
  }
  static float AverageCritMultiplier(float critRatio);

  Ref<PlayerDroneTargetScanner> scanner;

 private:
  Routine Perform();
  void UpdateDamage();
  void End(engine::Callback<> report);

  int droneLevel = 1, shipPowerLevel = 0;
  float damage = 1;
  bool isAttacking = false, isShooting = false;
  engine::Callback<> callbackOnFinished, callbackOnCanceled;
  engine::RunningRoutine performing;
};

// A special attack: a wind-up, then its effect.
class PlayerDroneAttackSpecialGeneral : public PlayerDroneAttackBase {
 public:
  AnimAssetGroupConfig animPrepare;
  Ref<Effect> vfxPrepare;
  SoundFxToPlay sfxStartPrepare;
  float prepareDuration = 1;

  void Destroyed() override;

 protected:
  Routine OnStartAttack() final;
  void OnCanceledAttack() override;
  virtual Routine OnPerformSpecialAttack() = 0;

  // Moves an effect of the drone to the middle of `parent`, or of the world. It is destroyed with the drone.
  void Lend(const Ref<Effect>& effect, SceneObject* parent);

 private:
  std::vector<Ref<Effect>> lent;
};

}  // namespace game::drones
