// The power glove: volleys of rays, from either hand in turn, that burn a small area where the target stood.
#include "game/battle/field/ship_powers.h"
#include "game/battle/skills/weapons/weapon_parts.h"

namespace game::skills {

// Grows from the glove to the aim point, burns there, and shrinks into that point.
class WeaponObjectGloveBullet : public SkillProjectile {
 public:
  // With 10 targets at most and 5 per tick, a full burn is struck in two groups.
  static constexpr int MAX_HIT_CHECK = 10, NUM_HIT_CHECK_PER_FRAME = 5;
  using Call = engine::Callback<const WeaponObjectGloveBullet*>;

  struct Charge {
    float damage = 1, pushForce = 1;
    float size = 1;  // also the radius of the burn
    // Each gets the ray itself, from which the weapon reads the end point and the direction. A ray
    // without lightning carries an empty onReachedTarget, and Live calls it all the same.
    Call onReachedTarget, onAnyEnemyDead, onFinished;
  };

  // durationHoldRay is how long the ray grows. The shrinking ends at durationEndRay or once the
  // ray is shorter than endRayLength, whichever comes first.
  float rayStartLength = 1, durationHoldRay = 0.25f, raySpeed = 15, durationEndRay = 0.25f, endRayLength = 1;
  float initRayWidth = 1, pushDuration = 0.15f;
  Ref<engine::Line> rayLine;
  Ref<Effect> vfxlBurning;

  Vec2 endPosition, shootDirectionNorm;

  // Keeps hold of the glove itself but only a point for the aim: the near end follows the moving
  // hand, while the far end stays put if the target walks off.
  void StartShoot(SceneObject& from, Vec2 aim, Charge loaded) {
    gunPoint = &from;
    endPosition = aim;
    charge = std::move(loaded);
    rayLine->widthFactor = initRayWidth * charge.size;
    Run(Live());
  }

 private:
  // Runs the ray's life strictly in order, as each stage uses what the one before left: Grow sets
  // the direction and length that Burn and Shrink need. onFinished comes before the object is
  // switched off, so the weapon can still read the ray.
  Routine Live() {
    co_await Grow();
    ParticleSystemExtension::PlayIfExisted(vfxlBurning.Get(), endPosition, shootDirectionNorm, charge.size);
    charge.onReachedTarget(this);
    co_await engine::NextTick();
    co_await Burn();
    co_await engine::NextTick();
    co_await Shrink();
    ParticleSystemExtension::StopIfExisted(vfxlBurning.Get());
    charge.onFinished(this);
    object->SetActive(false);
  }

  Vec2 Glove() const { return gunPoint->WorldPosition().XY(); }

  Routine Grow() {
    // Measured once at the start, as the limit of the growth, though the glove may move
    // afterwards.
    const float shootDistance = Distance(Glove(), endPosition);
    rayLength = std::min(shootDistance, rayStartLength);
    const double end = engine::Time().time + durationHoldRay;
    // Draws at least once even if the duration is 0, so shootDirectionNorm is set for the later
    // stages.
    do {
      shootDirectionNorm = Normalized(endPosition - Glove());
      rayLine->points = {Glove(), Glove() + shootDirectionNorm * rayLength};
      co_await engine::NextTick();
      rayLength = std::min(rayLength + raySpeed * engine::Time().delta, shootDistance);
    } while (engine::Time().time < end);
    // Closes whatever gap is left. By default the ray grows from 1 by 15 a second for 0.25
    // seconds, to about 4.75; a target 10 away gets the rest in this one step. rayLength keeps the
    // grown value, and Shrink goes on from it.
    rayLine->points = {Glove(), endPosition};
  }

  Routine Burn() {
    const Blow blow{.damage = charge.damage,
                    .push = PushAlong(shootDirectionNorm, charge.pushForce),
                    .pushDuration = pushDuration};
    // Awaited because the strikes are spread over ticks and the kills can be counted only after
    // the last of them.
    co_await StrikeEach(TargetsIn(Probe::Circle(endPosition, charge.size), MAX_HIT_CHECK), blow,
                        {.eachTick = NUM_HIT_CHECK_PER_FRAME, .waitsFirst = true});
    // Called once per ray however many died, so three kills in one burn give one heal and one roll
    // for the explosion.
    if (countTotalKills > 0) charge.onAnyEnemyDead(this);
  }

  // Moves the glove's end towards the aim point and leaves the far end alone. A ray of 4.75 is
  // down to about 1 after the default 0.25 seconds; one already shorter than endRayLength stops at
  // once.
  Routine Shrink() {
    const double end = engine::Time().time + durationEndRay;
    while (engine::Time().time < end) {
      rayLength -= raySpeed * engine::Time().delta;
      if (rayLength < endRayLength) break;
      rayLine->points[0] = endPosition - shootDirectionNorm * rayLength;
      co_await engine::NextTick();
    }
  }

  Ref<SceneObject> gunPoint;
  Charge charge;
  float rayLength = 0;
};
DESCRIBE(WeaponObjectGloveBullet, rayStartLength, durationHoldRay, raySpeed, durationEndRay, endRayLength,
         initRayWidth, pushDuration, rayLine, vfxlBurning);

// What both forms of the glove are set by.
class PowerGloveSettings : public SurvivorWeaponControlAbstract {
 public:
  struct WeaponRarityPerk {
    // The Mul values multiply the base chances and the heal ratio in the settings below, so 1
    // leaves those as they are.
    float perkRareAtkIncreasePercentage = 10, perkEpicTriggerLightningRateMul = 1;
    float perkMythExplodeOnEnemyDeadRateMul = 1, perkUniqueAtkIncreasePercentage = 15,
          perkLegendHealRatioMul = 1;
  };

  WeaponRarityPerk rarityPerk;
  Curve atkLightningPerLevel = OverLevel(1, 2);
  float rateTriggerLightning = 0.1f;  // for each attack
  Curve radiusExplodePerLevel = OverLevel(0.5f, 1), atkExplodePerLevel = OverLevel(1, 2);
  // At 0 both effects stay off whatever the perks multiply them by.
  float rateTriggerExplode = 0, healRatio = 0;  // for each ray that kills
  Vec3 defaultShootTargetOffset{0, 1};
  Ref<WeaponModelGlovePair> glovePair;
  TemplateRef prefabBullet, prefabBulletEvolved;
  Curve bulletSizePerLevel = OverLevel(1, 2), pushForcePerLevel = OverLevel(1, 2);
  engine::LayerMask affectedLayers;  // by the explosion
  int explodeCollisionCheckCountPerFrame = 10;
  Curve animSpeedPerLevel = OverLevel(1, 2);
  SoundFxToPlay sfxShoot, sfxInflictLightning, sfxExplode;
  TemplateRef vfxHeal, vfxStartShoot, vfxStartShootWithLightning, vfxEndShoot, vfxLightning,
      vfxExplodeOnEnemyDead;

  // With the run's buffs.
  float DamageLightning() const { return SideDamage(*this, atkLightningPerLevel); }
  float DamageExplode() const { return SideDamage(*this, atkExplodePerLevel); }
  float ModifiedRadiusExplode() const { return Range(At(radiusExplodePerLevel)); }
  float ModifiedBulletSize() const { return Range(At(bulletSizePerLevel)); }
  float ModifiedPushForce() const { return PushForce(At(pushForcePerLevel)); }

  // What the perks of its rarity give.
  float RateTriggerLightningMul() const {
    // Without the perk the factor is 0, which takes the chance down to 0; the two methods below
    // work the same way.
    return HasPerk(WeaponRarity::EPIC) ? rarityPerk.perkEpicTriggerLightningRateMul : 0;
  }
  float RateExplodeOnEnemyDeadMul() const {
    return HasPerk(WeaponRarity::MYTHICAL) ? rarityPerk.perkMythExplodeOnEnemyDeadRateMul : 0;
  }
  float HealRatioOnEnemyDeadMul() const {
    return HasPerk(WeaponRarity::LEGENDARY) ? rarityPerk.perkLegendHealRatioMul : 0;
  }
};
DESCRIBE(PowerGloveSettings::WeaponRarityPerk, perkRareAtkIncreasePercentage, perkEpicTriggerLightningRateMul,
         perkMythExplodeOnEnemyDeadRateMul, perkUniqueAtkIncreasePercentage, perkLegendHealRatioMul);
DESCRIBE(PowerGloveSettings, rarityPerk, atkLightningPerLevel, rateTriggerLightning, radiusExplodePerLevel,
         atkExplodePerLevel, rateTriggerExplode, healRatio, defaultShootTargetOffset, glovePair, prefabBullet,
         prefabBulletEvolved, bulletSizePerLevel, pushForcePerLevel, affectedLayers,
         explodeCollisionCheckCountPerFrame, animSpeedPerLevel, sfxShoot, sfxInflictLightning, sfxExplode,
         vfxHeal, vfxStartShoot, vfxStartShootWithLightning, vfxEndShoot, vfxLightning,
         vfxExplodeOnEnemyDead);

class SkillControlWeaponPowerGlove : public PowerGloveSettings {
 public:
  static constexpr int MAX_HIT_EXPLODE = 20;

  // Divided by the animation speed before the shot, so at speed 2 the ray leaves 0.05 seconds into
  // the punch.
  float delayTriggerShoot = 0.1f;  // from the punch's start, at speed 1

  void CancelSkill() override {
    PowerGloveSettings::CancelSkill();
    // A volley that is cut off does not get to the relaxing at its own end, so the pose is undone
    // here.
    if (playerModelControl) playerModelControl->SetGloveRelax();
  }

 private:
  using Self = SkillControlWeaponPowerGlove;
  using Ray = WeaponObjectGloveBullet;

  void OnLevelChanged() override { PrePool(ByForm(prefabBullet, prefabBulletEvolved), 2); }

  Routine OnTriggerSkill() override {
    firstTarget = battleAnalyzer->TargetEnemy();
    // Rolled once per attack and not per ray: the whole volley has the lightning and its added
    // damage, or none of it does.
    isTriggerLightning = MathExtension::IsRandomRight(rateTriggerLightning * RateTriggerLightningMul());
    totalDamage = DamageWithPerk(*this, rarityPerk) + (isTriggerLightning ? DamageLightning() : 0);
    PlayerModelControl& model = *playerModelControl;
    model.SetGloveShootPose();
    for (int wave = 0; wave < numWaves; ++wave) {
      // Waves count from 0, so the right hand shoots first and the left takes every second ray.
      const bool isLeft = wave % 2 == 1;
      // The wait comes before the punch, so the first ray is delayed too. With 0.5 between waves,
      // rays are 0.5 seconds apart at animation speed 1 and 0.45 at speed 2.
      co_await engine::Seconds(DelayBetweenWaves() - delayTriggerShoot);
      isLeft ? model.TriggerGloveShootLeft() : model.TriggerGloveShootRight();
      co_await engine::Seconds(delayTriggerShoot / At(animSpeedPerLevel));
      Shoot(isLeft ? *glovePair->gloveLeft : *glovePair->gloveRight);
    }
    model.SetGloveRelax();
  }

  void Shoot(SceneObject& gunPoint) {
    // A current target replaces the remembered one. With none, the ray goes to where the
    // remembered one is, and if there was none either, to the default offset from the glove.
    if (SceneObject* target = battleAnalyzer->TargetEnemy()) firstTarget = target;
    const Vec2 from = gunPoint.WorldPosition().XY();
    const Vec2 aim = firstTarget ? firstTarget->WorldPosition().XY() : from + defaultShootTargetOffset.XY();
    Launch<Ray>(ByForm(prefabBullet, prefabBulletEvolved), from)
        .StartShoot(
            gunPoint, aim,
            {.damage = totalDamage,
             .pushForce = ModifiedPushForce(),
             .size = ModifiedBulletSize(),
             .onReachedTarget = isTriggerLightning ? Ray::Call(this, &Self::TriggerLightning) : Ray::Call(),
             .onAnyEnemyDead = {this, &Self::OnEnemyDead},
             .onFinished = {this, &Self::OnBulletFinished}});
    // Comes on top of the usual muzzle effect, not instead of it.
    if (isTriggerLightning) PlayEffect(vfxStartShootWithLightning, from, 1, aim - from);
    PlayEffect(vfxStartShoot, from, 1, aim - from);
    sfxShoot.PlaySound();
  }

  // Only a show: the lightning's damage is in the ray's.
  void TriggerLightning(const Ray* ray) {
    PlayEffect(vfxLightning, ray->endPosition, 1, ray->shootDirectionNorm);
    sfxInflictLightning.PlaySound();
  }
  void OnBulletFinished(const Ray* ray) {
    PlayEffect(vfxEndShoot, ray->endPosition, 1, ray->shootDirectionNorm);
  }

  // The heal is certain once its perk is there, while the explosion still has to be rolled.
  void OnEnemyDead(const Ray* ray) {
    if (HealRatioOnEnemyDeadMul() > 0) TriggerHealOnEnemyDead();
    if (MathExtension::IsRandomRight(rateTriggerExplode * RateExplodeOnEnemyDeadMul()))
      TriggerExplodeOnEnemyDead(ray->endPosition);
  }

  void TriggerHealOnEnemyDead() {
    // May be null; then there is neither a heal nor its effect.
    IShipPowers* ship = ShipPowers();
    if (!ship) return;
    ship->ChangeHealthCurrentByRatio(
        gameplaySurvivorStats->AllHealAmountModifier.ApplyModifier(healRatio * HealRatioOnEnemyDeadMul()));
    PlayEffect(vfxHeal, Position());
  }
  // Runs as the weapon's own routine with a copy of the point, so it does not hold up the ray,
  // which goes on to shrink and end.
  void TriggerExplodeOnEnemyDead(Vec2 at) { Run(Explode(at)); }

  // The probe comes a tick after the effect, so it finds whoever is in reach by then. Its kills do
  // not lead back to OnEnemyDead, so one explosion does not set off another.
  Routine Explode(Vec2 at) {
    const float radius = ModifiedRadiusExplode();
    PlayEffect(vfxExplodeOnEnemyDead, at, radius);
    sfxExplode.PlaySound();
    co_await engine::NextTick();
    Targets targets;
    for (const engine::Hit& hit : engine::Colliders().All(Probe::Circle(at, radius), affectedLayers)) {
      // Keeps the first 20 hits in the order the probe gives them.
      if (std::ssize(targets) < MAX_HIT_EXPLODE) targets.emplace_back(hit.collider->object);
    }
    co_await StrikeEach(std::move(targets), {.damage = DamageExplode()},
                        {.eachTick = explodeCollisionCheckCountPerFrame, .waitsFirst = true});
  }

  Ref<SceneObject> firstTarget;  // outlasts its death: the rest of a volley goes where it fell
  bool isTriggerLightning = false;
  float totalDamage = 0;
};
DESCRIBE(SkillControlWeaponPowerGlove, delayTriggerShoot);

// This form has settings only.
class SkillControlWeaponPowerGloveArmor : public PowerGloveSettings {
 public:
  static constexpr int ANIM_EVENT_INDEX_SHOOT_LEFT = 0, ANIM_EVENT_INDEX_SHOOT_RIGHT = 1;

  Curve delayBetweenWavePerLevel = OverLevel(0.2f, 0.1f);
  float animExitTimeout = 5;
};
DESCRIBE(SkillControlWeaponPowerGloveArmor, delayBetweenWavePerLevel, animExitTimeout);

}  // namespace game::skills
