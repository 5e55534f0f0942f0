/*
 * Measures a frame's corners into one area shared by the whole app, from which the static
 * functions draw spawn points, test and clamp positions, and convert between relative and world
 * places. The side limits include the extra width, while top and bottom are the visible edges. The
 * formulas take the world's origin as the middle of the area.
 */
#include "game/core/play_area.h"

#include "game/core/util/random_utility.h"

namespace game {

DESCRIBE(UIPosToWorld);

UIPosToWorld::Area& UIPosToWorld::Measured() {
  static engine::Scoped<Area> area(engine::Scope::App);
  return *area;
}

void UIPosToWorld::Start() {
  middle = object->WorldPosition();
  // middle has to be set first, as Measure subtracts the drift from it; on this first call the
  // drift is zero.
  Measure(true);
  object->Get<engine::Frame>()->resized.Add(this, &UIPosToWorld::ReCalculateWorldRect);
}

// The camera drifts after the ship and takes the frame along; the area stays where the battle began.
void UIPosToWorld::Measure(bool extraToo) {
  const Vec3 drift = object->WorldPosition() - middle;
  auto [lowerLeft, lowerRight, upperRight, upperLeft] = object->Get<engine::Frame>()->Corners();
  for (Vec3* corner : {&lowerLeft, &lowerRight, &upperRight, &upperLeft}) *corner = (*corner - drift).XY();
  Area& area = Measured();
  // The frame lists lower right second, the area upper left. Counted relies on this order: corner
  // 0 is on the left, corner 2 on the right.
  area.corners = {lowerLeft, upperLeft, upperRight, lowerRight};
  // Doubling one corner works for an area centered on 0: a left edge at -5 gives width 10, extra
  // width 2 and a worldRect 14 wide.
  area.width = std::abs(lowerLeft.x * 2);
  area.height = std::abs(lowerLeft.y * 2);
  area.yMax = upperLeft.y;
  area.yMin = lowerLeft.y;
  if (extraToo) area.extraWidth = area.width / 5;
  area.worldRect = Rect::Around({(upperLeft.x + upperRight.x) / 2, (area.yMin + area.yMax) / 2},
                                {area.width + 2 * area.extraWidth, area.height});
}

namespace {
// The sides up to which things count, and bottom and top.
struct Edges {
  float left, right, bottom, top;
};
Edges Counted() {
  const UIPosToWorld::Area& area = UIPosToWorld::Get();
  return {area.corners[0].x - area.extraWidth, area.corners[2].x + area.extraWidth, area.yMin, area.yMax};
}
float Between(float from, float to) { return Rules().Range(from, to); }
}  // namespace

Vec3 UIPosToWorld::RandomInTop(float offset) {
  const Edges edges = Counted();
  return {Between(edges.left + offset, edges.right - offset), edges.top};
}

Vec3 UIPosToWorld::RandomHalfTop(float offset) {
  const float x = RandomInTop(offset).x;
  // The height starts at a third of yMax, not at the middle: with yMax 9 it lies between 3 and 9.
  return {x, Between(Get().yMax / 3, Get().yMax)};
}

float UIPosToWorld::RandomDropYHalfBottom(float from) {
  // Stays a tenth of the height above the bottom edge; a positive `from` is cut to 0.
  return Between(Get().yMin + Get().height / 10, std::min(from, 0.f));
}

Vec3 UIPosToWorld::RandomOutsideHalfTop(float offset) {
  const Edges edges = Counted();
  const float y = Between(0, edges.top + offset);
  // Above the top edge x may be anywhere across; otherwise it must lie in a strip beside the area.
  // With top 10 and offset 2, a y of 11 goes the first way and a y of 6 the second.
  if (y > edges.top) return {Between(edges.left - offset, edges.right + offset), y};
  const bool onTheLeft = Rules().Below(100) < 51;
  return {onTheLeft ? Between(edges.left - offset, edges.left) : Between(edges.right, edges.right + offset),
          y};
}

bool UIPosToWorld::IsInsideScreen(Vec3 p, float subX, float subY) {
  const Edges edges = Counted();
  // A point exactly on an edge counts as inside, and so does one in the extra width.
  return p.x >= edges.left + subX && p.x <= edges.right - subX && p.y >= edges.bottom + subY &&
         p.y <= edges.top - subY;
}

void UIPosToWorld::Claim(Vec2& position, Vec2 offset) {
  const Edges edges = Counted();
  const auto into = [](float& value, float low, float high) {
    value = value < low ? low : value > high ? high : value;
  };
  into(position.x, edges.left + offset.x, edges.right - offset.x);
  into(position.y, edges.bottom + offset.y, edges.top - offset.y);
}
void UIPosToWorld::Claim(Vec3& position, Vec2 offset) {
  Vec2 flat = position.XY();
  Claim(flat, offset);
  position = {flat, position.z};
}

std::array<Vec3, 4> UIPosToWorld::GetAreaEnemyFly(Vec3 offset, float range) {
  const Area& area = Get();
  const Edges edges = Counted();
  // offset.x cuts the left side, offset.y the right and offset.z the top. The bottom is counted
  // from the area's top edge, not the band's: with top 10, height 20, offset.z 0.1 and range 0.5
  // the band reaches from 8 down to 0.
  const float left = edges.left + offset.x * area.width, right = edges.right - offset.y * area.width;
  const float top = edges.top - offset.z * area.height, bottom = edges.top - range * area.height;
  return {Vec3{left, bottom}, {left, top}, {right, top}, {right, bottom}};
}

Vec2 UIPosToWorld::RelativeToWorldPosition(Vec2 relative) { return relative * (Get().worldRect.Size() / 2); }
Vec2 UIPosToWorld::WorldToRelativePosition(Vec2 world) {
  const Vec2 half = Get().worldRect.Size() / 2;
  // Before the area is measured its half size is 0, so the zero result avoids a division by it.
  return half.x > 0 && half.y > 0 ? Vec2{world.x / half.x, world.y / half.y} : Vec2();
}
Vec2 UIPosToWorld::ClampInsideArea(const Rect& relative, Vec2 world) {
  const Vec2 low = RelativeToWorldPosition(relative.Min()), high = RelativeToWorldPosition(relative.Max());
  return {std::max(low.x, std::min(world.x, high.x)), std::max(low.y, std::min(world.y, high.y))};
}

}  // namespace game
