// Where a line meets a rectangle, and what is outside the screen: for code outside this repository. The game
// calls none of it.
#pragma once

#include "engine/ui/frame.h"
#include "game/core/singletons.h"
#include "game/core/util/geometry.h"

namespace game {

using engine::Rect;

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

// The world rectangle of one part of the interface, for rays.
class UIRaycastRect : public Singleton<UIRaycastRect> {
 public:
  Rect RectRuntime;
  void Start() override { RectRuntime = object->Get<engine::Frame>()->WorldArea(); }
  // The point just before the ray enters the rectangle; the ray's end if it does not.
  Vec2 GetRaycastPoint(Vec2 from, Vec2 direct) const;
};

namespace MathExtension {
inline void ResetZPos(std::vector<Vec3>& points) {
  for (Vec3& point : points) point.z = 0;
}
}  // namespace MathExtension

namespace VelmUtil {
inline bool isOutScreen(Vec2 p) { return std::abs(p.x) >= kBoxX || std::abs(p.y) >= kBoxY; }
}  // namespace VelmUtil

}  // namespace game
