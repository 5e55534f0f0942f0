// Optobuz's mortars: it marks round zones, all over the field or around the ship, and shells them.
#include "engine/draw/properties.h"
#include "engine/object/pool.h"
#include "game/battle/bosses/boss12/artillery.h"
#include "game/battle/field/danger_zone.h"

namespace game::bosses {
namespace {

// The blast itself, without flight or fuse. Detonate spawns one for each warning that has run out,
// hands it its metrics and then calls Explode, in that order, because both the damage and the ring
// are worked out from them.
class Boss12Bomb : public Component {
 public:
  TemplateRef prefabVfxExplode;
  float vfxExplodeBaseScale = 1;
  LayerMask explodeCheckLayer;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode;
  float delayDeactive = 0.1f;

  // Its ring of bullets.
  Ref<ZedoNwayShot> shooter;
  // A bomb that deals 8 leaves bullets that deal 2. With 10 levels per difficulty, each 0.1 above
  // difficulty 1 moves one row on.
  float bulletDamageScale = 0.25f, increaseLevelEachDifficulty = 10;
  // Row 0, used at difficulty 1, means no ring; difficulty 1.1 gives 4 bullets, and from 1.4 on
  // the last row's 12 stay. The two tables below need a row for each one here that fires, since
  // they are read with at().
  std::vector<int> numBulletEachLevel{0, 4, 6, 8, 12};
  std::vector<float> speedBulletEachLevel{7, 7, 7, 7, 7}, accTurnBulletEachLevel{15, 15, 15, 15, 15};

  void SetUpMetric(float newDamage, float newSpeed, float newDifficulty) {
    damage = newDamage, speed = newSpeed, difficulty = newDifficulty;
  }
  // Takes the difficulty as an argument because MarkZones asks the template, which has not been
  // given any metrics.
  bool CheckIsShootBullet(float atDifficulty) const { return BulletLevel(atDifficulty).has_value(); }

  // `size` is its radius.
  void Explode(Vec2 position, float size) {
    object->SetWorldPosition(Vec3(position));
    object->SetScale({size, size, 1});
    if (prefabVfxExplode)
      Spawn(*prefabVfxExplode, {.inWorld = Vec3(position)}).SetScale(vfxExplodeBaseScale * size);
    BlastShip(position, size, explodeCheckLayer, damage);
    if (const std::optional<size_t> level = BulletLevel(difficulty)) {
      // Set before FireRing, which shoots at once and does not touch this value itself.
      shooter->accelerationTurn = accTurnBulletEachLevel.at(*level);
      FireRing(*shooter, numBulletEachLevel[*level], speed * speedBulletEachLevel.at(*level),
               damage * bulletDamageScale);
    }
    sfxExplode.PlaySound();
    shakeOnExplode.StartShake();
    After(delayDeactive, &Boss12Bomb::Leave);
  }

 private:
  std::optional<size_t> BulletLevel(float atDifficulty) const {
    return RingLevel(atDifficulty, increaseLevelEachDifficulty, numBulletEachLevel);
  }
  void Leave() { object->SetActive(false); }

  float damage = 1, speed = 1, difficulty = 1;
};
DESCRIBE(Boss12Bomb, prefabVfxExplode, vfxExplodeBaseScale, explodeCheckLayer, sfxExplode, shakeOnExplode,
         delayDeactive, shooter, bulletDamageScale, increaseLevelEachDifficulty, numBulletEachLevel,
         speedBulletEachLevel, accTurnBulletEachLevel);

// A ring spins in, then a disc grows inside it until the bomb goes off.
class Boss12BombNotification : public Component {
 public:
  Ref<Sprite> rendererBombZone, rendererNotifyShootBullet, rendererNotifyCountdown;
  SoundFxToPlay sfxStartNotify;
  float rotateAngle = 360, durationRotate = 1;
  Easing easeRotate = Ease::OutSine, easeBlinkSprite = Curve(1);
  float endScaleNotifyCountdown = 1, durationCountdown = 1;
  Easing easeScaleCountdown = Ease::Linear, easeFadeCountdown = Ease::OutExpo;

  // Sets alpha, angle and scale anew, so nothing of an earlier use shows when the warning starts.
  // The radius is kept as well, for the bomb that will take this warning's place.
  void StartNotify(Vec2 position, float radius, bool isShootBulletAfterExplode, float speed,
                   engine::Callback<Boss12BombNotification*> onFinished) {
    size = radius;
    for (const Ref<Sprite>& sprite : {rendererBombZone, rendererNotifyShootBullet, rendererNotifyCountdown})
      sprite->color.a = 0;
    object->SetWorldPosition({position, object->WorldPosition().z});
    // The angle is only for looks, so it is drawn from showRandom and not from the Rules() that
    // pick the places.
    object->SetWorldAngle(App().showRandom.Range(0.f, 360.f));
    object->SetScale(size);
    if (auto* zone = object->GetBelow<DangerZone>()) zone->radius = size;
    sfxStartNotify.PlaySound();
    Run(Notify(isShootBulletAfterExplode, speed, std::move(onFinished)));
  }
  void HideNotify() { object->SetActive(false); }  // which ends its routine and tweens too
  float Size() const { return size; }

 private:
  Routine Notify(bool showsBullets, float speed, engine::Callback<Boss12BombNotification*> onFinished) {
    rendererNotifyCountdown->object->SetScale(0);
    // Not awaited: it spins the other way alongside the zone's ring and takes the same time.
    // Without bullets to come this sprite keeps the alpha of 0 it got in StartNotify.
    if (showsBullets) SpinIn(*rendererNotifyShootBullet, -rotateAngle, durationRotate / speed);
    co_await SpinIn(*rendererBombZone, rotateAngle, durationRotate / speed);
    // Both stages shrink with speed: by default a warning lasts 1 + 1 seconds at speed 1, and 0.5
    // + 0.5 at speed 2.
    const float countdown = durationCountdown / speed;
    Tween(rendererNotifyCountdown).To(kSpriteAlpha, 1, countdown).Ease(easeFadeCountdown);
    co_await Tween(rendererNotifyCountdown)
        .ScaleTo(endScaleNotifyCountdown, countdown)
        .Ease(easeScaleCountdown);
    // Must stay the last step: the receiver, Detonate, hides this warning, which ends this very
    // routine.
    onFinished(this);
  }

  // Returns the turning tween for the caller to await; the blink started beside it has the same
  // length.
  RunningTween SpinIn(Sprite& sprite, float degrees, float seconds) const {
    Tween(sprite).To(kSpriteAlpha, 1, seconds).Ease(easeBlinkSprite);
    return Tween(sprite).TurnBy(degrees, seconds).Ease(easeRotate);
  }

  float size = 1;
};
DESCRIBE(Boss12BombNotification, rendererBombZone, rendererNotifyShootBullet, rendererNotifyCountdown,
         sfxStartNotify, rotateAngle, durationRotate, easeRotate, easeBlinkSprite, endScaleNotifyCountdown,
         durationCountdown, easeScaleCountdown, easeFadeCountdown);

// Marks places wave by wave and sets off a bomb at each once its warning has run out. A subclass
// only tells where a wave's bombs go; the timing, the growing size and the list of open warnings
// are kept here.
class Boss12AttackBombStyleBase : public Boss12StyleBase {
 public:
  TemplateRef prefabNotification, prefabBomb;
  int numWaves = 3;
  float startBombSize = 1, bombSizeIncreaseRateEachWave = 0.1f;
  float delayBetweenBomb = 0;
  Rect limitBombPosition{-1, -1, 2, 2};

  // `onBomb` is called as each bomb goes off. The routine ends once the last warning has begun.
  RunningRoutine StartAttack(SceneObject& aimedAt, engine::Callback<> onBomb) {
    // Target and callback are stored before the routine runs, since Wave may aim through LockOn
    // and Detonate calls shootFunc. Another start replaces the callback for warnings still open,
    // too.
    target = &aimedAt;
    shootFunc = std::move(onBomb);
    return Run(MarkZones());
  }

  void DestroyShoots() override {
    // Ends the marking first, so no new warning can join. The list is then swapped for an empty
    // one, and hiding works on a copy that nothing else changes.
    StopRoutines();
    for (const LifeRef<Boss12BombNotification>& warning : std::exchange(spawnedNotifications, {})) {
      if (warning) warning->HideNotify();
    }
  }

 protected:
  // The places of one wave, counted from 0. An empty list simply gives a wave without bombs.
  virtual std::vector<Vec2> Wave(int wave) const = 0;
  virtual bool AlwaysMarksFirstBomb() const { return false; }  // as one that leaves bullets

 private:
  Routine MarkZones() {
    const bool isShootBullet = prefabBomb->Get<Boss12Bomb>()->CheckIsShootBullet(difficulty);
    for (int wave = 0; wave < numWaves; ++wave) {
      if (wave > 0) co_await Scaled(delayBetweenWave);
      // By default the radii of the three waves are 1, 1.1 and 1.2.
      const float size = startBombSize + bombSizeIncreaseRateEachWave * static_cast<float>(wave);
      // Asked only after the pause, so a wave that follows the ship aims at where it is now and
      // not where it was when the attack began.
      const std::vector<Vec2> places = Wave(wave);
      for (size_t i = 0; i < places.size(); ++i) {
        // The first bomb of a wave never waits, and with a delay of 0 the whole wave is marked in
        // one go.
        if (i > 0 && delayBetweenBomb > 0) co_await Scaled(delayBetweenBomb);
        auto* warning = Spawn(*prefabNotification).Get<Boss12BombNotification>();
        // Listed before it starts, so DestroyShoots can find it from its first moment.
        spawnedNotifications.emplace_back(warning);
        warning->StartNotify(places[i], size, isShootBullet || (i == 0 && AlwaysMarksFirstBomb()), speed,
                             {this, &Boss12AttackBombStyleBase::Detonate});
      }
    }
  }

  // Runs once for each warning that has run out, also after the attack that began it was canceled.
  // The owner is told first, so its throw goes with the blast.
  void Detonate(Boss12BombNotification* warning) {
    shootFunc();
    warning->HideNotify();
    // Drops the entries whose warning is over; otherwise the list would grow with each bomb.
    std::erase_if(spawnedNotifications, [](const LifeRef<Boss12BombNotification>& one) { return !one; });
    Boss12Bomb& bomb = *Spawn(*prefabBomb).Get<Boss12Bomb>();
    bomb.SetUpMetric(damage, speed, difficulty);
    // The warning is only switched off, so its place and size can still be read here.
    bomb.Explode(warning->object->WorldPosition().XY(), warning->Size());
  }

  engine::Callback<> shootFunc;
  std::vector<LifeRef<Boss12BombNotification>> spawnedNotifications;
};
DESCRIBE(Boss12AttackBombStyleBase, prefabNotification, prefabBomb, numWaves, startBombSize,
         bombSizeIncreaseRateEachWave, delayBetweenBomb, limitBombPosition);

// Ignores both the wave number and the ship. Each wave draws its cells afresh: by default 0.7 of 4
// x 6 cells, which is 17 of 24.
class Boss12AttackBombStyleCheckerboard : public Boss12AttackBombStyleBase {
 public:
  std::array<int, 2> areaDivision{4, 6};
  float bombFillPercentage = 0.7f, positionRandomness = 0.5f;

 protected:
  std::vector<Vec2> Wave(int) const override {
    return ScatterOverCells(limitBombPosition, areaDivision, bombFillPercentage, positionRandomness);
  }
};
DESCRIBE(Boss12AttackBombStyleCheckerboard, areaDivision, bombFillPercentage, positionRandomness);

// One on the ship, the others around it.
class Boss12AttackBombStyleFollow : public Boss12AttackBombStyleBase {
 public:
  int startNumBombs = 1;
  float numBombIncreaseRateEachDifficulty = 10, numBombIncreaseRateEachWave = 1, variantBombRandomRadius = 3;

 protected:
  std::vector<Vec2> Wave(int wave) const override {
    // At difficulty 1.2 the third wave, number 2, has 1 + 2 + 2 = 5 bombs by default. A difficulty
    // below 1 takes none away.
    const int count = startNumBombs +
                      std::max(0, Rounded((difficulty - 1) * numBombIncreaseRateEachDifficulty)) +
                      Rounded(numBombIncreaseRateEachWave * static_cast<float>(wave));
    const Vec2 locked = LockOn(limitBombPosition);
    // The ship's own place always comes first, so there is one bomb even if the count is below 1.
    std::vector<Vec2> places{locked};
    for (int i = 1; i < count; ++i)
      places.push_back(
          ClampToScreenArea(limitBombPosition, locked + Rules().InCircle(variantBombRandomRadius)));
    return places;
  }
  // Index 0 is the locked place, so the mark goes to the bomb aimed at the ship itself.
  bool AlwaysMarksFirstBomb() const override { return true; }
};
DESCRIBE(Boss12AttackBombStyleFollow, startNumBombs, numBombIncreaseRateEachDifficulty,
         numBombIncreaseRateEachWave, variantBombRandomRadius);

// Plays one style for each wave and waits only until its last warning has begun. The warnings run
// on in the style, so bombs of one wave may go off during the next, or after this attack has
// ended.
class Boss12Attack2Bomb : public Boss12ArtilleryAttack {
 public:
  int numOfShoothWaves = 3;  // a style each
  float delayBetweenWave = 0;
  std::vector<Ref<Effect>> vfxMuzzles;

 protected:
  Routine StartShoot() override {
    PlayAtSpeed(animHold);
    co_await Scaled(delayBeforeShoot);
    for (int wave = 1; wave <= std::max(numOfShoothWaves, 1); ++wave) {
      auto& style = CurrentStyle<Boss12AttackBombStyleBase>();
      // Must come before StartAttack, whose routine reads the speed and difficulty.
      style.SetUpMetric(damage, speed, difficulty);
      const RunningRoutine marking = style.StartAttack(*target, {this, &Boss12Attack2Bomb::Throw});
      // Moves on at once, so the next wave or attack gets another turn of the list. A reshuffle
      // here does no harm to `style`, which refers to the component and not to its slot.
      NextStyle();
      canShoot = true;
      co_await marking;
      // After the last wave comes the longer rest. If the number of waves is 0 or less, the one
      // wave that still runs gets this rest as well.
      co_await Scaled(wave < numOfShoothWaves ? delayBetweenWave : delayAfterShoot);
    }
  }
  void OnCanceledAction() override {
    Boss12ArtilleryAttack::OnCanceledAction();
    canShoot = false;
  }

 private:
  void Throw() {
    // Bombs still open after a cancel call this too; the flag keeps the boss from playing its
    // throw over whatever it does next.
    if (!canShoot) return;
    PlayAtSpeed(animShoot);
    PlayParticlesGroup(vfxMuzzles);
  }

  bool canShoot = false;
};
DESCRIBE(Boss12Attack2Bomb, numOfShoothWaves, delayBetweenWave, vfxMuzzles);

}  // namespace
}  // namespace game::bosses
