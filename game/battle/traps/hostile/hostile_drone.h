// Enemy copies of the player's drones. The summon trap places one, calls SetUpMetric and StartAttack, and
// takes it back when it reports. A subclass writes its run as one routine; the drone leaves at its end.
//
// Curves are read at the drone's level. Fields named difficultyAffect... and speedAffect... are weights: 0
// ignores the factor, 1 takes it whole.
#pragma once

#include "game/battle/drones/body/drone_attack.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/fight/motion/owned_tween.h"
#include "game/battle/traps/trap_effects.h"
#include "game/core/util/effects.h"
#include "game/core/util/numbers.h"
#include "game/fx/shake.h"

namespace game::traps {

using drones::OverLevel;
using engine::Curve;

class HostileDrone : public Component {
 public:
  Curve damageOverLevel = 1, numAttackOverLevel = 1;
  Curve speedMulOverLevel = OverLevel(1, 2), difficultyMulOverLevel = OverLevel(1, 2);
  float delayStartAttack = 1;
  TemplateRef prefabVfxStartAttack, prefabVfxDisappear;
  SoundFxToPlay sfxStartAttack, sfxFinishedAttack;
  ShakingConfig shakeOnAppear{.isEnableShake = false};
  Ref<SkeletalAnimManager> animManager;

  // A negative count, damage or factor counts as 1.
  void SetUpMetric(int level, int attacks, float baseDamage, float baseSpeed, float baseDifficulty);
  void StartAttack(engine::Callback<> onFinished);
  void FinishAttack();
  void CancelAttack();  // reports nothing

  void Disabled() override;

 protected:
  virtual Routine OnStartAttack() = 0;
  virtual void OnFinishedAttack() {}
  virtual void OnCanceledAttack() = 0;  // its routines are already stopped

  float At(const Curve& curve) const {
    return curve(drones::SOPlayerDrone::GetDroneUpgradeProgress(droneLevel));
  }
  float ByDifficulty(float weight) const { return 1 + (difficulty - 1) * weight; }
  float BySpeed(float weight) const { return std::max(0.01f, 1 + (speed - 1) * weight); }  // a divisor
  int Attacks() const { return std::max(1, numAttacks); }
  void TurnTowards(Vec3 place, float share);  // with its up axis
  void TurnToShip(float share);
  void LeaveInWorld(SceneObject& piece);  // it no longer moves with the drone, and is destroyed with it

  int droneLevel = 0, numAttacks = 1;
  float damage = 1, speed = 1, difficulty = 1;

 private:
  Routine Perform();

  engine::Callback<> onFinishedAttack;
};

// A drone that flies to a random place before each attack.
class RoamingDrone : public HostileDrone {
 public:
  engine::Rect moveArea;  // in shares of the screen
  float moveDuration = 1;
  engine::Ease moveEase = engine::Ease::OutQuad;

 protected:
  virtual void Prepare() = 0;  // works out the numbers of this run
  virtual Routine SingleAttack() = 0;
  virtual float DelayBeforeLeaving() const { return 0; }

 private:
  Routine OnStartAttack() final;
};

// A roaming drone that fires at the shot events of its animation.
class VolleyDrone : public RoamingDrone {
 public:
  SkeletalEventsSequenceListener shootEvent;

 protected:
  virtual void Shoot(int event) = 0;
  Routine FireVolleys(float volleys);  // rounded, and at least one
  void OnCanceledAttack() override { shootEvent.Stop(); }

 private:
  bool isShooting = false;
};

}  // namespace game::traps
