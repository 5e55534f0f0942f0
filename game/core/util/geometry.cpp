#include "game/core/util/geometry.h"

#include <limits>

#include "engine/value/format.h"
#include "game/core/util/random_utility.h"

namespace game {

// --- A line and a rectangle ---
//
// The ends' fields in the grid say which edges can hold the crossings, so that at most two are tried for
// each.

namespace {

constexpr float kNever = std::numeric_limits<float>::infinity();

// `along` and `across` are the coordinates in the edge's direction and against it.
float ToEdge(float fromAcross, float wayAcross, float edgeAcross, float fromAlong, float wayAlong,
             float edgeStart, float edgeLength) {
  const float t = (edgeAcross - fromAcross) / wayAcross;
  if (!(t >= 0 && t <= 1)) return kNever;
  const float u = (fromAlong + wayAlong * t - edgeStart) / edgeLength;
  return u >= 0 && u <= 1 ? t : kNever;
}

enum Edge { kTop, kBottom, kLeft, kRight, kNone };

float ToEdge(Edge edge, Vec2 from, Vec2 way, const Rect& rect) {
  switch (edge) {
    case kTop:
      return ToEdge(from.y, way.y, rect.Max().y, from.x, way.x, rect.x, rect.width);
    case kBottom:
      return ToEdge(from.y, way.y, rect.y, from.x, way.x, rect.x, rect.width);
    case kLeft:
      return ToEdge(from.x, way.x, rect.x, from.y, way.y, rect.y, rect.height);
    case kRight:
      return ToEdge(from.x, way.x, rect.Max().x, from.y, way.y, rect.y, rect.height);
    case kNone:
      break;
  }
  return kNever;
}

float Crossing(int sector, Vec2 from, Vec2 way, const Rect& rect, float inside) {
  static constexpr Edge kEdges[9][2] = {{kTop, kLeft},    {kTop, kNone},    {kTop, kRight},
                                        {kLeft, kNone},   {kNone, kNone},   {kRight, kNone},
                                        {kLeft, kBottom}, {kBottom, kNone}, {kRight, kBottom}};
  if (sector == 4) return inside;
  const float first = ToEdge(kEdges[sector][0], from, way, rect);
  return first != kNever ? first : ToEdge(kEdges[sector][1], from, way, rect);
}

}  // namespace

std::string Raycast2DLineRect::LineRectResult::ToString() const {
  return engine::Format("t_entry={0}, t_exit={1}", t_entry, t_exit);
}

int Raycast2DLineRect::GetRectPointSector(const Rect& rect, Vec2 point) {
  const int row = point.y > rect.Max().y ? 0 : point.y < rect.y ? 2 : 1;
  const int column = point.x < rect.x ? 0 : point.x > rect.Max().x ? 2 : 1;
  return 3 * row + column;
}

Raycast2DLineRect::LineRectResult Raycast2DLineRect::RaycastLineRect(Vec2 begin, Vec2 end, const Rect& rect) {
  const int a = GetRectPointSector(rect, begin), b = GetRectPointSector(rect, end);
  const bool sameOuterRow = a / 3 == b / 3 && a / 3 != 1, sameOuterColumn = a % 3 == b % 3 && a % 3 != 1;
  if (sameOuterRow || sameOuterColumn) return {kNever, kNever};
  const Vec2 way = end - begin;
  return {Crossing(a, begin, way, rect, 0), Crossing(b, begin, way, rect, 1)};
}

// --- Points and angles ---

void MathExtension::ResetZPos(std::vector<Vec3>& points) {
  for (Vec3& point : points) point.z = 0;
}
float MathExtension::AngleDownTo(Vec2 direction) {
  return engine::AngleBetween(-90, engine::AngleOf(direction));
}

bool VelmUtil::isOutScreen(Vec2 p) { return p.x <= -kBoxX || p.x >= kBoxX || p.y <= -kBoxY || p.y >= kBoxY; }

Vec2 VelmUtil::GetPosOnScreenWithBasePos(Vec3 position) {
  constexpr float kStep = 0.3f;
  const auto back = [](float value, float edge) {
    if (!std::isfinite(value)) return 0.f;
    // As many whole steps as bring it strictly inside.
    const float beyond = std::abs(value) - edge;
    if (beyond < 0) return value;
    const float steps = std::floor(beyond / kStep) + 1;
    return value > 0 ? value - steps * kStep : value + steps * kStep;
  };
  return {back(position.x, kBoxX), back(position.y, kBoxY)};
}

std::vector<Vec2> VelmUtil::BezierPath2(Vec2 from, Vec2 target, float tAmount, float maxTime) {
  const Vec2 control = from + target / Rules().Range(2.f, 3.f);
  std::vector<Vec2> path{from};
  for (float t = 0; tAmount > 0 && t < maxTime;) {
    t += tAmount;
    const float rest = maxTime - t;
    path.push_back(from * (rest * rest) + control * (2 * t * rest) + target * (t * t));
  }
  path.push_back(target);
  return path;
}

}  // namespace game
