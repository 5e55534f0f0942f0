// The hostile Tempest: a fan of beams that it warns of, then fires while it turns slowly after the ship.
#include "engine/collision/collisions.h"
#include "game/battle/traps/hostile/hostile_drone.h"

namespace game::traps {

// A beam along its object's up axis. It ends at the ship, and is paid by the second in whole points.
class HostileDroneLaser : public Component {
 public:
  static constexpr float DEFAULT_LASER_LENGTH = 20;
  enum class State { None, Notify, Shooting };

  Ref<engine::Line> lineNotify, lineLaser;
  // laserScale widens the drawn line and the hit circle alike. It has to be set before BeginShoot,
  // which works out the line's width from it once.
  float baseWidthLineLaser = 1, baseHitRadius = 0.1f, laserScale = 1;
  Ref<Effect> vfxStart, vfxlShooting, vfxEnd, vfxlHitting;
  float damagePerSecond = 1, checkHitInterval = 0.1f;
  engine::LayerMask hitLayers;

  void SetUp() { Enter(State::None); }
  void Notify() { Enter(State::Notify); }
  void BeginShoot() {
    lineLaser->widthFactor = baseWidthLineLaser * laserScale;
    Enter(State::Shooting);
    ParticleSystemExtension::PlayParticlesGroup({vfxStart, vfxlShooting});
    lastTimeCheckHit = engine::Time().time;
    // Lets the first Step probe at once instead of after checkHitInterval.
    isFirstCheck = true;
  }
  void EndShoot() {
    Enter(State::None);
    SwitchOff({vfxlHitting.Get(), vfxlShooting.Get()});
    ParticleSystemExtension::PlayIfExisted(vfxEnd.Get());
  }

  void Step() override {
    constexpr float kReach = 30;
    // Taken before lastTimeCheckHit moves on, since the damage below is charged for this gap.
    const float elapsed = static_cast<float>(engine::Time().time - lastTimeCheckHit);
    if (currentState != State::Shooting || (!isFirstCheck && elapsed <= checkHitInterval)) return;
    isFirstCheck = false;
    lastTimeCheckHit = engine::Time().time;
    const auto origin = engine::Probe::Circle(object->WorldPosition().XY(), laserScale * baseHitRadius);
    IShip* found = ReachesShip(origin.Moved(object->Up().XY(), kReach), hitLayers) ? Ship().Get() : nullptr;
    // Damage is owed from the second probe in a row that finds the ship; the first just notes it.
    // At 20 a second with probes 0.125 s apart, the second owes 2.5, pays 2 and keeps 0.5; the
    // third reaches 3 and pays 3.
    if (found && found == hitPlayer.Get()) {
      damageAccumulated += damagePerSecond * elapsed;
      if (damageAccumulated > 1) Pay();
      return;
    }
    // The ship is lost or replaced: whole points still owed go to the old one before the rest is
    // dropped.
    if (hitPlayer) Pay();
    damageAccumulated = 0;
    hitPlayer = found ? Ship() : nullptr;
  }

  void Update() override {
    if (currentState != State::Shooting) return;
    const Vec3 up = object->Up(), origin = object->WorldPosition();
    // The ship's offset is projected on the beam, so the line ends level with the ship: for a beam
    // straight up and a ship 3 to the side and 4 above, the length is 4.
    const float laserLength =
        hitPlayer ? Dot((hitPlayer->Object().WorldPosition() - origin).XY(), up.XY()) : DEFAULT_LASER_LENGTH;
    lineLaser->points[1] = {0, laserLength, 0};
    if (!vfxlHitting) return;
    if (!hitPlayer) return SwitchOff({vfxlHitting.Get()});
    vfxlHitting->object->SetWorldPosition(origin + up * laserLength);
    // Started just when it is off, or it would restart at every update.
    if (!vfxlHitting->object->IsActive()) ParticleSystemExtension::PlayIfExisted(vfxlHitting.Get());
  }

 private:
  void Enter(State state) {
    currentState = state;
    lineLaser->SetEnabled(state == State::Shooting);
    lineNotify->SetEnabled(state == State::Notify);
  }
  // Needs hitPlayer to be set, which both calls in Step make sure of.
  void Pay() {
    const float whole = std::floor(damageAccumulated);
    damageAccumulated -= whole;
    if (whole > 0) hitPlayer->TakeHit(whole);
  }

  State currentState = State::None;
  Ref<IShip> hitPlayer;  // it and what it owes outlast a shot
  float damageAccumulated = 0;
  double lastTimeCheckHit = 0;
  bool isFirstCheck = false;
};
DESCRIBE(HostileDroneLaser, lineNotify, lineLaser, baseWidthLineLaser, baseHitRadius, laserScale, vfxStart,
         vfxlShooting, vfxEnd, damagePerSecond, hitLayers, vfxlHitting, checkHitInterval);

// Prepare builds the fan in spawnedLasers, and SingleAttack takes its beams through Notify,
// BeginShoot and EndShoot. isShootingLaser tells Update which way to turn: freely towards the
// ship, or at the limited speed of an attack.
class HostileDrone005 : public RoamingDrone {
 public:
  AnimAssetGroupConfig animPreAttack, animAttacking;
  Ref<Effect> vfxPreAttack, vfxStartAttack, vfxlAttacking;
  SoundFxToPlay sfxStartLaser;
  float preAttackDuration = 1, delayAfterShoot = 1, lerpRotateSpeed = 0.1f;
  Ref<SceneObject> laserContainer;
  Ref<HostileDroneLaser> mainLasers;  // the middle beam; the others are its copies
  // The first curve counts pairs, not beams: 2 gives two beams on either side of the middle one,
  // five in all.
  Curve numSideLasersOverLevel = OverLevel(0, 3), laserBetweenAngleOverLevel = OverLevel(0, 3);
  Curve durationShootLaserOverLevel = 1;
  Curve laserScaleOverLevel = drones::LinearCurvePerShipPowerLevel(1, 2);
  Curve rotateAngleSpeedOverLevel = drones::LinearCurvePerShipPowerLevel(1, 2);  // degrees a second
  float difficultyAffectLaserScale = 0, difficultyAffectRotateSpeed = 0, speedAffectNotifySpeed = 0;

  void Update() override {
    if (!isShootingLaser) return TurnToShip(lerpRotateSpeed);
    // The turn below adds its degrees at each update whatever time has passed, so a pause has to
    // stop it here.
    if (!Ship() || engine::Time().Paused()) return;
    const float toShip = AngleOf((ShipPosition() - object->WorldPosition()).XY()) - 90;
    const float side = engine::Repeat(toShip, 360) > engine::Repeat(object->WorldAngle(), 360) ? 1 : -1;
    // Eases the turn per update towards its limit, so a change of side takes a few updates to take
    // effect. With maxRotateSpeed 60, a delta of 0.02 s and a lerp of 0.1, the limit is 1.2
    // degrees and the first two steps are 0.12 and 0.228.
    currentRotateSpeed +=
        (engine::Time().delta * side * maxRotateSpeed - currentRotateSpeed) * lerpRotateSpeed;
    object->SetWorldAngle(object->WorldAngle() + currentRotateSpeed);
  }

 private:
  void Prepare() override {
    const int pairs = std::max(0, Rounded(At(numSideLasersOverLevel)));
    spawnedLasers = {mainLasers};
    for (int i = 0; i < 2 * pairs; ++i) {
      // A copy is made when a run first needs more than there are, and is used again by later
      // runs.
      if (i == std::ssize(copies))
        copies.emplace_back(
            engine::Clone(*mainLasers->object, {.parent = laserContainer.Get(), .position = Vec3{}})
                .Get<HostileDroneLaser>());
      // Even i goes to one side and odd i to the other, two for each step outwards: at 15 degrees,
      // i from 0 to 3 gives -15, 15, -30 and 30.
      copies[i]->object->SetAngle((i / 2 + 1) * (i % 2 ? 1 : -1) * At(laserBetweenAngleOverLevel));
      spawnedLasers.push_back(copies[i]);
    }
    for (const auto& laser : spawnedLasers) laser->SetUp();
    maxRotateSpeed = At(rotateAngleSpeedOverLevel) * ByDifficulty(difficultyAffectRotateSpeed);
  }

  Routine SingleAttack() override {
    // Set before the warning, so the drone already turns slowly while the ship has time to leave
    // the line.
    isShootingLaser = true;
    currentRotateSpeed = 0;
    animManager->PlayAnimGroup(animPreAttack);
    ParticleSystemExtension::PlayIfExisted(vfxPreAttack.Get());
    for (const auto& laser : spawnedLasers) laser->Notify();
    co_await engine::Seconds(preAttackDuration / BySpeed(speedAffectNotifySpeed));

    animManager->PlayAnimGroup(animAttacking);
    ParticleSystemExtension::PlayParticlesGroup({vfxStartAttack, vfxlAttacking});
    sfxStartLaser.PlaySound();
    for (const auto& laser : spawnedLasers) {
      laser->laserScale = At(laserScaleOverLevel) * ByDifficulty(difficultyAffectLaserScale);
      laser->damagePerSecond = damage;
      laser->BeginShoot();
      // One beam starts per tick, and the shooting time is counted after the last, so the first
      // burns a little longer.
      co_await engine::NextTick();
    }
    co_await engine::Seconds(At(durationShootLaserOverLevel));

    // Comes before the final wait, so that the drone aims freely again during delayAfterShoot.
    EndBeams();
    animManager->DoIdle();
    co_await engine::Seconds(delayAfterShoot);
  }
  void OnCanceledAttack() override { EndBeams(); }

  void EndBeams() {
    isShootingLaser = false;
    ParticleSystemExtension::StopIfExisted(vfxlAttacking.Get());
    for (const auto& laser : spawnedLasers) laser->EndShoot();
  }

  std::vector<Ref<HostileDroneLaser>> spawnedLasers, copies;  // of this run; and all that were ever made
  bool isShootingLaser = false;                               // from the warning on
  float maxRotateSpeed = 0, currentRotateSpeed = 0;           // degrees a second; degrees a tick
};
DESCRIBE(HostileDrone005, animPreAttack, vfxPreAttack, preAttackDuration, animAttacking, vfxStartAttack,
         vfxlAttacking, sfxStartLaser, laserContainer, mainLasers, delayAfterShoot, lerpRotateSpeed,
         numSideLasersOverLevel, laserBetweenAngleOverLevel, durationShootLaserOverLevel, laserScaleOverLevel,
         rotateAngleSpeedOverLevel, difficultyAffectLaserScale, difficultyAffectRotateSpeed,
         speedAffectNotifySpeed);

}  // namespace game::traps
