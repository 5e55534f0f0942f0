/*
 * Turns points into a path that is read by distance. The constructor samples each piece and adds
 * up the straight distances between samples; Find turns a share of the length into a sample and a
 * remainder, and At and Direction read the exact curve there. The length is thus that of the
 * sampled polyline.
 */
#include "engine/math/path.h"

namespace engine {

// Pieces between points are sampled; between two samples the exact curve is read again, so that the way stays
// smooth.
Path::Path(std::vector<Vec3> given, PathKind kind, bool closed)
    : points(std::move(given)), kind(kind), closed(closed) {
  if (points.empty()) return;
  const int count = static_cast<int>(points.size());
  int pieces = closed ? count : count - 1;
  // Each Bezier piece takes three new points: 7 open points give 2 pieces, as do 6 closed ones,
  // whose last piece ends at the first point. Points that fill no piece are left out.
  if (kind == PathKind::Bezier) pieces = (count - (closed ? 0 : 1)) / 3;
  steps = kind == PathKind::Linear ? 1 : 16;
  samples.push_back(points[0]);
  distances.push_back(0);
  for (int piece = 0; piece < pieces; ++piece) {
    for (int step = 1; step <= steps; ++step) {
      samples.push_back(Exact(piece, static_cast<float>(step) / static_cast<float>(steps)));
      distances.push_back(distances.back() + Distance(samples[samples.size() - 2], samples.back()));
    }
  }
}

Vec3 Path::Exact(int piece, float t) const {
  const int count = static_cast<int>(points.size());
  const auto point = [&](int i) {
    if (closed) return points[(i % count + count) % count];
    // An open path of one point has no pieces, so points[1] exists whenever this runs.
    if (i < 0) return 2 * points[0] - points[1];  // goes on straight
    return i < count ? points[i] : 2 * points[count - 1] - points[count - 2];
  };
  const float u = 1 - t;
  if (kind == PathKind::Linear) return Lerp(point(piece), point(piece + 1), t);
  if (kind == PathKind::Bezier) {
    const int i = piece * 3;
    return u * u * u * point(i) + 3 * u * u * t * point(i + 1) + 3 * u * t * t * point(i + 2) +
           t * t * t * point(i + 3);
  }
  const Vec3 before = point(piece - 1), a = point(piece), b = point(piece + 1), after = point(piece + 2);
  return 0.5f * (2 * a + (b - before) * t + (2 * before - 5 * a + 4 * b - after) * (t * t) +
                 (3 * a - before - 3 * b + after) * (t * t * t));
}

void Path::Find(float t, int& sample, float& share) const {
  const float way = Clamp01(t) * Length();
  // Leaving out the first and last entries keeps sample + 1 valid even at t = 1. Needs two
  // samples, which the callers check.
  const auto next = std::upper_bound(distances.begin() + 1, distances.end() - 1, way);
  sample = static_cast<int>(next - distances.begin()) - 1;
  const float span = distances[sample + 1] - distances[sample];
  // Points that coincide give a span of zero.
  share = span > 0 ? (way - distances[sample]) / span : 0;
}

Vec3 Path::At(float t) const {
  if (samples.size() < 2) return samples.empty() ? Vec3{} : samples[0];
  int sample;
  float share;
  Find(t, sample, share);
  // With 16 steps, sample 20 and share 0.5 mean piece 1 at 4.5 / 16.
  return Exact(sample / steps, (static_cast<float>(sample % steps) + share) / static_cast<float>(steps));
}

Vec3 Path::Direction(float t) const {
  if (samples.size() < 2) return {};
  int sample;
  float share;
  Find(t, sample, share);
  // Looks half a sample to both sides but stays within the piece, so at its ends the difference is
  // one-sided.
  const float step = 0.5f / static_cast<float>(steps);
  const float at = (static_cast<float>(sample % steps) + share) / static_cast<float>(steps);
  return Normalized(Exact(sample / steps, std::min(1.f, at + step)) -
                    Exact(sample / steps, std::max(0.f, at - step)));
}

}  // namespace engine
