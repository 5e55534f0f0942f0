// Optobuz empties its pods into the sky, and the missiles come back in rings, in two walls or as rain.
#include "engine/math/noise.h"
#include "engine/object/pool.h"
#include "game/battle/bosses/boss12/missile.h"

namespace game::bosses {
namespace {

// One pattern of strikes, with the launches that seem to feed it. The two are not linked: Shoot
// sends missiles off the screen whenever the animation calls for it, while PlaceStrikes brings new
// ones in on its own clock. The owner calls SetUpMetric, then SetupOnStartShoot, then Shoot for
// each shot. Strikes may still be landing after the owner has moved on to its next style.
class Boss12Attack1ShootStyleBase : public Boss12StyleBase {
 public:
  TemplateRef prefabMissile;
  float scaleNumOfShootRequired = 1;
  int numOfWaves = 1;
  float delayShootTarget = 3, delayBetweenBulletInWave = 0.1f, delayAfterShootStyle = 1;

  Boss12Attack1ShootStyleBase() { delayBetweenWave = 2.5f; }

  // Launches that go with its strikes.
  virtual int NumOfShootsRequired() const = 0;

  void SetupOnStartShoot(SceneObject& aimedAt, const Boss12Missile::GeneralConfig& settings) {
    target = &aimedAt;
    // Copied once and shared by the missiles of this run. It must be there before Shoot, which
    // reads the offsets from it.
    config = std::make_shared<const Boss12Missile::GeneralConfig>(settings);
    Run(PlaceStrikes());
  }

  // One shot is two missiles. The offsets are written for the right gun, and the left one flips x:
  // a vanish offset of (1, 0) becomes (-1, 0).
  void Shoot(Vec2 gunPositionLeft, Vec2 gunPositionRight) {
    for (const auto& [gun, mirror] :
         {std::pair(gunPositionLeft, Vec2(-1, 1)), std::pair(gunPositionRight, Vec2(1, 1))})
      TakeMissile().StartFly(gun, gun + config->offsetToTurningPoint * mirror,
                             gun + config->offsetToVanishPoint * mirror);
  }

  void DestroyShoots() override {
    // The routine goes first, or it would place more strikes after the list is emptied. Launches
    // are not in the list and fly on.
    StopRoutines();
    for (const LifeRef<Boss12Missile>& missile : std::exchange(spawnedMissiles, {})) {
      if (missile) missile->Cancel();
    }
  }

 protected:
  // The direction is the way of flight and may have any length but zero, as StartAimShoot
  // normalizes it.
  struct Strike {
    Vec2 end, direction;
  };
  // Asked for as each wave begins, so a later wave can aim at where the ship is by then.
  virtual std::vector<Strike> Wave() const = 0;
  // With a scale of 1, 12 for each wave and 2 waves this is 24 shots, and so 48 launched missiles.
  int ShootsFor(float eachWave) const {
    return Rounded(scaleNumOfShootRequired * eachWave * static_cast<float>(numOfWaves));
  }

 private:
  Routine PlaceStrikes() {
    // Counted from the first call for shots, which gives the launches time to leave before
    // anything comes back.
    co_await Scaled(delayShootTarget);
    for (int wave = 0; wave < numOfWaves; ++wave) {
      if (wave > 0) co_await Scaled(delayBetweenWave);
      const std::vector<Strike> strikes = Wave();
      for (size_t i = 0; i < strikes.size(); ++i) {
        // Without a delay the whole wave starts in the same frame.
        if (i > 0 && delayBetweenBulletInWave > 0) co_await Scaled(delayBetweenBulletInWave);
        Boss12Missile& missile = TakeMissile();
        // Listed before it starts, so DestroyShoots can reach it even while its warning plays.
        spawnedMissiles.emplace_back(&missile);
        missile.StartAimShoot(strikes[i].end, strikes[i].direction,
                              {this, &Boss12Attack1ShootStyleBase::Forget});
      }
    }
  }

  Boss12Missile& TakeMissile() const {
    Boss12Missile& missile = *Spawn(*prefabMissile).Get<Boss12Missile>();
    missile.SetUpMetric(damage, speed, difficulty, config);
    return missile;
  }

  // Also drops missiles that are gone without a report, such as those a booster bomb cancelled.
  void Forget(Boss12Missile* exploded) {
    std::erase_if(spawnedMissiles,
                  [&](const LifeRef<Boss12Missile>& one) { return !one || one.Get() == exploded; });
  }

  Boss12Missile::SharedConfig config;
  std::vector<LifeRef<Boss12Missile>> spawnedMissiles;  // strikes, not launches
};
DESCRIBE(Boss12Attack1ShootStyleBase, prefabMissile, scaleNumOfShootRequired, numOfWaves, delayShootTarget,
         delayBetweenBulletInWave, delayAfterShootStyle);

// From all sides onto the ship.
class Boss12Attack1ShootStyleCenterTarget : public Boss12Attack1ShootStyleBase {
 public:
  int numOfBulletsEachWave = 3;
  float distanceOffsetToTarget = 0;
  Rect clampTargetPosition{-1, -1, 2, 2};

  Boss12Attack1ShootStyleCenterTarget() { numOfWaves = 3; }
  // Whole-number halving, since a shot launches two: 3 / 2 = 1, times 3 waves, makes 3 shots and 6
  // missiles for 9 strikes.
  int NumOfShootsRequired() const override { return ShootsFor(static_cast<float>(numOfBulletsEachWave / 2)); }

 protected:
  // Spreads the strikes evenly round a circle with a random start, so 3 come 120 degrees apart.
  // The ship's place is read once, and the whole wave shares it even if the ship moves on between
  // two strikes.
  std::vector<Strike> Wave() const override {
    const float first = Rules().Range(0.f, 360.f), step = 360.f / static_cast<float>(numOfBulletsEachWave);
    const Vec2 locked = LockOn(clampTargetPosition);
    std::vector<Strike> strikes;
    for (int i = 0; i < numOfBulletsEachWave; ++i) {
      const Vec2 direction = Direction(first + step * static_cast<float>(i));
      // A positive offset carries each strike past the locked point: flying (0, -1) with an offset
      // of 1, it ends 1 below. At 0 they all meet in one spot.
      strikes.push_back({locked + direction * distanceOffsetToTarget, direction});
    }
    return strikes;
  }
};
DESCRIBE(Boss12Attack1ShootStyleCenterTarget, numOfBulletsEachWave, distanceOffsetToTarget,
         clampTargetPosition);

// From outside onto the two walls of a corridor, whose middle is safe.
class Boss12Attack1ShootStyleGate : public Boss12Attack1ShootStyleBase {
 public:
  int numOfBulletsEachGateSide = 12;
  float gateWidth = 3, gateLength = 15;
  Rect gatePositionLimit{-1, -1, 2, 2};
  float bulletPositionNoiseScale = 1, bulletPositionNoiseStrength = 1, randomBulletDirectionStrength = 0.1f;

  // No halving here: the two missiles of a shot stand for one strike on each wall.
  int NumOfShootsRequired() const override { return ShootsFor(static_cast<float>(numOfBulletsEachGateSide)); }

 protected:
  // Lays both walls along a random line through a random centre. Strikes take turns between the
  // walls, so the two fill up together.
  std::vector<Strike> Wave() const override {
    const Vec2 center = RandomScreenPlaceIn(gatePositionLimit);
    const Vec2 along = Rules().OnCircle(), across(-along.y, along.x);
    const int count = numOfBulletsEachGateSide;
    // 12 strikes over a length of 15 are 15 / 11, about 1.36, apart. The lower bound of 1 avoids a
    // division by zero for a single strike, which then lands at the wall's start.
    const float spacing = gateLength / static_cast<float>(std::max(count - 1, 1));
    // Each wall has its own order, so the spots are evenly spread but can't be foretold from the
    // last one hit.
    const std::vector<int> orders[]{RandomUtility::GetShuffledIndexArray(count),
                                    RandomUtility::GetShuffledIndexArray(count)};
    std::vector<Strike> strikes;
    for (int i = 0; i < 2 * count; ++i) {
      const Vec2 outwards = i % 2 == 0 ? across : -across;
      // Index 0 gives -7.5 and index 11 gives 7.5, so the wall is centred. With i = 5 this is the
      // second wall's third entry.
      const float way = spacing * static_cast<float>(orders[i % 2][i / 2]) - gateLength / 2;
      Vec2 end = center + along * way + outwards * (gateWidth / 2);
      end.x += Jitter(end.x, end.y);
      // Uses the x that was just shifted, so swapping these two lines changes the pattern.
      end.y += Jitter(end.y, end.x);
      // Flying against the outward side means starting beyond the wall, so a missile doesn't cross
      // the corridor on its way in.
      strikes.push_back({end, Rules().InCircle(randomBulletDirectionStrength) - outwards});
    }
    return strikes;
  }

 private:
  // Centres the noise on zero: at strength 1, a noise of 0.75 gives 2 * 0.25 = 0.5 and one of 0.5
  // gives no shift.
  float Jitter(float a, float b) const {
    return bulletPositionNoiseStrength * 2 *
           (Noise01(bulletPositionNoiseScale * a, bulletPositionNoiseScale * b) - 0.5f);
  }
};
DESCRIBE(Boss12Attack1ShootStyleGate, numOfBulletsEachGateSide, gateWidth, gateLength, gatePositionLimit,
         bulletPositionNoiseScale, bulletPositionNoiseStrength, randomBulletDirectionStrength);

// From one side onto some cells of a grid.
class Boss12Attack1ShootStyleRain : public Boss12Attack1ShootStyleBase {
 public:
  Rect bulletPositionLimit{-1, -1, 2, 2};
  std::array<int, 2> areaDivision{4, 6};
  float bulletFillPercentage = 0.7f, positionRandomness = 0.5f, randomBulletDirectionStrength = 0.1f;

  int NumOfShootsRequired() const override {
    // Halved because a shot launches two: 0.7 * 24 / 2 = 8.4, which one wave rounds to 8 shots.
    return ShootsFor(bulletFillPercentage * static_cast<float>(areaDivision[0] * areaDivision[1]) / 2);
  }

 protected:
  std::vector<Strike> Wave() const override {
    // Drawn once for the wave, so the rain falls one way and each strike strays from it by a
    // little.
    const Vec2 direction = Rules().OnCircle();
    std::vector<Strike> strikes;
    for (const Vec2 end :
         ScatterOverCells(bulletPositionLimit, areaDivision, bulletFillPercentage, positionRandomness))
      strikes.push_back({end, direction + Rules().InCircle(randomBulletDirectionStrength)});
    return strikes;
  }
};
DESCRIBE(Boss12Attack1ShootStyleRain, bulletPositionLimit, areaDivision, bulletFillPercentage,
         positionRandomness, randomBulletDirectionStrength);

// Plays several styles in one attack. For each it sets the style up, counts animation events until
// enough shots have gone, and then moves to the next.
class Boss12Attack1Missile : public Boss12ArtilleryAttack {
 public:
  std::vector<Ref<SceneObject>> leftGunTips, rightGunTips;  // used in turn
  int numOfShootStylesEachWave = 3;
  Boss12Missile::GeneralConfig missileGeneralConfig;
  Name nameEventShot1, nameEventShot2, nameEventShot3;

 protected:
  Routine StartShoot() override {
    PlayAtSpeed(animHold);
    co_await Scaled(delayBeforeShoot);
    for (int played = 1; played <= std::max(numOfShootStylesEachWave, 1); ++played) {
      auto& style = CurrentStyle<Boss12Attack1ShootStyleBase>();
      PlayAtSpeed(animShoot);
      // Before the setup call, because the style hands these numbers on to each missile it takes.
      style.SetUpMetric(damage, speed, difficulty);
      style.SetupOnStartShoot(*target, missileGeneralConfig);
      const std::vector<Name> events{nameEventShot1, nameEventShot2, nameEventShot3};
      co_await CountShots(events, style.NumOfShootsRequired(), {this, &Boss12Attack1Missile::Launch});
      // After the count is done: Launch asks for the current style, and an earlier switch would
      // send the remaining shots to the next one.
      NextStyle();
      PlayAtSpeed(animHold);
      // The attack's own pause is added after the last style alone. With 3 styles, the first two
      // wait just their own delay.
      co_await Scaled(style.delayAfterShootStyle + (played < numOfShootStylesEachWave ? 0 : delayAfterShoot));
    }
  }

 private:
  void Launch(int shot) {
    const auto tip = [shot](const std::vector<Ref<SceneObject>>& tips) {
      // With 3 tips, shot 4 leaves from tip 1. Each list needs at least one tip, as the remainder
      // by zero is undefined.
      return tips[shot % tips.size()]->WorldPosition().XY();
    };
    CurrentStyle<Boss12Attack1ShootStyleBase>().Shoot(tip(leftGunTips), tip(rightGunTips));
  }
};
DESCRIBE(Boss12Attack1Missile, leftGunTips, rightGunTips, numOfShootStylesEachWave, missileGeneralConfig,
         nameEventShot1, nameEventShot2, nameEventShot3);

}  // namespace
}  // namespace game::bosses
