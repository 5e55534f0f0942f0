// The seven kinds of pattern shooters. A kind is its shot: how many bullets it has, and what it sets on a
// gun. Difficulty adds bullets, widens ranges and narrows gaps; speed scales what flies.
#include "game/battle/bullets/patterns/lock_on.h"
#include "game/battle/bullets/shooter/mini_boss_shooter.h"

namespace game::shooters {
namespace {

// The product is rounded to a whole number of bullets: 8 at difficulty 1.5 gives 12. A count of 0
// stays 0 at any finite difficulty.
int Scaled(int count, float difficulty) { return Rounded(static_cast<float>(count) * difficulty); }

// Joins the shared volley code, which knows a gun only as a ZedoBaseShot, to a kind that needs the
// exact gun type. A kind overrides the typed Set and the bullet count.
template <class Gun>
struct ShotFor : GunGroupShootConfigBase {
  virtual void Set(Gun& gun, const Volley& volley) const = 0;
  // Final, so that the cast to the gun type is made in one place and a kind can't bypass it. The
  // gun handed in must be of the type that the kind names.
  void SetupKind(ZedoBaseShot& gun, const Volley& volley) const final { Set(GunAs<Gun>(gun), volley); }
};

struct HoleCircle : ShotFor<ZedoHoleCircleShot> {
  int numOfBullets = 0, holeSize = 0, holeCenterOffset = 0;

  int GetNumOfBullets(float difficulty) const override { return Scaled(numOfBullets, difficulty); }
  void Set(ZedoHoleCircleShot& gun, const Volley& volley) const override {
    // Taken as it is: difficulty adds bullets around the hole but does not narrow it.
    gun.holeSize = holeSize;
    // The side mirrors the offset around the volley's angle. With an angle of 180 and an offset of
    // 30, side 1 puts the hole at 210 and side -1 at 150.
    gun.holeCenterAngle = volley.angle + holeCenterOffset * volley.side;
  }
};

struct Homing : ShotFor<ZedoHomingShot> {
  int bulletsAmount = 0;
  float homingAngleSpeed = 0, betweenDelay = 0;

  int GetNumOfBullets(float difficulty) const override { return Scaled(bulletsAmount, difficulty); }
  void Set(ZedoHomingShot& gun, const Volley& volley) const override {
    // Harder volleys turn faster towards their target: 60 at difficulty 1.5 becomes 90.
    gun.homingAngleSpeed = homingAngleSpeed * volley.difficulty;
    gun.betweenDelay = betweenDelay * volley.speed;
    gun.angleOffset = volley.angle;
  }
};

struct Scatter : ShotFor<ZedoRandomShot> {
  int bulletsAmount = 0, rangeSize = 0;
  Vec2 speedRange, delayRange;

  int GetNumOfBullets(float difficulty) const override { return Scaled(bulletsAmount, difficulty); }
  void Set(ZedoRandomShot& gun, const Volley& volley) const override {
    // Difficulty widens the angle range and speed scales both ends of the speed range, while the
    // delays are passed on unchanged.
    SetChances(gun, rangeSize * volley.difficulty, speedRange * volley.speed, delayRange);
    gun.randomCenterAngle = volley.angle;
  }
};

struct RandomSpiralMulti : ShotFor<ZedoRandomSpiralMultiShot> {
  int repeatTimes = 0, numOfWays = 0, numOfBulletEachWay = 0, shiftAngle = 0, randomRangeSize = 0;
  Vec2 speedRange, delayRange;

  int GetNumOfBullets(float difficulty) const override {
    // Only the bullets of one way grow, and they are rounded before the multiplication, so the
    // total stays a whole multiple of repeats and ways. With 2 repeats, 3 ways and 4 bullets at
    // difficulty 1.5 it is 2 * 3 * 6 = 36.
    return repeatTimes * numOfWays * Scaled(numOfBulletEachWay, difficulty);
  }
  void Set(ZedoRandomSpiralMultiShot& gun, const Volley& volley) const override {
    SetChances(gun, randomRangeSize * volley.difficulty, speedRange * volley.speed, delayRange);
    // The speed is a range here, so the middle of it stands for all the bullets: 4 to 6 counts as
    // 5.
    if (autoCalculateReleaseTime)
      gun.autoReleaseTime = TimeToReturn((speedRange.x + speedRange.y) / 2, accelerateSpeed, releaseTime);
    gun.spiralWayNum = numOfWays;
    gun.shiftAngle = shiftAngle * volley.side;
    gun.startAngle = volley.angle;
  }
};

struct SpiralMultiNWay : ShotFor<ZedoSpiralMultiNwayShot> {
  int repeatTimes = 0, spiralWayNum = 0, wayNum = 0, shiftAngle = 0, betweenAngle = 0;
  float nextLineDelay = 0;

  int GetNumOfBullets(float difficulty) const override {
    // The ways are scaled and rounded exactly as in Set, so that the total fits the ways the gun
    // really fires. Change both together. With 2 spirals, 3 ways and 4 repeats at difficulty 2 it
    // is 2 * 6 * 4 = 48.
    return spiralWayNum * Scaled(wayNum, difficulty) * repeatTimes;
  }
  void Set(ZedoSpiralMultiNwayShot& gun, const Volley& volley) const override {
    gun.spiralWayNum = spiralWayNum;
    gun.wayNum = Scaled(wayNum, volley.difficulty);
    // More ways share about the same fan: 5 ways 20 apart span 80, and at difficulty 2 they become
    // 10 ways 10 apart, which span 90. Difficulty must be above 0.
    gun.betweenAngle = betweenAngle / volley.difficulty;
    gun.nextLineDelay = nextLineDelay * volley.speed;
    gun.shiftAngle = shiftAngle * volley.side;
    gun.startAngle = volley.angle;
  }
};

struct SpreadNway : ShotFor<ZedoSpreadNwayShot> {
  int wayNum = 0, numOfBulletsEachWay = 0, betweenAngle = 0, angleOffset = 0;
  float diffSpeed = 0;

  int GetNumOfBullets(float difficulty) const override {
    // Difficulty makes each way longer and leaves the number of ways and the angle between them
    // alone, so the fan keeps its shape.
    return Scaled(numOfBulletsEachWay, difficulty) * wayNum;
  }
  void Set(ZedoSpreadNwayShot& gun, const Volley& volley) const override {
    gun.wayNum = wayNum;
    gun.betweenAngle = betweenAngle;
    gun.diffSpeed = diffSpeed * volley.speed;
    // A group without a bullet of its own leaves the gun's template in place.
    if (volley.group.prefabBullet) gun.bulletTemplate = volley.group.prefabBullet;
    gun.centerAngle = volley.angle + angleOffset * volley.side;
  }
};

struct WavingNway : ShotFor<ZedoWavingNwayShot> {
  int bulletNum = 0, wayNum = 0, wayRangeSize = 0, betweenAngle = 0;
  float waveSpeed = 0, nextLineDelay = 0;

  int GetNumOfBullets(float difficulty) const override { return Scaled(bulletNum, difficulty); }
  void Set(ZedoWavingNwayShot& gun, const Volley& volley) const override {
    // The ways and the total in GetNumOfBullets are rounded separately, so the total need not be a
    // multiple of the ways.
    gun.wayNum = Scaled(wayNum, volley.difficulty);
    gun.waveRangeSize = wayRangeSize * volley.difficulty;
    // Narrowed as the ways increase, which keeps the fan from growing with difficulty; it needs a
    // difficulty above 0.
    gun.betweenAngle = betweenAngle / volley.difficulty;
    gun.nextLineDelay = nextLineDelay * volley.speed;
    gun.waveSpeed = waveSpeed * volley.speed;
    gun.waveCenterAngle = volley.angle;
  }
};

template <class Shot>
struct Pattern : ShootPatternConfigBase {
  std::vector<Shot> shootPatternConfigs;  // its shots, in firing order

  size_t ShotCount() const override { return shootPatternConfigs.size(); }
  // The index is not checked, so it must be below ShotCount. The reference points into the vector
  // and lasts only as long as the list is unchanged.
  const GunGroupShootConfigBase& ShotAt(size_t index) const override { return shootPatternConfigs[index]; }
};

template <class Shot>
class Shooter : public MiniBossShooterBase {
 public:
  // The same field name is used on two levels: a shooter lists its patterns, and each pattern
  // lists its shots.
  std::vector<Pattern<Shot>> shootPatternConfigs;

 protected:
  int PatternCount() const override { return static_cast<int>(shootPatternConfigs.size()); }
  const ShootPatternConfigBase& PatternAt(int index) const override { return shootPatternConfigs[index]; }
};

// A kind's name in templates, its shot, and the shot's own fields.
#define DESCRIBE_SHOOTER(Name, Shot, ...)                                                          \
  DESCRIBE_AS(#Name "::GunGroupShootConfig", Shot, bulletSpeed, accelerateSpeed, accelerationTurn, \
              autoCalculateReleaseTime, releaseTime, __VA_ARGS__);                                 \
  DESCRIBE_AS(#Name "::ShootPatternConfig", Pattern<Shot>, repeatTimes, delayBetweenShoot,         \
              delayBetweenGunGroupCycle, shootingDuration, shootPatternConfigs);                   \
  DESCRIBE_AS(#Name, Shooter<Shot>, shootPatternConfigs)

// Each use describes three types under one name: the shot, the pattern that holds such shots, and
// the shooter that holds such patterns. A field left out of the list is not described.
DESCRIBE_SHOOTER(MiniBossShooterHoleCircleShot, HoleCircle, numOfBullets, holeSize, holeCenterOffset);
DESCRIBE_SHOOTER(MiniBossShooterHomingShot, Homing, bulletsAmount, homingAngleSpeed, betweenDelay);
// The struct's name differs from the name in templates, which is the first argument; data refers
// to that one.
DESCRIBE_SHOOTER(MiniBossShooterRandomShot, Scatter, bulletsAmount, rangeSize, speedRange, delayRange);
// This repeatTimes belongs to the shot and multiplies its bullets; the pattern has a separate
// field of the same name.
DESCRIBE_SHOOTER(MiniBossShooterRandomSpiralMultiShot, RandomSpiralMulti, repeatTimes, numOfWays,
                 numOfBulletEachWay, shiftAngle, randomRangeSize, speedRange, delayRange);
DESCRIBE_SHOOTER(MiniBossShooterSpiralMultiNWayShot, SpiralMultiNWay, repeatTimes, spiralWayNum, wayNum,
                 shiftAngle, betweenAngle, nextLineDelay);
DESCRIBE_SHOOTER(MiniBossShooterSpreadNwayShot, SpreadNway, wayNum, numOfBulletsEachWay, betweenAngle,
                 diffSpeed, angleOffset);
DESCRIBE_SHOOTER(MiniBossShooterWavingNwayShot, WavingNway, bulletNum, wayNum, wayRangeSize, waveSpeed,
                 betweenAngle, nextLineDelay);
#undef DESCRIBE_SHOOTER

}  // namespace
}  // namespace game::shooters
