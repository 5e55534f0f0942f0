/*
 * Flies a crystal in along its down axis, then lets it float about, leave, vanish or explode as
 * its parameters say. At each step FollowPlan changes the state or the leg when its time has come,
 * and the crystal then steers after a point that moves along the current leg, shaken by noise if
 * wanted. BeginLeg sets the values of a leg together, and LegProgress and DesiredVelocity read
 * them. A touch of the player or a planned action leads to TriggerExplode, which sets off
 * Explosion after a delay.
 */
#include "game/battle/traps/kinds/crystal.h"

#include "engine/math/noise.h"
#include "game/core/util/random_utility.h"

namespace game::traps {

using engine::Time;

DESCRIBE(TrapBossCrystal, maxSteeringForce, isUseFlyNoise, flyNoiseSpeed, flyNoiseStrength, flySpeed,
         flyDistance, actionAfterFly, floatingSpeed, floatingDuration, intervalChangeDestinationOnFloating,
         floatingArea, actionAfterFloating, exitSpeed, exitDistance, delayExplode, collider);

void TrapBossCrystal::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  // Stands when the record has no block; otherwise ReadBlock replaces it.
  flySpeed = data.timeMove;
  if (HasBlock(data, INT_NUM_PARAMS, FLOAT_NUM_PARAMS)) ReadBlock(data);
  Place(data);
  OnSetUp(data);
  if (start) StartMove();
}

void TrapBossCrystal::ReadBlock(const TrapData& data) {
  const auto& floats = data.paramsFloat;
  isUseFlyNoise = data.paramsInt[INT_IS_USE_FLY_NOISE] > 0;
  // Zeroed first, so that without noise the shake in DesiredVelocity comes to nothing.
  flyNoiseSpeed = flyNoiseStrength = {};
  if (isUseFlyNoise) {
    flyNoiseSpeed = {floats[FLOAT_FLY_NOISE_SPEED_X], floats[FLOAT_FLY_NOISE_SPEED_Y]};
    flyNoiseStrength = {floats[FLOAT_FLY_NOISE_STRENGTH_X], floats[FLOAT_FLY_NOISE_STRENGTH_Y]};
  }
  // Speeds and steering are multiplied by timeMove; distances and durations are not. With timeMove
  // 1.5, a fly speed of 4 becomes 6.
  maxSteeringForce = timeMove * floats[FLOAT_MAX_STEERING];
  object->SetScale(floats[FLOAT_SCALE]);
  flySpeed = timeMove * floats[FLOAT_FLY_SPEED];
  flyDistance = floats[FLOAT_FLY_DISTANCE];
  actionAfterFly = static_cast<ActionAfterFly>(data.paramsInt[INT_ENUM_ACTION_AFTER_FLY_ENTER]);
  floatingSpeed = timeMove * floats[FLOAT_FLOATING_SPEED];
  floatingDuration = floats[FLOAT_DURATION_FLOATING];
  intervalChangeDestinationOnFloating = floats[FLOAT_INTERVAL_CHANGE_DEST_FLOATING];
  floatingArea = {floats[FLOAT_FLOATING_AREA_X], floats[FLOAT_FLOATING_AREA_Y]};
  actionAfterFloating = static_cast<ActionAfterFloating>(data.paramsInt[INT_ENUM_ACTION_AFTER_FLOATING]);
  exitSpeed = timeMove * floats[FLOAT_EXIT_SPEED];
  exitDistance = floats[FLOAT_EXIT_DISTANCE];
  delayExplode = floats[FLOAT_DELAY_EXPLODE];
}

// Only the legs that it will fly are looked at. nullptr: all is well.
const char* TrapBossCrystal::WhyUnplayable() const {
  const bool floats = actionAfterFly == ActionAfterFly::FLOATING;
  const bool exits = floats && actionAfterFloating == ActionAfterFloating::EXIT;
  const auto unknown = [](auto action) {
    // Relies on VANISH being the lowest and TRIGGER_EXPLODE the highest value of both enums; an
    // action added outside them would be refused.
    return action < decltype(action)::VANISH || action > decltype(action)::TRIGGER_EXPLODE;
  };
  if (unknown(actionAfterFly) || (floats && unknown(actionAfterFloating))) return "it has an unknown action";
  if (flySpeed <= 0 || (floats && floatingSpeed <= 0) || (exits && exitSpeed <= 0))
    return "a speed is not above 0";
  return nullptr;
}

void TrapBossCrystal::StartMove() {
  if (const char* why = WhyUnplayable()) return Reject(why);
  // A random start in the noise, so that crystals launched together do not shake alike.
  flyNoiseOffset = Rules().InCircle(999);
  mainFlyDirection = -object->Up().XY();
  // The planned end of the flight in, so the floating area does not depend on where steering and
  // noise really take the crystal.
  floatingAreaAnchor = object->WorldPosition().XY() + mainFlyDirection * flyDistance;
  steering.velocity = desiredVelocity = mainFlyDirection * flySpeed;
  collider->SetEnabled(true);
  isAlive = true;
  Enter(State::FLY_ENTER);
  BeginLeg(mainFlyDirection * flyDistance, flySpeed);
  OnStartMove();
}

void TrapBossCrystal::Enter(State state) {
  currentState = state;
  // Kept apart from the leg's time, because floating can last over several legs.
  timeStartFlyState = Time().time;
}

void TrapBossCrystal::BeginLeg(Vec2 way, float speed) {
  startPosition = object->WorldPosition().XY();
  moveVector = way;
  legSpeed = speed;
  timeStartLeg = Time().time;
}

// Above 1 when the leg's time is over.
float TrapBossCrystal::LegProgress() const {
  const float length = Length(moveVector);
  // Measured by time, not by place: 1 s at speed 3 on a leg of 6 is 0.5. A leg without length
  // counts as over, which also avoids a division by 0.
  return length > 0 ? static_cast<float>(Time().time - timeStartLeg) * legSpeed / length : 2;
}

void TrapBossCrystal::ChangeDestination() {
  // floatingArea is the full size around the anchor: an x of 4 gives offsets from -2 to 2.
  const Vec2 offset{(Rules().Unit() - 0.5f) * floatingArea.x, (Rules().Unit() - 0.5f) * floatingArea.y};
  BeginLeg(floatingAreaAnchor + offset - object->WorldPosition().XY(), floatingSpeed);
}

// Goes on to the next leg or state when its time has come.
void TrapBossCrystal::FollowPlan() {
  if (currentState == State::FLY_ENTER && LegProgress() > 1) {
    if (actionAfterFly == ActionAfterFly::VANISH) return Vanish();
    if (actionAfterFly == ActionAfterFly::TRIGGER_EXPLODE) return TriggerExplode();
    Enter(State::FLOATING);
    ChangeDestination();
  } else if (currentState == State::FLOATING && Time().time > timeStartFlyState + floatingDuration) {
    if (actionAfterFloating == ActionAfterFloating::VANISH) return Vanish();
    if (actionAfterFloating == ActionAfterFloating::TRIGGER_EXPLODE) return TriggerExplode();
    Enter(State::EXIT);
    BeginLeg(mainFlyDirection * exitDistance, exitSpeed);
  } else if (currentState == State::FLOATING) {
    // A new place is picked by time, whether or not the last one was reached.
    if (Time().time > timeStartLeg + intervalChangeDestinationOnFloating) ChangeDestination();
  } else if (currentState == State::EXIT && LegProgress() > 1) {
    Vanish();
  }
}

Vec2 TrapBossCrystal::DesiredVelocity() const {
  constexpr float RANDOM_UV_NOISE_1 = 17, RANDOM_UV_NOISE_2 = 59;
  // The wanted velocity is zero while the explosion is pending, so the crystal is slowed through
  // its steering.
  if (currentState == State::PREPARE_EXPLODE) return {};
  const Vec2 scrolled = flyNoiseOffset + flyNoiseSpeed * static_cast<float>(Time().time);
  // Turns noise from 0 to 1 into -1 to 1: 0.75 with a strength of 2 shifts the goal by 1.
  const Vec2 shake{flyNoiseStrength.x * (engine::Noise01(scrolled.x, RANDOM_UV_NOISE_1) * 2 - 1),
                   flyNoiseStrength.y * (engine::Noise01(scrolled.y, RANDOM_UV_NOISE_2) * 2 - 1)};
  const Vec2 goal = startPosition + moveVector * std::min(LegProgress(), 1.f) + shake;
  return Normalized(goal - object->WorldPosition().XY()) * legSpeed;
}

// A change of state turns the crystal only from the next step on.
void TrapBossCrystal::Step() {
  const State before = currentState;
  FollowPlan();
  // FollowPlan may just have ended the trap, and then it must not be moved again.
  if (currentState == State::NONE || currentState == State::EXPLODED) return;
  if (currentState == before) desiredVelocity = DesiredVelocity();
  const Vec2 velocity = steering.Follow(desiredVelocity, maxSteeringForce);
  object->SetWorldPosition(object->WorldPosition() + Vec3(velocity * Time().delta));
}

void TrapBossCrystal::Touched(const engine::Contact& contact) {
  if (contact.object.tag == "Player") TriggerExplode();
}

void TrapBossCrystal::TriggerExplode() {
  // A second touch must not start the delay again.
  if (currentState == State::PREPARE_EXPLODE || currentState == State::EXPLODED) return;
  Enter(State::PREPARE_EXPLODE);
  collider->SetEnabled(false);
  OnTriggerExplode();
  After<TrapGeneralBase>(delayExplode, &TrapGeneralBase::Explosion);
}

void TrapBossCrystal::OnExplosion() {
  // This state keeps Step from moving the crystal and TriggerExplode from starting over.
  Enter(State::EXPLODED);
  collider->SetEnabled(false);
  OnExplode();
}

void TrapBossCrystal::Vanish() {
  collider->SetEnabled(false);
  Leave();
}

void TrapBossCrystal::Disabled() {
  currentState = State::NONE;
  TrapGeneralBase::Disabled();
}

}  // namespace game::traps
