/*
 * Carries a hostile drone through one run and reports its end. SetUpMetric fixes the numbers
 * first, then StartAttack starts Perform, which waits, runs the subclass's routine and calls
 * FinishAttack. RoamingDrone fills that routine with flights and attacks, and VolleyDrone adds
 * shooting that waits for an animation. CancelAttack leaves this path early without a report.
 */
#include "game/battle/traps/hostile/hostile_drone.h"

#include "game/battle/fight/motion/areas.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/fight/motion/screen_places.h"

namespace game::traps {

DESCRIBE(HostileDrone, damageOverLevel, numAttackOverLevel, speedMulOverLevel, difficultyMulOverLevel,
         delayStartAttack, prefabVfxStartAttack, sfxStartAttack, shakeOnAppear, prefabVfxDisappear,
         sfxFinishedAttack, animManager);
DESCRIBE(RoamingDrone, moveArea, moveDuration, moveEase);
DESCRIBE(VolleyDrone, shootEvent);

void HostileDrone::SetUpMetric(int level, int attacks, float baseDamage, float baseSpeed,
                               float baseDifficulty) {
  if (level >= 0) droneLevel = level;
  const auto scaled = [level](float value, const Curve& curve) {
    // A base of 2 with a curve value of 1.5 gives 3, and a base of -1 gives 1.5. Zero stays 0.
    return (value < 0 ? 1 : value) * curve(drones::SOPlayerDrone::GetDroneUpgradeProgress(level));
  };
  numAttacks = Rounded(scaled(static_cast<float>(attacks), numAttackOverLevel));
  damage = scaled(baseDamage, damageOverLevel);
  speed = scaled(baseSpeed, speedMulOverLevel);
  difficulty = scaled(baseDifficulty, difficultyMulOverLevel);
}

void HostileDrone::StartAttack(engine::Callback<> onFinished) {
  onFinishedAttack = std::move(onFinished);
  PlayOnce(prefabVfxStartAttack, object->WorldPosition());
  sfxStartAttack.PlaySound();
  shakeOnAppear.StartShake();
  Run(Perform());
}

Routine HostileDrone::Perform() {
  if (delayStartAttack > 0) co_await engine::Seconds(delayStartAttack);
  co_await OnStartAttack();
  FinishAttack();
}

void HostileDrone::FinishAttack() {
  OnFinishedAttack();
  PlayOnce(prefabVfxDisappear, object->WorldPosition());
  sfxFinishedAttack.PlaySound();
  // The callback is taken out before it is called, so it may start the drone again and the new
  // callback isn't lost.
  std::exchange(onFinishedAttack, {})();
}

void HostileDrone::CancelAttack() {
  // Stopped first, so that Perform can't go on to FinishAttack and report.
  StopRoutines();
  OnCanceledAttack();
}

// An effect that is cut short here would play again as soon as the drone comes anew.
void HostileDrone::Disabled() {
  for (Effect* effect : object->AllBelow<Effect>(true)) effect->object->SetActive(false);
}

void HostileDrone::TurnTowards(Vec3 place, float share) {
  const Vec2 way = (place - object->WorldPosition()).XY();
  // Each call turns by a share, so calls during a pause would still turn the drone. A place equal
  // to its own gives no direction.
  if (engine::Time().Paused() || way == Vec2()) return;
  // A share of 0.1 covers a tenth of what is left: from 0 towards 90 it goes to 9, then to 17.1.
  object->SetWorldAngle(engine::LerpAngle(object->WorldAngle(), AngleOf(way) - 90, share));
}

void HostileDrone::TurnToShip(float share) {
  if (Ship()) TurnTowards(ShipPosition(), share);
}

void HostileDrone::LeaveInWorld(SceneObject& piece) {
  // In a later run the piece is already detached and is left alone.
  if (piece.IsBelow(*object)) fight::Detach(piece, *object);
}

Routine RoamingDrone::OnStartAttack() {
  // Comes before the loop because the attacks use the numbers it works out.
  Prepare();
  animManager->DoIdle();
  for (int attack = 0; attack < Attacks(); ++attack) {
    const Vec2 place = fight::ScreenPlace(fight::RandomPointIn(moveArea, Rules()));
    co_await fight::Owned(engine::Tween(object).MoveTo(place, moveDuration / speed).Ease(moveEase));
    co_await SingleAttack();
  }
  if (DelayBeforeLeaving() > 0) co_await engine::Seconds(DelayBeforeLeaving());
}

Routine VolleyDrone::FireVolleys(float volleys) {
  // Set before the start, so that an end reported at once isn't overwritten and the wait below can
  // finish.
  isShooting = true;
  shootEvent.Start({this, &VolleyDrone::Shoot}, {this, [this] { isShooting = false; }},
                   std::max(1, Rounded(volleys)));
  while (isShooting) co_await engine::NextTick();
  animManager->DoIdle();
}

}  // namespace game::traps
