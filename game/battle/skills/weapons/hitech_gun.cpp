// The hi-tech gun: waves of fast, straight bullets in a narrow fan towards the target.
#include "game/battle/bullets/jobs/shooters.h"
#include "game/battle/skills/weapons/weapon_parts.h"
#include "game/core/constants.h"

namespace game::skills {

// Flies a fixed distance and through so many enemies. A shield stops it.
class WeaponObjectHitechGunBullet : public SkillProjectile {
 public:
  Ref<SceneObject> sprite, spriteEvolved;
  float maxDistanceFly = 1;

  // Both this and StartShoot must run before the first Update: this sets speed and hits, the other
  // the direction, blow and range.
  void SetUp(bool evolved, float size, float speed, int pierce) {
    sprite->SetActive(!evolved);
    spriteEvolved->SetActive(evolved);
    object->SetScale(size);
    flySpeed = speed;
    // The first enemy does not count as pierced: a pierce of 2 allows three hits, and 0 allows
    // one.
    hitsLeft = pierce + 1;
  }
  void StartShoot(Vec2 direction, const Blow& hit) {
    way = direction;
    blow = hit;
    // Until this is set the distance is 0, and Update would deactivate the bullet at once.
    distanceLeft = maxDistanceFly;
  }

  void Update() override {
    // Tested before moving, so a bullet can overshoot by part of a step. With a range of 1 and
    // steps of 0.4 it moves three times, 1.2 in all, and goes out on the next Update. The distance
    // is true only if way has length 1.
    if (distanceLeft <= 0) return object->SetActive(false);
    const float step = flySpeed * engine::Time().delta;
    distanceLeft -= step;
    object->SetPosition(object->Position() + way * step);
  }
  void Touched(const engine::Contact& contact) override {
    // Read before the strike, so the stop does not depend on what the strike does to the object.
    const bool isShield = Layers::EnemyShieldPhysic().Has(contact.object.layer.number);
    if (dealer) dealer->Strike(contact.object, blow);
    // A shield ends the flight whatever hits are left. Without a dealer no damage is dealt, but
    // the hit is still used up.
    if (isShield || --hitsLeft == 0) object->SetActive(false);
  }

 private:
  Vec2 way;
  Blow blow;
  float flySpeed = 5, distanceLeft = 0;
  int hitsLeft = 1;
};
DESCRIBE(WeaponObjectHitechGunBullet, sprite, spriteEvolved, maxDistanceFly);

// What all forms of the gun are set by.
template <class Base>
class HitechGunSettings : public Base {
 public:
  Curve numBulletsEachWavePerLevel = OverLevel(0.01f, 0.03f);
  Curve numPierceThroughPerLevel = OverLevel(1, 2);
  Curve radiusBulletPerLevel = OverLevel(0.01f, 0.03f);  // its scale
  Curve rangeShootPerLevel = OverLevel(5, 5);            // the fan, in degrees
  Curve pushForcePerLevel = OverLevel(1, 2), bulletFlySpeedPerLevel = OverLevel(1, 2);
  float durationPush = 0.25f, radiusCheckEnemyNearbyAffectDamage = 1;
  // At 0.25 a bullet strays at most an eighth of a slot to either side of its centre.
  float shootDirectionRandomness = 0.25f;  // in slots of the fan
  TemplateRef prefabBullet;
  Ref<WeaponModelGun> gunModel;
  Ref<Effect> vfxMuzzle, vfxMuzzleEvolved;

  // With the run's buffs, which count half for the fan.
  float ModifiedRangeShoot() const {
    // Averages the plain and the buffed angle: 10 degrees buffed to 14 give 12. The base is a
    // template parameter, so its members are found only through this->.
    const float own = this->At(rangeShootPerLevel);
    return (own + this->Range(own)) / 2;
  }
  float ModifiedPushForce() const { return this->PushForce(this->At(pushForcePerLevel)); }
  float ModifiedFlySpeed() const { return this->Speed(this->At(bulletFlySpeedPerLevel)); }
};

// Each attack works out one Charge and hands it to FireWaves, whose callback Shoot launches the
// bullets of a wave. Damage, push, pierce and pack size are thus fixed for the attack, while aim,
// fan and speed are read again in each wave.
class SkillControlWeaponHitechGun : public HitechGunSettings<GunControl> {
 public:
  struct WeaponRarityPerk {
    float perkRareAtkIncreasePercentage = 10, perkEpicPushForceMul = 1, perkMythAtkIncreasePercentage = 15;
    float perkUniqueNumPieceThroughEnemyMul = 1;
    int perkLegendNumBulletMul = 2, perkLegendMulBulletInterval = 10;  // side by side, in every tenth attack
  };

  WeaponRarityPerk rarityPerk;
  float bulletSpacing = 0.1f;
  TemplateRef prefabVfxHit;
  SoundFxToPlay sfxShoot;

  // What the perks of its rarity give.
  float DamageIncreasePercentage() const {
    // The mythical perk is tested first and replaces the rare one: the defaults give 15 percent,
    // not 25.
    return HasPerk(WeaponRarity::MYTHICAL) ? rarityPerk.perkMythAtkIncreasePercentage
           : HasPerk(WeaponRarity::RARE)   ? rarityPerk.perkRareAtkIncreasePercentage
                                           : 0;
  }
  // A factor and not a bonus: without the epic perk it is 0, and the bullets do not push at all.
  float PushForceMul() const { return HasPerk(WeaponRarity::EPIC) ? rarityPerk.perkEpicPushForceMul : 0; }
  float MaxNumPierceThroughEnemyMul() const {
    // Also a factor, so without the unique perk the pierce is 0 and each bullet stops at its first
    // enemy.
    return HasPerk(WeaponRarity::UNIQUE) ? rarityPerk.perkUniqueNumPieceThroughEnemyMul : 0;
  }
  int NumBulletMultiplier() const {
    // The neutral value here is 1, since 0 would leave the pack without bullets.
    return HasPerk(WeaponRarity::LEGENDARY) ? rarityPerk.perkLegendNumBulletMul : 1;
  }
  int MultiplyBulletInterval() const { return rarityPerk.perkLegendMulBulletInterval; }

 private:
  // The same for all waves of an attack.
  struct Charge {
    float damage, force;
    int pierce, inPack;
  };

  // Advances the attack counter, so it must be called exactly once per attack.
  Charge NextCharge() {
    const auto pierce = static_cast<float>(Count(numPierceThroughPerLevel));
    // With a pierce count of 2, the unique perk at 1 gives 2 and so three hits per bullet. The
    // pack grows only when the attack is a tenth one and the legendary perk is held.
    return {.damage = Damage() * (1 + DamageIncreasePercentage() / 100),
            .force = ModifiedPushForce() * PushForceMul(),
            .pierce = Rounded(MaxNumPierceThroughEnemyMul() * pierce),
            .inPack = IsEveryNth(++countAttack, MultiplyBulletInterval()) ? NumBulletMultiplier() : 1};
  }

  Routine OnTriggerSkill() override {
    // The capture calls NextCharge once, when the lambda is made, and the lambda keeps its own
    // copy for the waves to come.
    return FireWaves([this, charge = NextCharge()] { Shoot(charge); });
  }

  void Shoot(const Charge& charge) {
    // Tip and aim are taken anew here, so each wave follows the gun and the target.
    const Vec2 tip = gunModel->gunTip->WorldPosition().XY();
    const float aim = engine::AngleOf(Aim(tip, battleAnalyzer->TargetEnemy()));
    const int ways = Count(numBulletsEachWavePerLevel);
    // Each slot is filled once; the shuffle changes only the order in which the bullets leave.
    for (const int slot : RandomUtility::GetShuffledIndexArray(ways)) {
      const float place =
          static_cast<float>(slot) + 0.5f + shootDirectionRandomness * Rules().Range(-0.5f, 0.5f);
      // Four ways over 8 degrees give slots of 2 degrees, centred at -3, -1, 1 and 3 from the aim.
      // The default randomness shifts each by up to 0.25 degrees.
      const Vec2 way =
          engine::Direction(aim + ModifiedRangeShoot() * (place / static_cast<float>(ways) - 0.5f));
      for (int i = 0; i < charge.inPack; ++i) {
        // Spreads the pack evenly about the line of flight: with a spacing of 0.1, two bullets sit
        // at -0.05 and 0.05, three at -0.1, 0 and 0.1, and one at 0. They share one direction and
        // so fly parallel.
        const float aside = bulletSpacing * static_cast<float>(2 * i + 1 - charge.inPack) / 2;
        auto& bullet =
            Launch<WeaponObjectHitechGunBullet>(prefabBullet, tip + Vec2(way.y, -way.x) * aside, way);
        bullet.SetUp(IsEvolved(), At(radiusBulletPerLevel), ModifiedFlySpeed(), charge.pierce);
        // The blow holds a pointer to this gun's prefabVfxHit, so the gun must outlive the bullets
        // it has fired.
        bullet.StartShoot(way, {.damage = charge.damage,
                                .push = way * charge.force,
                                .pushDuration = durationPush,
                                .vfxHit = &prefabVfxHit});
      }
    }
    // Outside the loops, so muzzle effect and sound come once per wave, however many bullets
    // leave.
    ParticleSystemExtension::PlayIfExisted(ByForm(vfxMuzzle, vfxMuzzleEvolved).Get());
    sfxShoot.PlaySound();
  }

  // Counts attacks, not waves. It is raised before the test, so the first attack is number 1.
  int countAttack = 0;
};
DESCRIBE(SkillControlWeaponHitechGun::WeaponRarityPerk, perkRareAtkIncreasePercentage, perkEpicPushForceMul,
         perkMythAtkIncreasePercentage, perkUniqueNumPieceThroughEnemyMul, perkLegendNumBulletMul,
         perkLegendMulBulletInterval);
DESCRIBE(SkillControlWeaponHitechGun, rarityPerk, bulletSpacing, prefabVfxHit, sfxShoot);

// The third form is the first with a shooter whose bullets it pools ahead, and which it never fires.
class SkillControlWeaponHitechGunV3 : public SkillControlWeaponHitechGun {
 public:
  Ref<bullet_hell::GeneralShooterPlayer> shooter;

 private:
  void OnSetUp() override {
    // The first form's set-up still has to run, as this override replaces it. The shooter is used
    // unchecked and must be assigned.
    SkillControlWeaponHitechGun::OnSetUp();
    shooter->SetUp();
  }
};
DESCRIBE(SkillControlWeaponHitechGunV3, shooter);

// The second form has settings only.
class SkillControlWeaponHitechGunV2 : public HitechGunSettings<SkillControlWeaponGunAbstract> {
 public:
  struct WeaponRarityPerk {
    float perkRareAtkIncreasePercentage = 10, perkEpicAtkIncreaseIfNoEnemyNearby = 50,
          perkMythPushForceMul = 1;
    float perkUniqueAtkIncreasePercentage = 15, perkLegendNumPieceThroughEnemyMul = 1;
  };

  // Goes whole to the free function skills::DamageIncreasePercentage, which needs its qualifier
  // because the member of the same name hides it.
  WeaponRarityPerk rarityPerk;
  TemplateRef vfxHit;
  int numProcessEachFrame = 3;

  // What the perks of its rarity give.
  float DamageIncreasePercentage() const { return skills::DamageIncreasePercentage(*this, rarityPerk); }
  float DamageIncreasePercentageOnEnemyDensityNearby() const {
    return HasPerk(WeaponRarity::EPIC) ? rarityPerk.perkEpicAtkIncreaseIfNoEnemyNearby : 0;
  }
  // As in the first form, 0 without the perk cancels the push instead of leaving it as it is.
  float PushForceMul() const { return HasPerk(WeaponRarity::MYTHICAL) ? rarityPerk.perkMythPushForceMul : 0; }
  float MaxNumPierceThroughEnemyMul() const {
    return HasPerk(WeaponRarity::LEGENDARY) ? rarityPerk.perkLegendNumPieceThroughEnemyMul : 0;
  }
};
DESCRIBE(SkillControlWeaponHitechGunV2::WeaponRarityPerk, perkRareAtkIncreasePercentage,
         perkEpicAtkIncreaseIfNoEnemyNearby, perkMythPushForceMul, perkUniqueAtkIncreasePercentage,
         perkLegendNumPieceThroughEnemyMul);
DESCRIBE(SkillControlWeaponHitechGunV2, rarityPerk, vfxHit, numProcessEachFrame);

// Each base makes HitechGunSettings a separate type that needs its own description. The macro
// keeps the field lists identical; a new base needs one more line below.
#define DESCRIBE_HITECH_GUN(Base)                                                                    \
  DESCRIBE(HitechGunSettings<Base>, numBulletsEachWavePerLevel, numPierceThroughPerLevel,            \
           radiusBulletPerLevel, rangeShootPerLevel, pushForcePerLevel, bulletFlySpeedPerLevel,      \
           durationPush, radiusCheckEnemyNearbyAffectDamage, shootDirectionRandomness, prefabBullet, \
           gunModel, vfxMuzzle, vfxMuzzleEvolved)
DESCRIBE_HITECH_GUN(GunControl);
DESCRIBE_HITECH_GUN(SkillControlWeaponGunAbstract);
#undef DESCRIBE_HITECH_GUN

}  // namespace game::skills
