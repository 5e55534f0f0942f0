// Plain vectors. The world has x to the right, y up and z away from the viewer; angles are degrees,
// counter-clockwise.
#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

constexpr float kPi = 3.14159265358979f;
constexpr float kDegrees = 180.f / kPi;  // degrees in one radian
constexpr float kRadians = kPi / 180.f;  // radians in one degree

struct Vec2 {
  float x = 0, y = 0;

  // Declared because the constructor below takes away the implicit default one. Both components
  // start at zero.
  constexpr Vec2() = default;
  constexpr Vec2(float x, float y) : x(x), y(y) {}

  constexpr Vec2& operator+=(Vec2 b) { return x += b.x, y += b.y, *this; }
  constexpr Vec2& operator-=(Vec2 b) { return x -= b.x, y -= b.y, *this; }
  constexpr Vec2& operator*=(float s) { return x *= s, y *= s, *this; }
  friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
  friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
  friend constexpr Vec2 operator-(Vec2 a) { return {-a.x, -a.y}; }
  // Component by component, for scaling each axis on its own; Dot gives the scalar product.
  friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
  friend constexpr Vec2 operator*(Vec2 a, float s) { return {a.x * s, a.y * s}; }
  friend constexpr Vec2 operator*(float s, Vec2 a) { return a * s; }
  friend constexpr Vec2 operator/(Vec2 a, float s) { return {a.x / s, a.y / s}; }
  friend constexpr bool operator==(Vec2, Vec2) = default;
};

struct Vec3 {
  float x = 0, y = 0, z = 0;

  constexpr Vec3() = default;
  constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Not explicit, so a Vec2 can be passed wherever a Vec3 is taken and lands on the plane z = 0.
  // The way back needs XY(), which drops z.
  constexpr Vec3(Vec2 v, float z = 0) : x(v.x), y(v.y), z(z) {}

  constexpr Vec2 XY() const { return {x, y}; }
  constexpr Vec3& operator+=(Vec3 b) { return x += b.x, y += b.y, z += b.z, *this; }
  constexpr Vec3& operator-=(Vec3 b) { return x -= b.x, y -= b.y, z -= b.z, *this; }
  constexpr Vec3& operator*=(float s) { return x *= s, y *= s, z *= s, *this; }
  friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend constexpr Vec3 operator-(Vec3 a) { return {-a.x, -a.y, -a.z}; }
  friend constexpr Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  friend constexpr Vec3 operator*(Vec3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
  friend constexpr Vec3 operator*(float s, Vec3 a) { return a * s; }
  friend constexpr Vec3 operator/(Vec3 a, float s) { return {a.x / s, a.y / s, a.z / s}; }
  friend constexpr bool operator==(Vec3, Vec3) = default;
};

// Unlike Vec3 it has no constructors and no conversion from the smaller vectors. w starts at 0,
// which in homogeneous coordinates marks a direction that a translation leaves alone; a point
// needs w set to 1.
struct Vec4 {
  float x = 0, y = 0, z = 0, w = 0;
  friend constexpr Vec4 operator+(Vec4 a, Vec4 b) { return {a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w}; }
  friend constexpr Vec4 operator-(Vec4 a, Vec4 b) { return {a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w}; }
  friend constexpr Vec4 operator*(Vec4 a, float s) { return {a.x * s, a.y * s, a.z * s, a.w * s}; }
  friend constexpr bool operator==(Vec4, Vec4) = default;
};

constexpr float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
constexpr float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// The z of the 3D product. It is positive when b lies counter-clockwise of a: (1, 0) and (0, 1)
// give 1, swapped they give -1. Parallel vectors give 0.
constexpr float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
// At right angles to both, and the order matters: x cross y gives z, y cross x gives -z.
constexpr Vec3 Cross(Vec3 a, Vec3 b) {
  return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Length(Vec2 v) { return std::sqrt(Dot(v, v)); }
inline float Length(Vec3 v) { return std::sqrt(Dot(v, v)); }
// Spares the square root, and so can be constexpr. Enough for comparing lengths, as long as the
// other side is squared too.
constexpr float LengthSquared(Vec2 v) { return Dot(v, v); }
constexpr float LengthSquared(Vec3 v) { return Dot(v, v); }
inline float Distance(Vec2 a, Vec2 b) { return Length(b - a); }
inline float Distance(Vec3 a, Vec3 b) { return Length(b - a); }

// Zero stays zero.
inline Vec2 Normalized(Vec2 v) {
  const float length = Length(v);
  // The bound keeps the division away from zero and from lengths so small that their direction is
  // mostly rounding error. A vector no longer than 1e-6 therefore comes back as zero, not with
  // length 1.
  return length > 1e-6f ? v / length : Vec2{};
}
inline Vec3 Normalized(Vec3 v) {
  const float length = Length(v);
  return length > 1e-6f ? v / length : Vec3{};
}

// NaN passes through, since both comparisons are false for it.
constexpr float Clamp01(float t) { return t < 0 ? 0 : t > 1 ? 1 : t; }
// With t outside 0..1 it runs on past the ends: from 10 to 20, t = 1.5 gives 25. Pass t through
// Clamp01 where that is unwanted.
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * t; }  // t is not clamped
constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) { return a + (b - a) * t; }
constexpr Vec3 Lerp(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }

// Goes from a towards b by at most `step` and never past it.
inline float MoveTowards(float a, float b, float step) {
  // Returns b itself once it is within reach, so repeated calls arrive exactly and do not swing
  // around the target.
  return std::abs(b - a) <= step ? b : a + (b > a ? step : -step);
}
inline Vec2 MoveTowards(Vec2 a, Vec2 b, float step) {
  const float distance = Distance(a, b);
  // Scales the whole difference, so the path is straight: from (0, 0) to (6, 8) with step 5 the
  // distance is 10, and half the way gives (3, 4). The test for zero keeps a negative step from
  // dividing by zero when both points are the same.
  return distance <= step || distance == 0 ? b : a + (b - a) * (step / distance);
}
inline Vec3 MoveTowards(Vec3 a, Vec3 b, float step) {
  const float distance = Distance(a, b);
  return distance <= step || distance == 0 ? b : a + (b - a) * (step / distance);
}

// Angles in degrees. 0 points right, 90 up.
inline float AngleOf(Vec2 v) { return std::atan2(v.y, v.x) * kDegrees; }
// The inverse of AngleOf for vectors of length 1.
inline Vec2 Direction(float angle) { return {std::cos(angle * kRadians), std::sin(angle * kRadians)}; }
inline Vec2 Turned(Vec2 v, float angle) {
  const Vec2 d = Direction(angle);
  // Multiplies v by d as complex numbers, which adds their angles and keeps the length of v: (1,
  // 0) turned by 90 gives (0, 1), up to rounding.
  return {v.x * d.x - v.y * d.y, v.x * d.y + v.y * d.x};
}
// Wraps t into [0, length).
inline float Repeat(float t, float length) { return t - std::floor(t / length) * length; }
// The signed shortest angle from a to b, in (-180, 180].
inline float AngleBetween(float a, float b) {
  // First the counter-clockwise way round: from 350 to 10 the difference is -340, which wraps to
  // 20.
  const float d = Repeat(b - a, 360);
  // More than half a turn is shorter the other way: from 10 to 350 gives 340, hence -20. Exactly
  // 180 stays positive.
  return d > 180 ? d - 360 : d;
}
// Takes the short way across 0, but does not wrap the result: halfway from 350 to 10 is 360.
inline float LerpAngle(float a, float b, float t) { return a + AngleBetween(a, b) * t; }
inline float TurnTowards(float a, float b, float step) {
  const float d = AngleBetween(a, b);
  // Like LerpAngle it may leave 0..360 on the way, but on arrival it returns b as given: from 350
  // towards 10, a step of 15 gives 365 and a step of 30 gives 10.
  return std::abs(d) <= step ? b : a + (d > 0 ? step : -step);
}

// Starts as opaque white, which changes nothing when multiplied with another color.
struct Color {
  float r = 1, g = 1, b = 1, a = 1;

  constexpr Color() = default;
  constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}
  // Color::Hex(0x6FF3FF)
  static constexpr Color Hex(unsigned rgb, float alpha = 1) {
    // Each channel is one byte, red highest: 0x6F is 111, and 111 / 255 is about 0.44. Bits above
    // the lower 24 are masked away, so an alpha written there is ignored.
    return {((rgb >> 16) & 255) / 255.f, ((rgb >> 8) & 255) / 255.f, (rgb & 255) / 255.f, alpha};
  }
  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  friend constexpr Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
  friend constexpr bool operator==(Color, Color) = default;
};

constexpr Color Lerp(Color a, Color b, float t) {
  return {Lerp(a.r, b.r, t), Lerp(a.g, b.g, t), Lerp(a.b, b.b, t), Lerp(a.a, b.a, t)};
}

// A rectangle by its lower left corner and size.
struct Rect {
  float x = 0, y = 0, width = 0, height = 0;

  static constexpr Rect Around(Vec2 center, Vec2 size) {
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
  }
  constexpr Vec2 Min() const { return {x, y}; }
  constexpr Vec2 Max() const { return {x + width, y + height}; }
  constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
  constexpr Vec2 Size() const { return {width, height}; }
  constexpr bool Contains(Vec2 p) const {
    // The left and lower edges belong to the rectangle, the right and upper ones do not, so a
    // point on the border of two adjoining tiles lies in just one of them. Without width or height
    // it contains nothing.
    return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height;
  }
  constexpr bool Overlaps(const Rect& b) const {
    // Touching edges do not count: one rectangle from 0 to 10 and another starting at 10 do not
    // overlap.
    return x < b.x + b.width && b.x < x + width && y < b.y + b.height && b.y < y + height;
  }
  friend constexpr bool operator==(const Rect&, const Rect&) = default;
};

}  // namespace engine
