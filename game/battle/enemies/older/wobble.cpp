/*
 * Draws a direction and a shape at the start, then shifts an idle enemy a little with each call of
 * LoopMove. BeginMovement has to come first, since it sets allowMove and the middle for Random.
 */
#include "game/battle/enemies/older/wobble.h"

#include "game/battle/enemies/special/special_enemy_helper.h"
#include "game/core/util/random_utility.h"

namespace game::older {

DESCRIBE_AS("OlderEnemyMovement", EnemyMovement, speed, magnitude, useMyMove, BeginMovement, EndMovement,
            LoopMove);

void EnemyMovement::Start() {
  times = Rules().Below(2) == 1 ? 1 : -1;
  loopMoveType = EnumUtil::RandomInsideEnum<LoopMoveType>();
}

void EnemyMovement::BeginMovement() {
  startPos = destination = object->WorldPosition();
  allowMove = true;
}

void EnemyMovement::LoopMove() {
  const auto* enemy = Get<EnemyEntity>();
  if (!allowMove || !enemy || enemy->state != EnemyState::Idle) return;
  phase += engine::Time().delta;
  const Vec3 here = object->WorldPosition();
  if (loopMoveType == LoopMoveType::Random) {
    if (Distance(here, destination) <= 0.3f) destination = SpecialEnemyHelper::FindRandomNear(startPos, 1, 1);
    return object->SetWorldPosition(Lerp(here, destination, engine::Clamp01(speed)));
  }
  // These are steps, not offsets. At 60 ticks a second, steps of up to 0.01 add up to a swing of
  // about 0.6.
  const Vec3 way{std::cos(phase), loopMoveType == LoopMoveType::Circle ? std::sin(phase) : 0};
  object->SetWorldPosition(here + way * (static_cast<float>(times) * speed * magnitude));
}

}  // namespace game::older
