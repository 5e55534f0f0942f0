/*
 * Computes where a line segment enters and leaves a rectangle. Both ends are first sorted into the
 * nine fields around and inside the rectangle; the field then decides which edges are tested. The
 * ray component feeds its stored rectangle through the same path, so it must have started before
 * it is asked.
 */
#include "game/core/outside/line_and_rect.h"

#include <limits>

#include "engine/value/format.h"

namespace game {

namespace {
// Infinity stands for a miss, so that std::min picks a real hit over it.
constexpr float kNever = std::numeric_limits<float>::infinity();
}

std::string Raycast2DLineRect::LineRectResult::ToString() const {
  return engine::Format("t_entry={0}, t_exit={1}", t_entry, t_exit);
}

int Raycast2DLineRect::GetRectPointSector(const Rect& rect, Vec2 point) {
  const int row = point.y > rect.Max().y ? 0 : point.y < rect.y ? 2 : 1;
  const int column = point.x < rect.x ? 0 : point.x > rect.Max().x ? 2 : 1;
  return 3 * row + column;
}

float Raycast2DLineRect::RayToHoriz(Vec2 from, Vec2 direction, float x, float y, float width) {
  const float t = (y - from.y) / direction.y;
  // Written as a negation so that NaN is a miss too: a level line lying exactly on the edge's
  // height divides 0 by 0.
  if (!(t >= 0 && t <= 1)) return kNever;
  const float u = (from.x + direction.x * t - x) / width;
  return u >= 0 && u <= 1 ? t : kNever;
}
float Raycast2DLineRect::RayToVert(Vec2 from, Vec2 direction, float x, float y, float height) {
  // Swapping x and y turns an upright edge into a level one, with the height as its width.
  return RayToHoriz({from.y, from.x}, {direction.y, direction.x}, y, x, height);
}

float Raycast2DLineRect::GetRayToRectSide(int sector, Vec2 begin, Vec2 direction, const Rect& rect,
                                          float inside) {
  const int row = sector / 3, column = sector % 3;
  if (row == 1 && column == 1) return inside;
  const float y = row == 0 ? rect.Max().y : rect.y, x = column == 0 ? rect.x : rect.Max().x;
  // From a corner's field only one of the two is met, or both where they join.
  return std::min(row == 1 ? kNever : RayToHoriz(begin, direction, rect.x, y, rect.width),
                  column == 1 ? kNever : RayToVert(begin, direction, x, rect.y, rect.height));
}

Raycast2DLineRect::LineRectResult Raycast2DLineRect::RaycastLineRect(Vec2 begin, Vec2 end, const Rect& rect) {
  const int a = GetRectPointSector(rect, begin), b = GetRectPointSector(rect, end);
  // Two ends above the rectangle, or both beyond the same side, cannot have it between them.
  // Fields 0 and 2 share the upper row, for example.
  const bool sameOuterRow = a / 3 == b / 3 && a / 3 != 1, sameOuterColumn = a % 3 == b % 3 && a % 3 != 1;
  if (sameOuterRow || sameOuterColumn) return {kNever, kNever};
  const Vec2 way = end - begin;
  // Both shares are measured from `begin`; the exit is looked for on the edges that face the end
  // point.
  return {GetRayToRectSide(a, begin, way, rect, 0), GetRayToRectSide(b, begin, way, rect, 1)};
}

DESCRIBE(UIRaycastRect);

Vec2 UIRaycastRect::GetRaycastPoint(Vec2 from, Vec2 direct) const {
  const float entry = Raycast2DLineRect::RaycastLineRect(from, from + direct * 30, RectRuntime).t_entry;
  // The ray is 30 long but scaled by 29.5, which stops it short: an entry at 0.5 gives 14.75
  // instead of 15, and a miss gives 29.5.
  return from + direct * (std::min(entry, 1.f) * 29.5f);
}

}  // namespace game
