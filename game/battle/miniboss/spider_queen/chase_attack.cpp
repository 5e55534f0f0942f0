// The Spider Queen's hunt, in rounds: she runs after the ship, crouches while a mark slides to where she will
// land, leaps, and lies stunned for a moment.
#include "game/battle/fight/machine/mini_boss_state_attack.h"
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/spider_queen/walking.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// The landing point is chosen once a round, before the crouch, and handed to both Crouch and Leap.
// So the mark shows the true landing, and the ship has the length of the crouch to get away.
class MiniBoss004AttackChaseAndJump : public MiniBossStateAttack {
 public:
  // With 2 and 3 there are exactly two rounds; 2 and 4 would give two or three.
  std::array<int, 2> rangeNumOfAttacks{2, 3};  // rounds, without the upper end
  // The chase.
  bool chaseTarget = true;
  SpiderGait gait;
  float minDurationToChase = 1, maxDurationToChase = 2;
  float distanceToJump = 2;  // also the longest leap
  // The crouch.
  float prepareJumpDuration = 1;
  TessarSkeletalAnimStack animPrepareJump;
  SoundFxToPlay sfxPrepareJump;
  Ref<Effect> effectNotifyJump;
  Vec3 effectNotifyJumpPositionOffset;
  // The leap.
  Rect relativeJumpDestinationArea{-1, -1, 2, 2};  // in play-area units
  float jumpDuration = 1.5f;
  Easing jumpMoveEase = Ease::Linear;
  // Should not exceed the flight time if it is to fall within the leap. The defaults raise the
  // event at 1 second of a flight of 1.5.
  float hitGroundTimeEvent = 1;  // seconds after the take-off
  TessarSkeletalAnimStack animJump;
  SoundFxToPlay sfxStartJump, sfxHitGround;
  Event<> startJump, hitGround;
  std::vector<Ref<ZedoBaseShot>> shotsOnLandind;  // they get their damage here; bind them to hitGround
  float shotDamageScale = 1;
  // After it.
  TessarSkeletalAnimStack animStun;
  float stunDuration = 1;

  void SetUp(MiniBossStateMachine& boss) override {
    MiniBossStateAttack::SetUp(boss);
    // The mark travels in world space on its own, so it must not hang on the boss.
    if (effectNotifyJump) Detach(*effectNotifyJump->object, *boss.object);
  }

  void SetDamage(float damage) override {
    MiniBossStateAttack::SetDamage(damage);
    // Entries are used without a check, so the list must not hold empty ones.
    for (const Ref<ZedoBaseShot>& shot : shotsOnLandind) shot->damage = shotDamageScale * damage;
  }

 protected:
  Routine Attack() override {
    for (int left = Rules().Range(rangeNumOfAttacks[0], rangeNumOfAttacks[1]); left > 0; --left) {
      if (chaseTarget) co_await Chase();
      // A ship 5 away with a limit of 2 gives a point 2 along the way to it. The area is applied
      // last, so it may move the point again.
      const Vec2 landing = UIPosToWorld::ClampInsideArea(
          relativeJumpDestinationArea, BodyPosition() + Limited(WayToShip(), distanceToJump));
      if (prepareJumpDuration > 0) co_await Crouch(landing);
      co_await Leap(landing);
      PlayAnim(animStun);
      co_await Seconds(stunDuration);
    }
  }

  void CleanUp() override {
    StopIfExisted(effectNotifyJump.Get());
    // Ends a leap that is still under way, which would otherwise go on moving her after the
    // attack.
    flight.End();
  }

 private:
  Vec2 WayToShip() const { return TargetPosition() - BodyPosition(); }

  Routine Chase() {
    gait.Reset();
    // With the defaults, a ship within reach at 0.5 seconds is still chased, at 1.2 seconds the
    // chase ends, and past 2 seconds it ends however far the ship is.
    for (const double began = Time().time;;) {
      co_await NextStep();
      const double lasted = Time().time - began;
      if (lasted > maxDurationToChase) co_return;
      if (lasted > minDurationToChase && Length(WayToShip()) <= distanceToJump) co_return;
      gait.Step(*context, WayToShip());
    }
  }

  Routine Crouch(Vec2 landing) {
    PlayAnim(animPrepareJump);
    sfxPrepareJump.PlaySound();
    // Without a mark the crouch still takes its full time, so the rhythm of the round stays the
    // same.
    if (!effectNotifyJump) {
      co_await Seconds(prepareJumpDuration);
      co_return;
    }
    PlayIfExisted(effectNotifyJump.Get(), ShipTransform().WorldPosition() + effectNotifyJumpPositionOffset);
    // The offset is added at both ends of the slide, so the mark keeps the same distance from her
    // path.
    const Vec2 mark = landing + effectNotifyJumpPositionOffset.XY();
    co_await Owned(Tween(effectNotifyJump->object).InWorld().MoveTo(mark, prepareJumpDuration));
    effectNotifyJump->Stop();
  }

  Routine Leap(Vec2 landing) {
    PlayAnim(animJump);
    sfxStartJump.PlaySound();
    startJump.Raise();
    flight = Tween(ShipTransform()).InWorld().MoveTo(landing, jumpDuration).Ease(jumpMoveEase);
    co_await Seconds(hitGroundTimeEvent);
    sfxHitGround.PlaySound();
    hitGround.Raise();
    // Waits for what is left of the flight, half a second with the defaults, so the stun begins
    // when she has arrived.
    co_await flight;
  }

  // Kept as a member so that CleanUp can reach the tween when Leap has not run to its end.
  RunningTween flight;
};
DESCRIBE(MiniBoss004AttackChaseAndJump, rangeNumOfAttacks, chaseTarget, gait, minDurationToChase,
         maxDurationToChase, distanceToJump, prepareJumpDuration, animPrepareJump, sfxPrepareJump,
         effectNotifyJump, effectNotifyJumpPositionOffset, relativeJumpDestinationArea, jumpDuration,
         jumpMoveEase, hitGroundTimeEvent, animJump, sfxStartJump, sfxHitGround, startJump, hitGround,
         shotsOnLandind, shotDamageScale, animStun, stunDuration);

}  // namespace
}  // namespace game::miniboss
