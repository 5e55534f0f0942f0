// Zeros's attacks with pattern shooters alone: shots that throw it back, shots by turns up and down, and the
// vortex.
#include "game/battle/miniboss/shooting/attack_with_shooters.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// Works its way down a list of heights, and fires at each. The recoil throws it a little back, or at the ship
// if that is above it.
class MiniBoss006StateAttackStraightRecoilShoot : public AttackWithShooters {
 public:
  std::vector<float> shootPositionAnchors;  // heights in play-area units, from high to low
  float shootPositionAnchorRandomRadius = 1;
  TessarSkeletalAnimStack animMove, animPrepare, animHold, animShoot;
  float moveSpeed = 4;
  Easing moveEase = Ease::OutSine;
  float rotateLerp = 0.1f;       // share of the turn that a frame makes
  float rotateXYRatioClamp = 1;  // its greatest tilt, as sideways over vertical
  float prepareDuration = 1, delayBeforeShoot = 1;
  float timeShoot = 0.16f;  // from the start of the shot's animation to the shot
  SoundFxToPlay sfxPrepare;
  Shooters shooters;
  int shakeWhenShoot = 0;
  Easing easeRecoil = Ease::OutQuad;
  float recoilSpeed = 12, minRecoilDistance = 1, recoilDistanceMultiplierOnRecoilToTarget = 1;

  void Step() override {
    if (heading == Heading::Kept) return;
    const float wanted = heading == Heading::AtTarget ? AimTilt() : fixedTilt;
    ShipTransform().SetWorldAngle(LerpAngle(ShipTransform().WorldAngle(), wanted, rotateLerp));
  }

 protected:
  Shooters AllShooters() const override { return shooters; }

  Routine Attack() override {
    for (size_t line = 0; line < shootPositionAnchors.size(); ++line) {
      if (line > 0) ClearLoops(animHold);
      co_await GoDownTo(UIPosToWorld::RelativeToWorldPosition({0, shootPositionAnchors[line]}));

      heading = line + 1 < shootPositionAnchors.size() ? Heading::AtTarget : Heading::Fixed;
      fixedTilt = 0;
      PlayAnim(animPrepare);
      sfxPrepare.PlaySound();
      co_await Seconds(prepareDuration);
      PlayAnim(animHold);
      co_await Seconds(delayBeforeShoot);

      heading = Heading::Kept;
      PlayAnim(animShoot);
      SceneObject& root = *context->object;
      const float recoil = RecoilDistance();
      const Vec3 thrownTo = root.WorldPosition() + root.Up() * recoil;
      co_await Seconds(timeShoot);
      DoShakeCamera(shakeWhenShoot);
      StartShooters();
      PlayAnim(animHold);
      co_await Owned(Tween(root).InWorld().MoveTo(thrownTo, recoil / recoilSpeed).Ease(easeRecoil));
    }
  }

  void CleanUp() override {
    heading = Heading::Kept;
    TurnUpright();
    StopShooters();
  }

 private:
  enum class Heading { Kept, Fixed, AtTarget };

  Routine GoDownTo(Vec2 middleOfLine) {
    if (BodyPosition().y <= middleOfLine.y) co_return;
    const Vec2 goal = middleOfLine + Rules().InCircle(shootPositionAnchorRandomRadius);
    const Vec2 way = goal - BodyPosition();
    heading = Heading::Fixed;
    fixedTilt = way.y == 0 ? 0 : AngleOf(-Steep(way)) - 90;
    PlayAnim(animMove);
    co_await Owned(Tween(ShipTransform()).InWorld().MoveTo(goal, Length(way) / moveSpeed).Ease(moveEase));
  }

  Vec2 Steep(Vec2 way) const {
    const float widest = std::abs(way.y) * rotateXYRatioClamp;
    return {std::clamp(way.x, -widest, widest), way.y};
  }

  // Its axis lies through the target, and its upper side stays up.
  float AimTilt() const {
    const Vec2 way = Steep(TargetPosition() - BodyPosition());
    return way.y == 0 ? 0 : AngleOf(way.y > 0 ? way : -way) - 90;
  }

  float RecoilDistance() const {
    const Vec2 way = TargetPosition() - BodyPosition();
    if (way.y <= 0) return minRecoilDistance;
    return std::max(minRecoilDistance, Length(Steep(way)) * recoilDistanceMultiplierOnRecoilToTarget);
  }

  Heading heading = Heading::Kept;
  float fixedTilt = 0;
};
DESCRIBE(MiniBoss006StateAttackStraightRecoilShoot, shootPositionAnchors, shootPositionAnchorRandomRadius,
         animMove, animPrepare, animHold, animShoot, moveSpeed, moveEase, rotateLerp, rotateXYRatioClamp,
         prepareDuration, delayBeforeShoot, timeShoot, sfxPrepare, shooters, shakeWhenShoot, easeRecoil,
         recoilSpeed, minRecoilDistance, recoilDistanceMultiplierOnRecoilToTarget);

// The events of its animation fire the upper and the lower shooter in turn.
class MiniBoss006StateAttackUpwardShoot : public AttackWithShooters {
 public:
  TessarSkeletalAnimStack animShoot, animAfterShoot;
  Name nameEventShot;
  Ref<MiniBossShooterBase> shooterTop, shooterBottom;
  float shootDuration = 3, delayAfterShoot = 1;

 protected:
  Shooters AllShooters() const override { return {shooterTop, shooterBottom}; }

  Routine Attack() override {
    CountShots(nameEventShot, {this, &MiniBoss006StateAttackUpwardShoot::OnShotEvent});
    PlayAnim(animShoot);
    co_await Seconds(shootDuration);
    PlayAnim(animAfterShoot);
    co_await Seconds(delayAfterShoot);
  }

  void CleanUp() override { StopShooters(); }

 private:
  void OnShotEvent(int shot) { (shot % 2 == 0 ? shooterTop : shooterBottom)->StartShoot(); }
};
DESCRIBE(MiniBoss006StateAttackUpwardShoot, animShoot, animAfterShoot, nameEventShot, shooterTop,
         shooterBottom, shootDuration, delayAfterShoot);

// Hovers in a whirl that swallows a part of every hit, and fires in waves.
class MiniBoss006StateAttackVortex : public AttackWithShooters {
 public:
  TessarSkeletalAnimStack animFly;
  Ref<Effect> effectVortex;
  float takedDamageMultiplier = 0.5f;
  Shooters shooters;
  int numOfWaves = 3;
  float delayBeforeShoot = 1, shootDuration = 3, delayAfterShoot = 1;
  SoundFxToPlay sfxFlapWing;
  float flapWingInterval = 1, flapWingFirstDelay = 0;

  float CalculateDamage(float damage) override { return takedDamageMultiplier * damage; }

 protected:
  Shooters AllShooters() const override { return shooters; }

  Routine Attack() override {
    PlayAnim(animFly);
    PlayIfExisted(effectVortex.Get());
    Run(FlapWings());
    co_await Seconds(delayBeforeShoot);
    for (int wave = 0; wave < numOfWaves; ++wave) {
      StartShooters();
      co_await Seconds(shootDuration);
    }
    co_await Seconds(delayAfterShoot);
    co_await Perform(miniBossPostStates);
  }

  void CleanUp() override {
    StopIfExisted(effectVortex.Get());
    ClearLoops(animFly);
    StopShooters();
  }

 private:
  Routine FlapWings() {
    co_await Seconds(flapWingFirstDelay);
    while (true) {
      sfxFlapWing.PlaySound();
      co_await Seconds(flapWingInterval);
    }
  }
};
DESCRIBE(MiniBoss006StateAttackVortex, animFly, effectVortex, takedDamageMultiplier, shooters, numOfWaves,
         delayBeforeShoot, shootDuration, delayAfterShoot, sfxFlapWing, flapWingInterval, flapWingFirstDelay);

}  // namespace
}  // namespace game::miniboss
