// How enemies roam, and what groups do that fly together.
#include "engine/tween/tween.h"
#include "engine/value/format.h"
#include "engine/value/log.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game {

namespace {
constexpr float kPause = 0.25f;  // seconds between two steps
// Seconds before the next movement begins. In game time, or a pause would bunch up a group.
constexpr float kHandOver = 0.1f;
constexpr float kChaseDistance = 7.5f;  // no chase begins from farther away
constexpr float kRushSpeed = 4;
constexpr float kFar = 10, kLost = 50;  // from the middle; so far above it is put back on the screen
constexpr float kBetweenStops = 1;      // seconds, at least
constexpr float kBeforeStart = 0.5f;    // a start waits so long if it comes so soon after a start or a stop

// A place behind the ship, seen from here.
Vec2 Beyond(Vec2 from) {
  const Vec2 ship = ShipPosition().XY();
  return ship + Normalized(ship - from) * Rules().Range(1.f, 3.f);
}
}  // namespace

// --- Where to ---

Vec2 EnemyMovement::GetRandomNewPos() {
  const Vec2 here = object->WorldPosition().XY();
  // A range of 2 reaches 7 units from the origin.
  const float reach = roaming.range * 3.5f;
  if (roaming.area == RandomMoveType::InsideCircle) return origin + Rules().InCircle(reach);
  Vec2 target;
  if (roaming.area == RandomMoveType::InsideScreen) {
    const std::array<Vec3, 4> corners = UIPosToWorld::GetAreaEnemyFly(roaming.offset, roaming.range);
    // After seven draws the last one stands even if it is close, so a tiny area cannot hold the
    // loop forever.
    for (int draws = 0; draws < 7; ++draws) {  // not next to where it is, if the area allows
      target = {Rules().Range(corners[0].x, corners[2].x), Rules().Range(corners[0].y, corners[1].y)};
      if (Distance(target, here) >= 1) break;
    }
  } else {
    // Each call flips the side, so the targets alternate between the two ends of the line through
    // the origin. Any extra call therefore changes which end comes next.
    const float side = std::exchange(isRightMove, !isRightMove) ? reach : -reach;
    target = origin + (roaming.area == RandomMoveType::Horizontal ? Vec2{side, 0} : Vec2{0, side});
  }
  UIPosToWorld::Claim(target, {});
  return target;
}

Outcome EnemyMovement::RandomMoveOneTime(float quicker) {
  return FlyTo(GetRandomNewPos(), roaming.speed * quicker);
}

// --- Roaming ---

void EnemyMovement::SetupInfoRandom(const RoamingData& how) {
  roaming = how;
  // FlyStraightMove and GoToShip do nothing until this is set.
  isUsingRandomPath = true;
}

void EnemyMovement::SetupRandom(const RoamingData& how, float delay) {
  SetupInfoRandom(how);
  Tell(Arrive(delay));
}

// Ordinary play brings the first three of its lines: older captains stop and start again to aim, and attacks
// may be shorter than the pauses that are kept here.
void EnemyMovement::StartRandomMove(bool isSetOriginPos, bool checkStatus) {
  const auto isTooSoonAfter = [&](std::optional<double> last) {
    // With no earlier start or stop on record there is nothing to wait for, and checkStatus =
    // false skips the test altogether.
    return checkStatus && last && engine::Time().time - *last < kBeforeStart;
  };
  float delay = 0;
  if (isTooSoonAfter(lastTimeStartRandomMove)) {
    // After a recent start, roaming is asked to stop before the new start is put off; after a
    // recent stop, the new start is just put off. Roaming begun at 10.0 and asked for again at
    // 10.3 gets a start planned for 10.8.
    StopRandomMove();
    engine::LogInfo("==========ERROR START RANDOM11111111============= " + object->Describe() +
                    " has just started, and starts again later");
    delay = kBeforeStart;
  } else if (isTooSoonAfter(lastTimeStopRandomMove)) {
    engine::LogInfo("==========ERROR START RANDOM22222222222=========== " + object->Describe() +
                    " has just stopped, and starts later");
    delay = kBeforeStart;
  }
  Tell(Roam(isSetOriginPos, delay));
}

Routine EnemyMovement::DelayRandomMove(float delay) {
  if (delay > 0) co_await engine::Seconds(delay);
  StartRandomMove(true);
}

void EnemyMovement::StopRandomMove() {
  const double now = engine::Time().time;
  if (lastTimeStopRandomMove && now - *lastTimeStopRandomMove < kBetweenStops)
    return engine::LogInfo("==========ERROR STOP RANDOM============= " + object->Describe() +
                           " has just stopped, and roams on");
  // Set only when a stop is accepted, so refused ones do not prolong the wait: after a stop at
  // 5.0, one at 5.6 is refused and one at 6.1 goes through.
  lastTimeStopRandomMove = now;
  // The routine goes before the flight it awaits. Calling off the flight completes that wait, and
  // a routine still running could go on to its next step and set off again.
  story.Stop();
  EnemyMovementJob::Instance()->RemoveMoveData(*object);
  // Some movements are tweens, which the job knows nothing of.
  engine::TweensOf(*object).End();
}

Routine EnemyMovement::Roam(bool isSetOriginPos, float delay) {
  if (delay > 0) co_await engine::Seconds(delay);
  // Read after the delay, so the origin is where the enemy stands when roaming really begins.
  if (isSetOriginPos) origin = object->WorldPosition().XY();
  // Also set after the delay: the test for a start that comes too soon counts from here, not from
  // the request.
  lastTimeStartRandomMove = engine::Time().time;
  onStartRandomMoveAction.Raise();
  if (roaming.speed <= 0) {  // after the event: a listener may clear the speed
    roaming.speed = 2;
    engine::LogInfo(engine::Format("==========SPEED=0============= {0} roams at speed {1}",
                                   object->Describe(), roaming.speed));
  }
  // ChaseAndWander loops without end, so the kinds that chase never reach the loop below.
  if (roaming.kind == RandomMovementType::RandomAndChase) {
    co_await ChaseAndWander(roaming.rushinChaseRate, roaming.rushinChaseSpeed, Rules().Range(2.f, 3.f));
  } else if (roaming.kind == RandomMovementType::Chase) {
    // A rate of 1 chases every round. The speed varies by a fifth either way: 5 becomes 4 to 6.
    co_await ChaseAndWander(1, roaming.rushinChaseSpeed * Rules().Range(0.8f, 1.2f), 1000);
  }
  while (true) {
    const Outcome arrives = RoamingStep();
    co_await arrives;
    co_await engine::Seconds(kPause);
  }
}

Outcome EnemyMovement::RoamingStep() {
  const Vec3 here = object->WorldPosition();
  // Drawn anew for each step, and just for this kind: a rate of 0.3 rushes in about three steps of
  // ten. The target is fixed at the start of the step, so a rush does not follow a ship that moves
  // away.
  const bool rushes =
      roaming.kind == RandomMovementType::RandomAndRushIn && Rules().Unit() <= roaming.rushinChaseRate;
  Vec2 target = rushes ? Beyond(here.XY()) : GetRandomNewPos();
  if (roaming.kind == RandomMovementType::Default && Length(target) > kFar)
    engine::LogInfo(engine::Format("=================WHAT: ({0}, {1}) is where {2} flies", target.x, target.y,
                                   object->Describe()));
  if (here.y > kLost) {
    engine::LogError("================Fix Random Move!!!================ " + object->Describe() +
                     " was far above the screen");
    // One draw places it and a second gives the target. A step that was to be a rush loses its aim
    // at the ship here but keeps the rush speed.
    object->SetWorldPosition(GetRandomNewPos());
    target = GetRandomNewPos();
  } else if (here == Vec3()) {
    engine::LogWarning("================Error Random Move222222!!!==================== " +
                       object->Describe() + " stands in the middle, as if it had not been placed");
  }
  return FlyTo(target, rushes ? roaming.rushinChaseSpeed : roaming.speed);
}

// Comes after the ship while it is near, and in between goes its own ways.
Routine EnemyMovement::ChaseAndWander(float rate, float speed, float seconds) {
  while (true) {
    // This wait also makes every round pause, so the loop cannot spin within one tick if its
    // flights end at once.
    co_await engine::Seconds(kHandOver);
    const bool isNear = Distance(ShipPosition(), object->WorldPosition()) <= kChaseDistance;
    // A rate of 1 or more chases from any distance. Below that, both luck and nearness are needed,
    // and the draw comes first, so a random number is used up even when the ship is too far away.
    if (rate >= 1 || (Rules().Unit() <= rate && isNear)) {
      const Outcome ends = EnemyMovementJob::Instance()->AddChaseData(*object, speed, seconds);
      co_await ends;
    }
    // Flown in every round, after a chase as well as instead of one.
    const Outcome arrives = RandomMoveOneTime();
    co_await arrives;
  }
}

// Now and then darts past the ship, and away from there as quickly.
Routine EnemyMovement::RushAndWander(float rate) {
  bool rushed = false;
  while (true) {
    co_await engine::Seconds(kHandOver);
    if (Rules().Unit() <= rate) {
      rushed = true;
      Vec2 target = Beyond(object->WorldPosition().XY());
      UIPosToWorld::Claim(target, {1, 1});
      const Outcome arrives = FlyTo(target, kRushSpeed);
      co_await arrives;
    } else {
      // The exchange clears the mark, so just the first flight after a rush is quicker: at a
      // roaming speed of 2 it flies at 5, and the next one at 2 again.
      const Outcome arrives = RandomMoveOneTime(std::exchange(rushed, false) ? 2.5f : 1);
      co_await arrives;
    }
  }
}

// --- Groups ---

void EnemyMovement::MilionSetup(std::shared_ptr<const MilionEnemyMovementData> data,
                                engine::Callback<> onMoveDone) {
  Tell(FlyMass(std::move(data), std::move(onMoveDone)));
}

// Plays one group behaviour from start to end. The routine holds its own share of the data, which
// it reads again after its waits. Behaviours that repeat go round the loop; the others leave it or
// hand over to a routine that never returns.
Routine EnemyMovement::FlyMass(std::shared_ptr<const MilionEnemyMovementData> data,
                               engine::Callback<> onMoveDone) {
  using Behaviour = MilionBehaviourType;
  const Behaviour behaviour = data->behaviour;
  const RoamingData roams{.range = 0.5f, .speed = data->movementSpeed};
  if (behaviour == Behaviour::RandomInsideScreenAndRushIn ||
      behaviour == Behaviour::RandomOutsideScreenAndRushIn) {
    const bool inside = behaviour == Behaviour::RandomInsideScreenAndRushIn;
    object->SetWorldPosition(inside ? UIPosToWorld::RandomHalfTop(0.5f)
                                    : UIPosToWorld::RandomOutsideHalfTop(3));
    // These two fly no path and return before the loop, so onMoveDone is not called for them.
    co_return SetupRandom(roams);
  }
  const std::vector<Vec3> way = Revert(data->points);
  while (true) {
    // Without points the flight is skipped, but the callback and what follows the path still take
    // place.
    if (!way.empty()) {
      const Outcome arrives =
          Fly(behaviour == Behaviour::Looping ? PointData::CreateLoop(way) : PointData::CreateWithParams(way),
              data->duration);
      co_await arrives;
    }
    if (behaviour == Behaviour::MoveAndDisable) object->SetActive(false);
    onMoveDone();
    switch (behaviour) {
      case Behaviour::MoveAndLoop:
      case Behaviour::Looping:
        co_await engine::Seconds(data->delay + kHandOver);
        // An open path ends away from its start, so the enemy is put back there; a closed one has
        // already returned.
        if (behaviour == Behaviour::MoveAndLoop && !way.empty()) object->SetWorldPosition(way.front());
        break;
      case Behaviour::Chase:
        // Does not come back, so the path is flown once. The same holds for RushAndWander below.
        co_await ChaseAndWander(data->rushinChaseRate, data->chaseSpeed, data->chaseTime);
        break;
      case Behaviour::MoveStartAndRandom:
        co_await engine::Seconds(kHandOver);
        co_return SetupRandom(roams);
      case Behaviour::MoveStartAndRandomAndRushIn:
        // The wandering flights between rushes take their speed from roaming, which this branch
        // does not set up through SetupRandom.
        roaming.speed = data->movementSpeed;
        co_await RushAndWander(data->rushinChaseRate);
        break;
      default:
        co_return;
    }
  }
}

}  // namespace game
