// The lasers of the shark, the bat and the merged boss. Each takes aim, warns, and fires a short beam at a
// cue of its animation. Half-way through the beam's life one sweep finds what it hits; a body's laser hits
// the other body too.
#include "engine/collision/collisions.h"
#include "game/battle/bosses/boss11/bodies.h"
#include "game/battle/field/burst.h"
#include "game/battle/field/ship_facts.h"

namespace game::bosses {
namespace {

// The effects, lines and beams are lists, since the merged boss has two of each.
class Boss11Laser : public BossAttackGeneral {
 public:
  AnimAssetGroupConfig animHold, animShoot;
  Name nameEventShot;
  int numOfWaves = 3;
  float delayBetweenWave = 1, durationPrepare = 2, delayShootAfterNotify = 0.5f;
  float distanceNotify = 1;  // of the recoil that warns
  float durationLaserExist = 0.25f;
  std::vector<Ref<Effect>> vfxPrepare, vfxNotifyShoot, vfxAfterLaser;
  std::vector<Ref<SceneObject>> lineProjectile, vfxLaser;  // the aiming lines and the beams
  SoundFxToPlay sfxPrepare, sfxNotify, sfxShootLaser;
  ShakingConfig shakingOnShootLaser;
  Ref<MiniBossShooterBase> shooter;  // fires with the beam; may be none
  Ref<SceneObject> gunTip;           // the beam runs to its right
  float laserWidth = 1;              // a radius
  LayerMask collisionLayer;

  void SetUp() override {
    BossAttackGeneral::SetUp();
    if (shooter) SetUpShooter(*shooter);
    Show(lineProjectile, false);
  }

 protected:
  virtual Routine Wave() = 0;
  virtual void Burn(const std::vector<Hit>& hits) = 0;

  Routine StartShoot() final {
    for (int wave = 0; wave < std::max(numOfWaves, 1); ++wave) {
      if (wave > 0) co_await Scaled(delayBetweenWave);
      co_await Wave();
    }
  }

  void OnCanceledAction() override {
    sequenceMoveNotify.End();
    StopParticlesGroup(vfxPrepare);
    EndWarning();
    Show(vfxLaser, false);
    if (shooter) shooter->StopShoot();
  }

  static void Show(const std::vector<Ref<SceneObject>>& things, bool on) {
    for (const Ref<SceneObject>& thing : things) thing->SetActive(on);
  }

  Routine Prepare(bool isAimShown = true) {
    PlayParticlesGroup(vfxPrepare);
    sfxPrepare.PlaySound();
    Show(lineProjectile, isAimShown);
    co_await Scaled(durationPrepare);
  }

  void Warn() {
    StopParticlesGroup(vfxPrepare);
    PlayParticlesGroup(vfxNotifyShoot);
  }
  void EndWarning() {
    StopParticlesGroup(vfxNotifyShoot);
    Show(lineProjectile, false);
  }

  // A body's shot: it draws back by `recoil`, snaps forward and fires. A vertical recoil leaves its x alone,
  // since the bat may still glide.
  Routine RecoilAndFire(Vec2 recoil) {
    Warn();
    sfxNotify.PlaySound();
    const float half = delayShootAfterNotify / speed / 2;
    const auto moveTo = [&](Vec2 place) -> Tween {
      return recoil.x == 0 ? Tween(mainTransform).MoveYTo(place.y, half)
                           : Tween(mainTransform).MoveTo(place, half);
    };
    sequenceMoveNotify = Sequence()
                             .Append(moveTo(BodyPosition() + recoil).Ease(Ease::OutQuad))
                             .Append(moveTo(BodyPosition()).Ease(Ease::InQuint));
    co_await Scaled(delayShootAfterNotify);
    EndWarning();
    co_await Fire();
  }

  Routine Fire() {
    const Outcome cue = CountShots({nameEventShot}, 1, {this, &Boss11Laser::OnCue});
    animManager->PlayAnimGroup(animShoot);
    co_await cue;
    co_await Seconds(durationLaserExist / 2);
    constexpr float kReach = 20;
    const Vec2 from = gunTip->WorldPosition().XY(), way = gunTip->ToWorld(Vec3(1, 0, 0)).XY() - from;
    Burn(Colliders().All(Probe::Circle(from, laserWidth).Moved(way, kReach), collisionLayer));
    co_await Seconds(durationLaserExist / 2);
    Show(vfxLaser, false);
    PlayParticlesGroup(vfxAfterLaser);
  }

  void BurnShip(const Hit& hit) {
    const float whole = std::trunc(damage);
    if (IShip* const ship = hit->Get<IShip>(); ship && burst.Hurts(whole)) ship->TakeHit(whole);
  }

  // The ship with each of its colliders, and the other body once.
  template <class OtherBody>
  void BurnShipAnd(const std::vector<Hit>& hits) {
    OtherBody* body = nullptr;
    for (const Hit& hit : hits) {
      if (hit->tag == "Player") {
        BurnShip(hit);
      } else if (!body && (body = hit->Get<OtherBody>())) {
        body->TakedDamageByLaser();
      }
    }
  }

 private:
  void OnCue() {
    EndWarning();
    burst.Join(gunTip->WorldPosition().XY());
    if (shooter) Shoot(*shooter);
    Show(vfxLaser, true);
    sfxShootLaser.PlaySound();
    shakingOnShootLaser.StartShake();
  }

  RunningTween sequenceMoveNotify;
  Burst burst;  // of a beam and the bullets that begin with it
};
DESCRIBE(Boss11Laser, animHold, animShoot, nameEventShot, numOfWaves, delayBetweenWave, durationPrepare,
         delayShootAfterNotify, distanceNotify, durationLaserExist, vfxPrepare, vfxNotifyShoot, vfxAfterLaser,
         lineProjectile, vfxLaser, sfxPrepare, sfxNotify, sfxShootLaser, shakingOnShootLaser, shooter, gunTip,
         laserWidth, collisionLayer);

// It opens once, follows the ship from above and fires straight down.
class Boss11BatAttackLaser : public Boss11Laser {
 public:
  Ref<Boss11BatMovement> bossMove;
  float offsetAboveTarget = 10;

 protected:
  Routine Wave() override {
    animManager->PlayAnimGroup(animHold);
    if (target) bossMove->StartAutoMoveToTarget(*target, {0, offsetAboveTarget});
    co_await Prepare();
    bossMove->StopMove();
    co_await RecoilAndFire({0, distanceNotify});
  }
  void Burn(const std::vector<Hit>& hits) override { BurnShipAnd<Boss11SharkTakedDamageByLaser>(hits); }
  void OnCanceledAction() override { Boss11Laser::OnCanceledAction(), StopParticlesGroup(vfxAfterLaser); }
};
DESCRIBE(Boss11BatAttackLaser, bossMove, offsetAboveTarget);

// For each wave it swims towards the ship and opens anew. It never closes.
class Boss11SwimmingLaser : public Boss11Laser {
 public:
  Ref<Boss11SharkMovement> bossMove;
  bool isShootWhenNearDestination = true;
  float delayShootAfterMove = 1;  // stored only

 protected:
  Routine StartAttack() override { return StartShoot(); }

  Routine SwimAndAim(bool isAimShown = true) {
    animManager->DoIdle();
    co_await bossMove->SwimTowards(TargetPosition(), isShootWhenNearDestination);
    co_await PlayAnimAndWait(animOpen, durationAnimOpen, &sfxOpen);
    PlayAtSpeed(animHold);
    co_await Prepare(isAimShown);
  }
  void AimAgain() {
    bossMove->isEnableRotate = true;
    animManager->PlayAnimGroup(animHold);
  }

  void CleanUp() override {
    Boss11Laser::CleanUp();
    bossMove->StopMove();
    bossMove->isEnableRotate = true;
  }
};
DESCRIBE(Boss11SwimmingLaser, bossMove, isShootWhenNearDestination, delayShootAfterMove);

class Boss11SharkAttackLaser : public Boss11SwimmingLaser {
 protected:
  Routine Wave() override {
    co_await SwimAndAim();
    bossMove->isEnableRotate = false;
    co_await RecoilAndFire(mainTransform->Up().XY() * distanceNotify);
    AimAgain();
  }
  void Burn(const std::vector<Hit>& hits) override { BurnShipAnd<Boss11BatTakedDamageByLaser>(hits); }
  void OnCanceledAction() override { Boss11Laser::OnCanceledAction(), StopParticlesGroup(vfxAfterLaser); }
};
DESCRIBE(Boss11SharkAttackLaser);

// The merged boss fires several shots from each place. It swims only during this attack.
class Boss11Attack3TwinLaser : public Boss11SwimmingLaser {
 public:
  int numShootsEachWave = 5;
  float delayBetweenShoot = 1;
  float offsetToTarget = 5;  // stored only

 protected:
  Routine StartAttack() override {
    bossMove->SetEnabled(true);
    bossMove->isEnableRotate = true;
    return Boss11SwimmingLaser::StartAttack();
  }

  Routine Wave() override {
    co_await SwimAndAim(/*isAimShown=*/false);
    for (int shot = 0; shot < std::max(numShootsEachWave, 1); ++shot) {
      if (shot > 0) co_await Seconds(delayBetweenShoot);
      Warn();
      Show(lineProjectile, true);
      bossMove->isEnableRotate = false;
      co_await Seconds(delayShootAfterNotify);
      co_await Fire();
      AimAgain();
    }
  }

  void Burn(const std::vector<Hit>& hits) override {
    const auto ship = std::ranges::find_if(hits, [](const Hit& hit) { return hit->tag == "Player"; });
    if (ship != hits.end()) BurnShip(*ship);
  }

  void CleanUp() override {
    Boss11SwimmingLaser::CleanUp();
    bossMove->SetEnabled(false);
  }
};
DESCRIBE(Boss11Attack3TwinLaser, numShootsEachWave, delayBetweenShoot, offsetToTarget);

}  // namespace
}  // namespace game::bosses
