// The run's drone 004, Ripsaw: saw blades around the character, and a while in which anybody's hits explode.
#include "engine/object/pool.h"
#include "game/battle/drones/shots/saw_blade.h"
#include "game/battle/enemies/damage/gameplay_environment_effect.h"
#include "game/battle/field/ship_facts.h"
#include "game/battle/skills/drones/survivor_drone_attack.h"
#include "game/core/util/random_utility.h"

namespace game::skills {
namespace {

// Launches its blades one by one and stays active until the last has ended, so a new attack
// doesn't begin while old blades still circle.
class SurvivorDrone004AttackNormalSawBlade : public SurvivorDroneAttackBase {
 public:
  TemplateRef prototypeSawBlade;
  Curve numSawBladeShootPerLevel = 1;
  Curve radiusStepPerShootPerLevel = 0;  // each later blade orbits so much closer
  Vec2 gunPositonOffset;
  Ref<Effect> vfxMuzzleShoot;
  SoundFxToPlay sfxShoot;
  Curve durationFlyPerLevel = 5, angleSpeedFlyPerLevel = OverLevel(90, 120),
        radiusFlyPerLevel = OverLevel(3, 5);
  Curve critRatioPerLevel = OverLevel(0, 0.5f), sawBladeScalePerLevel = OverLevel(1, 1.2f);

  float ModifiedSawBladeScale() const { return Range(At(sawBladeScalePerLevel)); }  // with the run's buffs

 private:
  using Blade = drones::PlayerDrone003SawBlade;

  // The list is cleared only once no blade is in flight. Until then OnChangedStats needs it to
  // reach the blades.
  Routine OnStartAttack() override {
    FaceTarget();
    co_await ShootAtEvents({this, &SurvivorDrone004AttackNormalSawBlade::Shoot},
                           Count(numSawBladeShootPerLevel));
    while (InFlight() > 0) co_await engine::NextTick();
    spawnedSawBlade.clear();
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
  // The list is emptied before the first blade disappears, so nothing that a blade's end sets off
  // can change the list being walked.
  void OnCanceledAttack() override {
    for (const auto& blade : std::exchange(spawnedSawBlade, {})) {
      if (blade) blade->Disappear();
    }
  }
  // Readies as many blades as one attack launches, and does so again at each new level because the
  // count can grow.
  void OnUpdateLevel() override { PrePool(prototypeSawBlade, Count(numSawBladeShootPerLevel)); }
  // Blades in flight take on the new size, damage and critical ratio. Their time, speed and radius
  // stay as they were at launch.
  void OnChangedStats() override {
    for (const auto& blade : spawnedSawBlade) {
      if (blade) Sharpen(*blade);
    }
  }

  // All values are set before StartFly, so the blade begins its flight with them.
  void Shoot(int number) {
    Blade& blade = Launch<Blade>(prototypeSawBlade, Position() + gunPositonOffset);
    // The blade starts at the drone's gun but circles the character, so there must be a ship.
    blade.anchorFlyAround = &Ship()->Object();
    blade.flyDuration = At(durationFlyPerLevel);
    blade.angleSpeed = At(angleSpeedFlyPerLevel);
    // Number 0 gets the full radius. With a radius of 3 and a step of 0.5, number 2 gets 3 - 0.5 *
    // 2 = 2. The step times the highest number should stay below the radius.
    blade.flyRadius = At(radiusFlyPerLevel) - At(radiusStepPerShootPerLevel) * static_cast<float>(number);
    Sharpen(blade);
    // The blade reports back when it ends, and its counts are added only then.
    blade.StartFly(Position() + gunPositonOffset, object->Up().XY(),
                   {this, [this](Blade* ended) { AddCounts(*ended); }});
    spawnedSawBlade.emplace_back(&blade);
    ParticleSystemExtension::PlayIfExisted(vfxMuzzleShoot.Get());
    sfxShoot.PlaySound();
  }
  // Holds just the values that may change during the flight, so that Shoot and OnChangedStats set
  // them alike.
  void Sharpen(Blade& blade) const {
    blade.object->SetScale(ModifiedSawBladeScale());
    blade.damage = Damage();
    blade.critRatio = At(critRatioPerLevel);
  }

  // A blade can end before the others, and its entry is then null; both loops over the list test
  // for that.
  std::vector<LifeRef<Blade>> spawnedSawBlade;
};
DESCRIBE(SurvivorDrone004AttackNormalSawBlade, prototypeSawBlade, numSawBladeShootPerLevel,
         radiusStepPerShootPerLevel, gunPositonOffset, vfxMuzzleShoot, sfxShoot, durationFlyPerLevel,
         angleSpeedFlyPerLevel, radiusFlyPerLevel, critRatioPerLevel, sawBladeScalePerLevel);

// An explosion deals the damage of the hit that sets it off, times the attack factor. Its own hits set off
// none.
class SurvivorDrone004AttackSpecialCritBuff : public SurvivorDroneAttackSpecialBase {
 public:
  AnimAssetGroupConfig animIdleBuff;
  Ref<Effect> vfxDroneBuff, vfxShipBuff, vfxAreaBuff, vfxEndBuff;
  Curve buffDurationPerLevel = OverLevel(5, 10), buffCritExplodeIntervalPerLevel = OverLevel(0.5f, 0.25f);
  Curve buffCritExplodeIntervalVariancePerLevel = 0.1f, buffCritExplodeRadiusPerLevel = OverLevel(1, 2);
  // The first caps the targets of one explosion, the second the strikes of one tick. A full 15 at
  // 8 a tick go out as 8 and 7.
  int maxCriticalExplodeHitCheck = 15, numHitChecksPerFrame = 8;
  TemplateRef vfxCriticalExplode;  // of radius 1
  SoundFxToPlay sfxCriticalExplode;
  ShakingConfig shakeOnCriticalExplode;

  // With the run's buffs.
  float ModifiedDuration() const { return Duration(At(buffDurationPerLevel)); }
  float ModifiedExplodeRadius() const { return Range(At(buffCritExplodeRadiusPerLevel)); }
  // A factor and not an amount of damage: the level's attack goes through the skill modifier first
  // and through the drone modifier after it. Explode multiplies the hit's damage by it.
  float ModifiedDamageScale() const {
    return Stats().AllDroneDamageModifier.ApplyModifier(
        Stats().AllDroneSkillAtkModifier.ApplyModifier(CurrentAtk()));
  }

 private:
  // The ship's effect needs a ship to be lent to and is left out without one. The area effect is
  // lent with no object to carry it.
  void OnSetUp() override {
    Lend(vfxAreaBuff, nullptr);
    if (Ship()) Lend(vfxShipBuff, &Ship()->Object());
  }
  // The buff itself only waits. The explosions come from onEntityHit, so the radius and the factor
  // are set before the handler is added, and the first hit finds them ready.
  Routine OnPerformSpecialAttack() override {
    ParticleSystemExtension::PlayParticlesGroup({vfxDroneBuff, vfxShipBuff, vfxAreaBuff});
    animManager->PlayAnimGroup(animIdleBuff);
    explodeRadius = ModifiedExplodeRadius();
    explodeDamageScale = ModifiedDamageScale();
    GameplayEnvironmentEffect::Instance()->onEntityHit.Add(
        this, &SurvivorDrone004AttackSpecialCritBuff::OnEntityHit);
    co_await engine::Seconds(ModifiedDuration());
  }
  void OnFinishedAttack() override { StopBuff(); }
  void OnCanceledAttack() override {
    // A cancel can catch Explode in one of its waits, before its last line. Were the flag left
    // set, OnEntityHit would turn down every hit of the next buff.
    isExploding = false;
    StopBuff();
    SurvivorDroneAttackSpecialBase::OnCanceledAttack();
  }
  // Used by both ways the attack can end. If the handler stayed, hits would go on exploding after
  // the buff.
  void StopBuff() {
    ParticleSystemExtension::StopParticlesGroup({vfxDroneBuff, vfxShipBuff, vfxAreaBuff});
    ParticleSystemExtension::PlayIfExisted(vfxEndBuff.Get());
    GameplayEnvironmentEffect::Instance()->onEntityHit.Remove(
        this, &SurvivorDrone004AttackSpecialCritBuff::OnEntityHit);
  }

  // The explosion's own strikes also arrive here, and isExploding keeps them from starting
  // another. Hits that come during an explosion or before the interval is over are dropped, not
  // saved up. The last argument is ignored, so any kind of hit will do.
  void OnEntityHit(Vec3 position, float damage, bool) {
    if (!isExploding && engine::Time().time > nextTimeMakeCriticalExplode) Run(Explode(position, damage));
  }
  // Sets the flag before its first wait, so no second explosion can slip in. The effect, sound and
  // shake come after the strikes have been handed out.
  Routine Explode(Vec3 at, float hitDamage) {
    isExploding = true;
    const Targets targets = TargetsIn(Probe::Circle(at.XY(), explodeRadius), maxCriticalExplodeHitCheck);
    // For a hit of 50 and a factor of 2, each target takes a blow of 100, before what the critical
    // adds.
    const Blow blow{.damage = hitDamage * explodeDamageScale, .critRatio = 1};
    co_await StrikeEach(targets, blow, {.eachTick = numHitChecksPerFrame, .waitsFirst = true});
    PlayEffect(vfxCriticalExplode, at, explodeRadius);
    sfxCriticalExplode.PlaySound();
    shakeOnCriticalExplode.StartShake();
    // The pause counts from the end of the explosion. An interval of 0.5 with a variance of 0.1
    // gives 0.4 to 0.6 seconds. Both curves are read anew here, while the radius and the factor
    // stay fixed for the whole buff.
    nextTimeMakeCriticalExplode = engine::Time().time + At(buffCritExplodeIntervalPerLevel) +
                                  At(buffCritExplodeIntervalVariancePerLevel) * Rules().Range(-1.f, 1.f);
    isExploding = false;
  }

  float explodeRadius = 1, explodeDamageScale = 1;  // fixed when the buff starts
  double nextTimeMakeCriticalExplode = 0;
  bool isExploding = false;
};
DESCRIBE(SurvivorDrone004AttackSpecialCritBuff, animIdleBuff, vfxDroneBuff, vfxShipBuff, vfxAreaBuff,
         vfxEndBuff, buffDurationPerLevel, buffCritExplodeIntervalPerLevel,
         buffCritExplodeIntervalVariancePerLevel, buffCritExplodeRadiusPerLevel, maxCriticalExplodeHitCheck,
         numHitChecksPerFrame, vfxCriticalExplode, sfxCriticalExplode, shakeOnCriticalExplode);

}  // namespace
}  // namespace game::skills
