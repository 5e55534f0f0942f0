// Shock wave: after a warning, a blast around the character hurts and pushes back all within its radius.
#include "engine/particles/effect.h"
#include "game/battle/survivor/skills/skill_control.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game::skills {

class SkillControlShockWave : public SurvivorActiveSkillControlAbstract {
 public:
  Curve radiusPerLevel = OverLevel(3, 5), pushForcePerLevel = OverLevel(0.5f, 1);
  float notifyDuration = 1, durationPush = 0.25f;
  int startAffectBulletFromLevel = 7, collisionCheckCountPerFrame = 5;

  Ref<engine::Effect> vfxlNotify, vfxlNotifyEvolved, vfxExplode, vfxExplodeEvolved;
  std::vector<Ref<SceneObject>> objectsScaleByRadius;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeExplode;

  // The routine clears a warning only after its wait. A skill cancelled before that needs it done
  // here, for both forms.
  void CancelSkill() override {
    SurvivorActiveSkillControlAbstract::CancelSkill();
    vfxlNotify->Clear();
    vfxlNotifyEvolved->Clear();
  }

 private:
  float ModifiedRadius() const { return Range(At(radiusPerLevel)); }

  void OnLevelChanged() override { ShowRadius(); }
  void ShowRadius() {
    // The radius itself is the scale, so these objects must have a radius of 1 at scale 1 to show
    // the true reach.
    for (const Ref<SceneObject>& shown : objectsScaleByRadius) shown->SetScale(ModifiedRadius());
  }

  Routine OnTriggerSkill() override {
    ShowRadius();  // a passive skill may have widened it
    ByForm(vfxlNotify, vfxlNotifyEvolved)->Play();
    co_await engine::Seconds(notifyDuration);

    ByForm(vfxlNotify, vfxlNotifyEvolved)->Clear();
    ByForm(vfxExplode, vfxExplodeEvolved)->Play();
    sfxExplode.PlaySound();
    shakeExplode.StartShake();
    co_await engine::NextTick();

    // Read after the warning, so a character that walked on in the meantime strikes from where it
    // is now. The centre then stays fixed for all strikes, though they may take several ticks.
    const Blow blow{.damage = Damage(),
                    .pushAway = PushForce(At(pushForcePerLevel)),
                    .center = Position(),
                    .pushDuration = durationPush,
                    .clearsBullets = Level() >= startAffectBulletFromLevel};
    // The targets are gathered once, so whoever walks in later is spared. At 5 a tick, 12 of them
    // take three ticks; a setting of 0 or less counts as 1, so that each tick makes progress.
    co_await StrikeEach(TargetsIn(Probe::Circle(blow.center, ModifiedRadius()), INT_MAX, blow.clearsBullets),
                        blow, {.eachTick = std::max(collisionCheckCountPerFrame, 1), .waitsFirst = true});
  }
};
DESCRIBE(SkillControlShockWave, radiusPerLevel, pushForcePerLevel, notifyDuration, durationPush,
         startAffectBulletFromLevel, collisionCheckCountPerFrame, vfxlNotify, vfxlNotifyEvolved, vfxExplode,
         vfxExplodeEvolved, objectsScaleByRadius, sfxExplode, shakeExplode);

}  // namespace game::skills
