/*
 * Runs a beam that looks for its target at intervals in Step, and draws itself and deals damage in
 * Update. Both share the target and the time of the last payment, from which each amount is worked
 * out. BeginShoot clears these for a new shot but leaves the hit counts, which SetUp resets, so
 * several shots add up.
 */
#include "game/battle/drones/shots/drone_laser.h"

#include "engine/collision/collisions.h"
#include "game/core/play_area.h"

namespace game::drones {

DESCRIBE(PlayerDroneLaser, lineNotify, lineLaser, baseWidthLineLaser, baseHitRadius, laserScale,
         damagePerSecond, hitLayers, checkHitInterval, inflictDamageInterval, vfxStart, vfxlShooting, vfxEnd,
         vfxlHitting);

void PlayerDroneLaser::SetUp() {
  Show(State::None);
  ResetCounts();
}

void PlayerDroneLaser::Show(State state) {
  currentState = state;
  lineNotify->object->SetActive(state == State::Notify);
  lineLaser->object->SetActive(state == State::Shooting);
}

void PlayerDroneLaser::BeginShoot(engine::Callback<float> observer) {
  lineLaser->widthFactor = baseWidthLineLaser * laserScale;
  Show(State::Shooting);
  ParticleSystemExtension::PlayParticlesGroup({vfxStart, vfxlShooting});
  target = nullptr;
  // Lets the very next Step search, without waiting out an interval left from the last shot.
  nextTimeCheckHit = 0;
  // Payment starts now; otherwise the first amount would include the time before the shot.
  lastTimeInflictDamage = engine::Time().time;
  onInflictDamage = std::move(observer);
}

void PlayerDroneLaser::EndShoot() {
  Show(State::None);
  showsHit = false;
  ParticleSystemExtension::StopParticlesGroup({vfxlHitting, vfxlShooting});
  ParticleSystemExtension::PlayIfExisted(vfxEnd.Get());
}

void PlayerDroneLaser::Step() {
  constexpr float kReach = 30;
  if (currentState != State::Shooting || engine::Time().time <= nextTimeCheckHit) return;
  nextTimeCheckHit = engine::Time().time + checkHitInterval;
  const auto origin = engine::Probe::Circle(object->WorldPosition().XY(), laserScale * baseHitRadius);
  const engine::Hit hit = engine::Colliders().First(origin.Moved(object->Up().XY(), kReach), hitLayers);
  if (hit && UIPosToWorld::IsInsideScreen(hit->WorldPosition() * 0.9f) && hit->Get<ITakeDamage>()) {
    target = hit.collider->object;
  } else if (target) {
    // Pays for the time since the last payment while the lost target is still known.
    InflictDamage();
    target = nullptr;
  }
}

void PlayerDroneLaser::Update() {
  if (currentState != State::Shooting) return;
  const Vec3 origin = object->WorldPosition(), up = object->Up();
  // The target's distance along the beam, not to its centre: from the origin, pointing up, a
  // target at (1, 6) gives 6. The hit effect therefore sits on the beam.
  const float length = target ? Dot((target->WorldPosition() - origin).XY(), up.XY()) : DEFAULT_LASER_LENGTH;
  lineLaser->points[1] = {length, 0, 0};
  if (vfxlHitting) {
    if (target) vfxlHitting->object->SetWorldPosition(origin + up * length);
    if (target && !showsHit) ParticleSystemExtension::PlayIfExisted(vfxlHitting.Get());
    if (!target && showsHit) vfxlHitting->Stop();
    showsHit = static_cast<bool>(target);
  }
  if (engine::Time().time > lastTimeInflictDamage + inflictDamageInterval) InflictDamage();
}

void PlayerDroneLaser::InflictDamage() {
  const double now = engine::Time().time;
  // Damage follows the time really passed, so uneven frames even out: 20 per second over 0.12 s is
  // 2.4. The clock is reset even without a target, so idle time is not charged to the next one.
  const float damage = damagePerSecond * static_cast<float>(now - std::exchange(lastTimeInflictDamage, now));
  if (!target) return;
  onInflictDamage(damage);
  Strike(*target, damage, 0);
}

}  // namespace game::drones
