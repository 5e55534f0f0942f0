// The seven kinds of shooting attacks. A kind is its shot: the gun that it needs and what it sets there, and
// where the kind differs from the common loop.
#include "game/battle/bullets/patterns/lock_on.h"
#include "game/battle/bullets/shots/recoil.h"
#include "game/battle/miniboss/shooting/in_turns.h"
#include "game/battle/miniboss/shooting/shooting_state.h"

namespace game::miniboss::shooting {
namespace {

using Base = MiniBossStateAttackShoot;
using Volley = Base::Volley;

// For kinds whose speed belongs to the whole pattern. It writes to the gun, so a kind with speeds
// of its own has to overwrite them afterwards.
void SetSpeed(ZedoBaseShot& gun, const Volley& volley) {
  gun.bulletSpeed = volley.pattern.bulletSpeed;
  gun.accelerationSpeed = volley.pattern.accelerateSpeed;
}

// The guns steer by themselves.
struct Homing {
  using Gun = ZedoHomingShot;
  int numOfBullets = 0;
  float betweenShootDelay = 0;

  // With this off, SetAim in the common loop returns at once, so the boss goes on turning while
  // the guns fire. The template may still switch it back on.
  static void Prepare(Base& state) { state.disableAimWhenShoot = false; }
  void Set(Gun& gun, const Volley& volley) const {
    SetSpeed(gun, volley);
    gun.homingAngleSpeed = volley.pattern.homingAngleSpeed;
    gun.bulletNum = numOfBullets;
    gun.betweenDelay = betweenShootDelay;
  }
};

// Around the guns' own middle angle. Aim and movement go on.
struct Scatter {
  using Gun = ZedoRandomShot;
  int numOfBullets = 0;
  Vec2 bulletSpeedRange, delayBetweenBulletRange;
  float angle = 0;  // how wide

  // Besides aim and movement, this leaves the guns their own bullet scale, since Fire skips that
  // step when the flag is off.
  static void Prepare(Base& state) {
    state.disableAimWhenShoot = state.disableMoveWhenShoot = state.setsBulletScale = false;
  }
  // The volley is not used: speeds and delays come from the shot's own ranges, so the pattern's
  // speed and a gun's mirroring have no effect here.
  void Set(Gun& gun, const Volley&) const {
    SetChances(gun, angle, bulletSpeedRange, delayBetweenBulletRange);
    gun.bulletNum = numOfBullets;
  }
};

struct RandomSpiralMulti {
  using Gun = ZedoRandomSpiralMultiShot;
  int numOfWays = 0, numOfBulletEachWay = 0, shiftAngle = 0, randomRangeSize = 0, accelerationTurn = 0;
  Vec2 speedRange, delayRange;
  bool calculateAutoReleaseTime = false;

  // The shooting animation then starts once in Wave and runs through its cycles, in place of
  // starting again with each cycle.
  static void Prepare(Base& state) { state.resetShootAnimOnStartCycle = false; }
  void Set(Gun& gun, const Volley& volley) const {
    SetSpeed(gun, volley);
    SetChances(gun, randomRangeSize, speedRange, delayRange);
    // The gun wants the total: 3 ways of 5 bullets make 15.
    gun.bulletNum = numOfWays * numOfBulletEachWay;
    gun.spiralWayNum = numOfWays;
    // Works from the middle of the speed range, so 2 to 4 counts as 3. The acceleration is the one
    // that SetSpeed has just put on the gun, so that call has to come first.
    if (calculateAutoReleaseTime) {
      gun.autoReleaseTime =
          TimeToReturn((speedRange.x + speedRange.y) / 2, gun.accelerationSpeed, gun.autoReleaseTime);
    }
    // A mirrored gun has side -1, so a turn of 10 becomes -10 and a pair of guns curves
    // symmetrically. The shift between bullets is mirrored in the same way.
    gun.accelerationTurn = accelerationTurn * volley.side;
    gun.shiftAngle = shiftAngle * volley.side;
    gun.startAngle = volley.angle;
  }
};

struct SpreadNway {
  using Gun = ZedoSpreadNwayShot;
  int numOfWays = 0, numOfBulletEachWay = 0, accelerationTurn = 0;
  float betweenAngle = 0, diffSpeed = 0;

  static void Prepare(Base& state) { state.resetShootAnimOnStartCycle = false; }
  void Set(Gun& gun, const Volley& volley) const {
    SetSpeed(gun, volley);
    // As with the spiral, the total is spread over the ways: 4 ways of 3 bullets make 12.
    gun.bulletNum = numOfWays * numOfBulletEachWay;
    gun.wayNum = numOfWays;
    gun.betweenAngle = betweenAngle;
    gun.diffSpeed = diffSpeed;
    gun.accelerationTurn = accelerationTurn * volley.side;
    // The fan is centred on the angle that Fire worked out for this very gun, either towards the
    // target or from the reference object.
    gun.centerAngle = volley.angle;
  }
};

// One line of bullets, around the guns' own middle angle.
struct Fan {
  using Gun = ZedoNwayShot;
  int numOfBullets = 0, angleOffset = 0;
  float betweenAngle = 0;

  // SetAim then enables and disables the aim component itself and leaves its flag alone. The guns
  // also keep their own bullet scale.
  static void Prepare(Base& state) { state.switchesAimComponent = true, state.setsBulletScale = false; }
  void Set(Gun& gun, const Volley& volley) const {
    SetSpeed(gun, volley);
    // As many ways as bullets means one bullet for each way, which is what makes it a single line.
    gun.bulletNum = gun.wayNum = numOfBullets;
    gun.betweenAngle = betweenAngle;
    gun.angleOffset = angleOffset * volley.side;
  }
};

// The same where the boss points, and curving.
struct Spread : Fan {
  int accelerationTurn = 0;

  // Hides Fan's Prepare and does not call it, so this kind scales its bullets and switches aim by
  // the flag, as the base defaults say. The post states run at the end of the attack.
  static void Prepare(Base& state) { state.performsPostStates = true; }
  void Set(Gun& gun, const Volley& volley) const {
    Fan::Set(gun, volley);
    gun.accelerationTurn = accelerationTurn * volley.side;
    gun.centerAngle = volley.angle;
  }
};

// The same with a speed for each shot.
struct SpreadMultiple : Spread {
  float bulletSpeed = 0, accelerateSpeed = 0;

  // Has to be here although it is empty: otherwise the inherited Prepare of Spread would be found,
  // and the post states would run for this kind too.
  static void Prepare(Base&) {}
  void Set(Gun& gun, const Volley& volley) const {
    // This first copies the pattern's speeds to the gun, so the shot's own speeds must be written
    // after it to win.
    Spread::Set(gun, volley);
    gun.bulletSpeed = bulletSpeed;
    gun.accelerationSpeed = accelerateSpeed;
  }
};

// Ties a list of shots to the loop, which knows patterns just through the base class. A shot's
// index picks its settings here, and independently a gun group in Fire, so the two lists may
// differ in length.
template <class Shot>
struct PatternOf : Base::Pattern {
  std::vector<Shot> shootConfigs;

  PatternOf() {
    if (std::is_same_v<Shot, Scatter>) delayAfterShoot = 0;  // it waits a frame at least
  }
  size_t ShotCount() const override { return shootConfigs.size(); }
  void SetupGun(size_t shot, ZedoBaseShot& gun, const Volley& volley) const override {
    // The gun groups must hold guns of the type that the shot names, as the settings go to fields
    // of that type.
    shootConfigs[shot].Set(GunAs<typename Shot::Gun>(gun), volley);
  }
};

template <class Shot>
class State : public Base {
 public:
  std::vector<PatternOf<Shot>> shootPatternConfigs;
  // Runs at construction, before a template's values can be put in, so these are defaults that a
  // template may override where the kind lists the field.
  State() { Shot::Prepare(*this); }
  const PatternOf<Shot>& CurrentShootPatternConfig() const {
    // Throws if the list is empty or no pattern has been taken yet, as the index is then outside
    // the list.
    return shootPatternConfigs.at(currentShootPatternIndex);
  }

 protected:
  const Pattern& NextPattern() override {
    // The reference returned points into the list. Entries are swapped in this call alone, which
    // the loop makes between waves, so a running wave keeps its pattern.
    NextInTurn(shootPatternConfigs, currentShootPatternIndex);
    return CurrentShootPatternConfig();
  }

 private:
  // Starts before the first entry, so three patterns come as 0, 1, 2 and then 0 again after the
  // swaps. It is not reset between attacks: the next attack goes on where the last one stopped.
  int currentShootPatternIndex = -1;
};

// A kind's name in templates and its shot; then the fields of the shot, and what the kind adds to those that
// all patterns and all states have.
#define DESCRIBE_SHOOTING(Name, Shot, OfShot, OfPattern, ...)                                         \
  DESCRIBE_AS(#Name "::GunGroupShootConfig", Shot, DESCRIBE_UNPACK_ OfShot);                          \
  DESCRIBE_AS(#Name "::ShootPatternConfig", PatternOf<Shot>, DESCRIBE_UNPACK_ OfPattern, repeatTimes, \
              delayBetweenShoot, delayBetweenGunGroupCycle);                                          \
  DESCRIBE_AS(#Name, State<Shot>, shootPatternConfigs, disableMoveWhenShoot __VA_OPT__(, ) __VA_ARGS__)

DESCRIBE_SHOOTING(MiniBossStateAttackHomingShoot, Homing, (numOfBullets, betweenShootDelay),
                  (shootConfigs, bulletSpeed, accelerateSpeed, homingAngleSpeed), bulletScale, damageScale,
                  delayAfterShoot, disableAimWhenShoot);
// Patterns list no speeds here, since the shot's ranges supply them.
DESCRIBE_SHOOTING(MiniBossStateAttackRandomShoot, Scatter,
                  (numOfBullets, bulletSpeedRange, delayBetweenBulletRange, angle),
                  (shootConfigs, delayAfterShoot));
DESCRIBE_SHOOTING(MiniBossStateAttackRandomSpiralMultiShot, RandomSpiralMulti,
                  (numOfWays, numOfBulletEachWay, shiftAngle, randomRangeSize, speedRange, delayRange,
                   accelerationTurn, calculateAutoReleaseTime),
                  (shootConfigs, bulletSpeed, accelerateSpeed), shootDirectionRefer, isShootAtTarget,
                  resetShootAnimOnStartCycle, delayFirstShoot, bulletScale, damageScale,
                  freezeRotationOnShootingWave, startShootCycle, delayAfterShoot);
DESCRIBE_SHOOTING(MiniBossStateAttackSpreadNwayShoot, SpreadNway,
                  (numOfWays, numOfBulletEachWay, betweenAngle, accelerationTurn, diffSpeed),
                  (shootConfigs, bulletSpeed, accelerateSpeed), shootDirectionRefer, isShootAtTarget,
                  resetShootAnimOnStartCycle, delayFirstShoot, bulletScale, damageScale,
                  freezeRotationOnShootingWave, delayAfterShoot);
DESCRIBE_SHOOTING(MiniBossStateAttackShootBullet, Fan, (numOfBullets, angleOffset, betweenAngle),
                  (shootConfigs, bulletSpeed, accelerateSpeed), damageScale, delayAfterShoot);
DESCRIBE_SHOOTING(MiniBossStateAttackSpreadShoot, Spread,
                  (numOfBullets, angleOffset, betweenAngle, accelerationTurn),
                  (shootConfigs, bulletSpeed, accelerateSpeed), shootDirectionRefer, bulletScale, damageScale,
                  freezeRotationOnShootingWave, delayAfterShoot);
// The speeds are listed with the shot and left out of the pattern, matching the overwrite in Set.
DESCRIBE_SHOOTING(MiniBossStateAttackSpreadShootMultipleBullets, SpreadMultiple,
                  (bulletSpeed, accelerateSpeed, numOfBullets, angleOffset, betweenAngle, accelerationTurn),
                  (shootConfigs), shootDirectionRefer, recoilController, freezeRotationOnShootingWave,
                  delayAfterShoot);
#undef DESCRIBE_SHOOTING

// Its attack is what the template binds to `startAttack`; only the actions around it take time.
class MiniBossStateAttackShootByEvent : public fight::MiniBossStateAttack {
 protected:
  // Derives from the plain attack state, so the waves, patterns and guns of the shooting loop play
  // no part.
  engine::Routine Attack() override { return Perform(miniBossPostStates); }
};
DESCRIBE(MiniBossStateAttackShootByEvent);

}  // namespace
}  // namespace game::miniboss::shooting
