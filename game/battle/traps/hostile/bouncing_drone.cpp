// The hostile Knuckle: fans of bullets that bounce off the screen's edges.
#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "game/battle/drones/moves/salvo_layout.h"
#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/battle/traps/hostile/hostile_drone.h"

namespace game::traps {

// A bullet that flies straight and turns back at the edges of the view. Shoot has to follow each
// spawn, since a reused bullet still holds its old velocity and bounce count.
class HostileDroneBounceBullet : public Component {
 public:
  float damage = 1, shootFlySpeed = 9;
  int maxBounce = 3;  // it vanishes at the last of these edges
  bool isDisappearOnHit = true;
  Ref<engine::Trail> trailShoot;
  TemplateRef prefabVfxBounce, prefabVfxExplode;
  SoundFxToPlay sfxHit;

  // The direction should have length 1, as its length scales the speed. The trail is cleared so
  // that a reused bullet draws no streak from the place where it last vanished.
  void Shoot(Vec2 direction) {
    if (trailShoot) trailShoot->Clear();
    currentVelocity = direction * shootFlySpeed;
    countBounce = 0;
  }
  void OnHit() {
    PlayOnce(prefabVfxExplode, object->WorldPosition());
    sfxHit.PlaySound();
    if (isDisappearOnHit) Disappear();
  }
  void Disappear() { object->SetActive(false); }

  // Each axis is tested by itself, so a bullet that leaves through a corner uses up two bounces in
  // one frame.
  void Update() override {
    const Vec3 at = object->WorldPosition();
    const engine::Rect seen = SpecialEnemyHelper::View();  // the camera follows the ship
    TurnBack(currentVelocity.x, at.x - seen.Center().x, seen.width);
    TurnBack(currentVelocity.y, at.y - seen.Center().y, seen.height);
    object->SetWorldPosition(at + Vec3(currentVelocity * engine::Time().delta));
    // AngleOf measures from the right, while the bullet's nose is its up axis, hence the 90
    // degrees less.
    object->SetWorldAngle(AngleOf(currentVelocity) - 90);
  }
  void Touched(const engine::Contact& contact) override {
    // Other objects are ignored. A bullet that doesn't disappear on a hit flies on and can hit the
    // ship again.
    if (!Ship() || &contact.object != &Ship()->Object()) return;
    Ship()->TakeHit(Rounded(damage));
    OnHit();
  }

 private:
  // Here place is measured from the middle of the view and span is its full size on that axis.
  void TurnBack(float& velocity, float place, float span) {
    // Turns only a bullet that is outside and still moving away. With a span of 10, a place of 5.2
    // and a velocity of 9, it becomes -9. If the next frame finds it at 5.05, the product is
    // negative and no second bounce is counted.
    if (std::abs(place) <= span / 2 || velocity * place <= 0) return;
    velocity = -velocity;
    PlayOnce(prefabVfxBounce, object->WorldPosition());
    if (++countBounce >= maxBounce) Disappear();
  }

  Vec2 currentVelocity;
  int countBounce = 0;
};
DESCRIBE(HostileDroneBounceBullet, damage, shootFlySpeed, maxBounce, trailShoot, isDisappearOnHit,
         prefabVfxBounce, prefabVfxExplode, sfxHit);

// Each run calls Prepare once, then SingleAttack after each flight to a new place. SingleAttack
// starts the volleys, and the animation's events call Shoot, which fires one fan.
class HostileDrone007 : public VolleyDrone {
 public:
  float rotateLerpRatio = 0.1f;
  TemplateRef bulletPrototype;
  float delayBeforeShoot = 1, delayAfterShoot = 0;
  bool isBulletDisappearOnHit = true;
  float layoutRandomness = 0.5f;                         // share of a bullet's slot
  std::vector<float> layoutAngleSequence{60, 120, 360};  // in turn, also from one run to the next
  std::vector<int> numBulletSequence{3};                 // by the event's number
  Curve numWaveOverUpgrade = 1, bulletNumMulOverUpgrade = 3, bulletSpeedOverUpgrade = 1;
  Curve maxBounceOverUpgrade = 1, bulletScaleOverLevel = OverLevel(1, 1.5f);
  Ref<Effect> vfxMuzzle;
  SoundFxToPlay sfxShoot;
  float difficultyAffectNumWaves = 0, difficultyAffectBulletNum = 0, difficultyAffectBulletScale = 0;
  float difficultyAffectMaxBounces = 0, speedAffectBulletSpeed = 0;

  void Update() override { TurnToShip(rotateLerpRatio); }

 private:
  void Prepare() override {
    numBulletMul = At(bulletNumMulOverUpgrade) * ByDifficulty(difficultyAffectBulletNum);
    // Cloned once and kept, so the run's numbers are written to this inactive copy and not to the
    // shared template. The lines below refresh it for each run, and bullets newly made from it
    // start with those values.
    if (!prototype)
      prototype = engine::Clone(*bulletPrototype, {.active = false}).Get<HostileDroneBounceBullet>();
    // With a speed of 2 and a weight of 0.5, the factor is 1 + (2 - 1) * 0.5 = 1.5.
    prototype->shootFlySpeed = At(bulletSpeedOverUpgrade) * BySpeed(speedAffectBulletSpeed);
    prototype->maxBounce = Rounded(At(maxBounceOverUpgrade) * ByDifficulty(difficultyAffectMaxBounces));
    prototype->isDisappearOnHit = isBulletDisappearOnHit;
  }
  Routine SingleAttack() override {
    co_await engine::Seconds(delayBeforeShoot);
    // Comes back only when the shooting animation has reported its end, so the delay below counts
    // from there.
    co_await FireVolleys(At(numWaveOverUpgrade) * ByDifficulty(difficultyAffectNumWaves));
    if (delayAfterShoot > 0) co_await engine::Seconds(delayAfterShoot);
  }
  // Neither sequence may be empty, because its size is a divisor here. With the default multiplier
  // of 3 and sequence of 3, a fan has 9 bullets.
  void Shoot(int event) override {
    const drones::SalvoLayout fan{
        .count = Rounded(numBulletMul * numBulletSequence[event % numBulletSequence.size()]),
        .fan = layoutAngleSequence[fansFired++ % layoutAngleSequence.size()],
        .width = 0,
        .nearest = 0,
        .farthest = 0,
        .randomness = layoutRandomness};
    ParticleSystemExtension::PlayIfExisted(vfxMuzzle.Get());
    sfxShoot.PlaySound();
    for (int i = 0; i < fan.count; ++i)
      MakeBullet().Shoot(engine::Turned(object->Up().XY(), fan.Draw(i).angle));
  }
  // From this drone's own pool. A reused bullet keeps the speed and the bounces of the run it was made in.
  HostileDroneBounceBullet& MakeBullet() const {
    auto& bullet = *engine::Spawn(*prototype->object, {.inWorld = object->WorldPosition()})
                        .Get<HostileDroneBounceBullet>();
    // Scale and damage are set at each spawn, so reused bullets follow the current run in these
    // two.
    bullet.object->SetScale(At(bulletScaleOverLevel) * ByDifficulty(difficultyAffectBulletScale));
    bullet.damage = damage;
    return bullet;
  }

  Ref<HostileDroneBounceBullet> prototype;
  float numBulletMul = 1;
  size_t fansFired = 0;
};
DESCRIBE(HostileDrone007, rotateLerpRatio, bulletPrototype, delayBeforeShoot, delayAfterShoot,
         layoutRandomness, isBulletDisappearOnHit, layoutAngleSequence, numBulletSequence, numWaveOverUpgrade,
         bulletNumMulOverUpgrade, bulletSpeedOverUpgrade, maxBounceOverUpgrade, bulletScaleOverLevel,
         vfxMuzzle, sfxShoot, difficultyAffectNumWaves, difficultyAffectBulletNum,
         difficultyAffectBulletScale, difficultyAffectMaxBounces, speedAffectBulletSpeed);

}  // namespace game::traps
