// The plasma beam: fans of parallel beams that pierce, and lose a share of their damage with each target.
#include "game/battle/skills/weapons/weapon_parts.h"
#include "game/core/util/lists.h"

namespace game::skills {

// Lines of different widths that are drawn alike.
class WeaponObjectBeam : public SkillProjectile {
 public:
  // Runs parallel to initSizes: entry i of one belongs to entry i of the other.
  std::vector<Ref<engine::Line>> lines;
  std::vector<float> initSizes;  // each line's width factor at size 1

  // Scales from the stored factor and not from the current width, so repeated calls do not add up:
  // a factor of 0.5 at size 2 gives 1. With fewer sizes than lines, at() throws.
  void SetSize(float size) {
    for (size_t i = 0; i < lines.size(); ++i) lines[i]->widthFactor = initSizes.at(i) * size;
  }
  // The first line can speak for the others because SetColorGradient gives them the same colours.
  // There must be at least one line.
  const engine::Gradient& ColorGradient() const { return lines.at(0)->colors; }
  void SetColorGradient(const engine::Gradient& gradient) {
    for (const auto& line : lines) line->colors = gradient;
  }
  // The index must name a point the lines already have, as at() does not add one.
  void SetPosition(int index, Vec3 point) {
    for (const auto& line : lines) line->points.at(index) = point;
  }
  void SetPositions(Vec3 start, Vec3 end) {
    SetPosition(0, start);
    SetPosition(1, end);
  }
};
DESCRIBE(WeaponObjectBeam, lines, initSizes);

// Whom it hits is settled at the shot; the drawing only shows it. It ends when both are done.
class WeaponObjectPlasmaBeam : public WeaponObjectBeam {
 public:
  static constexpr int MAX_RAY_HIT = 15;
  static constexpr float RAY_DISTANCE = 20;

  struct Charge {
    float damage = 1, damageReduction = 0;  // the share lost with each target passed
    float beamRadius = 1, pushForce = 0;
    bool isAffectBullet = false, isEvolved = false;
  };

  // durationRayShoot times the drawing alone; the strikes keep their own pace, set by
  // numHitsPerFrame.
  float pushDuration = 0.2f, durationRayShoot = 0.15f;
  int numHitsPerFrame = 5;
  Ref<Effect> vfxlFollowBeamEnd, vfxlFollowBeamEndEvolved;
  TemplateRef prefabVfxShoot, prefabVfxShootEvolved, prefabVfxAfterShoot, prefabVfxHit;
  Curve easeStartPoint{{0, 0}, {1, 1}},
      easeEndPoint{{0, 0}, {1, 1}};  // share of the length, over the drawing

  // The fields are filled before either routine starts, since both read them. HitAlong is started
  // first, so that Show gets its handle and can wait for it.
  void Shoot(Vec2 from, Vec2 direction, const Charge& loaded) {
    start = from;
    way = direction;
    charge = loaded;
    SetSize(charge.beamRadius);
    Run(Show(Run(HitAlong())));
  }

 private:
  // The targets are gathered in the call itself, so an enemy that steps into the drawn beam later
  // is not hit.
  Routine HitAlong() {
    const float loss = charge.damageReduction;
    // Stops about where the damage would run out: a loss of 0.3 gives 3.33, so 3 targets, and a
    // loss of 0.1 gives 10. Without a loss the limit is MAX_RAY_HIT, which also avoids dividing by
    // zero.
    const int most = loss > 0 ? Rounded(std::min<float>(1 / loss, MAX_RAY_HIT)) : MAX_RAY_HIT;
    const Probe beam = Probe::Circle(start, charge.beamRadius).Moved(way, RAY_DISTANCE);
    return HandleEach(TargetsIn(beam, most, charge.isAffectBullet),
                      {.eachTick = numHitsPerFrame, .waitsFirst = true, .firstAlone = true},
                      [this, loss, passed = 0.f](SceneObject& target) mutable {
                        Strike(target, {.damage = std::max(charge.damage * (1 - loss * passed++), 0.f),
                                        .push = PushAlong(way, charge.pushForce),
                                        .pushDuration = pushDuration,
                                        .clearsBullets = charge.isAffectBullet,
                                        .vfxHit = &prefabVfxHit});
                      });
  }

  Routine Show(engine::RunningRoutine hitting) {
    PlayEffect(charge.isEvolved ? prefabVfxShootEvolved : prefabVfxShoot, start, 1, way);
    const Ref<Effect> tip = charge.isEvolved ? vfxlFollowBeamEndEvolved : vfxlFollowBeamEnd;
    ParticleSystemExtension::PlayIfExisted(tip.Get(), start, way);
    const double began = engine::Time().time;
    // Progress is renewed at the top, so the last pass draws with a value of 1 or more and the
    // curves get to their end. With a duration of 0.15, 0.06 seconds after the start gives 0.4.
    for (float progress = 0; progress < 1;) {
      progress = static_cast<float>(engine::Time().time - began) / durationRayShoot;
      const Vec2 far = start + way * (RAY_DISTANCE * easeEndPoint(progress));
      SetPositions(start + way * (RAY_DISTANCE * easeStartPoint(progress)), far);
      // Keeps the end effect on the moving far end of the beam; a beam without such an effect
      // skips this.
      if (tip) tip->object->SetWorldPosition(far);
      co_await engine::NextTick();
    }
    ParticleSystemExtension::StopIfExisted(tip.Get());
    PlayEffect(prefabVfxAfterShoot, start, 1, way);
    while (hitting.Running()) co_await engine::NextTick();
    // Has to wait for the strikes, because they still read this object's charge and direction,
    // which a new shot with the same object would overwrite.
    object->SetActive(false);
  }

  Vec2 start, way;
  Charge charge;
};
DESCRIBE(WeaponObjectPlasmaBeam, pushDuration, durationRayShoot, numHitsPerFrame, vfxlFollowBeamEnd,
         vfxlFollowBeamEndEvolved, prefabVfxShoot, prefabVfxShootEvolved, prefabVfxAfterShoot, prefabVfxHit,
         easeStartPoint, easeEndPoint);

struct PlasmaBeamRarityPerk {
  float perkRareAtkIncreasePercentage = 10;
  int perkEpicNumShootTriggerDamageUp = 10;  // every tenth attack is the stronger one
  float perkEpicDamageUpMultiplier = 2, perkUniqueAtkIncreasePercentage = 15;
  // Multiplies the loss per target, so 0 removes it: the beam then strikes up to MAX_RAY_HIT
  // targets at full damage.
  float perkLegendDamageReductionMultiplier = 0;
};
DESCRIBE(PlasmaBeamRarityPerk, perkRareAtkIncreasePercentage, perkEpicNumShootTriggerDamageUp,
         perkEpicDamageUpMultiplier, perkUniqueAtkIncreasePercentage, perkLegendDamageReductionMultiplier);

// What both forms of the gun are set by.
template <class Base>
class PlasmaBeamSettings : public Base {
 public:
  PlasmaBeamRarityPerk rarityPerk;
  Curve beamRadiusPerLevel = OverLevel(0.01f, 0.02f), damageReductionPerLevel = OverLevel(0.3f, 0.1f);
  Curve pushForcePerLevel = OverLevel(1, 2), numBeamsPerLevel = OverLevel(1, 7);
  // The delay passes between pairs of beams, and the space lies between neighbouring beams.
  float delayBetweenSideBeam = 0.05f, spaceBetweenSideBeam = 0.1f;
  int startAffectBulletFromLevel = 7;
  std::vector<engine::Gradient> rayGradientPerLevel{engine::Gradient()};  // from level 1
  TemplateRef prefabBeam;

  // With the run's buffs.
  float ModifiedBeamRadius() const { return this->Range(this->At(beamRadiusPerLevel)); }
  float ModifiedPushForce() const { return this->PushForce(this->At(pushForcePerLevel)); }

  // What the perks of its rarity give.
  int NumShootTriggerDamageUp() const {  // below 1: never
    return this->HasPerk(WeaponRarity::EPIC) ? rarityPerk.perkEpicNumShootTriggerDamageUp : -1;
  }
  // Not tied to the rarity here: the perk is checked in NumShootTriggerDamageUp, which decides
  // whether this multiplier is used.
  float DamageUpMul() const { return rarityPerk.perkEpicDamageUpMultiplier; }
  float DamageReductionMul() const {
    return this->HasPerk(WeaponRarity::LEGENDARY) ? rarityPerk.perkLegendDamageReductionMultiplier : 1;
  }
};

class SkillControlWeaponPlasmaBeam : public PlasmaBeamSettings<GunControl> {
 public:
  Ref<WeaponModelGun> gunModel;
  SoundFxToPlay sfxShoot;

  int LowestLevel() const override { return HasPerk(WeaponRarity::MYTHICAL) ? 2 : 1; }

 private:
  using Charge = WeaponObjectPlasmaBeam::Charge;

  void OnLevelChanged() override { PrePool(prefabBeam, Count(numBeamsPerLevel)); }

  // Call it once per attack, because each call moves the counter on. The counter also runs without
  // the perk; with the default of 10, attacks 10 and 20 deal double damage.
  Charge NextCharge() {
    const bool isStrong = IsEveryNth(++shootCounter, NumShootTriggerDamageUp());
    return {.damage = DamageWithPerk(*this, rarityPerk) * (isStrong ? DamageUpMul() : 1),
            .damageReduction = At(damageReductionPerLevel) * DamageReductionMul(),
            .beamRadius = ModifiedBeamRadius(),
            .pushForce = ModifiedPushForce(),
            .isAffectBullet = Level() >= startAffectBulletFromLevel,
            .isEvolved = IsEvolved()};
  }

  Routine OnTriggerSkill() override {
    // The charge is made once, as the callback is built, so every wave of a strong attack is
    // strong. Fan takes it by value because it lives on across its waits.
    return FireWaves([this, charge = NextCharge()] { Run(Fan(charge)); });
  }

  // From the middle outwards, in pairs; each pair starts as far ahead as it is aside.
  Routine Fan(Charge charge) {
    // Tip and aim are read once per fan, which keeps its beams parallel while the gun and the
    // target move on.
    const Vec2 tip = gunModel->gunTip->WorldPosition().XY(), way = Aim(tip, battleAnalyzer->TargetEnemy());
    const Vec2 right(way.y, -way.x);
    const int beams = Count(numBeamsPerLevel);
    sfxShoot.PlaySound();
    // Counts in half spaces so that odd and even fans share one loop. With a space of 0.1, four
    // beams go through 1 and 3, so 0.05 and 0.15 aside; five go through 0, 2 and 4, so 0, 0.1 and
    // 0.2. Zero beams shoot nothing.
    for (int halfSpaces = 1 - beams % 2; halfSpaces < beams; halfSpaces += 2) {
      const float out = spaceBetweenSideBeam * static_cast<float>(halfSpaces) / 2;
      ShootBeam(tip + (way + right) * out, way, charge);
      // The middle beam of an odd fan has no twin; without this check it would be shot twice from
      // the same point.
      if (halfSpaces > 0) ShootBeam(tip + (way - right) * out, way, charge);
      co_await engine::Seconds(delayBetweenSideBeam);
    }
  }

  void ShootBeam(Vec2 from, Vec2 way, const Charge& charge) {
    auto& beam = Launch<WeaponObjectPlasmaBeam>(prefabBeam, from, way);
    // Levels count from 1 and the list from 0. Levels past the end of the list are clamped to its
    // last gradient.
    beam.SetColorGradient(ArrayExtension::GetElementClamp(rayGradientPerLevel, Level() - 1));
    beam.Shoot(from, way, charge);
  }

  int shootCounter = 0;
};
DESCRIBE(SkillControlWeaponPlasmaBeam, gunModel, sfxShoot);

// The second form has settings only.
class SkillControlWeaponPlasmaBeamV2 : public PlasmaBeamSettings<SkillControlWeaponGunAbstract> {};
DESCRIBE(SkillControlWeaponPlasmaBeamV2);

// Each base makes a separate class out of the template, so each needs its own description; the
// macro keeps the two field lists the same.
#define DESCRIBE_PLASMA_BEAM(Base)                                                            \
  DESCRIBE(PlasmaBeamSettings<Base>, rarityPerk, beamRadiusPerLevel, damageReductionPerLevel, \
           pushForcePerLevel, numBeamsPerLevel, delayBetweenSideBeam, spaceBetweenSideBeam,   \
           startAffectBulletFromLevel, rayGradientPerLevel, prefabBeam)
DESCRIBE_PLASMA_BEAM(GunControl);
DESCRIBE_PLASMA_BEAM(SkillControlWeaponGunAbstract);
#undef DESCRIBE_PLASMA_BEAM

}  // namespace game::skills
