// Manoeuvres that take an enemy out of its roaming for a while.
#include "engine/tween/tween.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game {

using engine::Ease;
using engine::Seconds;
using engine::Tween;

Routine EnemyMovement::FlyStraightMove(float moveSpeed, bool isFollow) {
  if (!isUsingRandomPath) co_return;
  // The floor keeps the division by speed below from dividing by zero.
  const float speed = std::max(moveSpeed, 0.01f);
  StopRandomMove();
  entity->isBlockForce = true;
  co_await Seconds(1);
  isFollow ? RotateToShip() : ResetRotation();
  co_await Seconds(0.2f);
  onDash.Raise(DashStep::Aims);
  co_await Seconds(0.5f);
  onDash.Raise(DashStep::SetsOff);

  const Vec3 from = object->WorldPosition();
  const float below = UIPosToWorld::Get().yMin - 5;
  // A following enemy flies 20 units against its own up direction, so the turn made before the
  // pauses fixes the course and the ship is not tracked during the dive. Otherwise it drops
  // straight down to five units below the area.
  const Vec2 target = isFollow ? (from - object->Up() * 20).XY() : Vec2{from.x, below};
  co_await Tween(object).InWorld().MoveTo(target, Distance(from.XY(), target) / speed).Ease(Ease::InSine);
  onDash.Raise(DashStep::IsOver);

  const Vec3 back = UIPosToWorld::RandomHalfTop(0);
  // It comes in again from above: upright, five units over the top edge, at a random x. Passing
  // true afterwards makes the place it reaches the new origin of its roaming.
  object->SetAngle(0);
  object->SetWorldPosition({back.x, UIPosToWorld::Get().yMax + 5});
  co_await Tween(object).InWorld().MoveTo(back.XY(), 3);
  entity->isBlockForce = false;
  StartRandomMove(true);
}

Routine EnemyMovement::GoToShip(float moveSpeed) {
  if (!isUsingRandomPath) co_return;
  const float speed = std::max(moveSpeed, 0.01f);
  StopRandomMove();
  entity->isBlockForce = true;
  co_await Seconds(1);

  // It corrects its course as it comes, then darts past.
  constexpr float kStep = 0.15f;
  Vec2 way = (ShipPosition() - object->WorldPosition()).XY();
  // Compares squares, so the approach ends about 3.5 units from the ship. Each step covers speed
  // units in 0.15 seconds: a speed of 0.6 gives 4 units a second.
  while (LengthSquared(way) > 12) {
    co_await Tween(object)
        .InWorld()
        .MoveTo(object->WorldPosition().XY() + Normalized(way) * speed, kStep)
        .Ease(Ease::Linear);
    way = (ShipPosition() - object->WorldPosition()).XY();
  }
  // Two units past the ship on the line of approach.
  Vec2 target = ShipPosition().XY() + Normalized(way) * 2;
  UIPosToWorld::Claim(target, {0.5f, 0.5f});
  // Steps needed, times the step's time, cut by a quarter. At speed 0.6, 3 units take 5 steps,
  // 0.75 seconds, and so about 0.56: a third faster than the approach.
  const float last = Distance(object->WorldPosition().XY(), target) / speed * kStep * 0.75f;
  co_await Tween(object).InWorld().MoveTo(target, last).Ease(Ease::Linear);
  co_await Seconds(0.5f);

  const Vec2 away = GetRandomNewPos();
  const float seconds = std::clamp(Distance(object->WorldPosition().XY(), away) * 0.12f / speed, 1.f, 10.f);
  co_await Tween(object).InWorld().MoveTo(away, seconds).Ease(Ease::InOutSine);
  entity->isBlockForce = false;
  StartRandomMove();
}

Routine EnemyMovement::EnemyDiamondMovement(float timelife) {
  const double came = engine::Time().time;
  const Vec2 place = GetRandomNewPos();
  const Vec2 from = engine::Turned({0, 1}, static_cast<float>(Rules().Range(-60, 60)));
  entity->isBlockForce = true;
  object->SetWorldPosition(place + from * 10);
  co_await Tween(object).InWorld().JumpTo(place, 1, 1, 1.5f);
  entity->isBlockForce = false;
  StartRandomMove(false, false);
  // The flight in counts towards the lifetime: of 8 seconds, about 6.5 are left after the 1.5
  // second jump.
  const auto stay = static_cast<float>(came + timelife - engine::Time().time);
  if (stay > 0) co_await Seconds(stay);
  StopRandomMove();
  entity->isBlockForce = true;
  co_await Seconds(0.5f);
  // Mirrors the side it came from and keeps the upward part: in from the upper left, out to the
  // upper right.
  FlyToOutScreen({-from.x, from.y});
}

void EnemyMovement::FlyToOutScreen(Vec2 direction) {
  const Vec2 target = object->WorldPosition().XY() + Normalized(direction) * 10;
  Tween(object)
      .InWorld()
      .JumpTo(target, Rules().Range(-2.f, 2.f), 1, 1.5f)
      .Ease(Ease::InCubic)
      .OnEnd(this, [this] { object->SetActive(false); });
}

}  // namespace game
