// A polyline or spline, parameterized by arc length: At(0.5f) is half of its length from both ends.
#pragma once

#include <vector>

#include "engine/math/vec.h"

namespace engine {

enum class PathKind {
  Linear,      // straight from point to point
  CatmullRom,  // a spline through all points
  Bezier,      // point, two handles, point, two handles, point ...
};

class Path {
 public:
  Path() = default;
  explicit Path(std::vector<Vec3> points, PathKind kind = PathKind::CatmullRom, bool closed = false);

  Vec3 At(float t) const;         // 0 to 1, clamped
  Vec3 Direction(float t) const;  // of length 1; zero where the path is a mere point
  float Length() const { return distances.empty() ? 0 : distances.back(); }
  bool Empty() const { return samples.empty(); }

 private:
  Vec3 Exact(int piece, float t) const;
  void Find(float t, int& sample, float& share) const;

  std::vector<Vec3> points;
  PathKind kind = PathKind::Linear;
  bool closed = false;
  int steps = 1;  // samples in each piece
  std::vector<Vec3> samples;
  std::vector<float> distances;  // from the start to each sample
};

}  // namespace engine
