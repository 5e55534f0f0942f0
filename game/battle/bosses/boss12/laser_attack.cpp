// Optobuz's beam: it charges, swims above the ship and burns straight down, while its muzzle throws fans of
// bullets that move in steps.
#include "engine/collision/collider.h"
#include "engine/object/pool.h"
#include "game/battle/bosses/boss10/swim.h"
#include "game/battle/bosses/framework/enemy_attack_base.h"
#include "game/battle/bullets/plain/contact_damage.h"
#include "game/battle/field/ship_facts.h"

namespace game::bosses {
namespace {

// Flies a staircase of vertical and horizontal legs, whose mean heading is its direction. A hit does not stop
// it.
class Boss12BulletFromLaser : public Component, public IAffectedByBoosterBomb {
 public:
  Ref<Trail> trail;
  float delayTrail = 0.5f;  // at any speed
  // Speed shortens the flight and the legs and quickens the bullet by the same factor, so the path
  // stays the same: 5 seconds at 4 make 20 units, at speed 2 flown in 2.5 seconds.
  float flyDuration = 5, flySpeed = 4, changeDirectionInterval = 1;
  Ref<Effect> vfxColliding;

  void SetUpMetric(float newDamage, float newSpeed, float newDifficulty) {
    damage = newDamage, speed = newSpeed, difficulty = newDifficulty;
  }

  void StartShoot(Vec2 startPosition, Vec2 direction) {
    object->SetWorldPosition({startPosition, object->WorldPosition().z});
    burst.Join(startPosition);
    timeToVanish = Time().time + flyDuration / speed;
    // A level direction gets a slight downward tilt, because the first leg is vertical and
    // BeginLeg would divide by a length of zero.
    normDirection = direction.y == 0 ? Normalized(Vec2(direction.x, -0.01f)) : direction;
    BeginLeg({0, normDirection.y});
    // The trail waits until the bullet is on its way; StartTrail then clears what was recorded
    // before, so no streak leads in from an earlier place.
    trail->emitting = false;
    After(delayTrail, &Boss12BulletFromLaser::StartTrail);
  }
  void Vanish() { object->SetActive(false); }
  void OnBoosterBombExplodeHit() override { Vanish(); }

  void Step() override {
    if (Time().time > timeToVanish) return Vanish();
    if (Time().time > nextTimeChangeDirection) {
      // Legs take turns: sideways after a vertical one, vertical after a sideways one. A bullet
      // without a sideways share just begins another vertical leg.
      const bool goesSideways = currentVelocity.y != 0 && normDirection.x != 0;
      BeginLeg(goesSideways ? Vec2(normDirection.x, 0) : Vec2(0, normDirection.y));
    }
    object->SetWorldPosition(object->WorldPosition() +
                             Vec3(currentVelocity * (flySpeed * speed * Time().delta)));
  }

  void Touched(const Contact& contact) override {
    if (contact.object.tag != "Player") return;
    // The damage is cut to a whole number. The effect plays on each touch of the ship, even when
    // the burst lets no damage through.
    const float hit = std::trunc(damage);
    if (Ship() && burst.Hurts(hit)) Ship()->TakeHit(hit);
    PlayIfExisted(vfxColliding.Get());
  }

 private:
  // `part` is the direction's share along one axis.
  void BeginLeg(Vec2 part) {
    // Each leg is flown at full speed, and the share decides how long it lasts. For the direction
    // (0.6, -0.8) that is 0.8 seconds down and 0.6 sideways by default, which adds up to the
    // wanted heading. The share must not be zero.
    currentVelocity = part / Length(part);
    nextTimeChangeDirection = Time().time + changeDirectionInterval * Length(part) / speed;
    // Turns the object's upward side to the heading: a leg to the right, at angle 0, gives -90.
    object->SetWorldAngle(AngleOf(currentVelocity) - 90);
  }
  void StartTrail() {
    trail->Clear();
    trail->emitting = true;
  }

  Burst burst;
  float damage = 1, speed = 1;
  float difficulty = 1;  // stored only
  double timeToVanish = 0, nextTimeChangeDirection = 0;
  Vec2 normDirection, currentVelocity{0, -1};
};
DESCRIBE(Boss12BulletFromLaser, trail, delayTrail, flyDuration, flySpeed, changeDirectionInterval,
         vfxColliding);

// Each wave goes through a fixed chain: take position, open, charge, swim above the ship, warn,
// burn through the phases, throw the final fan, close. The beam deals no damage by itself; the
// contact component on its collider gets the amount from GetDamage, which follows the phase now
// burning.
class Boss12Attack3Laser : public EnemyAttackBase, public IGetDamage {
 public:
  struct LaserPhaseConfig {
    Ref<Effect> vfxLaser;
    SoundFxToPlay sfxShootLaser;
    ShakingConfig shakingOnShootLaser;
    // Each entry is one fan thrown while the beam burns, so the length of this list also sets how
    // long the phase lasts: by default 5 fans with 1 second after each, at speed 1.
    std::vector<int> numBulletEachBulletWave{3, 5, 7, 11, 13};  // pairs
    std::vector<float> sideRangeShootEachBulletWave{60};        // degrees; the last serves the later waves
    float delayAfterOneBulletWave = 1, increaseNumBulletWavesPerDifficulty = 10;
    float laserRadius = 1;  // the whole width of the hit area
    float damageScale = 1;  // for each second
  };

  AnimAssetGroupConfig animIdle, animOpen, animClose, animPrepare;
  float durationAnimOpen = 1, durationAnimClose = 1;
  SoundFxToPlay sfxOpen, sfxClose, sfxPrepare, sfxNotify, sfxShootBullets, sfxFinalShoot;
  Ref<Boss10MoveSwim> bossMove;
  Vec2 positionPrepare;
  float positionShootOffsetAbovePlayer = 10;
  int numLaserWaves = 3;
  Ref<Effect> vfxPrepare, vfxNotifyShoot, vfxFinalShoot;
  float durationPrepare = 1, delayShootAfterNotify = 0.5f, distanceNotify = 1;

  Ref<BoxCollider> laserCollider;  // the beam runs along its x axis
  std::vector<LaserPhaseConfig> laserPhaseConfigs;
  TemplateRef prefabBullet;
  Ref<SceneObject> gunTip;
  float bulletDamageScale = 0.5f;
  int finalNumBullet = 13;
  float finalShootAngleOffset = 2, finalSpreadAngle = 170, increaseFinalNumBulletWavesPerDifficulty = 10;
  float delayAfterFinalShoot = 0;  // at any speed

  void SetUp() override {
    EnemyAttackBase::SetUp();
    laserCollider->object->SetActive(false);
    // Makes this attack the source the collider asks, so the damage can change between phases
    // without touching the component.
    if (auto* contact = laserCollider->Get<CollWithShipContinuously>()) contact->damageSource = this;
  }
  int GetDamage() override { return currentLaserDamage; }

 protected:
  Routine StartAttack() override {
    // A cancel switches the collider off but leaves the last phase's damage standing, so it is
    // cleared here.
    currentLaserDamage = 0;
    for (int wave = 0; wave < std::max(numLaserWaves, 1); ++wave) {
      animManager->PlayAnimGroup(animIdle);
      co_await bossMove->MoveToRelatively(positionPrepare);
      co_await PlayAnimAndWait(animOpen, durationAnimOpen, &sfxOpen);
      PlayIfExisted(vfxPrepare.Get());
      co_await PlayAnimAndWait(animPrepare, durationPrepare, &sfxPrepare);
      // The ship's place is read once, before the warning. The boss does not follow it afterwards,
      // which leaves time to get out from under the beam.
      co_await bossMove->MoveTo(TargetPosition() + Vec2(0, positionShootOffsetAbovePlayer));
      co_await Warn();

      // Stays on across all phases, so the beam does not break between them; each Burn only
      // changes its damage and width.
      laserCollider->object->SetActive(true);
      for (const LaserPhaseConfig& phase : laserPhaseConfigs) co_await Burn(phase);
      currentLaserDamage = 0;
      laserCollider->object->SetActive(false);

      ThrowFinalFan();
      if (delayAfterFinalShoot > 0) co_await Seconds(delayAfterFinalShoot);
      co_await PlayAnimAndWait(animClose, durationAnimClose, &sfxClose);
    }
  }

  // A cancel can come at any step, so everything that may be running is stopped here, including
  // the effects of all phases, as it is not recorded which one was burning.
  void OnCanceledAction() override {
    bossMove->StopMove();
    StopIfExisted(vfxPrepare.Get());
    StopIfExisted(vfxNotifyShoot.Get());
    laserCollider->object->SetActive(false);
    for (const LaserPhaseConfig& phase : laserPhaseConfigs) StopIfExisted(phase.vfxLaser.Get());
  }
  void CleanUp() override { animManager->PlayAnimGroup(animIdle); }

 private:
  // It bobs once.
  Routine Warn() {
    // The charging effect has been kept up during the swim and ends only now.
    StopIfExisted(vfxPrepare.Get());
    PlayIfExisted(vfxNotifyShoot.Get());
    sfxNotify.PlaySound();
    // Stops the swimming before the height is read, so that only the two tweens move the boss and
    // it comes back to where it was.
    bossMove->StopMove();
    // Up and down take half the delay each: 0.25 seconds by default at speed 1.
    const float y = BodyPosition().y, half = delayShootAfterNotify / speed / 2;
    co_await Owned(Tween(mainTransform).InWorld().MoveYTo(y + distanceNotify, half).Ease(Ease::OutQuad));
    co_await Owned(Tween(mainTransform).InWorld().MoveYTo(y, half).Ease(Ease::InQuint));
    StopIfExisted(vfxNotifyShoot.Get());
  }

  Routine Burn(const LaserPhaseConfig& phase) {
    PlayIfExisted(phase.vfxLaser.Get());
    phase.sfxShootLaser.PlaySound();
    phase.shakingOnShootLaser.StartShake();
    // Whole points for each second, set before the first wait so the beam never burns with the
    // former phase's value.
    currentLaserDamage = Rounded(phase.damageScale * damage);
    // Only the width changes; the length along x stays as set up.
    laserCollider->size = {laserCollider->size.x, phase.laserRadius};
    const std::vector<float>& ranges = phase.sideRangeShootEachBulletWave;
    for (size_t wave = 0; wave < phase.numBulletEachBulletWave.size(); ++wave) {
      const int pairs =
          phase.numBulletEachBulletWave[wave] + Extra(phase.increaseNumBulletWavesPerDifficulty);
      // The range is split evenly: 3 pairs over 60 degrees stand at 20, 40 and 60 on each side,
      // and 13 pairs about 4.6 apart. Later waves use the last range, so there must be at least
      // one. The lower bound of 1 avoids dividing by zero.
      const float step =
          ranges.at(std::min(wave, ranges.size() - 1)) / static_cast<float>(std::max(pairs, 1));
      // The first fan goes without this sound, as the beam's own has just begun.
      if (wave > 0) sfxShootBullets.PlaySound();
      ThrowFan(pairs, step, step);
      co_await Scaled(phase.delayAfterOneBulletWave);
    }
    StopIfExisted(phase.vfxLaser.Get());
  }

  void ThrowFinalFan() const {
    const int pairs = finalNumBullet + Extra(increaseFinalNumBulletWavesPerDifficulty);
    // By default 13 pairs have 12 gaps of about 14.2 degrees, so they reach from 2 to 172 degrees,
    // almost straight up.
    ThrowFan(pairs, finalShootAngleOffset, finalSpreadAngle / static_cast<float>(std::max(pairs - 1, 1)));
    PlayIfExisted(vfxFinalShoot.Get());
    sfxFinalShoot.PlaySound();
  }

  // Mirrored pairs; the angles are from straight down.
  void ThrowFan(int pairs, float first, float step) const {
    for (int pair = 0; pair < pairs; ++pair) {
      // Taking off 90 turns an angle from straight down into a direction: 20 becomes -70, down and
      // slightly to the right. Flipping x gives its twin on the left.
      const Vec2 right = Direction(first + step * static_cast<float>(pair) - 90);
      for (const Vec2 direction : {Vec2(-right.x, right.y), right}) {
        Boss12BulletFromLaser& bullet = *Spawn(*prefabBullet).Get<Boss12BulletFromLaser>();
        // Comes before StartShoot, which divides the flight and leg times by the speed.
        bullet.SetUpMetric(damage * bulletDamageScale, speed, difficulty);
        bullet.StartShoot(gunTip->WorldPosition().XY(), direction);
      }
    }
  }

  // At difficulty 1.3 with 10 per difficulty this adds 3. Below 1 it is negative and takes pairs
  // away; at zero pairs or fewer ThrowFan throws nothing.
  int Extra(float perDifficulty) const { return Rounded((difficulty - 1) * perDifficulty); }

  int currentLaserDamage = 0;
};
DESCRIBE(Boss12Attack3Laser::LaserPhaseConfig, vfxLaser, sfxShootLaser, shakingOnShootLaser,
         numBulletEachBulletWave, sideRangeShootEachBulletWave, delayAfterOneBulletWave,
         increaseNumBulletWavesPerDifficulty, laserRadius, damageScale);
DESCRIBE(Boss12Attack3Laser, animIdle, animOpen, animClose, animPrepare, durationAnimOpen, durationAnimClose,
         sfxOpen, sfxClose, sfxPrepare, sfxNotify, sfxShootBullets, sfxFinalShoot, bossMove, positionPrepare,
         positionShootOffsetAbovePlayer, numLaserWaves, vfxPrepare, vfxNotifyShoot, vfxFinalShoot,
         durationPrepare, delayShootAfterNotify, distanceNotify, laserCollider, laserPhaseConfigs,
         prefabBullet, gunTip, bulletDamageScale, finalNumBullet, finalShootAngleOffset, finalSpreadAngle,
         increaseFinalNumBulletWavesPerDifficulty, delayAfterFinalShoot);

}  // namespace
}  // namespace game::bosses
