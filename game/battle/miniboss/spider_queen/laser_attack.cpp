// The Spider Queen's three lasers. They ride on a shooting attack: each of its waves has them aim once and
// fire twice. Angles are degrees from the right, counter-clockwise.
#include "game/battle/fight/hazards/warned_beam.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/shooting/shooting_state.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// One laser. Its line stays where it was aimed and runs both ways; it hurts only at the moment of a shot.
class MiniBoss004LaserControl : public Component {
 public:
  Ref<WarnedBeam> beam;
  Ref<Line> lineShoot;
  float rayWidth = 1;  // half the width of what it hits
  float linePrepareWidthMultiplier = 1, lineShootWidthMultiplier = 1;
  float shootAngle = 0, damage = 1;
  float shootDuration = 0.1f;
  int shootShake = 1;

  void Created() override { Detach(*beam->object, *object); }

  void PrepareShootAt(float angle, float newDamage) {
    shootAngle = angle, damage = newDamage;
    PrepareShoot();
  }
  void PrepareShoot() {
    const float width = rayWidth * 2 * 100;  // in interface units
    beam->warning->line->width = linePrepareWidthMultiplier * width;
    lineShoot->width = lineShootWidthMultiplier * width;
    object->SetWorldAngle(shootAngle);
    beam->Aim(object->WorldPosition().XY(), object->Right().XY());
    beam->Warn();
  }
  void StopPrepare() {
    StopIfExisted(beam->effectCharge.Get());
    beam->warning->Hide();
  }

  void Shoot() {
    if (Ship() && beam->IsPointInsideRay(ShipPosition().XY(), rayWidth))
      Ship()->TakeHitInCollision(Rounded(damage));
    Run(Flash());
  }

 private:
  Routine Flash() {
    beam->Fire();
    DoShakeCamera(shootShake);
    co_await Seconds(shootDuration);
    beam->Stop();
  }
};
DESCRIBE(MiniBoss004LaserControl, beam, lineShoot, rayWidth, linePrepareWidthMultiplier,
         lineShootWidthMultiplier, shootAngle, damage, shootDuration, shootShake, PrepareShoot, StopPrepare,
         Shoot);

// Beside the shooting attack.
class MiniBoss004LaserAttack : public MiniBossComponent {
 public:
  Ref<MiniBoss004LaserControl> laserCenter, laserLeft, laserRight;
  float centerLaserAngle = -90;
  std::vector<float> leftLaserAngles{-90, -70, -105}, rightLaserAngles{-90, -110, -75};  // volley by volley
  float damageScale = 1;  // of the boss's damage, whatever the phase
  float delayShowPrepareCenter = 1, delayShowPrepareSide = 0.1f, prepareDuration = 1;
  float delayShootCenterFirst = 0.5f, delayShootCenterSecond = 0.5f, delayShootSide = 0.1f;
  TessarSkeletalAnimStack animShoot;
  SoundFxToPlay sfxShoot;

  void Created() override {
    SetUp(*object->GetAbove<MiniBossStateMachine>());
    auto& ridden = *Get<MiniBossStateAttackShoot>();
    ridden.startShootCycle.Add(this, &MiniBoss004LaserAttack::StartShootLaser);
    ridden.finishAttack.Add(this, &MiniBoss004LaserAttack::StopShootLaser);
  }

  void StartShootLaser() {
    const size_t angles = std::max<size_t>(1, std::min(leftLaserAngles.size(), rightLaserAngles.size()));
    Run(Volley(volleys++ % angles));
  }

  void StopShootLaser() {
    StopRoutines();
    for (const auto& laser : {laserCenter, laserLeft, laserRight}) laser->StopPrepare();
  }

 private:
  float Damage() const { return damageScale * static_cast<float>(context->BaseDamage()); }

  Routine Volley(size_t angle) {
    co_await Seconds(delayShowPrepareCenter);
    laserCenter->PrepareShootAt(centerLaserAngle, Damage());
    co_await Seconds(delayShowPrepareSide);
    laserLeft->PrepareShootAt(leftLaserAngles.at(angle), Damage());
    laserRight->PrepareShootAt(rightLaserAngles.at(angle), Damage());
    co_await Seconds(prepareDuration);
    PlayAnim(animShoot);
    co_await Fire(delayShootCenterFirst);
    co_await Fire(delayShootCenterSecond);
  }

  Routine Fire(float delay) {
    co_await Seconds(delay);
    laserCenter->Shoot();
    sfxShoot.PlaySound();
    co_await Seconds(delayShootSide);
    laserLeft->Shoot();
    laserRight->Shoot();
    sfxShoot.PlaySound();
  }

  size_t volleys = 0;
};
DESCRIBE(MiniBoss004LaserAttack, laserCenter, laserLeft, laserRight, centerLaserAngle, leftLaserAngles,
         rightLaserAngles, damageScale, delayShowPrepareCenter, delayShowPrepareSide, prepareDuration,
         delayShootCenterFirst, delayShootCenterSecond, delayShootSide, animShoot, sfxShoot);

}  // namespace
}  // namespace game::miniboss
