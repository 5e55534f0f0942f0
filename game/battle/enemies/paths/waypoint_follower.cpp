/*
 * Supplies the movers with waypoint steps, a path tween and the cycle of jumps. Follow builds the
 * tween from the object's present place. Jump notes where to return to, EndJump flies back there,
 * and EndMoveLocal lets a bullet set off the next jump if hitToFly is set.
 */
#include "game/battle/enemies/paths/waypoint_follower.h"

namespace game {

using engine::Tween;

DESCRIBE(WaypointFollower, paths, cuverPath, loopPath, pt, durationMove, delayTimeStart, speed, i, jumpToChar,
         loopJump, delayJump, jumpDuration, hitToFly, pm, homing, MoveAlongThePath, Jump, EndJump, Jump2,
         EndMoveLocal);

Vec3 WaypointFollower::GetPoint(const std::vector<Vec3>& points, float t) {
  const int pieces = static_cast<int>(points.size()) - 3;
  // Five points make two pieces: t = 0.75 falls halfway into piece 1. At t = 1 the limit keeps the
  // last piece, with u = 1.
  const int piece = std::min(static_cast<int>(std::floor(t * static_cast<float>(pieces))), pieces - 1);
  const float u = t * static_cast<float>(pieces) - static_cast<float>(piece);
  const Vec3 a = points.at(piece), b = points[piece + 1], c = points[piece + 2], d = points[piece + 3];
  return (b * 2 + (c - a) * u + (a * 2 - b * 5 + c * 4 - d) * (u * u) +
          (b * 3 - a - c * 3 + d) * (u * u * u)) *
         0.5f;
}

std::vector<Vec3> WaypointFollower::InWorld(std::vector<Vec3> offsets) const {
  for (Vec3& point : offsets) point += originalPosition;
  return offsets;
}

void WaypointFollower::MoveAlongThePath() {
  if (i >= std::ssize(paths)) return;
  object->SetWorldPosition(
      MoveTowards(object->WorldPosition(), originalPosition + paths[i], Speed() * engine::Time().delta));
}

Tween WaypointFollower::Follow(std::vector<Vec3> points, float seconds) {
  using enum engine::PathKind;
  const Vec3 here = object->WorldPosition();
  // A Bezier path gets no extra point, since that would shift the roles of its control points.
  if (pt != PathType::CubicBezier && Distance(points.at(0), here) > 1e-3f)
    points.insert(points.begin(), here);
  // The order must match PathType, whose value is the index.
  const engine::Path path(std::move(points), std::array{Linear, CatmullRom, Bezier}[static_cast<int>(pt)]);
  return Tween(object).InWorld().MoveAlong(path, seconds).Ease(engine::Ease::Linear);
}

void WaypointFollower::Jump() {
  if (jumpToChar) localPos = object->Position();
}

void WaypointFollower::EndJump() {
  wayBack = Tween(object).MoveTo(localPos, 1).OnEnd(this, &WaypointFollower::EndMoveLocal);
  if (loopJump) After(delayJump, &WaypointFollower::Jump);
}

void WaypointFollower::Touched(const engine::Contact& contact) {
  if (!checkHit || contact.object.tag != "bull") return;
  // Set before the call, because Jump does nothing without it.
  jumpToChar = true;
  Jump();
  checkHit = false;
}

}  // namespace game
