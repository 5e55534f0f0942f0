// The run's drone 001, Hornet: homing plasma orbs, and a rain of them from three shooters.
#include "game/battle/skills/drones/survivor_drone_shots.h"
#include "game/battle/skills/drones/survivor_pattern_attack.h"
#include "game/core/play_area.h"

namespace game::skills {
namespace {

// What both forms of the orbs share.
class PlasmaOrbAttack : public SurvivorNormalPatternAttack {
 public:
  Ref<ZedoHomingShot> shooter;
  Curve homingAngleSpeedPerLevel = OverLevel(30, 60);

  PlasmaOrbAttack() {
    // Defaults for curves that the base declares, hence set in the body of the constructor.
    numWavePerLevel = OverLevel(1, 3), bulletSpeedPerLevel = 7, critRatioPerLevel = OverLevel(0.01f, 0.05f);
  }

 protected:
  Routine OnStartAttack() override { return AimAndFireWaves(); }

 private:
  // Asks for the target at every wave, so later orbs can go for another enemy than the first. The
  // turning rate goes through Speed, so the run's speed buffs also act on how fast the orbs turn.
  void Shoot() override {
    aim.Fire(*shooter, battleAnalyzer->TargetEnemy(), BulletSpeed(), Speed(At(homingAngleSpeedPerLevel)));
  }

  drones::HomingAim aim;
};
DESCRIBE(PlasmaOrbAttack, shooter, homingAngleSpeedPerLevel);

// Its statisticHelper counts nothing: the bullets explode by themselves.
class SurvivorDrone001AttackNormalPlasmaOrb : public PlasmaOrbAttack {
 public:
  Ref<SurvivorDroneZEDOHelper> statisticHelper;

 private:
  // Not a coroutine itself: the helper is reset at once when this is called, and the base's
  // routine is handed back to be run. The helper may be null.
  Routine OnStartAttack() override {
    if (statisticHelper) statisticHelper->Reset();
    return PlasmaOrbAttack::OnStartAttack();
  }
};
DESCRIBE(SurvivorDrone001AttackNormalPlasmaOrb, statisticHelper);

// Aims and fires in waves as the orbs do, but each wave is a TripleVolley from three shooters
// instead of one homing shot.
class SurvivorDrone001AttackSpecialPlasmaRain : public SurvivorSpecialPatternAttack {
 public:
  Ref<ZedoSpreadNwayShot> shooterCenter, shooterLeft, shooterRight;
  // One side count serves both the left and the right shooter, so the volley is always even. With
  // a center count of 1 and a side count of 3, the ways are 3, 1 and 3.
  Curve numCenterBulletWaysPerLevel = 1, numSideBulletWaysPerLevel = 1, shooterAnglePerLevel = 1;
  float accTurnPerSpeed = 6;

 private:
  Routine OnPerformSpecialAttack() override { return AimAndFireWaves(); }

  // The volley is put together anew for each wave from the curves at that moment.
  void Shoot() override {
    const drones::TripleVolley volley{.centerWays = Count(numCenterBulletWaysPerLevel),
                                      .sideWays = Count(numSideBulletWaysPerLevel),
                                      .speed = BulletSpeed(),
                                      .angle = At(shooterAnglePerLevel),
                                      .accTurnPerSpeed = accTurnPerSpeed};
    volley.Fire(*shooterCenter, *shooterLeft, *shooterRight);
  }
};
DESCRIBE(SurvivorDrone001AttackSpecialPlasmaRain, shooterCenter, shooterLeft, shooterRight,
         numCenterBulletWaysPerLevel, numSideBulletWaysPerLevel, shooterAnglePerLevel, accTurnPerSpeed);

// The second form of either attack: its bullets only report, and it makes their explosions and counts them.
template <class Attack, int kDefaultRadius>
class ExplodesItsBullets : public Attack {
 public:
  // Shared by all bullets of the attack: Arm hands it to each bullet, and each collision comes
  // back through its onBulletCollide. Unlike the first form's helper, it must be set.
  Ref<SurvivorDroneZEDOHelper> zedoHelper;
  // The explosion's radius for a bullet of scale 1. The default is 2 for the orbs and 1 for the
  // rain.
  float explodeRadiusByBulletScale = kDefaultRadius;
  TemplateRef prefabVfxExplode;  // of radius 1
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode{.isEnableShake = false};

 private:
  // Belongs in the set-up and not in the start of an attack: adding the handler again for each
  // attack could make one collision explode more than once.
  void OnSetUp() override { zedoHelper->onBulletCollide.Add(this, &ExplodesItsBullets::Explode); }
  // Does not call Attack::Arm, since the damage is dealt in Explode and not by the bullet.
  void Arm(SceneObject& bullet) override {
    bullet.Get<SurvivorDroneZEDOBulletGeneral>()->statisticHelper = zedoHelper;
  }

  void Explode(SceneObject* bullet, SceneObject*, ITakeDamage*) {
    if (!UIPosToWorld::IsInsideScreen(this->object->WorldPosition() * 0.8f)) return;
    // One radius serves both the effect and the search for targets, so what is seen matches what
    // is hit. A bullet scale of 1.5 with a factor of 2 gives 3.
    const float radius = this->BulletScale() * explodeRadiusByBulletScale;
    PlayEffect(prefabVfxExplode, bullet->WorldPosition(), radius, bullet->Up().XY());
    sfxExplode.PlaySound();
    shakeOnExplode.StartShake();
    Targets targets =
        TargetsIn(Probe::Circle(bullet->WorldPosition().XY(), radius), std::numeric_limits<int>::max());
    std::ranges::reverse(targets);
    // Damage and critical ratio are read when the bullet explodes, not when it was fired, so a
    // buff gained during the flight counts.
    this->StrikeAll(targets, {.damage = this->Damage(), .critRatio = this->At(this->critRatioPerLevel)});
  }
};
using SurvivorDrone001AttackNormalPlasmaOrbV2 = ExplodesItsBullets<PlasmaOrbAttack, 2>;
using SurvivorDrone001AttackSpecialPlasmaRainV2 =
    ExplodesItsBullets<SurvivorDrone001AttackSpecialPlasmaRain, 1>;
DESCRIBE(SurvivorDrone001AttackNormalPlasmaOrbV2, zedoHelper, explodeRadiusByBulletScale, prefabVfxExplode,
         sfxExplode, shakeOnExplode);
DESCRIBE(SurvivorDrone001AttackSpecialPlasmaRainV2, zedoHelper, explodeRadiusByBulletScale, prefabVfxExplode,
         sfxExplode, shakeOnExplode);

}  // namespace
}  // namespace game::skills
