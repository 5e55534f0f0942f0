// Flash Machine's crystals: it charges a few at a time and hurls them at the ship. Each bursts into fragments
// where it lands, or where it touches the ship.
#include "engine/draw/sprite.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/miniboss/movement/movers.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// One crystal, driven from outside: SetChargeProgress grows it, Shoot sends it off through Fly,
// and Explode ends its life from either stage. The flag hasExploded guards all three, so late
// calls on a burst crystal do nothing until Enabled clears it for the next use from the pool.
class MiniBoss002CrystalBullet : public Component, public IAffectedByBoosterBomb {
 public:
  Ref<Sprite> spriteRenderer;
  float maxScale = 1;
  Curve scaleOverProgress{{0, 0}, {1, 1}}, alphaOverProgress{{0, 0}, {1, 1}};  // while it is charged
  float flyingDuration = 2;
  Easing flyingEase = Curve::Smooth({0, 0}, {1, 1});
  Curve alphaCurveOnFly{{0.1f, 0.1f}, {1, 1}};
  Ref<SceneObject> landingMark;  // lies where it will burst, while it flies
  Ref<Effect> effectExplode;
  SoundFxToPlay sfxExplode;
  Ref<ZedoShotCtrl> explodeShotCtrl;
  std::vector<Ref<ZedoBaseShot>> shooters;  // of its fragments
  // The object stays active this long after the burst, with its sprite hidden, before Leave
  // deactivates it.
  float delayReleaseObjectAfterExplode = 1;

  // Its patterns take their amounts and speeds from the lists in turn.
  void SetUp(int fragmentDamage, float flyDuration, const std::vector<int>& amounts,
             const std::vector<float>& speeds) {
    flyingDuration = flyDuration;
    for (size_t i = 0; i < shooters.size(); ++i) {
      shooters[i]->SetDamage(fragmentDamage);
      // The index wraps around: amounts {3, 5} over three shooters give 3, 5, 3. An empty list
      // leaves the shooter's own value alone.
      if (!amounts.empty()) shooters[i]->bulletNum = amounts[i % amounts.size()];
      if (!speeds.empty()) shooters[i]->bulletSpeed = speeds[i % speeds.size()];
    }
  }

  float ChargeProgress() const { return chargeProgress; }
  void SetChargeProgress(float progress) {
    if (hasExploded) return;
    chargeProgress = progress;
    object->SetScale(scaleOverProgress(progress) * maxScale);
    spriteRenderer->color.a = alphaOverProgress(progress);
  }

  void Shoot(Vec2 destination, engine::Callback<> onExploded = {}) {
    if (hasExploded) return;
    callbackOnExploded = std::move(onExploded);
    // Lets go of the boss's spawn point, which would otherwise drag the crystal along in flight.
    object->SetParent(nullptr);
    Run(Fly(destination));
  }

  // Once in each of its lives.
  void Explode() {
    // Tests and sets the flag in one step, so a touch, a booster bomb and the landing can't burst
    // the same crystal twice.
    if (std::exchange(hasExploded, true)) return;
    // Ends Fly, so that a crystal hit on its way bursts where it is and doesn't travel on.
    StopRoutines();
    object->SetParent(nullptr);  // a pooled object must not go down with the boss
    // A crystal can burst half charged, when its scale is still small; this brings the burst to
    // full size.
    object->SetScale(maxScale);
    // Hides the sprite's object alone, as the crystal itself must stay active for Leave to run.
    spriteRenderer->object->SetActive(false);
    if (landingMark) landingMark->SetActive(false);
    PlayIfExisted(effectExplode.Get());
    explodeShotCtrl->StartShotRoutine();
    // The member is emptied before the call, so the callback runs once and isn't kept for the next
    // life.
    std::exchange(callbackOnExploded, {})();
    sfxExplode.PlaySound();
    // Must follow StopRoutines, which would end this routine as well.
    Run(Leave());
  }

  void OnBoosterBombExplodeHit() override { Explode(); }
  // Doesn't ask whether the crystal has been thrown: one that touches the ship while it is still
  // being charged bursts too.
  void Touched(const Contact& contact) override {
    if (contact.object.tag == "Player") Explode();
  }
  void Enabled() override {
    hasExploded = false;
    callbackOnExploded = {};
    spriteRenderer->object->SetActive(true);
  }

 private:
  Routine Fly(Vec2 destination) {
    const Vec3 start = object->WorldPosition();
    if (landingMark) landingMark->SetActive(true);
    // Time is measured from the start of the flight: 0.5 s into a flight of 2 s gives t = 0.25.
    // With a duration of 0 the loop is skipped, so nothing is divided by 0 and the crystal bursts
    // where it started.
    for (const double began = Time().time; Time().time - began < flyingDuration;) {
      const float t = static_cast<float>(Time().time - began) / flyingDuration;
      object->SetWorldPosition(Lerp(start, Vec3(destination, start.z), flyingEase(t)));
      spriteRenderer->color.a = alphaCurveOnFly(t);
      // Set again on each tick, so the mark stays at the destination even if it is a child of the
      // moving crystal.
      if (landingMark) landingMark->SetWorldPosition(destination);
      co_await NextTick();
    }
    Explode();
  }

  Routine Leave() {
    co_await Seconds(delayReleaseObjectAfterExplode);
    object->SetActive(false);
  }

  float chargeProgress = 0;
  engine::Callback<> callbackOnExploded;
  bool hasExploded = false;
};
DESCRIBE(MiniBoss002CrystalBullet, spriteRenderer, maxScale, scaleOverProgress, alphaOverProgress,
         flyingDuration, flyingEase, alphaCurveOnFly, landingMark, effectExplode, sfxExplode, explodeShotCtrl,
         shooters, delayReleaseObjectAfterExplode, Explode);

// Works through shootAmountSequence, one volley per entry: take the crystals, charge them
// together, throw them. The crystals in `held` belong to the current volley; a reference there can
// run empty when a crystal bursts early and leaves, hence the checks before use.
class MiniBoss002StateAttack3 : public MiniBossStateAttack {
 public:
  TemplateRef prefabCrystalBullet;
  float fragmentDamageScale = 1, crystalFlyDuration = 2;
  std::vector<int> crystalBulletAmountEachShooter;
  std::vector<float> crystalBulletSpeedEachShooter;
  std::vector<int> shootAmountSequence;  // crystals in each volley; below 1: by chance
  IntRange randomShootAmountRange{1, 3};
  // Charging.
  Ref<SceneObject> crystalSpawnPosition;
  float crystalSpawnRange = 0.25f, chargeDuration = 2;
  Name animCharge;
  Ref<Effect> effectCharging;
  SoundFxToPlay sfxStartCharge;
  // Throwing.
  Name animShoot;
  float timeEventShoot = 0.25f;  // from the start of the animation
  Ref<Effect> effectShoot;
  SoundFxToPlay sfxShoot;
  float shootDestinationRandomRange = 2;  // around the ship, for all but the first
  float delayBetweenShoot = 0.1f, delayAfterShoot = 1;
  Ref<MinibossMoveWhileShooting> minibossMoveWhileShooting;

  void SetUp(MiniBossStateMachine& boss) override {
    MiniBossStateAttack::SetUp(boss);
    if (minibossMoveWhileShooting) minibossMoveWhileShooting->SetUp(boss);
  }

 protected:
  Routine Attack() override {
    // CleanUp switches this movement off again.
    if (minibossMoveWhileShooting) minibossMoveWhileShooting->EnableMove();
    for (const int amount : shootAmountSequence) {
      PlayLoop(animCharge, kTrack);
      PlayIfExisted(effectCharging.Get());
      sfxStartCharge.PlaySound();
      // A sequence of {2, 0} charges 2 crystals first, then a number drawn from
      // randomShootAmountRange.
      TakeCrystals(amount >= 1 ? amount : randomShootAmountRange.Pick(Rules()));
      // The whole volley shares one clock, so its crystals grow in step. One that has burst but
      // not yet left ignores the progress it is given.
      for (const double began = Time().time; Time().time - began < chargeDuration;) {
        for (const LifeRef<Crystal>& crystal : held) {
          if (crystal) crystal->SetChargeProgress(static_cast<float>(Time().time - began) / chargeDuration);
        }
        co_await NextTick();
      }

      SkeletonAnimation().Play(animShoot, {.track = kTrack});
      SkeletonAnimation().QueueFade(kTrack, 0.25f);
      // Holds the throw back until the animation reaches its throwing moment.
      co_await Seconds(timeEventShoot);
      PlayIfExisted(effectShoot.Get());
      StopIfExisted(effectCharging.Get());
      sfxShoot.PlaySound();
      Throw();
      co_await Seconds(delayBetweenShoot);
    }
    co_await Seconds(delayAfterShoot);
  }

  void CleanUp() override {
    StopIfExisted(effectCharging.Get());
    // Crystals still being charged when the attack ends burst on the spot, which also frees them
    // from the boss. Those already thrown are no longer in the list and fly on.
    for (const LifeRef<Crystal>& crystal : std::exchange(held, {})) {
      if (crystal) crystal->Explode();
    }
    SkeletonAnimation().Fade(kTrack, 0.5f);
    if (minibossMoveWhileShooting) minibossMoveWhileShooting->DisableMove();
  }

 private:
  using Crystal = MiniBoss002CrystalBullet;
  static constexpr int kTrack = 1;

  void TakeCrystals(int count) {
    for (int i = 0; i < count; ++i) {
      // Steps the depth by -0.01 per crystal, so that those lying over one another don't share a
      // z: the third is at -0.02.
      const Vec3 place{Rules().InCircle(crystalSpawnRange), -0.01f * static_cast<float>(i)};
      SceneObject& made =
          Spawn(*prefabCrystalBullet, {.parent = crystalSpawnPosition.Get(), .position = place});
      Crystal* crystal = made.Get<Crystal>();
      crystal->SetUp(Damage(fragmentDamageScale), crystalFlyDuration, crystalBulletAmountEachShooter,
                     crystalBulletSpeedEachShooter);
      // The object comes from the pool with the look of its last life, so its scale and alpha are
      // set before the first tick of charging.
      crystal->SetChargeProgress(0);
      held.emplace_back(crystal);
    }
  }

  void Throw() {
    constexpr Rect kPlayArea{-1, -1, 2, 2};
    for (size_t i = 0; i < held.size(); ++i) {
      Vec2 destination = TargetPosition();
      // The first place in the list aims straight at the target; the others scatter around it and
      // are clamped, since the scatter could lead out of the play area. Places of vanished
      // crystals count too: if the first is gone, the rest still scatter.
      if (i > 0) {
        destination += Rules().InCircle(shootDestinationRandomRange);
        destination = UIPosToWorld::ClampInsideArea(kPlayArea, destination);
      }
      if (held[i]) held[i]->Shoot(destination);
    }
    // Thrown crystals must leave the list, or CleanUp would burst them in flight.
    held.clear();
  }

  std::vector<LifeRef<Crystal>> held;  // of the volley that is being charged
};
DESCRIBE(MiniBoss002StateAttack3, prefabCrystalBullet, fragmentDamageScale, crystalFlyDuration,
         crystalBulletAmountEachShooter, crystalBulletSpeedEachShooter, shootAmountSequence,
         randomShootAmountRange, crystalSpawnPosition, crystalSpawnRange, chargeDuration, animCharge,
         effectCharging, sfxStartCharge, animShoot, timeEventShoot, effectShoot, sfxShoot,
         shootDestinationRandomRange, delayBetweenShoot, delayAfterShoot, minibossMoveWhileShooting);

}  // namespace
}  // namespace game::miniboss
