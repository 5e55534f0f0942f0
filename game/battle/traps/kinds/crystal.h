// How all crystals move. One flies in along its down axis, may float about for a while, and then vanishes,
// flies out or arms itself; touching the ship arms it at once. It steers towards a point that moves along
// the present leg of its way and is shaken by noise. The record's `timeMove` multiplies all speeds.
#pragma once

#include "engine/collision/contact.h"
#include "game/battle/fight/motion/steering.h"
#include "game/battle/traps/trap_base.h"

namespace game::traps {

class TrapBossCrystal : public TrapGeneralBase, public IAffectedByBoosterBomb {
 public:
  enum class State { NONE, FLY_ENTER, FLOATING, EXIT, PREPARE_EXPLODE, EXPLODED };
  enum class ActionAfterFly { VANISH, FLOATING, TRIGGER_EXPLODE };
  enum class ActionAfterFloating { VANISH, EXIT, TRIGGER_EXPLODE };
  enum : size_t {
    INT_IS_USE_FLY_NOISE,
    INT_IS_USE_FLY_NOISE_EACH_AXIS,
    INT_ENUM_ACTION_AFTER_FLY_ENTER,
    INT_ENUM_ACTION_AFTER_FLOATING,
    INT_NUM_PARAMS
  };
  enum : size_t {
    FLOAT_FLY_NOISE_SPEED_X,
    FLOAT_FLY_NOISE_SPEED_Y,
    FLOAT_FLY_NOISE_STRENGTH_X,
    FLOAT_FLY_NOISE_STRENGTH_Y,
    FLOAT_MAX_STEERING,
    FLOAT_FLY_SPEED,
    FLOAT_FLY_DISTANCE,
    FLOAT_FLOATING_SPEED,
    FLOAT_DURATION_FLOATING,
    FLOAT_INTERVAL_CHANGE_DEST_FLOATING,
    FLOAT_FLOATING_AREA_X,
    FLOAT_FLOATING_AREA_Y,
    FLOAT_EXIT_SPEED,
    FLOAT_EXIT_DISTANCE,
    FLOAT_DELAY_EXPLODE,
    FLOAT_SCALE,
    FLOAT_NUM_PARAMS
  };

  float maxSteeringForce = 0.1f;  // in a tick
  bool isUseFlyNoise = true;
  Vec2 flyNoiseSpeed{1, 1}, flyNoiseStrength{1, 1};
  float flySpeed = 1, flyDistance = 10;
  ActionAfterFly actionAfterFly = ActionAfterFly::VANISH;
  float floatingSpeed = 1, floatingDuration = 10, intervalChangeDestinationOnFloating = 1;
  Vec2 floatingArea{1, 1};  // around the end of the fly-in
  ActionAfterFloating actionAfterFloating = ActionAfterFloating::VANISH;
  float exitSpeed = 1, exitDistance = 10;
  float delayExplode = 1;  // from arming
  Ref<engine::Collider> collider;

  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  void TriggerExplode();  // arms it
  void Vanish();
  State CurrentState() const { return currentState; }
  void OnBoosterBombExplodeHit() override { Vanish(); }

  void Step() override;
  void Touched(const engine::Contact& contact) override;
  void Disabled() override;

 protected:
  virtual void OnSetUp(const TrapData&) {}
  virtual void OnStartMove() {}
  virtual void OnTriggerExplode() {}
  virtual void OnExplode() = 0;

 private:
  void OnExplosion() final;
  void ReadBlock(const TrapData& data);
  const char* WhyUnplayable() const;
  void Enter(State state);
  void BeginLeg(Vec2 way, float speed);
  void ChangeDestination();
  void FollowPlan();
  Vec2 DesiredVelocity() const;
  float LegProgress() const;

  State currentState = State::NONE;
  Vec2 mainFlyDirection, flyNoiseOffset, floatingAreaAnchor;
  Vec2 startPosition, moveVector;  // the present leg
  float legSpeed = 1;
  double timeStartFlyState = 0, timeStartLeg = 0;
  fight::Steering steering;
  Vec2 desiredVelocity;
};
ENUM_NAMES(TrapBossCrystal::ActionAfterFly, VANISH, FLOATING, TRIGGER_EXPLODE);
ENUM_NAMES(TrapBossCrystal::ActionAfterFloating, VANISH, EXIT, TRIGGER_EXPLODE);

}  // namespace game::traps
