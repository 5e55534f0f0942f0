// Rotations in space, and the affine matrix that places an object in the world.
#pragma once

#include "engine/math/vec.h"

namespace engine {

struct Quat {
  float x = 0, y = 0, z = 0, w = 1;

  // A rotation about z, as all 2D objects use.
  static Quat Angle(float degrees) {
    return {0, 0, std::sin(degrees * kRadians / 2), std::cos(degrees * kRadians / 2)};
  }
  static Quat Around(Vec3 axis, float degrees);
  static Quat Euler(Vec3 degrees);  // about z, then x, then y
  // Turns `forward` to the given direction and `up` as near as it can.
  static Quat Looking(Vec3 forward, Vec3 up = {0, 1, 0});

  Vec3 ToEuler() const;  // each in [0, 360)
  float ToAngle() const { return ToEuler().z; }
  constexpr Quat Inverse() const { return {-x, -y, -z, w}; }  // of a unit rotation

  friend constexpr Quat operator*(Quat a, Quat b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
  }
  friend constexpr Vec3 operator*(Quat q, Vec3 v) {
    const Vec3 u{q.x, q.y, q.z};
    const Vec3 t = 2.f * Cross(u, v);
    return v + q.w * t + Cross(u, t);
  }
  friend constexpr bool operator==(Quat, Quat) = default;
};

Quat Slerp(Quat a, Quat b, float t);              // t is clamped
Quat SlerpBeyond(Quat a, Quat b, float t);        // t may lie outside 0..1
Quat TurnTowards(Quat a, Quat b, float degrees);  // at most so far
float AngleBetween(Quat a, Quat b);               // in degrees, 0..180

// Three axes and an origin: p -> x * p.x + y * p.y + z * p.z + origin.
struct Affine {
  Vec3 x{1, 0, 0}, y{0, 1, 0}, z{0, 0, 1}, origin;

  static Affine Placed(Vec3 position, Quat rotation, Vec3 scale) {
    if (rotation.x == 0 && rotation.y == 0) {  // turned about z, as nearly everything is
      const float along = 1 - 2 * rotation.z * rotation.z, across = 2 * rotation.w * rotation.z;
      return {{along * scale.x, across * scale.x, 0},
              {-across * scale.y, along * scale.y, 0},
              {0, 0, scale.z},
              position};
    }
    return {rotation * Vec3{scale.x, 0, 0}, rotation * Vec3{0, scale.y, 0}, rotation * Vec3{0, 0, scale.z},
            position};
  }
  constexpr Vec3 Point(Vec3 p) const { return x * p.x + y * p.y + z * p.z + origin; }
  constexpr Vec2 Point(Vec2 p) const {
    return {x.x * p.x + y.x * p.y + origin.x, x.y * p.x + y.y * p.y + origin.y};
  }
  constexpr Vec3 Vector(Vec3 v) const { return x * v.x + y * v.y + z * v.z; }
  Affine Inverse() const;  // finite even for a singular matrix
  friend constexpr Affine operator*(const Affine& a, const Affine& b) {
    return {a.Vector(b.x), a.Vector(b.y), a.Vector(b.z), a.Point(b.origin)};
  }
  friend constexpr bool operator==(const Affine&, const Affine&) = default;
};

// A column-major 4x4 matrix, as OpenGL takes it.
struct Mat4 {
  float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

  static Mat4 Of(const Affine& a);
  static Mat4 Orthographic(float left, float right, float bottom, float top, float near, float far);
  static Mat4 Perspective(float fieldOfView, float aspect, float near, float far);  // looking along +z
  Mat4 Inverse() const;
  Vec4 operator*(Vec4 v) const;
  Mat4 operator*(const Mat4& b) const;
};

}  // namespace engine
