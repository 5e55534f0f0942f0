// An enemy's flight path: a spline or a polyline through its points. Each piece between two points takes the
// same time, however long it is.
#pragma once

#include "engine/math/vec.h"

namespace game {

using engine::Vec3;

struct PointData {
  std::vector<Vec3> points;  // including the outer control points
  float sumDistance = 0;

  void SetData(std::vector<Vec3> way) { points = std::move(way); }  // as they are
  // Two points are a straight way; more become a curve through all.
  void SetDataExtension(const std::vector<Vec3>& way);
  // Closes the path: it ends at its first point.
  void SetDataExtensionWithLoop(const std::vector<Vec3>& way);

  // These also measure the length of the path.
  static PointData CreateWithParams(const std::vector<Vec3>& way);
  // The same from where the enemy is, in place of the first point.
  static PointData CreateWithParamsFixFromPos(Vec3 from, const std::vector<Vec3>& way);
  static PointData CreateLoop(const std::vector<Vec3>& way);

  bool IsStraight() const { return points.size() <= 2; }
  float SumDistance() const;
  Vec3 OnCurve(float share) const;     // 0 to 1 of its time; a straight way goes on beyond
  Vec3 OnPolyline(float share) const;  // 0 to 1 of its length: at an even speed
};

}  // namespace game
