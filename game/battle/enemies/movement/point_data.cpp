/*
 * Builds the point lists of flight paths and turns a share of the way into a position. With more
 * than two points, the first and last entries are outer control points that shape the curve. The
 * factories fill the list first and then measure it; OnPolyline relies on that length, so whoever
 * changes the points must measure again.
 */
#include "game/battle/enemies/movement/point_data.h"

namespace game {

// Points a, b, c become a, a, b, c and a point 0.1 beyond c, in the direction from b to c.
void PointData::SetDataExtension(const std::vector<Vec3>& way) {
  points = way;
  if (way.size() <= 2) return;
  const Vec3 last = way.back();
  points.insert(points.begin(), way.front());
  points.push_back(last + Normalized(last - way[way.size() - 2]) * 0.1f);
}

void PointData::SetDataExtensionWithLoop(const std::vector<Vec3>& way) {
  points = way;
  if (way.size() < 2) return;
  points.insert(points.begin(), way.front());
  points.insert(points.end(), 2, way.front());
}

PointData PointData::CreateWithParams(const std::vector<Vec3>& way) {
  PointData made;
  made.SetDataExtension(way);
  made.sumDistance = made.SumDistance();
  return made;
}

PointData PointData::CreateWithParamsFixFromPos(Vec3 from, const std::vector<Vec3>& way) {
  PointData made = CreateWithParams(way);
  if (way.size() > 2) {
    // Index 1 is where the flight begins, as index 0 is the outer control point.
    made.points[1] = from;
  } else if (!way.empty()) {
    made.points = {from, way.back()};
  }
  made.sumDistance = made.SumDistance();
  return made;
}

PointData PointData::CreateLoop(const std::vector<Vec3>& way) {
  PointData made;
  made.SetDataExtensionWithLoop(way);
  made.sumDistance = made.SumDistance();
  return made;
}

float PointData::SumDistance() const {
  float sum = 0;
  for (size_t i = 1; i < points.size(); ++i) sum += Distance(points[i - 1], points[i]);
  return sum;
}

Vec3 PointData::OnCurve(float share) const {
  const int count = static_cast<int>(points.size());
  if (count == 0) return {};
  if (count <= 2) return Lerp(points.front(), points.back(), share);
  share = engine::Clamp01(share);
  const float t = share * static_cast<float>(count - 2);
  // Five points give t from 0 to 3. A share of 0.5 gives t = 1.5, halfway through piece 1. At a
  // share of 1 the limit keeps piece at 2 with u = 1, so the indices stay inside the list.
  const int piece = std::min(static_cast<int>(t), count - 3);
  const float u = t - static_cast<float>(piece);
  const Vec3 &p0 = points[piece], &p1 = points[piece + 1], &p2 = points[piece + 2],
             &p3 = points[std::min(piece + 3, count - 1)];
  return (p1 * 2 + (p2 - p0) * u + (p0 * 2 - p1 * 5 + p2 * 4 - p3) * (u * u) +
          (p1 * 3 - p0 - p2 * 3 + p3) * (u * u * u)) *
         0.5f;
}

Vec3 PointData::OnPolyline(float share) const {
  if (IsStraight()) return OnCurve(share);
  // The outer control points are not on the way, but a last step may lead a little towards them.
  const float before = Distance(points[0], points[1]), after = Distance(points.back(), points.end()[-2]);
  // Skips the lead-in and leaves out the tail. For points at 0, 0, 3, 7 and 7.1 on a line the sum
  // is 7.1, so a share of 0.5 gives left = 3.5: the walk uses up 3 and ends 0.5 into the piece
  // from 3 to 7.
  float left = before + share * (sumDistance - before - after);
  for (size_t i = 1; i < points.size(); ++i) {
    const float length = Distance(points[i - 1], points[i]);
    if (left < length) return Lerp(points[i - 1], points[i], left / length);
    left -= length;
  }
  return points.back();
}

}  // namespace game
