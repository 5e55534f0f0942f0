// Vanta Squid wanders and spits bubbles of oil. Some leave puddles, in which the screen goes dark. The oil
// outlasts the attack: its next run or the end of the phase clears it.
#include "engine/object/pool.h"
#include "game/battle/bosses/boss10/squid_attack.h"
#include "game/battle/fight/hazards/oil.h"

namespace game::bosses {
namespace {

class Boss10Attack4OilBubbleGun : public Boss10AttackBase {
 public:
  AnimAssetGroupConfig animPrepare;
  TemplateRef prefabDarkOverlay;
  float prepareDuration = 1;
  Ref<Effect> vfxPrepare;
  SoundFxToPlay sfxPrepare, sfxShoot;
  Ref<SceneObject> gunTip;
  float bulletFlyDuration = 5;
  Vec2 initVelocity{0, -1};
  TemplateRef prefabBulletOilPuddle, prefabBulletOilStrike;
  float bulletOilPuddleDamageScale = 0.5f, bulletOilStrikeDamageScale = 1;
  int baseNumBullets = 10;
  float chanceCreatePuddleBullets = 0.5f;
  float delayFirstShoot = 0, waitTimeBetweenShoot = 1;
  TemplateRef prefabMuzzle;
  float waitAfterShoot = 0;                         // the closing included
  float puddleExistDuration = 15, puddleScale = 1;  // both grow with the square of the difficulty
  SoundFxToPlay sfxEnterPuddle, sfxExitPuddle;

  void SetUp() override {
    Boss10AttackBase::SetUp();
    // One overlay serves all the puddles and is kept between runs of the attack. It has to exist
    // before OnSetUpMetric, which uses it untested.
    darkOverlay = Clone(*prefabDarkOverlay).Get<EffectOverlayFade>();
    darkOverlay->Activate();
  }
  void OnEndPhase() override { ClearOil(); }
  void Destroyed() override {
    if (darkOverlay) Destroy(*darkOverlay->object);
  }

 protected:
  void OnSetUpMetric() override { darkOverlay->SetUpMetric(speed, difficulty); }

  Routine StartAttack() override {
    bossMove->StartAutoMove();
    // Clears what the previous run left, so oil from two runs doesn't pile up.
    ClearOil();
    co_await Open();
    PlayAtSpeed(animPrepare);
    PlayIfExisted(vfxPrepare.Get());
    sfxPrepare.PlaySound();
    co_await Scaled(prepareDuration);

    StopIfExisted(vfxPrepare.Get());
    PlayAtSpeed(animShoot);
    co_await Scaled(delayFirstShoot);
    for (int left = TimesDifficulty(baseNumBullets); left > 0; --left) {
      Spit();
      co_await Scaled(waitTimeBetweenShoot);
    }
    // The wait is divided by the speed before the closing is taken off: 4 at speed 2 with a
    // closing of 1 leaves 1 second. The default of 0 gives a negative rest, which is skipped.
    if (const float rest = waitAfterShoot / speed - durationAnimClose; rest > 0) co_await Seconds(rest);
    co_await Close();
  }

  void CleanUp() override {
    StopIfExisted(vfxPrepare.Get());
    PlayAtSpeed(animIdle);
    bossMove->StopMove();
  }

 private:
  void Spit() {
    const Vec3 tip = gunTip->WorldPosition();
    // A chance of 0 never leaves a puddle, since no roll lies below 0.
    const bool leavesPuddle = chanceCreatePuddleBullets > Rules().Range(0.f, 1.f);
    const TemplateRef& kind = leavesPuddle ? prefabBulletOilPuddle : prefabBulletOilStrike;
    auto& bubble = *Spawn(*kind, {.inWorld = tip}).Get<Boss10BulletOil>();
    // Listed before it flies, so that ClearOil can end it at any point of its flight.
    bulletOils.emplace_back(&bubble);
    bubble.SetUpMetric((leavesPuddle ? bulletOilPuddleDamageScale : bulletOilStrikeDamageScale) * damage,
                       speed, difficulty);
    if (leavesPuddle) {
      // The difficulty goes in here as well as through SetUpMetric above. At difficulty 2 the
      // defaults pass an existence of 30 and a scale of 2.
      bubble.StartShoot(tip.XY(), initVelocity, bulletFlyDuration, puddleExistDuration * difficulty,
                        puddleScale * difficulty, darkOverlay.Get(),
                        {this, &Boss10Attack4OilBubbleGun::OnCreatedPuddle});
    } else {
      bubble.StartShootWithoutPuddle(tip.XY(), initVelocity, bulletFlyDuration);
    }
    if (prefabMuzzle) Spawn(*prefabMuzzle, {.inWorld = tip});
    sfxShoot.PlaySound();
  }

  // Called back by a bubble that has made its puddle. The listener is registered with this attack
  // as its owner, which is how ClearOil takes it off again.
  void OnCreatedPuddle(Boss10OilZone* puddle) {
    oilPuddles.emplace_back(puddle);
    puddle->onPlayerEnterOrExit.Add(this, &Boss10Attack4OilBubbleGun::OnPlayerEnterOrExit);
  }

  void OnPlayerEnterOrExit() {
    // Asks all the puddles and not just the one that reported, because they may overlap: leaving
    // one while still inside another must keep the screen dark.
    const bool isInOil = std::ranges::any_of(
        oilPuddles, [](const LifeRef<Boss10OilZone>& puddle) { return puddle && puddle->IsPlayerInside(); });
    // Stores the new state and returns if it equals the old one, so a step from one puddle into an
    // overlapping one neither fades nor sounds again.
    if (isInOil == std::exchange(isDarkOverlayShown, isInOil)) return;
    isInOil ? darkOverlay->FadeIn() : darkOverlay->FadeOut();
    (isInOil ? sfxEnterPuddle : sfxExitPuddle).PlaySound();
  }

  // Bubbles first: they pop into puddles.
  void ClearOil() {
    // The list is taken out of the member before the loop, so a bubble that ends can't disturb it.
    // Puddles made by this loop join `oilPuddles` and are removed by the next one.
    for (const LifeRef<Boss10BulletOil>& bubble : std::exchange(bulletOils, {})) {
      if (bubble) bubble->EndBulletLifetime();
    }
    for (const LifeRef<Boss10OilZone>& puddle : std::exchange(oilPuddles, {})) {
      if (!puddle) continue;
      // Taken off before the removal, so that an exit reported by it doesn't play the sound or
      // touch the overlay.
      puddle->onPlayerEnterOrExit.RemoveOwner(this);
      puddle->Remove();
    }
    // With the listeners gone nobody else would lift the darkness. No exit sound is played here.
    if (std::exchange(isDarkOverlayShown, false)) darkOverlay->FadeOut();
  }

  Ref<EffectOverlayFade> darkOverlay;
  bool isDarkOverlayShown = false;
  // Bubbles that end by themselves leave dead references here until the next ClearOil, hence the
  // tests there.
  std::vector<LifeRef<Boss10BulletOil>> bulletOils;
  std::vector<LifeRef<Boss10OilZone>> oilPuddles;
};
DESCRIBE(Boss10Attack4OilBubbleGun, animPrepare, prefabDarkOverlay, prepareDuration, vfxPrepare, sfxPrepare,
         sfxShoot, gunTip, bulletFlyDuration, initVelocity, prefabBulletOilPuddle, prefabBulletOilStrike,
         bulletOilPuddleDamageScale, bulletOilStrikeDamageScale, baseNumBullets, chanceCreatePuddleBullets,
         delayFirstShoot, waitTimeBetweenShoot, prefabMuzzle, waitAfterShoot, puddleExistDuration,
         puddleScale, sfxEnterPuddle, sfxExitPuddle);

}  // namespace
}  // namespace game::bosses
