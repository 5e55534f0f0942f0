// Drone 005, Tempest: salvos of missiles, and a fan of beams whose damage is paid out again as a volley.
#include "engine/object/pool.h"
#include "game/battle/bullets/patterns/random_shots.h"
#include "game/battle/drones/body/drone_attack.h"
#include "game/battle/drones/moves/beam_fan.h"
#include "game/battle/drones/moves/salvo_layout.h"
#include "game/battle/drones/shots/drone_missile.h"

namespace game::drones {
namespace {

// The missiles gather around the drone, then leave together. The attack may have finished by then.
class PlayerDrone005AttackNormalMissile : public PlayerDroneAttackBase {
 public:
  TemplateRef bulletPrototype;
  // One for each attack, in turn: the degrees of a fan, or 0 and less for a straight row.
  std::vector<float> layoutAngleSequence{-1, 60, 360};
  Curve widthStraightLayoutOverUpgrade = OverLevel(2, 3);
  float radiusStartConeLayout = 0.5f;
  Curve radiusEndConeLayoutOverUpgrade = OverLevel(2, 3);
  float layoutRandomness = 0.5f;  // share of a missile's slot
  Curve bulletNumOverUpgrade = 3, bulletSpeedOverUpgrade = 1, delayShootOverUpgrade = 1;
  Curve critRatioOverUpgrade = OverLevel(0, 0.5f), explodeScaleOverUpgrade = OverLevel(0, 0.5f);
  Curve bulletScaleOverShipPowerLevel = LinearCurvePerShipPowerLevel(1, 1.5f);
  Ref<Effect> vfxMuzzle;
  SoundFxToPlay sfxShoot;

  void SetUp(PlayerDroneTargetScanner& targets) override {
    PlayerDroneAttackBase::SetUp(targets);
    // Each spawn starts the sequence over: from -1 the first attack steps to entry 0.
    currentLayoutIndex = -1;
  }
  // A salvo can outlive its attack, and CancelAttack does nothing once that has finished, so
  // switching off the drone has to remove the waiting missiles itself.
  void Disabled() override { DropSalvo(); }

 private:
  Routine OnStartAttack() override {
    FaceTarget();
    // With three entries the index runs 0, 1, 2, 0. The list must not be empty, since its size is
    // the divisor.
    currentLayoutIndex = (currentLayoutIndex + 1) % static_cast<int>(layoutAngleSequence.size());
    co_await ShootAtEvents({this, &PlayerDrone005AttackNormalMissile::Shoot}, 1);
    co_await engine::Seconds(delayAfterFinishedShoot);
  }
  void OnCanceledAttack() override { DropSalvo(); }
  // Only gathering missiles are updated. Salvo empties the list as it launches them, so those in
  // flight keep their values.
  void OnChangedStats() override {
    for (const auto& missile : spawnedMissiles) {
      if (missile) Arm(*missile);
    }
  }

  void Shoot() {
    ParticleSystemExtension::PlayIfExisted(vfxMuzzle.Get());
    sfxShoot.PlaySound();
    // Runs beside OnStartAttack, which doesn't await it. FinishAttack stops only the main routine,
    // so the salvo goes on after a normal end, while a cancel during the attack stops it too.
    Run(Salvo(layoutAngleSequence[currentLayoutIndex]));
  }

  Routine Salvo(float fan) {
    const SalvoLayout layout{.count = Count(bulletNumOverUpgrade),
                             .fan = fan,
                             .width = At(widthStraightLayoutOverUpgrade),
                             .nearest = radiusStartConeLayout,
                             .farthest = At(radiusEndConeLayoutOverUpgrade),
                             .randomness = layoutRandomness};
    for (int i = 0; i < layout.count; ++i) {
      Gather(layout.Draw(i));
      // One missile appears per tick, and a single one goes straight on to the delay.
      if (layout.count > 1) co_await engine::NextTick();
    }
    co_await engine::Seconds(At(delayShootOverUpgrade));
    // With the list emptied first, neither a cancel nor new stats can reach the launched missiles
    // through it. A missile may have gone during the delay, hence the check.
    for (const auto& missile : std::exchange(spawnedMissiles, {})) {
      if (missile) missile->Shoot();
    }
  }

  void Gather(SalvoLayout::Place place) {
    SceneObject& made =
        engine::Spawn(*bulletPrototype, {.angle = place.angle, .inWorld = object->WorldPosition()});
    made.SetScale(AtPower(bulletScaleOverShipPowerLevel));
    PlayerDroneMissile& missile = *made.Get<PlayerDroneMissile>();
    Arm(missile);
    missile.Follow(*object, place.offset);
    spawnedMissiles.emplace_back(&missile);
  }
  // Used at the spawn and again on new stats, so a missile that gathers through an upgrade matches
  // one made after it. The size is not among these and stays as Gather set it.
  void Arm(PlayerDroneMissile& missile) const {
    missile.damage = Damage();
    missile.critRatio = At(critRatioOverUpgrade);
    missile.shootFlySpeed = At(bulletSpeedOverUpgrade);
    missile.explodeScale = At(explodeScaleOverUpgrade);
  }
  void DropSalvo() {
    for (const auto& missile : std::exchange(spawnedMissiles, {})) {
      if (missile) missile->Disappear();
    }
  }

  int currentLayoutIndex = -1;
  std::vector<LifeRef<PlayerDroneMissile>> spawnedMissiles;  // gathering
};
DESCRIBE(PlayerDrone005AttackNormalMissile, bulletPrototype, layoutAngleSequence,
         widthStraightLayoutOverUpgrade, radiusStartConeLayout, radiusEndConeLayoutOverUpgrade,
         layoutRandomness, bulletNumOverUpgrade, bulletSpeedOverUpgrade, delayShootOverUpgrade,
         critRatioOverUpgrade, explodeScaleOverUpgrade, bulletScaleOverShipPowerLevel, vfxMuzzle, sfxShoot);

// Fires the beams first, then a volley whose size depends on what they earned. The BeamFan keeps
// that count, the shooter fires the bullets, and Load prepares each bullet as the shooter gets it.
class PlayerDrone005AttackSpecialLaser : public PlayerDroneAttackSpecialGeneral {
 public:
  Ref<BeamFan> beams;
  float laserDamagePerSecondScale = 1;
  Curve numSideLasersOverUpgrade = OverLevel(0, 3), laserBetweenAngleOverUpgrade = OverLevel(0, 3);
  Curve durationShootLaserOverUpgrade = 1, laserScaleOverPowerLevel = LinearCurvePerShipPowerLevel(1, 2);
  Curve baseBulletNumOverUpgrade = 5, damageConvertToBulletNumOverUpgrade = 1;
  Ref<ZedoRandomShot> shooter;
  TemplateRef prototypeBullet;
  float bulletDamageScale = 1;
  Curve bulletScaleOverPowerLevel = LinearCurvePerShipPowerLevel(1, 2);

  void Created() override {
    shooter->bulletTemplate = prototypeBullet;
    shooter->onGetBullet.Add(this, &PlayerDrone005AttackSpecialLaser::Load);
  }

 private:
  Routine OnPerformSpecialAttack() override {
    co_await beams->WindUp();
    const BeamFan::Burst burst{.laserScale = AtPower(laserScaleOverPowerLevel),
                               .seconds = At(durationShootLaserOverUpgrade),
                               .baseBullets = At(baseBulletNumOverUpgrade),
                               .bulletsPerDamage = At(damageConvertToBulletNumOverUpgrade)};
    co_await beams->Fire(burst);
    // Has to wait for Fire to return, since the beams earn bullets while they burn. Fractions
    // round up: a base of 5 and 2.3 earned make 8 bullets.
    shooter->bulletNum = static_cast<int>(std::ceil(burst.baseBullets + beams->BulletsEarned()));
    shooter->Shot();
    co_await engine::Seconds(beams->delayAfterShoot);
  }
  void OnCanceledAttack() override {
    beams->Cancel();
    PlayerDroneAttackSpecialGeneral::OnCanceledAttack();
  }

  // UpdateStats calls this before it works out the new damage, even if the level is the same. A
  // running attack is canceled first, because its burst was read at the old level and the fan is
  // about to be laid out anew.
  void OnChangedUpgradeLevel() override {
    CancelAttack();
    beams->Spread(Count(numSideLasersOverUpgrade), At(laserBetweenAngleOverUpgrade));
  }
  // A new power level comes here without a cancel, so beams can change their damage in the middle
  // of a burst, and bullets already made follow. Their scale stays as Load set it.
  void OnChangedStats() override {
    beams->SetDamagePerSecond(Damage() * laserDamagePerSecondScale);
    for (SceneObject* bullet : engine::PoolOf(*prototypeBullet).All()) Arm(*bullet);
  }
  void Arm(SceneObject& bullet) const {
    bullet.Get<DroneProjectile>()->damage = Damage() * bulletDamageScale;
  }
  // The pool may hand out a bullet that was used before, so damage and scale are set each time.
  void Load(ZedoBullet* bullet) {
    Arm(*bullet->object);
    bullet->object->SetScale(AtPower(bulletScaleOverPowerLevel));
  }
};
DESCRIBE(PlayerDrone005AttackSpecialLaser, beams, laserDamagePerSecondScale, numSideLasersOverUpgrade,
         laserBetweenAngleOverUpgrade, durationShootLaserOverUpgrade, laserScaleOverPowerLevel,
         baseBulletNumOverUpgrade, damageConvertToBulletNumOverUpgrade, shooter, prototypeBullet,
         bulletDamageScale, bulletScaleOverPowerLevel);

}  // namespace
}  // namespace game::drones
