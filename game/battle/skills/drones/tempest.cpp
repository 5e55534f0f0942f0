// The run's drone 006, Tempest: salvos of missiles, and a fan of beams whose damage is paid out again as a
// volley.
#include "engine/object/pool.h"
#include "game/battle/bullets/patterns/random_shots.h"
#include "game/battle/drones/moves/beam_fan.h"
#include "game/battle/drones/moves/salvo_layout.h"
#include "game/battle/skills/drones/job_bullet_attack.h"
#include "game/battle/skills/drones/survivor_drone_shots.h"

namespace game::skills {
namespace {

// The missiles gather around the drone, then leave together. A cancel takes back only those that still wait.
class SurvivorDrone006AttackNormalMissile : public SurvivorDroneAttackBase {
 public:
  TemplateRef bulletPrototype;
  // One for each attack, in turn: the degrees of a fan, or 0 and less for a straight row.
  std::vector<float> layoutAngleSequence{-1, 60, 360};
  // The width serves the straight row; the two radii bound the distance of the places in a fan.
  Curve widthStraightLayoutPerLevel = OverLevel(2, 3), radiusEndConeLayoutPerLevel = OverLevel(2, 3);
  float radiusStartConeLayout = 0.5f, layoutRandomness = 0.5f;
  Curve bulletNumPerLevel = 3, bulletSpeedPerLevel = 1, delayShootPerLevel = 1;
  Curve critRatioPerLevel = OverLevel(0, 0.5f), explodeScalePerLevel = OverLevel(0, 0.5f);
  Curve bulletScalePerLevel = OverLevel(1, 1.5f);
  Ref<Effect> vfxMuzzle;
  SoundFxToPlay sfxShoot;

  // With the run's buffs.
  float ModifiedBulletSpeed() const { return Speed(At(bulletSpeedPerLevel)); }
  float ModifiedExplodeRadius() const { return Range(At(explodeScalePerLevel)); }

 private:
  // Makes room for two salvos, since missiles of the last one may still fly while the next
  // gathers.
  void OnUpdateLevel() override { PrePool(bulletPrototype, 2 * Count(bulletNumPerLevel)); }
  Routine OnStartAttack() override {
    FaceTarget();
    // The index starts at -1, so the first attack takes entry 0; with three entries the fourth
    // attack is back at it. The sequence must not be empty, as its size is the divisor.
    currentLayoutIndex = (currentLayoutIndex + 1) % static_cast<int>(layoutAngleSequence.size());
    // Each salvo runs as a routine of its own, so the loop below keeps the attack going until no
    // missile is held any more.
    co_await ShootAtEvents({this, [this](int) { Run(Salvo()); }}, 1);
    while (!holdingMissiles.empty()) co_await engine::NextTick();
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
  void OnCanceledAttack() override {
    // The list is swapped out before the loop, so nothing that Disappear sets off can change it
    // while it is walked. Entries are tested because a missile may be gone already.
    for (const auto& missile : std::exchange(holdingMissiles, {})) {
      if (missile) missile->Disappear();
    }
  }

  Routine Salvo() {
    ParticleSystemExtension::PlayIfExisted(vfxMuzzle.Get());
    sfxShoot.PlaySound();
    // Read once for the whole salvo, so a buff that changes while the missiles gather does not
    // split it. Critical ratio and scale are read for each missile instead.
    const float damage = Damage(), speed = ModifiedBulletSpeed(), blast = ModifiedExplodeRadius();
    const drones::SalvoLayout layout{.count = Count(bulletNumPerLevel),
                                     .fan = layoutAngleSequence[currentLayoutIndex],
                                     .width = At(widthStraightLayoutPerLevel),
                                     .nearest = radiusStartConeLayout,
                                     .farthest = At(radiusEndConeLayoutPerLevel),
                                     .randomness = layoutRandomness};
    for (int i = 0; i < layout.count; ++i) {
      const drones::SalvoLayout::Place place = layout.Draw(i);
      auto& missile =
          Launch<SurvivorDroneMissile>(bulletPrototype, Position(), engine::Direction(place.angle + 90));
      // The attack is the dealer itself, so blasts that land after it has ended still add to its
      // totals, until the next start resets them.
      missile.dealer = this;
      missile.damage = damage, missile.shootFlySpeed = speed, missile.explodeScale = blast;
      missile.critRatio = At(critRatioPerLevel);
      missile.object->SetScale(At(bulletScalePerLevel));
      // Keeps its place beside the moving drone until Shoot releases it.
      missile.Follow(*object, place.offset);
      holdingMissiles.emplace_back(&missile);
      // The missiles appear one tick apart; a single one skips this wait.
      if (layout.count > 1) co_await engine::NextTick();
    }
    // Counted from the last missile's launch, so earlier ones wait a little longer than this.
    co_await engine::Seconds(At(delayShootPerLevel));
    // Emptying the list does two things: it ends the wait in OnStartAttack, and it leaves a later
    // cancel nothing to take back.
    for (const auto& missile : std::exchange(holdingMissiles, {})) {
      if (missile) missile->Shoot();
    }
  }

  int currentLayoutIndex = -1;
  std::vector<LifeRef<SurvivorDroneMissile>> holdingMissiles;
};
DESCRIBE(SurvivorDrone006AttackNormalMissile, bulletPrototype, layoutAngleSequence,
         widthStraightLayoutPerLevel, radiusEndConeLayoutPerLevel, radiusStartConeLayout, layoutRandomness,
         bulletNumPerLevel, bulletSpeedPerLevel, delayShootPerLevel, critRatioPerLevel, explodeScalePerLevel,
         bulletScalePerLevel, vfxMuzzle, sfxShoot);

// What both forms of the rays share; they differ in their volley.
class RaysAttack : public SurvivorDroneAttackSpecialBase {
 public:
  Ref<drones::BeamFan> beams;
  // Both are factors on Damage(), so beams and volley grow with the same level and buffs.
  float laserDamagePerSecondScale = 1, bulletDamageScale = 1;
  Curve numSideLasersPerLevel = OverLevel(0, 3), laserBetweenAnglePerLevel = OverLevel(0, 3);
  Curve durationShootLaserPerLevel = 1, baseBulletNumPerLevel = 5, damageConvertToBulletNumPerLevel = 1;
  Curve laserScalePerLevel = OverLevel(1, 2), bulletScalePerLevel = OverLevel(1, 2);

  // With the run's buffs.
  float ModifiedLaserScale() const { return Range(At(laserScalePerLevel)); }
  float ModifiedDurationShoot() const { return Duration(At(durationShootLaserPerLevel)); }

 protected:
  // Called once the beams are done. Both counts may be fractions; each form adds them, applies its
  // own limit and rounds up.
  virtual void Blast(float baseBullets, float earnedBullets) = 0;
  void OnCanceledAttack() override {
    beams->Cancel();
    SurvivorDroneAttackSpecialBase::OnCanceledAttack();
  }

 private:
  void OnUpdateLevel() override { UpdateLaser(); }
  void UpdateLaser() {
    // The running attack goes first, so that the fan is not laid out anew under a burst that is
    // still firing.
    CancelAttack();
    beams->Spread(Count(numSideLasersPerLevel), At(laserBetweenAnglePerLevel));
  }
  Routine OnPerformSpecialAttack() override {
    co_await beams->WindUp();
    // Damage is read after the wind-up, so buffs gained until then count. It is then fixed for the
    // whole burst.
    beams->SetDamagePerSecond(Damage() * laserDamagePerSecondScale);
    const drones::BeamFan::Burst burst{.laserScale = ModifiedLaserScale(),
                                       .seconds = ModifiedDurationShoot(),
                                       .baseBullets = At(baseBulletNumPerLevel),
                                       .bulletsPerDamage = At(damageConvertToBulletNumPerLevel)};
    co_await beams->Fire(burst);
    // The beams keep counters of their own. Adding them here brings their hits into the totals
    // that the drone control records.
    for (const auto& laser : beams->Lasers()) AddCounts(*laser);
    // Has to wait for Fire to return, because the earned bullets are the damage dealt in it,
    // converted.
    Blast(burst.baseBullets, beams->BulletsEarned());
    co_await engine::Seconds(beams->delayAfterShoot);
  }
};
DESCRIBE(RaysAttack, beams, laserDamagePerSecondScale, bulletDamageScale, numSideLasersPerLevel,
         laserBetweenAnglePerLevel, durationShootLaserPerLevel, baseBulletNumPerLevel,
         damageConvertToBulletNumPerLevel, laserScalePerLevel, bulletScalePerLevel);

// Its bullets deal their damage themselves, and are not counted.
class SurvivorDrone006AttackSpecialRays : public RaysAttack {
 public:
  Ref<ZedoRandomShot> shooter;
  TemplateRef bulletPrototype;
  int maxNumBullet = 40;

 private:
  void OnSetUp() override {
    shooter->bulletTemplate = bulletPrototype;
    // Runs for each bullet as the shooter takes it, so damage and size follow the level and buffs
    // of that moment and not those of the set-up. The prototype must carry a DroneProjectile, as
    // the result is dereferenced unchecked.
    shooter->onGetBullet.Add(this, [this](ZedoBullet* bullet) {
      bullet->Get<drones::DroneProjectile>()->damage = Damage() * bulletDamageScale;
      bullet->object->SetScale(At(bulletScalePerLevel));
    });
  }
  void Blast(float baseBullets, float earnedBullets) override {
    // A base of 5 and 12.3 earned make 17.3 and so 18 bullets; 5 and 60 stop at 40. The limit is a
    // whole number, so rounding up cannot exceed it.
    shooter->bulletNum =
        static_cast<int>(std::ceil(std::min<float>(baseBullets + earnedBullets, maxNumBullet)));
    shooter->Shot();
  }
};
DESCRIBE(SurvivorDrone006AttackSpecialRays, shooter, bulletPrototype, maxNumBullet);

using JobRays = FiresJobBullets<RaysAttack>;
DESCRIBE(JobRays, shooter);

// Scales the earned bullets by a factor of its own, and fires them in packs.
class SurvivorDrone006AttackSpecialRaysV2 : public JobRays {
 public:
  int limitNumBullet = 50;
  float damageConvertToNumBulletScale = 1;

 private:
  void Blast(float baseBullets, float earnedBullets) override {
    const float bullets =
        std::min<float>(limitNumBullet, baseBullets + earnedBullets * damageConvertToNumBulletScale);
    // A reference into the shooter, so the changes must be in place before FireVolley.
    bullet_hell::ShootConfig& config = shooter->shootConfig;
    // The limit holds for bullets before they are rounded up to whole packs: 35 bullets in packs
    // of 4 give 8.75 and so 9 ways. The pack size must be above 0.
    config.numWays = static_cast<int>(std::ceil(bullets / static_cast<float>(config.numBulletsInPack)));
    config.initScale = Vec3{1, 1, 1} * At(bulletScalePerLevel);
    shooter->damage = Damage() * bulletDamageScale;
    FireVolley();
  }
};
DESCRIBE(SurvivorDrone006AttackSpecialRaysV2, limitNumBullet, damageConvertToNumBulletScale);

}  // namespace
}  // namespace game::skills
