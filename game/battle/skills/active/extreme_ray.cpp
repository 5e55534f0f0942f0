// Extreme ray: a main ray straight up and pairs of weaker side rays, which stay on and move with the
// character.
#include "engine/draw/line.h"
#include "engine/particles/effect.h"
#include "game/battle/skills/active/zones.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

// Charges up, then fires a main ray and pairs of side rays, lets them burn for a while and takes
// them all back together. LaunchRay fills a ray with the main ray's values, ShootSideRays replaces
// or scales some of them, and Shoot then applies them to the lines and the collider and starts the
// damage. A ray hurts at an interval through Burn, while Touched counts an enemy's entry as a hit.
// LateUpdate keeps the ray on the character.
class SkillObjectExtremeRay : public SkillProjectile {
 public:
  // Set by the control.
  int level = 1;
  float damagePerSecond = 10, pushForce = 1, width = 1;
  bool isClearBullet = false;

  // Factors over the distance from the ray's origin: full at 0, falling to nothing at 15.
  Curve damageOverDistance = Curve::Smooth({0, 1}, {15, 0}),
        pushForceOverDistance = Curve::Smooth({0, 1}, {15, 0});
  float affectInterval = 0.5f, pushDuration = 0.1f;
  Ref<engine::BoxCollider> boxCollider;
  Ref<engine::Effect> vfxlShooting, vfxlShootingEvolved;
  // These four go index for index.
  std::vector<Ref<engine::Line>> linesShooting;
  std::vector<float> baseLineWidths;
  std::vector<engine::Gradient> rayGradientsNormal, rayGradientsEvolved;
  TemplateRef vfxHit;

  // Switching the ray off stops it.
  void Shoot() {
    const bool evolved = ActiveSkill::IsEvolved(level);
    Get<BulletSweeper>()->SetEnabled(isClearBullet);
    (evolved ? vfxlShootingEvolved : vfxlShooting)->Play();
    // The three other lists need at least as many entries as linesShooting.
    for (size_t i = 0; i < linesShooting.size(); ++i) {
      // Worked out from the stored base width and not from the line's current one, so reusing a
      // ray doesn't multiply its width again and again.
      linesShooting[i]->widthFactor = width * baseLineWidths[i];
      linesShooting[i]->colors = (evolved ? rayGradientsEvolved : rayGradientsNormal)[i];
    }
    // Only the width follows the level and the buffs; the length stays as it was set up.
    boxCollider->size.x = width;
    Run(Burn());
  }

  void Touched(const engine::Contact& contact) override {
    // The hit is counted once, on contact. The strikes in Burn set countsAsHit to false, so
    // standing in the ray doesn't add more.
    if (contact.object.Get<ITakeDamage>())
      CountHit();
    else
      Strike(contact.object, {.clearsBullets = isClearBullet});  // a hazard among the enemies
  }

  // Done late in the tick, so that the ray doesn't trail behind a character who has just moved.
  // Only the position is taken over, and the ray keeps its angle.
  void LateUpdate() override {
    if (dealer) object->SetWorldPosition(dealer->object->WorldPosition());
  }

 private:
  Routine Burn() {
    while (true) {
      // The wait comes first, so a fresh ray does no damage for 0.5 s, and an enemy that crosses
      // it between two rounds takes none.
      co_await engine::Seconds(affectInterval);
      const Vec2 origin = object->WorldPosition().XY();
      for (const LifeRef<SceneObject>& one : OccupantsOf(*boxCollider)) {
        // An occupant may be gone by its turn, for instance through an earlier strike of the same
        // round.
        if (!one) continue;
        const float distance = Distance(origin, one->WorldPosition().XY());
        // The damage per second is cut to one interval: 10 a second at 0.5 s gives 5 beside the
        // character, and less with distance. Targets that don't yield to zones are hurt but not
        // pushed.
        Strike(*one, {.damage = affectInterval * damagePerSecond * damageOverDistance(distance),
                      .pushAway = YieldsToZones(*one) ? pushForce * pushForceOverDistance(distance) : 0,
                      .center = origin,
                      .pushDuration = pushDuration,
                      .vfxHit = &vfxHit,
                      .countsAsHit = false});
      }
    }
  }
};
DESCRIBE(SkillObjectExtremeRay, damageOverDistance, pushForceOverDistance, affectInterval, pushDuration,
         boxCollider, vfxlShooting, vfxlShootingEvolved, linesShooting, baseLineWidths, rayGradientsNormal,
         rayGradientsEvolved, vfxHit);

class SkillControlExtremeRay : public SurvivorActiveSkillControlAbstract {
 public:
  Curve durationPerLevel = OverLevel(3, 5), mainPushForcePerLevel = OverLevel(1, 2);
  Curve mainRayWidthPerLevel = OverLevel(1, 2), sideRayWidthPerLevel = OverLevel(1, 2);
  Curve numRayEachSidePerLevel = OverLevel(1, 3);
  // In degrees: from straight up to the first side ray, and from each to the next.
  Curve sideRayAngleOffsetPerLevel = OverLevel(90, 50), sideRayAngleSpacingPerLevel = OverLevel(90, 50);
  int mainRayStartClearBulletFromLevel = 7, sideRayStartClearBulletFromLevel = 7;
  float sideRayDamageMultiplier = 0.25f, sidePushForceMultiplier = 0.25f;
  float durationPrepare = 1, delayAppearMainRay = 0, delayAppearSideRay = 0;

  TemplateRef mainRay, prefabSideRay, vfxStartShoot, vfxEndShoot;
  Ref<engine::Effect> vfxlPrepare, vfxlPrepareEvolved;
  SoundFxToPlay sfxPrepare, sfxShoot;

  // With the run's buffs.
  float ModifiedDuration() const { return Duration(At(durationPerLevel)); }
  float ModifiedMainPushForce() const { return PushForce(At(mainPushForcePerLevel)); }
  float ModifiedMainRayWidth() const { return Range(At(mainRayWidthPerLevel)); }
  float ModifiedSideRayWidth() const { return Range(At(sideRayWidthPerLevel)); }

  // The routine may be cancelled during the charge, before it reaches its own Stop.
  void CancelSkill() override {
    SurvivorActiveSkillControlAbstract::CancelSkill();
    if (vfxlPrepare) vfxlPrepare->Stop();
  }

 private:
  void OnSetUp() override {
    // Pooled once, for the highest level and both sides, so a level-up needs no more: three rays a
    // side make six.
    PrePool(prefabSideRay, 2 * CountAt(numRayEachSidePerLevel, ActiveSkill::MAX_LEVEL));
  }

  Routine OnTriggerSkill() override {
    if (vfxlPrepare) vfxlPrepare->Play();
    sfxPrepare.PlaySound();
    co_await engine::Seconds(durationPrepare);
    if (vfxlPrepare) vfxlPrepare->Stop();
    PlayEffect(vfxStartShoot, Position());
    sfxShoot.PlaySound();

    // Waits for the shorter delay, fires that kind, then waits for the difference and fires the
    // other. With 0.5 for the main ray and 0.2 for the sides, the sides come at 0.2 s and the main
    // ray 0.3 s later. Equal delays put the main ray first.
    const bool sidesFirst = delayAppearMainRay > delayAppearSideRay;
    co_await engine::Seconds(std::min(delayAppearMainRay, delayAppearSideRay));
    sidesFirst ? ShootSideRays() : ShootMainRay();
    co_await engine::Seconds(std::abs(delayAppearMainRay - delayAppearSideRay));
    sidesFirst ? ShootMainRay() : ShootSideRays();

    // Counted from the second kind of ray, so the first one burns longer by the difference between
    // the delays.
    co_await engine::Seconds(ModifiedDuration());
    PlayEffect(vfxEndShoot, Position());
    ReturnAllInFlight();
  }

  // With the main ray's values.
  SkillObjectExtremeRay& LaunchRay(const TemplateRef& prefab, float angle) {
    auto& ray = Launch<SkillObjectExtremeRay>(prefab, Position(), engine::Direction(angle));
    ray.level = Level();
    ray.damagePerSecond = Damage();
    ray.pushForce = ModifiedMainPushForce();
    ray.width = ModifiedMainRayWidth();
    ray.isClearBullet = Level() >= mainRayStartClearBulletFromLevel;
    return ray;
  }

  void ShootMainRay() { LaunchRay(mainRay, 90).Shoot(); }

  void ShootSideRays() {
    for (int i = 0; i < Count(numRayEachSidePerLevel); ++i) {
      // With an offset and a spacing of 50, the first pair points at 140 and 40 degrees and the
      // second at 190 and -10, mirrored about straight up.
      const float aside =
          At(sideRayAngleOffsetPerLevel) + At(sideRayAngleSpacingPerLevel) * static_cast<float>(i);
      for (const float angle : {90 + aside, 90 - aside}) {
        SkillObjectExtremeRay& ray = LaunchRay(prefabSideRay, angle);
        // Damage and push are shares of the main ray's values, a quarter by default, while the
        // width comes from a curve of its own.
        ray.damagePerSecond *= sideRayDamageMultiplier;
        ray.pushForce *= sidePushForceMultiplier;
        ray.width = ModifiedSideRayWidth();
        ray.isClearBullet = Level() >= sideRayStartClearBulletFromLevel;
        // Has to come last, because Shoot copies the width and the bullet clearing into the ray's
        // parts.
        ray.Shoot();
      }
    }
  }
};
DESCRIBE(SkillControlExtremeRay, durationPerLevel, mainPushForcePerLevel, mainRayWidthPerLevel,
         sideRayWidthPerLevel, numRayEachSidePerLevel, sideRayAngleOffsetPerLevel,
         sideRayAngleSpacingPerLevel, mainRayStartClearBulletFromLevel, sideRayStartClearBulletFromLevel,
         sideRayDamageMultiplier, sidePushForceMultiplier, durationPrepare, delayAppearMainRay,
         delayAppearSideRay, mainRay, prefabSideRay, vfxStartShoot, vfxEndShoot, vfxlPrepare,
         vfxlPrepareEvolved, sfxPrepare, sfxShoot);

}  // namespace game::skills
