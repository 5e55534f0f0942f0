/*
 * Implements rotations as quaternions, the inverse of affine transforms, and 4x4 matrices by way
 * of glm. Angles are in degrees outside and turned into radians here. The axes are left-handed
 * with z forward and y up, which Looking, ToEuler and the projections share.
 */
#include "engine/math/transform.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>

namespace engine {

Quat Quat::Around(Vec3 axis, float degrees) {
  const Vec3 n = Normalized(axis) * std::sin(degrees * kRadians / 2);
  return {n.x, n.y, n.z, std::cos(degrees * kRadians / 2)};
}

// Applied to a vector from right to left: z, then x, then y. ToEuler undoes this very order.
Quat Quat::Euler(Vec3 d) { return Around({0, 1, 0}, d.y) * Around({1, 0, 0}, d.x) * Around({0, 0, 1}, d.z); }

Quat Quat::Looking(Vec3 forward, Vec3 up) {
  const Vec3 z = Normalized(forward);
  Vec3 x = Normalized(Cross(up, z));
  // `up` is zero or runs along `forward`, so another helper axis is taken, one that is not
  // parallel to z.
  if (x == Vec3{}) x = Normalized(Cross(std::abs(z.y) > 0.9f ? Vec3{0, 0, -1} : Vec3{0, 1, 0}, z));
  if (x == Vec3{}) return {};
  const Vec3 y = Cross(z, x);
  const float trace = x.x + y.y + z.z;
  Quat q;
  // Each branch divides by four times a component that is large enough, so s stays clear of zero.
  // Without a turn the trace is 3, s is 4 and w is 1.
  if (trace > 0) {
    const float s = std::sqrt(trace + 1) * 2;
    q = {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
  } else if (x.x > y.y && x.x > z.z) {
    const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
    q = {s / 4, (x.y + y.x) / s, (z.x + x.z) / s, (y.z - z.y) / s};
  } else if (y.y > z.z) {
    const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
    q = {(x.y + y.x) / s, s / 4, (y.z + z.y) / s, (z.x - x.z) / s};
  } else {
    const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    q = {(z.x + x.z) / s, (y.z + z.y) / s, s / 4, (x.y - y.x) / s};
  }
  return q;
}

Vec3 Quat::ToEuler() const {
  const Vec3 right = *this * Vec3{1, 0, 0}, up = *this * Vec3{0, 1, 0}, forward = *this * Vec3{0, 0, 1};
  // Rounding may push the value past 1, where asin gives NaN.
  const float sine = std::clamp(-forward.y, -1.f, 1.f);
  Vec3 d;
  d.x = std::asin(sine) * kDegrees;
  // Near the poles both arguments of each atan2 approach zero and say nothing about the angle.
  if (std::abs(sine) < 0.99999f) {
    d.y = std::atan2(forward.x, forward.z) * kDegrees;
    d.z = std::atan2(right.y, up.y) * kDegrees;
  } else {  // looking straight up or down: all turning counts as z
    d.z = std::atan2(right.z, right.x) * kDegrees * (sine > 0 ? -1 : 1);
    d.y = 0;
  }
  const auto positive = [](float a) {
    const float r = Repeat(a, 360);
    // An angle a hair below 0 would wrap to almost 360; it becomes 0.
    return r >= 359.99997f || r < 0 ? 0.f : r;
  };
  return {positive(d.x), positive(d.y), positive(d.z)};
}

float AngleBetween(Quat a, Quat b) {
  // q and -q are the same rotation, hence the absolute value. The dot is the cosine of half the
  // angle: 0.7071 means 90 degrees.
  const float dot = std::abs(a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w);
  return dot >= 1 ? 0 : 2 * std::acos(dot) * kDegrees;
}

// t is not clamped: 1.2 turns on past b.
Quat SlerpBeyond(Quat a, Quat b, float t) {
  float dot = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
  // Flipping b's sign keeps its rotation but takes the shorter way.
  if (dot < 0) b = {-b.x, -b.y, -b.z, -b.w}, dot = -dot;
  float wa = 1 - t, wb = t;
  // For nearly equal rotations the sine would be a divisor near zero; plain linear weights do, as
  // the result is normalized below.
  if (dot < 0.9995f) {
    const float angle = std::acos(dot), sine = std::sin(angle);
    wa = std::sin((1 - t) * angle) / sine;
    wb = std::sin(t * angle) / sine;
  }
  Quat q{a.x * wa + b.x * wb, a.y * wa + b.y * wb, a.z * wa + b.z * wb, a.w * wa + b.w * wb};
  const float length = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
  return length > 1e-6f ? Quat{q.x / length, q.y / length, q.z / length, q.w / length} : b;
}

Quat Slerp(Quat a, Quat b, float t) { return SlerpBeyond(a, b, Clamp01(t)); }

Quat TurnTowards(Quat a, Quat b, float degrees) {
  const float angle = AngleBetween(a, b);
  // With 90 degrees to go and 30 allowed, it goes a third of the way. Within reach it returns b
  // itself, so it does not overshoot.
  return angle <= degrees || angle == 0 ? b : Slerp(a, b, degrees / angle);
}

Affine Affine::Inverse() const {
  const float det = Dot(x, Cross(y, z));
  // A flattened transform has no inverse; the result is then all zeros instead of infinities.
  const float s = std::abs(det) > 1e-12f ? 1 / det : 0;
  const Vec3 rx = Cross(y, z) * s, ry = Cross(z, x) * s, rz = Cross(x, y) * s;
  // The cross products are the rows of the inverse, while Affine takes columns, so they are
  // transposed here.
  Affine inverse{{rx.x, ry.x, rz.x}, {rx.y, ry.y, rz.y}, {rx.z, ry.z, rz.z}, {}};
  // Needs the inverted axes already in place, as it sends the old origin through them.
  inverse.origin = -inverse.Vector(origin);
  return inverse;
}

namespace {
Mat4 From(const glm::mat4& g) {
  Mat4 m;
  std::copy_n(glm::value_ptr(g), 16, m.m);
  return m;
}
glm::mat4 To(const Mat4& m) { return glm::make_mat4(m.m); }
}  // namespace

// Column by column, as glm stores its matrices, with the origin in the last column.
Mat4 Mat4::Of(const Affine& a) {
  return {{a.x.x, a.x.y, a.x.z, 0, a.y.x, a.y.y, a.y.z, 0, a.z.x, a.z.y, a.z.z, 0, a.origin.x, a.origin.y,
           a.origin.z, 1}};
}
Mat4 Mat4::Orthographic(float left, float right, float bottom, float top, float near, float far) {
  return From(glm::orthoLH(left, right, bottom, top, near, far));
}
Mat4 Mat4::Perspective(float fieldOfView, float aspect, float near, float far) {
  return From(glm::perspectiveLH(fieldOfView * kRadians, aspect, near, far));
}
Mat4 Mat4::Inverse() const { return From(glm::inverse(To(*this))); }
Vec4 Mat4::operator*(Vec4 v) const {
  const glm::vec4 r = To(*this) * glm::vec4(v.x, v.y, v.z, v.w);
  return {r.x, r.y, r.z, r.w};
}
Mat4 Mat4::operator*(const Mat4& b) const { return From(To(*this) * To(b)); }

}  // namespace engine
