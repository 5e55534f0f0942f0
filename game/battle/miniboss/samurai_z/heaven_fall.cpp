// SamuraiZ rises, dives to the bottom of the screen, where bullets spring up, and comes back above the ship
// for the next dive. From the first dive to the end of the attack nothing hurts it.
#include "game/battle/fight/motion/detach.h"
#include "game/battle/miniboss/samurai_z/attack_bases.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

// Each fall is a rise, a dive, a wait out of sight and a flight back above the ship. Attack only
// ever switches isFalling on, and CleanUp switches it off.
class MiniBoss007StateAttackHeavenFall : public MiniBoss007TeleportingAttack {
 public:
  int numOfFalls = 3;
  // Rising.
  TessarSkeletalAnimStack animPrepare;
  float waitBeforePrepareDuration = 0.5f, prepareMoveBackDistance = 1, prepareMoveBackDuration = 1;
  Easing prepareMoveBackEase = Ease::OutQuad;
  Ref<Effect> effectNotify;
  // Diving.
  TessarSkeletalAnimStack animDash;
  // In play-area units, where -1 is the bottom edge. It sets only how deep the boss dives, not
  // where the impact shows.
  float fallPositionYRelative = -1, fallDuration = 1;
  Easing fallEase = Ease::OutQuad;
  // The impact, which is always on the bottom edge.
  Ref<Effect> effectHitGround;
  int hitGroundShaking = 2;
  Ref<SceneObject> shootersContainer;
  float delayBetweenFall = 1;  // out of sight
  Rect areaAppear{-1, -1, 2, 2};

  void SetUp(MiniBossStateMachine& boss) override {
    MiniBoss007TeleportingAttack::SetUp(boss);
    // Both are put at the impact's place in the world and have to stay there when the boss flies
    // off. The effect may be missing, but the container must be set.
    if (effectHitGround) Detach(*effectHitGround->object, *object);
    Detach(*shootersContainer, *object);
  }

  float CalculateDamage(float damage) override { return isFalling ? 0 : damage; }

 protected:
  Routine Attack() override {
    SceneObject& body = ShipTransform();
    for (int fall = 0; fall < numOfFalls; ++fall) {
      PlayAnim(animPrepare);
      // Fixed before the wait: from y 3 with a distance of 1, the rise goes to 4.
      const Vec2 top = object->WorldPosition().XY() + Vec2{0, prepareMoveBackDistance};
      co_await Seconds(waitBeforePrepareDuration);
      PlayIfExisted(effectNotify.Get());
      co_await Owned(Tween(body).InWorld().MoveTo(top, prepareMoveBackDuration).Ease(prepareMoveBackEase));

      // Set after the rise, so only the first rise can be hurt. Later ones, and the post states,
      // find it still on.
      isFalling = true;
      PlayAnim(animDash);
      // Only y moves, so the dive goes straight down from the top of the rise.
      co_await Owned(
          Tween(body).InWorld().MoveYTo(HeightOf(fallPositionYRelative), fallDuration).Ease(fallEase));
      HitGround();
      co_await Seconds(delayBetweenFall);
      // Runs after the last fall too, so the boss is in sight again when the post states begin.
      co_await TeleportAboveTarget(areaAppear);
    }
    co_await Perform(miniBossPostStates);
  }

  void CleanUp() override {
    // Lands a flight that was broken off and shows the body, which may have been hidden since the
    // impact.
    MiniBoss007TeleportingAttack::CleanUp();
    StopIfExisted(effectNotify.Get());
    isFalling = false;
  }

 private:
  static float HeightOf(float relative) { return UIPosToWorld::RelativeToWorldPosition({0, relative}).y; }

  void HitGround() {
    Vec3 ground = ShipTransform().WorldPosition();
    // The height of the bottom edge, whatever depth the dive had, while x and z are the boss's
    // own.
    ground.y = HeightOf(-1);
    // Moved before the shooters start, so they fire from this impact and not from the last one.
    shootersContainer->SetWorldPosition(ground);
    StartShooters();
    PlayIfExisted(effectHitGround.Get(), ground);
    DoShakeCamera(hitGroundShaking);
    ShowBody(false);
  }

  bool isFalling = false;
};
DESCRIBE(MiniBoss007StateAttackHeavenFall, numOfFalls, animPrepare, waitBeforePrepareDuration,
         prepareMoveBackDistance, prepareMoveBackDuration, prepareMoveBackEase, effectNotify, animDash,
         fallPositionYRelative, fallDuration, fallEase, effectHitGround, hitGroundShaking, shootersContainer,
         delayBetweenFall, areaAppear);

}  // namespace
}  // namespace game::miniboss
