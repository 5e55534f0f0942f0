// Lines, angles and points that battles ask for.
#pragma once

#include "engine/math/transform.h"
#include "engine/object/scene_object.h"

namespace game {

using engine::Vec2;
using engine::Vec3;

// A straight line through two points.
struct MathfVector {
  Vec3 point1, point2;
  float PointIntersectionByY(float y) const {
    return point1.x + (y - point1.y) / (point1.y - point2.y) * (point1.x - point2.x);
  }
  float PointIntersectionByX(float x) const {
    return point1.y + (x - point1.x) / (point1.x - point2.x) * (point1.y - point2.y);
  }
};

namespace MathExtension {
// The rotation that points an object's down axis along the direction.
float AngleDownTo(Vec2 direction);
}  // namespace MathExtension

namespace VelmUtil {
// The middle of the screen, in world units: beyond it a position counts as outside.
constexpr float kBoxX = 3.3f, kBoxY = 6;
// Moves a position back into that box, in steps of 0.3.
Vec2 GetPosOnScreenWithBasePos(Vec3 position);
// Points along a Bezier curve between two positions, with a random bend.
std::vector<Vec2> BezierPath2(Vec2 from, Vec2 target, float tAmount, float maxTime);
}  // namespace VelmUtil

}  // namespace game
