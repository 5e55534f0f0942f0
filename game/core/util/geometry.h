// Lines, angles and points that battles ask for.
#pragma once

#include "engine/math/transform.h"
#include "engine/object/scene_object.h"

namespace game {

using engine::Rect;
using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

// Where a line from `begin` to `end` enters and leaves a rectangle, as shares of its length; infinite where
// it does not. A line that starts inside enters at 0, one that ends inside leaves at 1.
namespace Raycast2DLineRect {
struct LineRectResult {
  float t_entry = 0, t_exit = 0;
  std::string ToString() const;
};
LineRectResult RaycastLineRect(Vec2 begin, Vec2 end, const Rect& rect);
// 0 to 8: the field of the 3 x 3 grid that the rectangle's edges cut, from the upper left, row by row.
int GetRectPointSector(const Rect& rect, Vec2 point);
// Where the line meets the edges that such a field looks at; `inside` for the middle one.
float GetRayToRectSide(int sector, Vec2 begin, Vec2 direction, const Rect& rect, float inside);
// Where it meets an edge that goes right, or up, from (x, y).
float RayToHoriz(Vec2 from, Vec2 direction, float x, float y, float width);
float RayToVert(Vec2 from, Vec2 direction, float x, float y, float height);
}  // namespace Raycast2DLineRect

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
void ResetZPos(std::vector<Vec3>& points);
// The rotation that points an object's down axis along the direction.
float AngleDownTo(Vec2 direction);
}  // namespace MathExtension

namespace VelmUtil {
// The middle of the screen, in world units: beyond it a position counts as outside.
constexpr float kBoxX = 3.3f, kBoxY = 6;
bool isOutScreen(Vec2 position);
// Moves a position back into that box, in steps of 0.3.
Vec2 GetPosOnScreenWithBasePos(Vec3 position);
// Points along a Bezier curve between two positions, with a random bend.
std::vector<Vec2> BezierPath2(Vec2 from, Vec2 target, float tAmount, float maxTime);
}  // namespace VelmUtil

}  // namespace game
