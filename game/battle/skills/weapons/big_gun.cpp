// The big gun: slow shells whose blast hurts and pushes everything in a circle.
#include "game/battle/field/constants.h"
#include "game/battle/field/hit.h"
#include "game/battle/field/run_stats.h"
#include "game/battle/skills/weapons/weapon_parts.h"
#include "game/fx/shake.h"

namespace game::skills {

// Explodes on the first thing that takes damage, or when its time is up.
class WeaponObjectBigBullet : public WeaponProjectile, public IHitModifiers {
 public:
  // At the default of 10 checks a tick, a full blast takes two rounds.
  static constexpr int MAX_HIT = 20;

  // All that one shot is loaded with. The shell keeps a copy, so a level or buff that changes
  // later does not reach a shell in flight.
  struct Charge {
    float damage = 0, critDamageIncreasePercentage = 0;
    float explodeRadius = 1, flySpeed = 5, size = 1, pushForce = 0;
    float maxHomingAngle = 0;           // radians a second
    float radiusCheckHomingTarget = 1;  // without effect: it follows the run's target
    bool isAffectBullet = true, isEvolved = false;
  };

  TemplateRef prefabVfxExplode, prefabVfxExplodeEvolved;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode;
  float maxDurationFly = 1, durationPush = 0.1f;
  int collisionCheckCountPerFrame = 10;
  // With 0.25 and a radius of 2, the centre lies 0.5 ahead of the shell along its way.
  float extrapolateExplosionPosition = 0.25f;  // the blast lies so many of its radii ahead
  float checkHomingTargetInterval = 1;         // without effect: it steers in every tick

  void StartShoot(Vec2 direction, const Charge& loaded, BattleAnalyzer& analyzer) {
    charge = loaded;
    battleAnalyzer = &analyzer;
    // Shells are pooled, so this one may have exploded in an earlier flight.
    isTriggeredExplode = false;
    BeginFlight(direction, charge.size, charge.isEvolved);
  }
  void TriggerExplode() {
    // A touch and the end of the flight time can both lead here; the exchange lets only the first
    // start a blast.
    if (std::exchange(isTriggeredExplode, true)) return;
    // Hides the shell but leaves its object active, because Blast still has to run on it.
    ShowLook(false);
    Run(Blast(Position() + way * (extrapolateExplosionPosition * charge.explodeRadius)));
  }

  void Update() override {
    // The flag is tested after this call, so a shell whose time has just run out does not move on
    // in the same tick, nor while its blast is being worked through.
    if (SecondsFlown() > maxDurationFly) TriggerExplode();
    if (isTriggeredExplode) return;
    const SceneObject* target = battleAnalyzer->TargetEnemy();
    // Without a target, or with an angle of 0, the shell keeps its direction.
    if (target && charge.maxHomingAngle > 0) TurnTowards(*target, charge.maxHomingAngle);
    Advance(charge.flySpeed);
  }
  void Touched(const engine::Contact& contact) override {
    // Whatever takes no damage does not set the shell off.
    if (contact.object.Get<ITakeDamage>()) TriggerExplode();
  }
  float CritDamageModifier(float damage) const override {
    // The hit's own default critical is the floor, and the perk is added on top. Were the default
    // factor 2, a hit of 100 that comes in as 150 would count as 200, and 100 percent more would
    // make it 400.
    const float critical = std::max(damage, damageOfHit * KtCommonDatas::CRIT_DMG_DEFAULT);
    return critical * (1 + charge.critDamageIncreasePercentage / 100);
  }

 private:
  Routine Blast(Vec2 at) {
    PlayEffect(isEvolved ? prefabVfxExplodeEvolved : prefabVfxExplode, at, charge.explodeRadius, way);
    sfxExplode.PlaySound();
    shakeOnExplode.StartShake();
    // The effect is seen a tick before the hits. Targets are gathered only after this wait, so the
    // blast strikes those in the circle then, around a centre fixed at the trigger.
    co_await engine::NextTick();
    co_await HandleEach(TargetsIn(Probe::Circle(at, charge.explodeRadius), MAX_HIT, charge.isAffectBullet),
                        {.eachTick = collisionCheckCountPerFrame, .waitsFirst = true},
                        [this](SceneObject& target) { Hit(target); });
    // Must stay last: the object ends only when every target has been handled.
    object->SetActive(false);
  }

  // The shell is a hit modifier only during its own hit, so that no other skill gains from it.
  void Hit(SceneObject& target) {
    // Set before the strike, because CritDamageModifier reads it, and anew each time, because it
    // depends on the target.
    damageOfHit = DamageAgainst(target, charge.damage);
    HitModifiers().Add(this);
    Strike(target, {.damage = charge.damage,
                    .push = PushAlong(way, charge.pushForce),
                    .pushDuration = durationPush,
                    .clearsBullets = charge.isAffectBullet});
    HitModifiers().Remove(this);
  }

  Charge charge;
  Ref<BattleAnalyzer> battleAnalyzer;
  float damageOfHit = 0;  // before it is critical
  bool isTriggeredExplode = false;
};
DESCRIBE(WeaponObjectBigBullet, prefabVfxExplode, prefabVfxExplodeEvolved, sfxExplode, shakeOnExplode,
         maxDurationFly, durationPush, collisionCheckCountPerFrame, extrapolateExplosionPosition,
         checkHomingTargetInterval);

// The numbers behind the rarity perks. BigGunSettings gives some of them out through getters that
// fall back to a neutral value when the gun lacks the perk.
struct BigGunRarityPerk {
  float perkRareAtkIncreasePercentage = 10, perkEpicCritDamageIncreasePercentage = 100;
  int perkMythNumShootTriggerRangeUp = 10;  // every tenth attack has the larger blast
  float perkMythExplodeRangeUpMul = 2, perkUniqueAtkIncreasePercentage = 15, perkLegendHomingAngleMul = 1;
};
DESCRIBE(BigGunRarityPerk, perkRareAtkIncreasePercentage, perkEpicCritDamageIncreasePercentage,
         perkMythNumShootTriggerRangeUp, perkMythExplodeRangeUpMul, perkUniqueAtkIncreasePercentage,
         perkLegendHomingAngleMul);

// What both forms of the gun are set by.
template <class Base>
class BigGunSettings : public Base {
 public:
  BigGunRarityPerk rarityPerk;
  Curve explodeRadiusPerLevel = OverLevel(1, 2), pushForcePerLevel = OverLevel(1, 2);
  Curve bulletSpeedPerLevel = OverLevel(7, 9), bulletSizePerLevel = OverLevel(5, 10);
  Curve maxHomingAngleOnSecondPerLevel = OverLevel(60, 90);  // radians
  Curve radiusCheckHomingTargetPerLevel = OverLevel(2, 3);
  int explodeAffectBulletFromLevel = 7;
  Ref<WeaponModelGun> gunModel;
  TemplateRef prefabBullet;
  Ref<Effect> vfxShoot, vfxShootEvolved;
  SoundFxToPlay sfxShoot;

  // With the run's buffs.
  float ModifiedExplodeRadius() const { return this->Range(this->At(explodeRadiusPerLevel)); }
  float ModifiedBulletSpeed() const { return this->Speed(this->At(bulletSpeedPerLevel)); }
  float ModifiedPushForce() const { return this->PushForce(this->At(pushForcePerLevel)); }

  // What the perks of its rarity give.
  float CritDamageIncreasePercentage() const {
    return this->HasPerk(WeaponRarity::EPIC) ? rarityPerk.perkEpicCritDamageIncreasePercentage : 0;
  }
  int NumShootTriggerExplodeRangeUp() const {  // below 1: never
    return this->HasPerk(WeaponRarity::MYTHICAL) ? rarityPerk.perkMythNumShootTriggerRangeUp : -1;
  }
  float ExplodeRangeUpMul() const {
    return this->HasPerk(WeaponRarity::MYTHICAL) ? rarityPerk.perkMythExplodeRangeUpMul : 1;
  }
  // Without the perk this is 0 and not 1: it multiplies the homing angle, so the shell then flies
  // straight.
  float HomingAngleMul() const {
    return this->HasPerk(WeaponRarity::LEGENDARY) ? rarityPerk.perkLegendHomingAngleMul : 0;
  }
};

class SkillControlWeaponBigGun : public BigGunSettings<GunControl> {
  // Prepares one shell for each wave of an attack.
  void OnLevelChanged() override { PrePool(prefabBullet, numWaves); }

  // Counts the attack as a side effect, so it must be called once for each attack and not for each
  // shell.
  WeaponObjectBigBullet::Charge NextCharge() {
    // The counter is raised first, so with 10 the large blasts are the tenth attack, the twentieth
    // and so on. Without the perk the number is -1 and none is large. A radius of 1.5 and a factor
    // of 2 give 3.
    const bool isLarge = IsEveryNth(++shootCounter, NumShootTriggerExplodeRangeUp());
    return {.damage = DamageWithPerk(*this, rarityPerk),
            .critDamageIncreasePercentage = CritDamageIncreasePercentage(),
            .explodeRadius = ModifiedExplodeRadius() * (isLarge ? ExplodeRangeUpMul() : 1),
            .flySpeed = ModifiedBulletSpeed(),
            .size = At(bulletSizePerLevel),
            .pushForce = ModifiedPushForce(),
            .maxHomingAngle = HomingAngleMul() * At(maxHomingAngleOnSecondPerLevel),
            .radiusCheckHomingTarget = At(radiusCheckHomingTargetPerLevel),
            .isAffectBullet = Level() >= explodeAffectBulletFromLevel,
            .isEvolved = IsEvolved()};
  }

  Routine OnTriggerSkill() override {
    // The charge is made before the first wave and captured by value, so all waves of an attack
    // share its damage and blast size.
    return FireWaves([this, charge = NextCharge()] { Shoot(charge); });
  }

  void Shoot(const WeaponObjectBigBullet::Charge& charge) {
    // Worked out for each wave, since the gun and the target may have moved since the last one.
    const Vec2 tip = gunModel->gunTip->WorldPosition().XY(), way = Aim(tip, battleAnalyzer->TargetEnemy());
    Launch<WeaponObjectBigBullet>(prefabBullet, tip).StartShoot(way, charge, *battleAnalyzer);
    ParticleSystemExtension::PlayIfExisted(ByForm(vfxShoot, vfxShootEvolved).Get());
    sfxShoot.PlaySound();
  }

  // Runs on through level changes, so progress towards the next large blast is kept.
  int shootCounter = 0;
};
DESCRIBE(SkillControlWeaponBigGun);

// The second form has settings only.
class SkillControlWeaponBigGunV2 : public BigGunSettings<SkillControlWeaponGunAbstract> {};
DESCRIBE(SkillControlWeaponBigGunV2);

// Each instantiation of the template needs its own description; the macro keeps their field lists
// the same.
#define DESCRIBE_BIG_GUN(Base)                                                                              \
  DESCRIBE(BigGunSettings<Base>, rarityPerk, explodeRadiusPerLevel, pushForcePerLevel, bulletSpeedPerLevel, \
           bulletSizePerLevel, maxHomingAngleOnSecondPerLevel, radiusCheckHomingTargetPerLevel,             \
           explodeAffectBulletFromLevel, gunModel, prefabBullet, vfxShoot, vfxShootEvolved, sfxShoot)
DESCRIBE_BIG_GUN(GunControl);
DESCRIBE_BIG_GUN(SkillControlWeaponGunAbstract);
#undef DESCRIBE_BIG_GUN

}  // namespace game::skills
