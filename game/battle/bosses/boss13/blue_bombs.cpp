// Cosmic Rider sows bombs that drift about the field, each in a cell of its own, until the ship touches one.
#include "engine/collision/contact.h"
#include "engine/object/pool.h"
#include "game/battle/bosses/boss13/fly.h"
#include "game/battle/bosses/framework/enemy_attack_base.h"
#include "game/battle/fight/motion/areas.h"

namespace game::bosses {
namespace {

// Its touch does no harm: it stops, glows, and bursts into bullets.
class Boss13BlueBullet : public Component, public IAffectedByBoosterBomb {
 public:
  float moveSpeed = 3, maxSteeringForce = 0.1f, changeDestinationInterval = 1;
  bool isMoveToTarget = false;  // as far as its cell allows; else to random places
  Ref<Collider> collider;
  float delayExplode = 1, delayDeactiveAfterExplode = 0.1f;
  Ref<MiniBossShooterBase> shooter;
  Ref<Effect> vfxBullet, vfxPrepareExplode;
  TemplateRef prefabVfxExplode;
  SoundFxToPlay sfxPrepareExplode, sfxExplode;

  // Must come before Spawn, which divides by the speed when it sets the first destination. The
  // damage goes to the shooter alone, since the bomb's touch does none.
  void SetUpMetric(float damage, float newSpeed, float newDifficulty) {
    speed = newSpeed, difficulty = newDifficulty;
    shooter->SetUpMetric(damage, speed, difficulty);
  }

  // Sets afresh what an earlier use may have left: steering, the exploding flag, the collider and
  // the destination with its timer.
  void Spawn(Vec2 startPosition, const Rect& cell, SceneObject& aimedAt) {
    object->SetWorldPosition(Vec3(startPosition));
    moveAreaRelative = cell, target = &aimedAt, steering = {}, isPrepareExploding = false;
    shooter->SetUp(object, &aimedAt);
    PlayIfExisted(vfxBullet.Get());
    collider->SetEnabled(true);
    ChangeDestination();
  }

  // The collider doubles as the state: on while the bomb drifts, off from the moment it is touched
  // or told to vanish. The attack counts its bombs by this.
  bool IsDrifting() const { return collider->IsEnabled(); }
  // Goes without a burst. A bomb that was already touched is left alone, so it still glows and
  // bursts.
  void Vanish() {
    if (!IsDrifting()) return;
    Disarm();
    After(delayDeactiveAfterExplode, &Boss13BlueBullet::Leave);
  }
  void OnBoosterBombExplodeHit() override { Vanish(); }

  void Step() override {
    if (isPrepareExploding) return;
    if (Time().time > nextTimeChangeDestination) ChangeDestination();
    const Vec3 at = object->WorldPosition();
    // A wish, not the velocity itself: steering bends the current velocity towards it, which makes
    // the bomb swing round in curves.
    const Vec2 desired = Normalized(destination - at.XY()) * (moveSpeed * speed);
    // Difficulty widens the limit, so harder bombs turn more sharply: 0.1 becomes 0.2 at
    // difficulty 2.
    const Vec2 velocity = steering.Follow(desired, PerPhysicsStep(maxSteeringForce * difficulty));
    object->SetWorldPosition(at + Vec3(velocity * Time().delta));
  }

  void Touched(const Contact& contact) override {
    // The check keeps a second contact from starting a second burst.
    if (contact.object.tag == "Player" && IsDrifting()) Run(Explode());
  }

 private:
  Routine Explode() {
    Disarm();
    // Holds the bomb still through the glow, so it bursts where it was touched. Spawn clears it.
    isPrepareExploding = true;
    PlayIfExisted(vfxPrepareExplode.Get());
    sfxPrepareExplode.PlaySound();
    co_await Seconds(delayExplode / speed);
    StopIfExisted(vfxPrepareExplode.Get());
    if (prefabVfxExplode) engine::Spawn(*prefabVfxExplode, {.inWorld = object->WorldPosition()});
    sfxExplode.PlaySound();
    shooter->StartShoot();
    After(delayDeactiveAfterExplode, &Boss13BlueBullet::Leave);
  }

  // Without a target, a bomb meant to follow falls back to random places in its cell. At speed 2 a
  // new one is picked every half second by default.
  void ChangeDestination() {
    destination = isMoveToTarget && target ? ClampToScreenArea(moveAreaRelative, target->WorldPosition().XY())
                                           : RandomScreenPlaceIn(moveAreaRelative);
    nextTimeChangeDestination = Time().time + changeDestinationInterval / speed;
  }
  void Disarm() {
    collider->SetEnabled(false);
    StopIfExisted(vfxBullet.Get());
  }
  void Leave() { object->SetActive(false); }

  float speed = 1, difficulty = 1;
  Rect moveAreaRelative{-1, -1, 2, 2};
  Ref<SceneObject> target;
  Vec2 destination;
  double nextTimeChangeDestination = 0;
  Steering steering;
  bool isPrepareExploding = false;
};
DESCRIBE(Boss13BlueBullet, moveSpeed, maxSteeringForce, changeDestinationInterval, isMoveToTarget, collider,
         delayExplode, delayDeactiveAfterExplode, shooter, vfxBullet, vfxPrepareExplode, prefabVfxExplode,
         sfxPrepareExplode, sfxExplode);

// The more of its bombs still drift, the fewer it adds; one volley at least.
class Boss13Attack1BlueBomb : public BossAttackGeneral {
 public:
  AnimAssetGroupConfig animHold, animShoot;
  float delayBeforeShoots = 0;  // at any speed
  float delayAfterShoots = 0;
  Ref<Boss13MoveFly> bossMove;
  Name nameEventShot;
  std::vector<Ref<SceneObject>> gunsTips;  // a volley is one bomb from each
  std::vector<Ref<Effect>> vfxShootings;
  SoundFxToPlay sfxShooting;
  TemplateRef prefabBullet;
  Rect bulletDestinationArea{-1, -1, 2, 2};
  std::array<int, 2> bulletAreaDivision{2, 3};
  float bulletCoverPercentage = 1;

  void OnDie() override {
    // The list is swapped out first, so the loop walks a copy that nothing else can change.
    for (const LifeRef<Boss13BlueBullet>& bomb : std::exchange(spawnedBullets, {})) {
      if (bomb) bomb->Vanish();
    }
  }

 protected:
  Routine StartShoot() override {
    animManager->PlayAnimGroup(animHold);
    // Has to precede the count below, or bombs that are gone or already bursting would hold back
    // new ones.
    std::erase_if(spawnedBullets,
                  [](const LifeRef<Boss13BlueBullet>& bomb) { return !bomb || !bomb->IsDrifting(); });
    const int cells = bulletAreaDivision[0] * bulletAreaDivision[1];
    // Difficulty raises the wanted number and makes the bombs still out count for less. With 6
    // cells and 4 bombs drifting, difficulty 1 gives 6 - 4 = 2, and difficulty 2 gives 12 - 2 =
    // 10.
    const int wanted = Rounded(difficulty * bulletCoverPercentage * static_cast<float>(cells)) -
                       Rounded(static_cast<float>(spawnedBullets.size()) / difficulty);
    // Shuffled anew for each attack and before the first volley, as Release reads its cells from
    // here.
    areaDivisionSequence = RandomUtility::GetShuffledIndexArray(cells);
    bossMove->StartMoveAround();
    bossMove->isEnableRotate = true, bossMove->isLookTarget = false;
    co_await Seconds(delayBeforeShoots);

    PlayAtSpeed(animShoot);
    // At least 1, because the volley count divides by it.
    const int tips = std::max(static_cast<int>(gunsTips.size()), 1);
    const std::vector<Name> events{nameEventShot};
    // Rounded up to whole volleys: 5 bombs from 2 tips are (5 + 1) / 2 = 3 volleys, which release
    // 6.
    co_await CountShots(events, (wanted + tips - 1) / tips, {this, &Boss13Attack1BlueBomb::Release});
    co_await Scaled(delayAfterShoots);
  }
  void CleanUp() override {
    BossAttackGeneral::CleanUp();
    bossMove->StopMove();
  }

 private:
  // Works out its place in the shuffled cells from the volley's number, so nothing has to be kept
  // between volleys. With 2 tips, volley 2 begins at entry 4. Once all cells are used it starts
  // again from the first.
  void Release(int volley) {
    size_t released = volley * gunsTips.size();
    for (const Ref<SceneObject>& tip : gunsTips) {
      const int cell = areaDivisionSequence[released++ % areaDivisionSequence.size()];
      auto* bomb = Spawn(*prefabBullet).Get<Boss13BlueBullet>();
      bomb->SetUpMetric(damage, speed, difficulty);
      bomb->Spawn(tip->WorldPosition().XY(), CellOf(bulletDestinationArea, bulletAreaDivision, cell),
                  *target);
      // Kept across attacks, so the next one knows how many still drift.
      spawnedBullets.emplace_back(bomb);
    }
    PlayParticlesGroup(vfxShootings);
    sfxShooting.PlaySound();
  }

  std::vector<int> areaDivisionSequence;
  std::vector<LifeRef<Boss13BlueBullet>> spawnedBullets;
};
DESCRIBE(Boss13Attack1BlueBomb, animHold, animShoot, delayBeforeShoots, delayAfterShoots, bossMove,
         nameEventShot, gunsTips, vfxShootings, sfxShooting, prefabBullet, bulletDestinationArea,
         bulletAreaDivision, bulletCoverPercentage);

}  // namespace
}  // namespace game::bosses
