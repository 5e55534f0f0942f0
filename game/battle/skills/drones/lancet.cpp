// The run's drone 003, Lancet: a rail gun with an after-blast, and dashes across the screen.
#include "game/battle/drones/attacks/dashes.h"
#include "game/battle/drones/attacks/laser_waves.h"
#include "game/battle/skills/drones/survivor_drone_attack.h"
#include "game/core/constants.h"

namespace game::skills {
namespace {

// The base runs each wave and hands over the enemies it found, first those in the beam and then
// those in the afterglow. Both lists go through HandOut, which spreads the strikes over ticks.
class SurvivorDrone003AttackNormalRailGun : public drones::FiresLaserWaves<SurvivorDroneAttackBase> {
 public:
  Curve numWavesPerLevel = OverLevel(1, 3), critRatioPerLevel = OverLevel(0, 0.5f);
  Curve laserWidthPerLevel = OverLevel(1, 2), postEffectScalePerLevel = OverLevel(0.75f, 1.5f);
  Curve damagePostLaserMultiplierPerLevel = OverLevel(0.1f, 0.9f);
  int maxNumHits = 3;  // in a tick; the first has one to itself

 private:
  // The widths and the damage are fixed before the first wave. The number of waves is read again
  // on each pass of the loop, so a new level can still add some.
  Routine OnStartAttack() override {
    lineLaser->widthFactor = Range(At(laserWidthPerLevel));
    vfxPostLaser->object->SetScale(Range(At(postEffectScalePerLevel)));
    mainDamage = Damage();
    for (int wave = 0; wave < Count(numWavesPerLevel); ++wave) co_await ShootWave();
    co_await engine::Seconds(delayAfterFinishedShoot);
  }

  Routine HurtInBeam(drones::LaserHits hits) override { return HandOut(std::move(hits), mainDamage, true); }
  // Deals a share of the beam's damage, without hit effects: 100 with a multiplier of 0.1 gives
  // 10.
  Routine HurtInAfterglow(drones::LaserHits hits) override {
    return HandOut(std::move(hits), mainDamage * At(damagePostLaserMultiplierPerLevel), false);
  }
  // Takes the hits by value, so the list lives in the coroutine and lasts through its waits.
  Routine HandOut(drones::LaserHits hits, float damage, bool showsHits) {
    for (int i = 0; i < std::ssize(hits); ++i) {
      const auto& [target, point] = hits[i];
      // Ticks pass between the strikes, so a target may be gone or asleep by its turn; it is then
      // passed over.
      if (target && target->Awake())
        Strike(*target, {.damage = damage, .critRatio = At(critRatioPerLevel), .point = Vec3(point)});
      // Waits after hits 0, 3, 6 and so on when maxNumHits is 3, so 7 hits go out as 1, 3 and 3.
      // Only the hits that end a group show an effect. maxNumHits must not be zero, as it is the
      // divisor.
      if (i % maxNumHits != 0) continue;
      if (showsHits) PlayEffect(prefabVfxHitLaser, point);
      co_await engine::NextTick();
    }
  }

  float mainDamage = 0;  // of the whole attack
};
DESCRIBE_LASER_WAVES(SurvivorDrone003AttackNormalRailGun, numWavesPerLevel, critRatioPerLevel,
                     laserWidthPerLevel, postEffectScalePerLevel, damagePostLaserMultiplierPerLevel,
                     maxNumHits);

// The base moves the drone and finds what it runs into; this class decides what may be rammed and
// how hard.
class SurvivorDrone003AttackSpecialDash : public drones::Dashes<SurvivorDroneAttackSpecialBase> {
 public:
  Curve colliderSizePerLevel = OverLevel(1, 1.5f), critRatioPerLevel = OverLevel(0, 0.5f);

 private:
  // Sets the damage and the size at once when called, before the base's routine runs, so the first
  // dash already has them.
  Routine OnPerformSpecialAttack() override {
    cacheModifiedDamage = Damage();
    object->SetScale(Range(At(colliderSizePerLevel)));
    return Dashes::OnPerformSpecialAttack();
  }
  // Goes by the layer alone: enemies and traps are rammed, everything else is not.
  bool CanRam(const SceneObject& target) const override {
    return Layers::EnemyAndTrapMask().Has(target.layer.number);
  }
  // The damage is the one stored at the start, scaled for a heavy or a light hit. The critical
  // ratio is read anew at each hit.
  void Hurt(SceneObject& target, bool isHeavy) override {
    Strike(target,
           {.damage = cacheModifiedDamage * DamageScale(isHeavy), .critRatio = At(critRatioPerLevel)});
  }

  float cacheModifiedDamage = 0;  // as of the start of the dashes
};
DESCRIBE_DASHES(SurvivorDrone003AttackSpecialDash, colliderSizePerLevel, critRatioPerLevel);

}  // namespace
}  // namespace game::skills
