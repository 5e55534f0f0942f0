// The light blade: each slash hurts an arc around the character and throws splashes, flying waves that
// pierce.
#include "game/battle/skills/weapons/weapon_parts.h"
#include "game/core/constants.h"
#include "game/fx/trails/blade_trails.h"

namespace game::skills {

// Each hit shortens its flight.
class WeaponObjectBladeSplash : public WeaponProjectile {
 public:
  // StartShoot copies this whole, so a later change to the caller's charge leaves a flying splash
  // as it was.
  struct Charge {
    float damage = 1, size = 1, flySpeed = 5, pushForce = 1;
    // Both distances draw on one budget: with 5 to fly and 1 lost per hit, a splash that strikes
    // three enemies covers about 2 units less its overshoot.
    float maxFlyDistance = 5, flyDistanceReducedByHitEnemy = 1;
    bool isAffectBullet = false, isEvolved = false;
  };

  Ref<SceneObject> vfxlAuraKi;  // shown while it clears bullets
  TemplateRef prefabVfxEnd, prefabVfxEndEvolved, prefabVfxHit;
  float pushDuration = 0.15f;

  // Has to run before the first Update: distanceLeft starts at 0, so a splash that was not loaded
  // would finish at once. The aura is set both ways because the object is switched off rather than
  // destroyed, and may still show the look of an earlier shot.
  void StartShoot(Vec2 direction, const Charge& loaded) {
    charge = loaded;
    distanceLeft = charge.maxFlyDistance;
    BeginFlight(direction, charge.size, charge.isEvolved);
    vfxlAuraKi->SetActive(charge.isAffectBullet);
  }

  // The distance is paid before the move, so a splash whose budget has run out ends where it
  // stands instead of taking one more step.
  void Update() override {
    distanceLeft -= charge.flySpeed * engine::Time().delta;
    if (distanceLeft < 0) return FinishedShoot();
    Advance(charge.flySpeed);
    if (charge.isAffectBullet) ClearTouchedBullets();
  }
  void Touched(const engine::Contact& contact) override {
    const Blow blow{.damage = charge.damage,
                    .push = PushAlong(way, charge.pushForce, /*least=*/0.01f),
                    .pushDuration = pushDuration,
                    .vfxHit = &prefabVfxHit};
    // A contact that Strike turns down costs no distance. Going below zero here does not stop the
    // splash at once; the next Update ends it, so other contacts in the same tick can still be
    // struck.
    if (Strike(contact.object, blow)) distanceLeft -= charge.flyDistanceReducedByHitEnemy;
  }

 private:
  void FinishedShoot() {
    // The effect is placed by the splash's own position and direction, so it is played before the
    // object is switched off.
    PlayEffect(isEvolved ? prefabVfxEndEvolved : prefabVfxEnd, Position(), charge.size, way);
    object->SetActive(false);
  }

  Charge charge;
  float distanceLeft = 0;
};
DESCRIBE(WeaponObjectBladeSplash, vfxlAuraKi, prefabVfxEnd, prefabVfxEndEvolved, prefabVfxHit, pushDuration);

// A blade that a template's own bindings can give its trail and take it from.
class WeaponObjectLightBlade : public Component {
 public:
  Ref<engine::Sprite> bladeSprite;
  Ref<SwordTrailRenderer> bladeTrail;
  Ref<Effect> bladeVfx;
  Vec3 originTrailLocalPosition;

  // The parent is set first because the stored position is local to the blade. Angle 0 then
  // removes any turn the trail picked up while it was detached.
  void AttachTrail() {
    bladeTrail->object->SetParent(object);
    bladeTrail->object->SetPosition(originTrailLocalPosition);
    bladeTrail->object->SetAngle(0);
  }
  void DetachTrail() { bladeTrail->object->SetParent(nullptr); }
};
DESCRIBE(WeaponObjectLightBlade, bladeSprite, bladeTrail, bladeVfx, originTrailLocalPosition, AttachTrail,
         DetachTrail);

// What both forms of the blade are set by.
class LightBladeSettings : public SurvivorWeaponControlAbstract {
 public:
  struct WeaponRarityPerk {
    // These two are not read by name in this class; the struct goes whole to DamageWithPerk.
    float perkRareAtkIncreasePercentage = 10, perkUniqueAtkIncreasePercentage = 15;
    int perkEpicNumWaveAdd = 1;
    bool perkMythIsEnableClearBullet = true, perkLegendIsEnableCircleAttack = true;
    // Replaces numSplash rather than adding to it, and a value below 1 falls back to numSplash.
    int perkLegendNumSplashOverride = 4;
  };

  WeaponRarityPerk rarityPerk;
  float angleArcAttackPerLevel = 120;  // the whole opening, at every level
  // The radius of the plain arc too: Sweep probes the same circle in both cases and then narrows
  // it by angle.
  Curve circleAttackRadiusPerLevel = OverLevel(1, 2);
  int numSplash = 1, numHitsPerFrame = 10;
  Curve splashSizePerLevel = OverLevel(1, 2), splashPushForcePerLevel = OverLevel(1, 2);
  Curve splashAtkPerLevel = OverLevel(60, 90);  // times the slash's damage
  Curve splashSpeedPerLevel = OverLevel(60, 90), splashDistancePerLevel = OverLevel(60, 90);
  Curve splashDistanceReducedByHitEnemyPerLevel = OverLevel(60, 90);
  Curve animSpeedPerLevel = OverLevel(1, 2);
  Ref<Effect> vfxBladeAppear, vfxBladeDisappear;
  Ref<SwordTrailRenderer> bladeTrail;  // both trails lie below the sword
  Ref<StickWeaponTrailEffect> bladeTrailSmoother;
  TemplateRef vfxArcAttack, vfxArcAttackWithKi, vfxCircleAttack;  // of radius 1
  TemplateRef prefabSplash;
  SoundFxToPlay sfxSlash;
  bool isSlashFromRight = true;    // without effect: the first side is random
  Ref<Effect> vfxStartAnimAttack;  // never played

  // With the run's buffs.
  float ModifiedSplashSize() const { return Range(At(splashSizePerLevel)); }
  float ModifiedSplasSpeed() const { return Speed(At(splashSpeedPerLevel)); }
  float ModifiedSplashDistance() const { return Range(At(splashDistancePerLevel)); }
  float ModifiedSplashPushForce() const { return PushForce(At(splashPushForcePerLevel)); }

  // What the perks of its rarity give.
  int NumWaveAdded() const { return HasPerk(WeaponRarity::EPIC) ? rarityPerk.perkEpicNumWaveAdd : 0; }
  // Needs the rarity and the switch in the perk data, so the data can turn the perk off for a
  // weapon that is rare enough.
  bool IsClearBullet() const {
    return HasPerk(WeaponRarity::MYTHICAL) && rarityPerk.perkMythIsEnableClearBullet;
  }
  bool IsEnableCircleAttack() const {
    return HasPerk(WeaponRarity::LEGENDARY) && rarityPerk.perkLegendIsEnableCircleAttack;
  }
  int NumSplashOverride() const {  // below 1: `numSplash` holds
    return HasPerk(WeaponRarity::LEGENDARY) ? rarityPerk.perkLegendNumSplashOverride : -1;
  }
};
DESCRIBE(LightBladeSettings::WeaponRarityPerk, perkRareAtkIncreasePercentage, perkUniqueAtkIncreasePercentage,
         perkEpicNumWaveAdd, perkMythIsEnableClearBullet, perkLegendIsEnableCircleAttack,
         perkLegendNumSplashOverride);
DESCRIBE(LightBladeSettings, rarityPerk, angleArcAttackPerLevel, circleAttackRadiusPerLevel, numSplash,
         numHitsPerFrame, splashSizePerLevel, splashPushForcePerLevel, splashAtkPerLevel, splashSpeedPerLevel,
         splashDistancePerLevel, splashDistanceReducedByHitEnemyPerLevel, animSpeedPerLevel, vfxBladeAppear,
         vfxBladeDisappear, bladeTrail, bladeTrailSmoother, vfxArcAttack, vfxArcAttackWithKi, vfxCircleAttack,
         prefabSplash, sfxSlash, isSlashFromRight, vfxStartAnimAttack);

class SkillControlWeaponLightBlade : public LightBladeSettings {
 public:
  static constexpr int MAX_NUM_HIT = 30;

  float delayTriggerShoot = 0.1f;  // comes off the pause between slashes

  // The trails are switched off here as well, so they do not depend on OnSwordEnd arriving for a
  // slash that was stopped halfway.
  void CancelSkill() override {
    LightBladeSettings::CancelSkill();
    if (playerModelControl) playerModelControl->StopSwordSlash();
    SetTrailsEmitting(false);
  }

 private:
  using Self = SkillControlWeaponLightBlade;

  // With the default perk data a legendary blade throws 4 splashes; otherwise the override is -1
  // and numSplash decides.
  int NumSplashes() const { return NumSplashOverride() >= 1 ? NumSplashOverride() : numSplash; }

  // Pools as many splashes as one slash throws, so the count has to come from NumSplashes and not
  // from numSplash.
  void OnLevelChanged() override { PrePool(prefabSplash, NumSplashes()); }

  // Starts the slashes and leaves the hitting to the animation's callbacks. The damage is worked
  // out once, before the first slash, because those callbacks read it from totalArcDamage.
  Routine OnTriggerSkill() override {
    totalArcDamage = DamageWithPerk(*this, rarityPerk);
    const int slashes = numWaves + NumWaveAdded();
    // Picks 0 or 1 at random, and the sides alternate from there: with 1 and three slashes the
    // flag goes false, true, false.
    const int firstSide = Rules().Below(2);
    for (int slash = 0; slash < slashes; ++slash) {
      playerModelControl->TriggerSwordSlash((slash + firstSide) % 2 == 0, {this, &Self::OnSwordStart},
                                            {this, &Self::OnSwordShoot}, {this, &Self::OnSwordEnd},
                                            At(animSpeedPerLevel));
      // With a delay of 0.5 between waves and 0.1 taken off, the next slash starts 0.4 seconds
      // after this one. The last slash is followed by the same wait.
      co_await engine::Seconds(DelayBetweenWaves() - delayTriggerShoot);
    }
  }

  void OnSwordStart() {
    ParticleSystemExtension::PlayIfExisted(vfxBladeAppear.Get());
    sfxSlash.PlaySound();
    SetTrailsEmitting(true);
  }
  // Position and aim are taken once and passed on by value, so the sweep and the splashes agree on
  // a direction even though the splashes leave over several ticks.
  void OnSwordShoot() {
    const Vec2 way = Aim(Position(), battleAnalyzer->TargetEnemy());
    Run(Sweep(Position(), way));
    Run(ThrowSplashes(Position(), way));
  }
  void OnSwordEnd() {
    ParticleSystemExtension::PlayIfExisted(vfxBladeDisappear.Get());
    SetTrailsEmitting(false);
  }

  // Either trail may be missing. Clearing on the way in drops the points of the last slash, which
  // would otherwise be joined to the new one; switching off leaves the drawn part alone.
  void SetTrailsEmitting(bool emitting) {
    const auto set = [emitting](const auto& trail) {
      if (!trail) return;
      trail->emitting = emitting;
      if (emitting) trail->Clear();
    };
    set(bladeTrail);
    set(bladeTrailSmoother);
  }

  // Not a coroutine itself: the targets are gathered and the effect is played during the call, and
  // the strikes alone are spread over ticks by the routine it returns.
  Routine Sweep(Vec2 from, Vec2 way) {
    const float radius = At(circleAttackRadiusPerLevel);
    const bool isCircle = IsEnableCircleAttack();
    // The limit of 30 applies to the whole circle, so targets that the arc later leaves out count
    // towards it.
    Targets targets = TargetsIn(Probe::Circle(from, radius), MAX_NUM_HIT, IsClearBullet());
    if (isCircle) {  // a shield that takes damage ends it; an enemy's bubble does not
      const auto isShield = [](const LifeRef<SceneObject>& one) {
        return Layers::EnemyShieldPhysic().Has(one->layer.number) && one->Get<ITakeDamage>();
      };
      // Drops the shield and whatever follows it in the list: if the third target is such a
      // shield, the first two remain. Without a shield find_if gives the end and nothing is
      // erased.
      targets.erase(std::ranges::find_if(targets, isShield), targets.end());
    }
    // The circle's effect takes precedence over the one for clearing bullets. The effects have
    // radius 1, so passing the radius as the size makes the drawing match the probe.
    PlayEffect(isCircle          ? vfxCircleAttack
               : IsClearBullet() ? vfxArcAttackWithKi
                                 : vfxArcAttack,
               from, radius, way);
    return HandleEach(
        std::move(targets), {.eachTick = numHitsPerFrame, .waitsFirst = true, .firstAlone = true},
        [this, from, way, isCircle](SceneObject& target) {
          // Measured when the target's turn comes, so one that has moved since the probe is judged
          // by where it is now. An opening of 120 lets through less than 60 to either side of the
          // aim.
          const float off = engine::AngleBetween(engine::AngleOf(way), engine::AngleOf(Aim(from, &target)));
          if (isCircle || std::abs(off) < angleArcAttackPerLevel / 2)
            Strike(target, {.damage = totalArcDamage, .clearsBullets = IsClearBullet()});
        });
  }

  // Throws one splash per tick, spaced evenly around the circle with the first along the aim: four
  // splashes go at 0, 90, 180 and 270 degrees from it.
  Routine ThrowSplashes(Vec2 from, Vec2 way) {
    const int splashes = NumSplashes();
    for (int i = 0; i < splashes; ++i) {
      co_await engine::NextTick();
      const Vec2 turned = engine::Turned(way, 360.f * static_cast<float>(i) / static_cast<float>(splashes));
      Launch<WeaponObjectBladeSplash>(prefabSplash, from, turned)
          .StartShoot(turned, {.damage = totalArcDamage * At(splashAtkPerLevel),
                               .size = ModifiedSplashSize(),
                               .flySpeed = ModifiedSplasSpeed(),
                               .pushForce = ModifiedSplashPushForce(),
                               .maxFlyDistance = ModifiedSplashDistance(),
                               .flyDistanceReducedByHitEnemy = At(splashDistanceReducedByHitEnemyPerLevel),
                               .isAffectBullet = IsClearBullet(),
                               .isEvolved = IsEvolved()});
    }
  }

  // Set by OnTriggerSkill for the whole attack; Sweep strikes with it and ThrowSplashes multiplies
  // it for the splashes.
  float totalArcDamage = 0;
};
DESCRIBE(SkillControlWeaponLightBlade, delayTriggerShoot);

// This form has settings only.
class SkillControlWeaponLightBladeV3 : public LightBladeSettings {
 public:
  static constexpr int ANIM_EVENT_INDEX_PREPARE_BLADE = 0, ANIM_EVENT_INDEX_ATTACK_PEAK = 1,
                       ANIM_EVENT_INDEX_HIDE_BLADE = 2;

  Curve delayBetweenWavePerLevel = OverLevel(1, 0.5f);
  Ref<SceneObject> bladeTransform;
  bool isAlwaysHoldSword = false;
  float attackAnimPrescaledTimeout = 2, delayBetweenAnimAttack = 0.1f;
};
DESCRIBE(SkillControlWeaponLightBladeV3, delayBetweenWavePerLevel, bladeTransform, isAlwaysHoldSword,
         attackAnimPrescaledTimeout, delayBetweenAnimAttack);

}  // namespace game::skills
