// Zeros dives off the screen, crosses it along the lanes of a pass, shooting all the way, and drops back in.
#include "game/battle/fight/hazards/warned_beam.h"
#include "game/battle/fight/motion/areas.h"
#include "game/battle/miniboss/shooting/attack_with_shooters.h"
#include "game/battle/miniboss/shooting/in_turns.h"
#include "game/core/util/geometry.h"

namespace game::miniboss {
namespace {

using namespace engine;
using namespace fight;

struct FlyDirectionConfig {
  Vec2 startPosition;  // in play-area units
  Vec2 flyDirection;
};
struct FlySequence {
  std::vector<int> flyDirectionConfigIndexSequence;
};
DESCRIBE(FlyDirectionConfig, startPosition, flyDirection);
DESCRIBE(FlySequence, flyDirectionConfigIndexSequence);

class MiniBoss006StateAttackFlyV2 : public AttackWithShooters {
 public:
  float prepareDuration = 1.3f;
  TessarSkeletalAnimStack animPrepare, animFlyVerticle, animFlyHorizontal, animReturn;
  SoundFxToPlay sfxPrepare, sfxFly;
  // They lie ahead of the body: one is shown before the dive and each lane, one before the return. Optional.
  Ref<Miniboss003LineNotifySlash> warning, warningReturn;
  float delayBetweenFly = 1, flySpeed = 1;
  std::vector<FlyDirectionConfig> flyDirectionConfigs;  // the lanes
  std::vector<FlySequence> flySequences;                // the passes; each attack takes the next
  // In play-area units.
  Rect visibleArea{-1, -1, 2, 2};       // a lane ends where the boss leaves it
  Rect interactableArea{-1, -1, 2, 2};  // only here can it be hurt; its return ends here
  Vec2 positionStartReturn{0, 0.5f};
  Ref<MiniBossShooterBase> shooter;  // may be none
  float timeBetweenShoot = 0.1f;

  float CalculateDamage(float damage) override { return IsInteractable() ? damage : 0; }
  const FlySequence& CurrentUsedSequence() const { return flySequences.at(currentUsedSequenceIndex); }

 protected:
  Shooters AllShooters() const override { return {shooter}; }

  Routine Attack() override {
    NextInTurn(flySequences, currentUsedSequenceIndex, 3);
    sfxPrepare.PlaySound();
    PlayAnim(animPrepare);
    co_await Warn(warning, prepareDuration);
    PlayAnim(animFlyVerticle);
    co_await Fly(kDown);

    for (const int index : CurrentUsedSequence().flyDirectionConfigIndexSequence) {
      const FlyDirectionConfig& lane = flyDirectionConfigs.at(index);
      const Vec2 way = Normalized(lane.flyDirection);
      LineUp(lane.startPosition, way);
      PlayAnim(std::abs(way.x) < std::abs(way.y) ? animFlyVerticle : animFlyHorizontal);
      co_await Warn(warning, delayBetweenFly);
      co_await Fly(way);
    }

    PlayAnim(animReturn);
    LineUp(positionStartReturn, kDown);
    co_await Warn(warningReturn, delayBetweenFly);
    co_await Fly(kDown, true);
    co_await Perform(miniBossPostStates);
  }

  void CleanUp() override {
    if (warning) warning->Hide();
    if (warningReturn) warningReturn->Hide();
    TurnUpright();
  }

 private:
  static constexpr Vec2 kDown{0, -1};

  void LineUp(Vec2 relativePlace, Vec2 way) const {
    PlaceBody(UIPosToWorld::RelativeToWorldPosition(relativePlace));
    ShipTransform().SetWorldAngle(MathExtension::AngleDownTo(way));
  }

  Routine Warn(Ref<Miniboss003LineNotifySlash> line, float seconds) {
    if (line) line->ShowHere();
    co_await Seconds(seconds);
    if (line) line->Hide();
    sfxFly.PlaySound();
  }

  Routine Fly(Vec2 way, bool returns = false) {
    RunningRoutine shooting = Run(KeepShooting());
    do {
      co_await NextStep();
      PlaceBody(BodyPosition() + way * (flySpeed * Time().delta));
    } while (!(returns && IsInteractable()) && !IsLeaving(way));
    shooting.Stop();
  }

  Routine KeepShooting() {
    while (true) {
      StartShooters();
      co_await Seconds(timeBetweenShoot);
    }
  }

  bool IsInteractable() const { return IsStrictlyInside(interactableArea, BodyPosition()); }

  bool IsLeaving(Vec2 way) const {
    const Vec2 beyond = BodyPosition() - UIPosToWorld::ClampInsideArea(visibleArea, BodyPosition());
    return beyond.x * way.x > 0 || beyond.y * way.y > 0 || way == Vec2();
  }

  int currentUsedSequenceIndex = 0;
};
DESCRIBE(MiniBoss006StateAttackFlyV2, prepareDuration, animPrepare, animFlyVerticle, animFlyHorizontal,
         animReturn, sfxPrepare, sfxFly, warning, warningReturn, delayBetweenFly, flySpeed,
         flyDirectionConfigs, flySequences, visibleArea, interactableArea, positionStartReturn, shooter,
         timeBetweenShoot);

}  // namespace
}  // namespace game::miniboss
