// The scenes of Matrix Ray's fight: the bat's entrance, and the merge of both bodies into the boss.
#include "game/battle/bosses/boss11/bodies.h"
#include "game/battle/fight/motion/detach.h"

namespace game::bosses {
namespace {

// Puts all three where they wait for their entrances.
class Boss11Appear : public BossStateAppear {
 public:
  Ref<Boss11Bat> bat;
  Ref<Boss11Shark> shark;
  Ref<SceneObject> mainBossTransform;
  // The boss must wait below the screen's upper edge: above it, it takes no damage from the lasers.
  Vec2 mainBossSpawnPositionRelative, batSpawnPositionRelative, sharkSpawnPositionRelative;

  void SetUp() override {
    BossStateAppear::SetUp();
    bat->SetUp();
    shark->SetUp();
  }

 protected:
  void OnStartAppear() override {
    mainBossTransform->SetWorldPosition(Vec3(ScreenPlace(mainBossSpawnPositionRelative)));
    bat->mainTransform->SetWorldPosition(Vec3(ScreenPlace(batSpawnPositionRelative)));
    shark->mainTransform->SetWorldPosition(Vec3(ScreenPlace(sharkSpawnPositionRelative)));
    FinishAppear();
  }
};
DESCRIBE(Boss11Appear, bat, shark, mainBossTransform, mainBossSpawnPositionRelative, batSpawnPositionRelative,
         sharkSpawnPositionRelative);

// The bat flies in and threatens. The shark keeps still until it is called.
class Boss11ActionBatAppear : public EnemyActionBase {
 public:
  Ref<Boss11BatMovement> batMovement;
  Vec2 batMoveRelativePosition;
  float delayThreaten = 1, durationThreaten = 1;
  Ref<Effect> vfxThreaten;
  SoundFxToPlay sfxThreaten;
  ShakingConfig shakeOnThreaten;
  Ref<Boss11SharkMovement> sharkMovement;
  Ref<BossDropBoosterOnFighting> bossDropBoosterOnFighting;
  Ref<SceneObject> batDropBoosterPoint;
  Ref<MiniBossTintBackgroundColor> backgroundColor;

 protected:
  Routine OnStartAction() override {
    sharkMovement->SetEnabled(false);
    bossDropBoosterOnFighting->dropPoint = batDropBoosterPoint;
    co_await batMovement->MoveToRelatively(batMoveRelativePosition);
    backgroundColor->StartApply();
    co_await Seconds(delayThreaten);
    PlayIfExisted(vfxThreaten.Get());
    sfxThreaten.PlaySound();
    shakeOnThreaten.StartShake();
    co_await Seconds(durationThreaten);
  }
  void OnCanceledAction() override { batMovement->StopMove(); }
  void CleanUp() override { StopIfExisted(vfxThreaten.Get()); }
};
DESCRIBE(Boss11ActionBatAppear, batMovement, batMoveRelativePosition, delayThreaten, durationThreaten,
         vfxThreaten, sfxThreaten, shakeOnThreaten, sharkMovement, bossDropBoosterOnFighting,
         batDropBoosterPoint, backgroundColor);

// Both bodies rage, meet, and fuse in a flash, out of which the boss comes. Places are in the world.
class Boss11ActionMergeSeparatedBoss : public EnemyActionBase {
 public:
  Vec2 mergePosition;
  float durationAngry = 5;
  Ref<SceneObject> mainBossTransform;
  Ref<Boss11Bat> bat;
  Ref<Boss11Shark> shark;
  // From `mergePosition`: where each waits, and where it ends.
  Vec2 batMergePositionOffset, sharkMergePositionOffset;
  Vec2 batOffsetPositionEndTransfoming, sharkOffsetPositionEndTransfoming;
  SoundFxToPlay sfxBatStartMerge, sfxSharkStartMerge;
  float delaySharkStartMerge = 1, delayMergeIntense = 1, durationMerging = 1;
  Vec2 offsetPositionMergeVfx, offsetPositionBossAppear;  // from the bat
  Ref<Effect> vfxMergingIntense, vfxMainBossAppear, vfxAura;
  SoundFxToPlay sfxMergingIntense, sfxMainBossAppear;
  ShakingConfig shakeOnMainBossAppear;
  AnimAssetGroupConfig animAppear, animLaugh;
  float laughDuration = 1;
  Ref<MiniBossTintBackgroundColor> backgroundColorMainBoss;

 protected:
  // The merge is not its own routine, so a cancel does not leave it half done.
  Routine OnStartAction() override { co_await animManager->Run(Merge()); }
  void OnFinishedAction() override { animManager->DoIdle(); }

 private:
  Routine Merge() {
    bat->HurtAndAngry();
    shark->HurtAndAngry();
    co_await Seconds(durationAngry);

    co_await Gather(*bat, batMergePositionOffset);
    sfxBatStartMerge.PlaySound();
    co_await Seconds(delaySharkStartMerge);
    co_await Gather(*shark, sharkMergePositionOffset);
    sfxSharkStartMerge.PlaySound();
    co_await Seconds(delayMergeIntense);

    PlayAtBat(vfxMergingIntense.Get());
    sfxMergingIntense.PlaySound();
    bat->StartTransformAndMerge(mergePosition + batOffsetPositionEndTransfoming, durationMerging);
    shark->StartTransformAndMerge(mergePosition + sharkOffsetPositionEndTransfoming, durationMerging);
    co_await Seconds(durationMerging);

    Reveal();
    co_await Seconds(laughDuration);
  }

  void Reveal() {
    backgroundColorMainBoss->StartApply();
    StopIfExisted(vfxMergingIntense.Get());
    PlayAtBat(vfxMainBossAppear.Get());
    sfxMainBossAppear.PlaySound();
    shakeOnMainBossAppear.StartShake();
    mainBossTransform->SetWorldPosition(BesideBat(offsetPositionBossAppear));
    PlayIfExisted(vfxAura.Get());
    animManager->PlayAnimGroup(animAppear);
    animManager->AppendAnim(animLaugh);
    bat->DisappearAfterMerge();
    shark->DisappearAfterMerge();
  }

  Outcome Gather(Boss11SeparatedBoss& body, Vec2 offset) {
    return CalledBack(*this,
                      [&](engine::Callback<> done) { body.StartPrepareMerge(mergePosition + offset, done); });
  }
  Vec3 BesideBat(Vec2 offset) const { return bat->mainTransform->WorldPosition() + Vec3(offset); }
  void PlayAtBat(Effect* effect) {
    if (effect) Detach(*effect->object, *object);
    PlayIfExisted(effect, BesideBat(offsetPositionMergeVfx));
  }
};
DESCRIBE(Boss11ActionMergeSeparatedBoss, mergePosition, durationAngry, mainBossTransform, bat, shark,
         batMergePositionOffset, sharkMergePositionOffset, batOffsetPositionEndTransfoming,
         sharkOffsetPositionEndTransfoming, sfxBatStartMerge, sfxSharkStartMerge, delaySharkStartMerge,
         delayMergeIntense, durationMerging, offsetPositionMergeVfx, offsetPositionBossAppear,
         vfxMergingIntense, vfxMainBossAppear, vfxAura, sfxMergingIntense, sfxMainBossAppear,
         shakeOnMainBossAppear, animAppear, animLaugh, laughDuration, backgroundColorMainBoss);

// From here on only the boss acts.
class Boss11ActionSetUpPhase2 : public EnemyActionBase {
 public:
  std::vector<Ref<SceneObject>> bossObjects;  // are destroyed
  Ref<BossDropBoosterOnFighting> bossDropBoosterOnFighting;
  Ref<SceneObject> mainBossDropBoosterPoint;

 protected:
  Routine OnStartAction() override {
    bossDropBoosterOnFighting->dropPoint = mainBossDropBoosterPoint;
    for (const Ref<SceneObject>& body : bossObjects) {
      if (body) Destroy(*body);
    }
    co_return;
  }
};
DESCRIBE(Boss11ActionSetUpPhase2, bossObjects, bossDropBoosterOnFighting, mainBossDropBoosterPoint);

}  // namespace
}  // namespace game::bosses
