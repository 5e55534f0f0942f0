// Drone 003, Ripsaw: saw blades around the ship, and a while in which anybody's hits may explode.
#include "engine/object/pool.h"
#include "game/battle/drones/body/drone_attack.h"
#include "game/battle/drones/shots/saw_blade.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/field/ship_facts.h"

namespace game::drones {
namespace {

// Fires one blade at each animation event and stays in progress until the last blade has reported
// back. The drone's cooldown starts when the attack ends, so long flights also put off the next
// one.
class PlayerDrone003AttackNormal : public PlayerDroneAttackBase {
 public:
  TemplateRef prototypeSawBlade;
  Curve numSawBladeShootOverUpgrade = 1;
  Curve radiusStepPerShootOverUpgrade = 0;  // each later blade orbits so much closer
  Vec3 gunPositonOffset;
  Ref<Effect> vfxMuzzleShoot;
  SoundFxToPlay sfxShoot;
  Curve durationFlyOverUpgrade = 5, angleSpeedFlyOverUpgrade = OverLevel(90, 120);
  Curve radiusFlyOverUpgrade = OverLevel(3, 5), critRatioOverUpgrade = OverLevel(0, 0.5f);
  Curve sawBladeScaleOverShipPowerLevel = OverLevel(1, 1.2f);

  std::string FormulaEstimateDamagePerShoot() const override {
    return "numSawBlades * sawBladeRotateLength * 2f * sawBladeRadius * damage * enemyDensity * "
           "averageCritMultiplier";
  }
  // Each blade sweeps a band, the way along its orbit times its width. With 5 seconds, 90 degrees
  // a second and one blade at radius 3, that is 7.85 radians, 23.6 units of way and, at 0.7 wide,
  // about 16.5 square units. Enemy density turns the area into hits.
  float EstimateDamagePerShoot(const Estimate& of) const override {
    constexpr float kBladeRadius = 0.35f;
    const float level = of.droneLevel;
    float radii = 0;
    for (int i = 0; i < Rounded(numSawBladeShootOverUpgrade(level)); ++i) radii += Radius(level, i);
    const float way =
        durationFlyOverUpgrade(level) * angleSpeedFlyOverUpgrade(level) * engine::kRadians * radii;
    return way * 2 * kBladeRadius * sawBladeScaleOverShipPowerLevel(of.shipPowerLevel) * of.enemyDensity *
           DamageOf(of) * AverageCritMultiplier(critRatioOverUpgrade(level));
  }

 private:
  Routine OnStartAttack() override {
    FaceTarget();
    co_await ShootAtEvents({this, &PlayerDrone003AttackNormal::Shoot}, Count(numSawBladeShootOverUpgrade));
    while (!spawnedSawBlade.empty()) co_await engine::NextTick();
    // Reached once spawnedSawBlade is empty. ShootAtEvents alone returns while blades may still be
    // flying.
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
  void OnCanceledAttack() override {
    // The list is emptied before the first Disappear, so a report coming in from there can't
    // change the list being walked.
    for (const auto& blade : std::exchange(spawnedSawBlade, {})) blade->Disappear();
  }
  // Blades in flight take new damage and crit ratio at once, but keep the radius, speed and scale
  // they were launched with.
  void OnChangedStats() override {
    for (const auto& blade : spawnedSawBlade) Sharpen(*blade);
  }

  void Shoot(int number) {
    PlayerDrone003SawBlade& blade = *engine::Spawn(*prototypeSawBlade).Get<PlayerDrone003SawBlade>();
    blade.object->SetScale(AtPower(sawBladeScaleOverShipPowerLevel));
    blade.anchorFlyAround = &Ship()->Object();
    blade.flyDuration = At(durationFlyOverUpgrade);
    blade.angleSpeed = At(angleSpeedFlyOverUpgrade);
    blade.flyRadius = Radius(Level(), number);
    Sharpen(blade);
    // Comes after the fields above, so that the flight begins with this attack's values. The start
    // is the gun offset in world axes, not turned with the drone, while the direction is the
    // drone's up.
    blade.StartFly((object->WorldPosition() + gunPositonOffset).XY(), object->Up().XY(),
                   {this, &PlayerDrone003AttackNormal::OnSawBladeFinishedFly});
    spawnedSawBlade.emplace_back(&blade);
    ParticleSystemExtension::PlayIfExisted(vfxMuzzleShoot.Get());
    sfxShoot.PlaySound();
  }
  // With a radius of 4 and a step of 0.5, blades 0, 1 and 2 orbit at 4, 3.5 and 3. Nothing holds
  // the result above 0, so the curves have to fit the number of blades.
  float Radius(float level, int number) const {
    return radiusFlyOverUpgrade(level) - radiusStepPerShootOverUpgrade(level) * static_cast<float>(number);
  }
  void Sharpen(PlayerDrone003SawBlade& blade) const {
    blade.damage = Damage();
    blade.critRatio = At(critRatioOverUpgrade);
  }
  void OnSawBladeFinishedFly(PlayerDrone003SawBlade* blade) {
    // Empty references go along with the reporting blade, since either would keep OnStartAttack
    // waiting.
    std::erase_if(spawnedSawBlade, [blade](const auto& one) { return !one || one.Get() == blade; });
  }

  std::vector<Ref<PlayerDrone003SawBlade>> spawnedSawBlade;
};
DESCRIBE(PlayerDrone003AttackNormal, prototypeSawBlade, numSawBladeShootOverUpgrade,
         radiusStepPerShootOverUpgrade, gunPositonOffset, vfxMuzzleShoot, sfxShoot, durationFlyOverUpgrade,
         angleSpeedFlyOverUpgrade, radiusFlyOverUpgrade, critRatioOverUpgrade,
         sawBladeScaleOverShipPowerLevel);

// Turns on exploding hits in the shared GameplayEnvironmentEffect for the length of the buff. The
// curves are read when the buff starts, so an upgrade during it counts from the next one.
class PlayerDrone003AttackSpecialBuffCritical : public PlayerDroneAttackSpecialGeneral {
 public:
  AnimAssetGroupConfig animIdleBuff;
  Ref<Effect> vfxDroneBuff, vfxShipBuff, vfxAreaBuff, vfxEndBuff;
  Curve buffDurationOverUpgrade = OverLevel(5, 10);
  Curve buffCritExplodeIntervalOverUpgrade = OverLevel(0.5f, 0.25f);
  Curve buffCritExplodeIntervalVarianceOverUpgrade = 0.1f;
  Curve buffCritExplodeRadiusOverUpgrade = OverLevel(1, 2);
  Curve buffCritExplodeDamageScaleOverUpgrade = OverLevel(1, 2);  // of the hit that sets it off

  // SetUp runs at every spawn of the drone, yet each effect moves only once: Lend passes over one
  // that no longer hangs below the drone.
  void SetUp(PlayerDroneTargetScanner& targets) override {
    PlayerDroneAttackSpecialGeneral::SetUp(targets);
    Lend(vfxAreaBuff, nullptr);
    if (Ship()) Lend(vfxShipBuff, &Ship()->Object());
  }
  std::string FormulaEstimateDamagePerShoot() const override {
    return "duration / interval * explodeArea * shipDamage * explodeDamageScale * enemyDensity * "
           "fullCritMultiplier";
  }
  // Explosions times the enemies in each: 5 seconds at an interval of 0.5 give 10, and a radius of
  // 1 covers 3.14 square units. The drone's own damage serves as the hit that sets one off, and
  // the ratio of 1 counts each explosion as critical.
  float EstimateDamagePerShoot(const Estimate& of) const override {
    const float level = of.droneLevel, radius = buffCritExplodeRadiusOverUpgrade(level);
    return engine::kPi * radius * radius * buffDurationOverUpgrade(level) /
           buffCritExplodeIntervalOverUpgrade(level) * of.enemyDensity *
           buffCritExplodeDamageScaleOverUpgrade(level) * DamageOf(of) * AverageCritMultiplier(1);
  }

 private:
  Routine OnPerformSpecialAttack() override {
    isBuffing = true;
    ParticleSystemExtension::PlayParticlesGroup({vfxDroneBuff, vfxShipBuff, vfxAreaBuff});
    animManager->PlayAnimGroup(animIdleBuff);
    GameplayEnvironmentEffect::Instance()->EnableExplodeCritical(
        At(buffCritExplodeIntervalOverUpgrade), At(buffCritExplodeIntervalVarianceOverUpgrade),
        At(buffCritExplodeRadiusOverUpgrade), At(buffCritExplodeDamageScaleOverUpgrade));
    // Nothing is switched off here: the end of the routine leads to OnFinishedAttack, a cancel
    // during the wait to OnCanceledAttack, and both call StopBuff.
    co_await engine::Seconds(At(buffDurationOverUpgrade));
  }
  void OnFinishedAttack() override { StopBuff(); }
  void OnCanceledAttack() override {
    StopBuff();
    PlayerDroneAttackSpecialGeneral::OnCanceledAttack();
  }

  // A canceled wind-up must not switch off somebody else's explosions.
  void StopBuff() {
    if (!std::exchange(isBuffing, false)) return;
    ParticleSystemExtension::StopParticlesGroup({vfxDroneBuff, vfxShipBuff, vfxAreaBuff});
    ParticleSystemExtension::PlayIfExisted(vfxEndBuff.Get());
    GameplayEnvironmentEffect::Instance()->DisableExplodeCritical();
  }

  bool isBuffing = false;
};
DESCRIBE(PlayerDrone003AttackSpecialBuffCritical, animIdleBuff, vfxDroneBuff, vfxShipBuff, vfxAreaBuff,
         vfxEndBuff, buffDurationOverUpgrade, buffCritExplodeIntervalOverUpgrade,
         buffCritExplodeIntervalVarianceOverUpgrade, buffCritExplodeRadiusOverUpgrade,
         buffCritExplodeDamageScaleOverUpgrade);

}  // namespace
}  // namespace game::drones
