// The run's drone 008, Knuckle: bullets that bounce off the screen's edges, and a shower of them that may
// shield the character.
#include "game/battle/bullets/jobs/shooters.h"
#include "game/battle/drones/attacks/bounce_fans.h"
#include "game/battle/skills/drones/survivor_drone_attack.h"

namespace game::skills {
namespace {

// The first form: fans of single bullets, whose hits are not counted.
template <class Base>
class BounceFans : public drones::FiresFans<Base> {
 public:
  Curve numWavePerLevel = 1, bulletNumMulPerLevel = 3, bulletSpeedPerLevel = 1, maxBouncePerLevel = 1;
  Curve critRatioPerLevel = OverLevel(0, 0.5f), bulletScalePerLevel = OverLevel(1, 1.5f);

 protected:
  // Bullets already fired are taken back too, so nothing of a cancelled attack keeps bouncing
  // around.
  void OnCanceledAttack() override {
    this->ReturnAllInFlight();
    Base::OnCanceledAttack();
  }

 private:
  // This and the next two methods are what FiresFans asks for; it decides when a fan is fired and
  // how its bullets spread.
  int Waves() const override { return this->Count(numWavePerLevel); }
  float BulletNumMul() const override { return this->At(bulletNumMulPerLevel); }
  // A bullet gets its values once, as it is made, so later changes of level or stats don't reach
  // those in flight. The caller gets the bullet by reference and can still aim it.
  drones::PlayerDroneBounceBullet& MakeBullet() override {
    auto& bullet =
        this->template Launch<drones::PlayerDroneBounceBullet>(this->bulletPrototype, this->Position());
    bullet.object->SetScale(this->At(bulletScalePerLevel));
    bullet.damage = this->Damage();
    bullet.critRatio = this->At(critRatioPerLevel);
    bullet.shootFlySpeed = this->Speed(this->At(bulletSpeedPerLevel));
    // The plain count for the level. The second form also passes its bounces through Duration.
    bullet.maxBounce = this->Count(maxBouncePerLevel);
    return bullet;
  }
};
using NormalFans = BounceFans<SurvivorDroneAttackBase>;
using SpecialFans = BounceFans<SurvivorDroneAttackSpecialBase>;
DESCRIBE_FANS(NormalFans, numWavePerLevel, bulletNumMulPerLevel, bulletSpeedPerLevel, maxBouncePerLevel,
              critRatioPerLevel, bulletScalePerLevel);
DESCRIBE_FANS(SpecialFans, numWavePerLevel, bulletNumMulPerLevel, bulletSpeedPerLevel, maxBouncePerLevel,
              critRatioPerLevel, bulletScalePerLevel);

// The second form: volleys of a shooter, each counted when its last bullet is gone.
template <class Base>
class BounceVolleys : public Base {
 public:
  Ref<bullet_hell::BouncingShooterPlayer> shooter;
  Curve numWavesPerLevel = OverLevel(1, 3), numWaysPerLevel = 1;
  Curve spreadAnglePerLevel = 0;  // between the outermost bullets
  Curve bulletSpeedPerLevel = 7, maxBouncePerLevel = OverLevel(3, 5);
  Curve critRatioPerLevel = OverLevel(0.01f, 0.03f), bulletScalePerLevel = OverLevel(1, 1.5f);
  Curve damageMulOnHitPerLevel = OverLevel(0.5f, 0.9f);

 protected:
  // Readies the shooter before the first StartShoot.
  void OnSetUp() override { shooter->SetUp(); }
  // AimedBounce and BounceShower call this by name on whichever form they wrap, so both forms have
  // to offer a FireVolleys. This one ends with the delay and does not wait for the bullets to be
  // gone.
  Routine FireVolleys() {
    co_await this->ShootAtEvents({this, &BounceVolleys::Volley}, this->Count(numWavesPerLevel));
    co_await engine::Seconds(this->delayAfterFinishedShoot);
  }
  // The shooter runs its volleys by itself once started, so it is told to stop besides the base.
  void OnCanceledAttack() override {
    shooter->CancelAllShoot();
    Base::OnCanceledAttack();
  }

 private:
  // Rewrites the shooter's config before each volley, so every wave uses the level and stats of
  // its own moment.
  void Volley() {
    bullet_hell::BouncingShootConfig& config = shooter->shootConfig;
    const int ways = config.numWays = this->Count(numWaysPerLevel);
    const float speed = this->Speed(this->At(bulletSpeedPerLevel));
    // The shooter splits its range into as many steps as there are ways, which is one more than
    // the gaps between bullets, so the range is widened to match. For a spread of 60 and 4 ways,
    // 60 / 3 * 4 = 80: steps of 20, and 60 between the outermost. A single way has no gap, and the
    // test keeps it from dividing by zero.
    config.angleRange = ways < 2 ? 0 : this->At(spreadAnglePerLevel) / (ways - 1) * ways;
    // The size goes through Range here, while the first form uses its curve directly.
    config.initScale = Vec3(1, 1, 1) * this->Range(this->At(bulletScalePerLevel));
    config.speedRange = {speed, speed};
    // Longer durations turn into more bounces. The count must be whole, so it is rounded
    // afterwards: 3 bounces that Duration makes 4.2 become 4.
    config.numBounceBothRange = Rounded(this->Duration(this->Count(maxBouncePerLevel)));
    shooter->damage = this->Damage();
    shooter->critRatio = this->At(critRatioPerLevel);
    // The share of its damage a bullet keeps from one hit to the next: at 0.5, a bullet of 100
    // goes on with 50, then 25. It passes through Duration like the bounces, so the same buffs act
    // on both.
    shooter->damageMulEachHit = this->Duration(this->At(damageMulOnHitPerLevel));
    shooter->StartShoot({},
                        {this, [this](const bullet_hell::ShootThread& volley) { this->AddCounts(volley); }});
  }
};
using NormalVolleys = BounceVolleys<SurvivorDroneAttackBase>;
using SpecialVolleys = BounceVolleys<SurvivorDroneAttackSpecialBase>;
DESCRIBE(NormalVolleys, shooter, numWavesPerLevel, numWaysPerLevel, spreadAnglePerLevel, bulletSpeedPerLevel,
         maxBouncePerLevel, critRatioPerLevel, bulletScalePerLevel, damageMulOnHitPerLevel);
DESCRIBE(SpecialVolleys, shooter, numWavesPerLevel, numWaysPerLevel, spreadAnglePerLevel, bulletSpeedPerLevel,
         maxBouncePerLevel, critRatioPerLevel, bulletScalePerLevel, damageMulOnHitPerLevel);

// Adds the aiming to either form. The drone turns to its target once, before the first wave, and
// not again between waves.
template <class Form>
class AimedBounce : public Form {
  Routine OnStartAttack() override {
    this->FaceTarget();
    co_await this->FireVolleys();
  }
};
using SurvivorDrone008AttackNormalBounceBullet = AimedBounce<NormalFans>;
using SurvivorDrone008AttackNormalBounceBulletV2 = AimedBounce<NormalVolleys>;
DESCRIBE(SurvivorDrone008AttackNormalBounceBullet);
DESCRIBE(SurvivorDrone008AttackNormalBounceBulletV2);

// Adds the shield to either special form. Unlike AimedBounce, it does not turn the drone to a
// target first.
template <class Form>
class BounceShower : public drones::ShieldsShip<Form> {
 public:
  Curve shieldDurationPerLevel = OverLevel(5, 7), shieldModifyDamagePerLevel = 0;

 private:
  // The shield is started and not waited for, so it covers the shooting from the first wave and
  // its time runs apart from the volleys. Only the duration gets the run's buffs; the damage
  // modifier is used as the curve gives it.
  Routine OnPerformSpecialAttack() override {
    this->StartShield(this->Duration(this->At(shieldDurationPerLevel)), this->At(shieldModifyDamagePerLevel));
    co_await this->FireVolleys();
  }
};
using SurvivorDrone008AttackSpecialBounceShower = BounceShower<SpecialFans>;
using SurvivorDrone008AttackSpecialBounceShowerV2 = BounceShower<SpecialVolleys>;
DESCRIBE_SHIELD(SurvivorDrone008AttackSpecialBounceShower, shieldDurationPerLevel,
                shieldModifyDamagePerLevel);
DESCRIBE_SHIELD(SurvivorDrone008AttackSpecialBounceShowerV2, shieldDurationPerLevel,
                shieldModifyDamagePerLevel);

}  // namespace
}  // namespace game::skills
