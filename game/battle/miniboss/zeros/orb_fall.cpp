// Zeros hangs orbs in the sky; after a moment each drops straight to the bottom edge.
#include "engine/object/pool.h"
#include "game/battle/fight/motion/areas.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/shooting/attack_with_shooters.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// The BulletEnemy beside it hurts.
class MiniBoss006BulletOrbFall : public Component {
 public:
  // MiniBoss006StateAttackOrbFall overwrites these three for each orb it launches; the easings and
  // the effect stay those of the prefab. The dash speed is a divisor and must be above zero.
  float durationMoveToIdlePosition = 1, delayBeforeDash = 0, speedDash = 1;
  Easing easeMoveToIdlePosition = Ease::OutQuad, easeDash = Ease::Linear;
  Ref<Effect> effectStartDash;

  void SetUpDamage(int damage) { Get<ISetDamage>()->SetDamage(damage); }
  void StartShoot(Vec2 idlePosition, engine::Callback<Vec3> onStartDash,
                  engine::Callback<Vec3> onFinishedDash) {
    Run(Fall(idlePosition, std::move(onStartDash), std::move(onFinishedDash)));
  }

 private:
  // The parameters are taken by value because the routine outlives the call to StartShoot;
  // references would dangle after its first wait.
  Routine Fall(Vec2 idlePosition, engine::Callback<Vec3> onStartDash, engine::Callback<Vec3> onFinishedDash) {
    co_await Tween(object)
        .InWorld()
        .MoveTo(Vec3(idlePosition), durationMoveToIdlePosition)
        .Ease(easeMoveToIdlePosition);
    co_await Seconds(delayBeforeDash);

    PlayIfExisted(effectStartDash.Get());
    onStartDash(object->WorldPosition());
    const float bottom = UIPosToWorld::Get().worldRect.y;
    // A fixed speed makes the fall longer for an orb that hangs higher: from y 4 to an edge at -5,
    // at speed 5, it takes 9 / 5 = 1.8 s.
    const float seconds = std::abs(bottom - object->WorldPosition().y) / speedDash;
    co_await Tween(object).InWorld().MoveYTo(bottom, seconds).Ease(easeDash);
    onFinishedDash(object->WorldPosition());
    object->SetActive(false);
  }
};
DESCRIBE(MiniBoss006BulletOrbFall, durationMoveToIdlePosition, delayBeforeDash, speedDash,
         easeMoveToIdlePosition, easeDash, effectStartDash);

// Events of the shooting animation launch the orbs, and each orb then runs by itself and calls
// back when it starts to drop and when it lands. Orbs can outlast the attack: with the default
// values one launched 0.9 s in drops at 2.4 s, while Attack ends after 2 s. The callbacks
// therefore must not rely on Attack still running.
class MiniBoss006StateAttackOrbFall : public AttackWithShooters {
 public:
  TemplateRef prefabBullet;
  Name nameEventShot;
  std::vector<Ref<SceneObject>> shooterPivots;           // used in turn
  int numOfGunsEachGroup = 2, numOfBulletEachShoot = 1;  // pivots for each event, orbs for each pivot
  TessarSkeletalAnimStack animShoot, animIdle;
  float shootDuration = 1, delayAfterAttack = 1;
  float mainBulletDamageScale = 1.5f;
  Rect limitShootIdleRange{-1, -1, 2, 2};  // where orbs hang, in play-area units
  float durationMoveToIdlePosition = 1, delayBeforeDash = 0.5f, speedDash = 5;
  // Optional: they fire where an orb begins to drop and where it lands. Their gun objects are put there.
  Ref<MiniBossShooterBase> shooterOnStartDash, shooterOnFinishedDash;
  Ref<SceneObject> shooterGunOnStartDash, shooterGunOnFinishedDash;

  void SetUp(MiniBossStateMachine& boss) override {
    AttackWithShooters::SetUp(boss);
    // A gun is detached only if its shooter is set as well, the same pair that FireAt asks for.
    if (shooterOnStartDash && shooterGunOnStartDash) Detach(*shooterGunOnStartDash, *boss.object);
    if (shooterOnFinishedDash && shooterGunOnFinishedDash) Detach(*shooterGunOnFinishedDash, *boss.object);
  }

 protected:
  // Listed so that they get the set-up and damage common to all shooters; Attack itself does not
  // start them.
  Shooters AllShooters() const override { return {shooterOnStartDash, shooterOnFinishedDash}; }

  Routine Attack() override {
    // Counting begins before the animation, so that an event at its very start is not missed.
    CountShots(nameEventShot, {this, &MiniBoss006StateAttackOrbFall::OnShotEvent});
    PlayAnim(animShoot);
    co_await Seconds(shootDuration);
    PlayAnim(animIdle);
    co_await Seconds(delayAfterAttack);
  }

 private:
  void OnShotEvent(int shot) {
    // Without pivots the remainder below would divide by zero.
    if (shooterPivots.empty()) return;
    for (int gun = 0; gun < numOfGunsEachGroup; ++gun) {
      // The turn runs on from one event to the next and wraps round: with 3 pivots and 2 guns,
      // shot 0 uses pivots 0 and 1, shot 1 uses 2 and 0, shot 2 uses 1 and 2.
      const SceneObject& pivot = *shooterPivots[(shot * numOfGunsEachGroup + gun) % shooterPivots.size()];
      for (int i = 0; i < numOfBulletEachShoot; ++i) Launch(pivot.WorldPosition());
    }
  }

  void Launch(Vec3 from) {
    auto& orb = *Spawn(*prefabBullet, {.inWorld = from}).Get<MiniBoss006BulletOrbFall>();
    orb.SetUpDamage(Damage(mainBulletDamageScale));
    // The values are set before StartShoot, since the orb's routine reads them as it goes.
    orb.durationMoveToIdlePosition = durationMoveToIdlePosition;
    orb.delayBeforeDash = delayBeforeDash;
    orb.speedDash = speedDash;
    orb.StartShoot(RandomPlaceIn(limitShootIdleRange),
                   {this, &MiniBoss006StateAttackOrbFall::OnBulletStartDash},
                   {this, &MiniBoss006StateAttackOrbFall::OnBulletFinishedDash});
  }

  void OnBulletStartDash(Vec3 at) { FireAt(at, shooterGunOnStartDash.Get(), shooterOnStartDash.Get()); }
  void OnBulletFinishedDash(Vec3 at) {
    FireAt(at, shooterGunOnFinishedDash.Get(), shooterOnFinishedDash.Get());
  }

  // All orbs share one gun object for each of the two moments, so it is moved to the orb before
  // the shooter starts, and the next orb moves it again.
  static void FireAt(Vec3 at, SceneObject* gun, MiniBossShooterBase* shooter) {
    if (!gun || !shooter) return;
    gun->SetWorldPosition(at);
    shooter->StartShoot();
  }
};
DESCRIBE(MiniBoss006StateAttackOrbFall, prefabBullet, nameEventShot, shooterPivots, numOfGunsEachGroup,
         numOfBulletEachShoot, animShoot, animIdle, shootDuration, delayAfterAttack, mainBulletDamageScale,
         limitShootIdleRange, durationMoveToIdlePosition, delayBeforeDash, speedDash, shooterOnStartDash,
         shooterOnFinishedDash, shooterGunOnStartDash, shooterGunOnFinishedDash);

}  // namespace
}  // namespace game::miniboss
