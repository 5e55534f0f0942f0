/*
 * Makes a swim something that a routine can wait for, and drives it for the boss: one state
 * wanders between two areas, and two sequence actions go to set or chosen places. The waits only
 * watch the mover, so dropping a wait does not end the swim; the state and the actions therefore
 * call StopMove themselves when they are left early.
 */
#include "game/battle/miniboss/suicide_shark/shark_move.h"

#include "game/battle/fight/machine/mini_boss_state.h"
#include "game/battle/fight/motion/screen_places.h"

namespace game::miniboss {

using namespace engine;
using namespace fight;

DESCRIBE(MiniBoss005SharkMove, shipTransform, skeletonAnimation, animIdle, animSwim);

// A target that was set beforehand wins over the boss's. The choice is made before the base class
// starts.
void MiniBoss005SharkMove::Start() {
  if (const auto* boss = Get<MiniBossStateMachine>(); boss && !target) target = boss->target.Get();
  CurvedSwim::Start();
}

// Waits on isMoving alone, so it cannot tell an arrival from a swim that ended otherwise, and a
// swim begun meanwhile prolongs the wait.
Routine MiniBoss005SharkMove::SwimTo(Vec2 goal, engine::Callback<> onNear) {
  StartMove(goal, std::move(onNear));
  co_await Until([this] { return !isMoving; });
}

Routine MiniBoss005SharkMove::SwimNear(Vec2 goal) {
  StartMove(goal);
  // Checks isMoving as well, else a swim that ends without coming near would hold the caller for
  // ever.
  co_await Until([this] { return !isMoving || IsNear(); });
}

void MiniBoss005SharkMove::Play(const TessarSkeletalAnimStack& anim) {
  // Compares addresses, not contents: only animIdle itself counts as idling. OnNear reads this so
  // as not to start the idle animation again.
  isIdling = &anim == &animIdle;
  if (skeletonAnimation) SkeletonAnimationExtension::PlayAnimStack(*skeletonAnimation, anim, true);
}

// --- What the boss does with its mover ---

namespace {

// Between attacks: into the left zone, into the right one, and so on.
class MiniBoss005StateMove : public MiniBossState {
 public:
  Ref<MiniBoss005SharkMove> miniBoss005SharkMove;
  Rect relativeAreaMoveLeft{-1, -1, 2, 2}, relativeAreaMoveRight{-1, -1, 2, 2};  // in shares of the screen
  FloatRange changeDestinationInterval{1, 2};  // seconds; a swim that has not arrived is replaced
  float waitTimeToMove = 1;

  void OnStateEnter() override {
    MiniBossState::OnStateEnter();
    nextTimeChangeDestination = Time().time + waitTimeToMove;
  }

  void OnStateExit() override {
    MiniBossState::OnStateExit();
    miniBoss005SharkMove->StopMove();
  }

  void Step() override {
    if (Time().time < nextTimeChangeDestination) return;
    // Flipped before use, so the first swim goes left. The flag outlives the state, and the next
    // entry goes on with the other side.
    isDestinationOnAreaLeft = !isDestinationOnAreaLeft;
    miniBoss005SharkMove->StartMove(
        RandomScreenPlaceIn(isDestinationOnAreaLeft ? relativeAreaMoveLeft : relativeAreaMoveRight));
    // Counted from setting off, not from arriving; a short swim leaves the rest of the time for
    // idling.
    nextTimeChangeDestination = Time().time + changeDestinationInterval.Pick(Rules());
  }

 private:
  double nextTimeChangeDestination = 0;
  bool isDestinationOnAreaLeft = false;
};
DESCRIBE(MiniBoss005StateMove, miniBoss005SharkMove, relativeAreaMoveLeft, relativeAreaMoveRight,
         changeDestinationInterval, waitTimeToMove);

// An action that stops the swim if it is cut short, and lets the last one run out if it is not.
class MiniBoss005ActionSwims : public MiniBossActionSequence {
 public:
  Ref<MiniBoss005SharkMove> sharkMove;

 protected:
  virtual Routine Swim() = 0;

 private:
  Routine Act() final {
    // Reset on each run, since the action may be played again. If Swim is cut off, the flag stays
    // false and CleanUp stops the mover.
    isThrough = false;
    co_await Swim();
    isThrough = true;
  }
  void CleanUp() final {
    if (!isThrough) sharkMove->StopMove();
  }

  bool isThrough = false;
};
DESCRIBE(MiniBoss005ActionSwims, sharkMove);

class MiniBoss005ActionMoveBetweenDestinations : public MiniBoss005ActionSwims {
 public:
  std::vector<Vec2> destinationsSequence;  // in play-area units
  bool moveToStartingPointInstantly = true;
  bool startNewMoveOnNearDestination = false;

 protected:
  Routine Swim() override {
    for (size_t i = 0; i < destinationsSequence.size(); ++i) {
      const Vec2 point = UIPosToWorld::RelativeToWorldPosition(destinationsSequence[i]);
      // Puts the body there without a swim, so a list of one point then involves no swimming at
      // all.
      if (i == 0 && moveToStartingPointInstantly) {
        PlaceBody(point);
      } else if (startNewMoveOnNearDestination) {
        // The next point replaces a swim that is still under way, so the path runs on without a
        // halt. After the last point the action ends while that swim runs out.
        co_await sharkMove->SwimNear(point);
      } else {
        co_await sharkMove->SwimTo(point);
      }
    }
  }
};
DESCRIBE(MiniBoss005ActionMoveBetweenDestinations, destinationsSequence, moveToStartingPointInstantly,
         startNewMoveOnNearDestination);

class MiniBoss005ActionMoveToDestination : public MiniBoss005ActionSwims {
 public:
  Rect relativeMoveArea{-1, -1, 2, 2};
  bool moveToTarget = false;  // as near to it as the area allows; else anywhere in the area
  Event<> nearDestination;

 protected:
  Routine Swim() override {
    // Chosen once; the goal does not follow a target that moves on.
    const Vec2 goal = moveToTarget ? UIPosToWorld::ClampInsideArea(relativeMoveArea, TargetPosition())
                                   : RandomPlaceIn(relativeMoveArea);
    const engine::Callback<> onNear(this, [this] { nearDestination.Raise(); });
    co_await sharkMove->SwimTo(goal, onNear);
  }
};
DESCRIBE(MiniBoss005ActionMoveToDestination, relativeMoveArea, moveToTarget, nearDestination);

}  // namespace
}  // namespace game::miniboss
