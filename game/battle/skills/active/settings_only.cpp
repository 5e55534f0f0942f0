// Controls that keep the settings of an attack but do not attack: they finish at once. No catalog has them.
#include "engine/particles/effect.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

// Groups of sliding rays from two gun drones.
class SkillControlFocusDeathRaysV2 : public SurvivorActiveSkillControlAbstract {
 public:
  Curve numRayGroupsPerLevel = OverLevel(1, 3), numSubRaysPerLevel = OverLevel(1, 3);
  Curve durationPerLevel = OverLevel(3, 5);
  Curve spreadAnglePerLevel = OverLevel(30, 45), slideAnglePerLevel = OverLevel(30, 45);
  // numRayGroups and numSubRays, not the curves above, are what NumRays multiplies.
  int numRayGroups = 1, numSubRays = 1, numRaycastsPerFrame = 1;
  float shootDuration = 1, spreadAngle = 1, slideAngle = 1;
  float subRaySpacing = 0.5f, subRayBetweenAngle = 5, rayMaxLength = 20;
  float slideAngleRandomness = 3, startAngleRandomness = 3;
  Curve easeSlidingRays = Curve::Smooth({0, 0}, {1, 1});

  // The two guns mirror each other: by default one unit to either side in x.
  Vec3 positionGunLeft{-1, 0, 0}, positionGunRight{1, 0, 0};
  Ref<SceneObject> droneGunTransformLeft, droneGunTransformRight;
  float gunAngleOffset = 0, durationGunMove = 1, durationGunPrepare = 1;
  // Fast at first, then slowing: half of the time covers 1 - 0.5 * 0.5 = 0.75 of the way.
  engine::Easing easeGunMove = engine::Ease::OutQuad;
  Ref<engine::Effect> vfxGunAppear, vfxGunDisappear;
  std::vector<Ref<engine::Effect>> vfxsGunPrepare, vfxlsShooting, vfxsGunStopShoot;
  TemplateRef prefabRay, prefabVfxRayHit;
  SoundFxToPlay sfxShooting;

  // Every group has the same number of rays: 3 groups of 2 make 6. With the defaults it is 1.
  int NumRays() const { return numRayGroups * numSubRays; }
  // Takes the skill's damage as an amount per second and not per hit, so a caller that deals it
  // tick by tick must multiply by the time passed.
  float DamagePerSecond() const { return Damage(); }
};
DESCRIBE(SkillControlFocusDeathRaysV2, numRayGroupsPerLevel, numSubRaysPerLevel, durationPerLevel,
         spreadAnglePerLevel, slideAnglePerLevel, numRayGroups, numSubRays, numRaycastsPerFrame,
         shootDuration, spreadAngle, slideAngle, subRaySpacing, subRayBetweenAngle, rayMaxLength,
         slideAngleRandomness, startAngleRandomness, easeSlidingRays, positionGunLeft, positionGunRight,
         droneGunTransformLeft, droneGunTransformRight, gunAngleOffset, durationGunMove, durationGunPrepare,
         easeGunMove, vfxGunAppear, vfxGunDisappear, vfxsGunPrepare, vfxlsShooting, vfxsGunStopShoot,
         prefabRay, prefabVfxRayHit, sfxShooting);

// Shares the settings and both methods of its base, so a change there reaches this control too.
class SkillControlFocusDeathRays : public SkillControlFocusDeathRaysV2 {
 public:
  bool isUseRaycastToDetectEnemy = true;
  float distanceAllowShoot = 2;
};
// Names only what this class adds; the inherited settings are in the list of its base.
DESCRIBE(SkillControlFocusDeathRays, isUseRaycastToDetectEnemy, distanceAllowShoot);

// Bombs on a grid.
class SkillControlBigBomb : public SurvivorActiveSkillControlAbstract {
 public:
  Curve bombRadiusPerLevel = OverLevel(1, 2), pushForcePerLevel = OverLevel(0.1f, 0.3f),
        pushForceOverRadius = 1;
  float durationCountdown = 1, delaySpawnBetweenBomb = 0.1f, spawnRandomness = 0, pushRatio = 1.5f;
  engine::Rect spawnRect{-1, -1, 2, 2};
  // The default grid has 6 * 8 = 48 cells.
  int spawnColumns = 6, spawnRows = 8;
  engine::LayerMask affectedLayers;
  TemplateRef prefabNotification, vfxExplode, vfxExplodeEvolved;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode;

  // A bomb counts as a wave, so the shared numWaves is the number of bombs.
  int NumBomb() const { return numWaves; }
  // The curve gives the plain radius for the level; Range puts the run's buffs on top.
  float ModifiedBombRadius() const { return Range(At(bombRadiusPerLevel)); }
  float ModifiedPushForce() const { return PushForce(At(pushForcePerLevel)); }
};
DESCRIBE(SkillControlBigBomb, bombRadiusPerLevel, pushForcePerLevel, pushForceOverRadius, durationCountdown,
         delaySpawnBetweenBomb, spawnRandomness, pushRatio, spawnRect, spawnColumns, spawnRows,
         affectedLayers, prefabNotification, vfxExplode, vfxExplodeEvolved, sfxExplode, shakeOnExplode);

}  // namespace game::skills
