/*
 * Builds a fan of beams from the middle one and turns the damage they offer into bullets for a
 * later volley. Spread fills the list that the other methods work on, so it has to run before
 * them. Fire clears the tally, starts the beams and lets each report through Charge, then warns
 * and ends them. The tally can be read from then until the next Fire.
 */
#include "game/battle/drones/moves/beam_fan.h"

#include "engine/object/world.h"

namespace game::drones {

DESCRIBE(BeamFan, animPreAttack, vfxPreAttack, preAttackDuration, animAttacking, vfxStartAttack,
         vfxlAttacking, sfxStartAttack, laserContainer, mainLasers, vfxlCharging,
         vfxlChargingEmissionRatePerBulletNum, vfxlChargingEmissionRateLimit, vfxNotifyBlastShoot,
         sfxNotifyBlast, shakeOnBlast, durationNotifyBlastShoot, vfxStartBlastShoot, sfxStartBlast,
         delayAfterShoot);

void BeamFan::Spread(int sideLasers, float betweenAngle) {
  // The first entry is mainLasers itself, so only copies are destroyed and Spread can be called
  // again with other numbers.
  for (size_t i = 1; i < spawnedLasers.size(); ++i) engine::Destroy(*spawnedLasers[i]->object);
  spawnedLasers = {mainLasers};
  for (int pair = 1; pair <= sideLasers; ++pair) {
    const float angle = static_cast<float>(pair) * betweenAngle;
    // Two on each side with 10 between them give 0, -10, 10, -20 and 20, five beams in all.
    for (const float turn : {-angle, angle}) {
      SceneObject& copy = engine::Clone(*mainLasers->object,
                                        {.parent = laserContainer.Get(), .position = Vec3{}, .angle = turn});
      spawnedLasers.emplace_back(copy.Get<PlayerDroneLaser>());
    }
  }
  for (const auto& laser : spawnedLasers) laser->SetUp();
}

void BeamFan::SetDamagePerSecond(float damage) {
  for (const auto& laser : spawnedLasers) laser->damagePerSecond = damage;
}

engine::Routine BeamFan::WindUp() {
  Animation().PlayAnimGroup(animPreAttack);
  ParticleSystemExtension::PlayIfExisted(vfxPreAttack.Get());
  co_await engine::Seconds(preAttackDuration);
}

engine::Routine BeamFan::Fire(Burst burst) {
  using namespace ParticleSystemExtension;
  Animation().PlayAnimGroup(animAttacking);
  PlayParticlesGroup({vfxStartAttack, vfxlAttacking, vfxlCharging});
  sfxStartAttack.PlaySound();
  bulletsEarned = 0;
  // An offer of nothing sets the particle rate to what the base bullets alone call for.
  Charge(burst, 0);
  for (const auto& laser : spawnedLasers) {
    laser->SetUp();
    laser->laserScale = burst.laserScale;
    laser->BeginShoot({this, [this, burst](float offered) { Charge(burst, offered); }});
    // The beams start one tick apart, and burst.seconds counts only after the last has started.
    co_await engine::NextTick();
  }
  co_await engine::Seconds(burst.seconds);

  PlayIfExisted(vfxNotifyBlastShoot.Get());
  sfxNotifyBlast.PlaySound();
  shakeOnBlast.StartShake();
  co_await engine::Seconds(durationNotifyBlastShoot);

  EndBeams();
  PlayIfExisted(vfxStartBlastShoot.Get());
  sfxStartBlast.PlaySound();
  Animation().DoIdle();
}

void BeamFan::Charge(const Burst& burst, float offered) {
  // The tally comes before the check for the effect, so a drone without one earns the same.
  bulletsEarned += offered * burst.bulletsPerDamage;
  if (!vfxlCharging) return;
  // With a base of 4, 6 earned and a factor of 2 the rate is 20; the limit caps the particles, not
  // the bullets.
  const float rate = (burst.baseBullets + bulletsEarned) * vfxlChargingEmissionRatePerBulletNum;
  vfxlCharging->object->GetBelow<engine::ParticleEmitter>(true)->rate =
      std::min(rate, vfxlChargingEmissionRateLimit);
}

void BeamFan::EndBeams() {
  for (const auto& laser : spawnedLasers) laser->EndShoot();
  ParticleSystemExtension::StopParticlesGroup({vfxlAttacking, vfxlCharging});
}

// A stopped Fire never reaches its own EndBeams, so the beams have to be ended here, along with
// the effects of the wind-up and the warning.
void BeamFan::Cancel() {
  EndBeams();
  ParticleSystemExtension::StopParticlesGroup({vfxPreAttack, vfxNotifyBlastShoot});
}

}  // namespace game::drones
