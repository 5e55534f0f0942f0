/*
 * Supplies the places where cages ride. The offsets listed on the sky's rocks become one list of
 * follow points, from which Use draws a free one within a band of heights. A platform instead
 * spawns above the screen, offers a point of its own and sinks until it is switched off.
 */
#include "game/battle/modes/side/rescue/place_points.h"

#include "game/core/play_area.h"
#include "game/core/util/random_utility.h"

namespace game::side {

DESCRIBE(PilotPrisonPlacePointConfig, placePointOffsets);
DESCRIBE(PilotPrisonPlacePointReferences, placePointConfigs, rPositionYAboveScreen, rPositionYDivideTopScreen,
         rPositionXLimit);
DESCRIBE(FlyGroundContainPilotCage, placePointOffsets, moveSpeed, rSpawnArea, rPositionYDisappear);

// The results are compared with world positions directly, which takes the play area to be centred
// on the world's origin.
Vec2 ScreenHalves() {
  const Rect& area = UIPosToWorld::Get().worldRect;
  return {area.width / 2, area.height / 2};
}

void PilotPrisonPlacePointReferences::SetUp() {
  // Starting over keeps a second SetUp from doubling the points, but it invalidates pointers that
  // Use returned before.
  followPoints.clear();
  for (const auto& config : placePointConfigs) {
    for (const Vec3& offset : config->placePointOffsets) followPoints.push_back({config->object, offset});
  }
}

void PilotPrisonPlacePointReferences::AddFollowPoints(const std::vector<FollowPoint>& points) {
  followPoints.insert(followPoints.end(), points.begin(), points.end());
}

FollowPoint* PilotPrisonPlacePointReferences::Use(float above, float upTo) {
  const Vec2 half = ScreenHalves();
  std::vector<FollowPoint*> free;
  for (FollowPoint& point : followPoints) {
    if (point.isOccupied || !point.IsAvailable()) continue;
    const Vec3 at = point.Position();
    // The lower bound is excluded and the upper included, so bands that meet share no point. With
    // a half height of 10, the top band covers heights above 7 up to 10.5.
    if (std::abs(at.x) < rPositionXLimit * half.x && at.y > above * half.y && at.y <= upTo * half.y)
      free.push_back(&point);
  }
  if (free.empty()) return nullptr;
  FollowPoint* drawn = Rules().Pick(free);
  drawn->isOccupied = true;
  return drawn;
}

void FlyGroundContainPilotCage::SetUp() {
  // By default x spans the full width, and y lies between 1.1 and 1.2 halves, just above the upper
  // edge.
  const float x = rSpawnArea.x + Rules().Range(0.f, rSpawnArea.width);
  const float y = rSpawnArea.y + Rules().Range(0.f, rSpawnArea.height);
  object->SetWorldPosition({x * ScreenHalves().x, y * ScreenHalves().y, object->WorldPosition().z});
}

FollowPoint FlyGroundContainPilotCage::GetFollowPoint() const {
  return {object, Rules().Pick(placePointOffsets)};
}

void FlyGroundContainPilotCage::Update() {
  object->SetWorldPosition(object->WorldPosition() - Vec3{0, moveSpeed * engine::Time().delta, 0});
  // A cage riding here is a child of this object and goes off with it; its Disabled then reports
  // the disappearance.
  if (object->WorldPosition().y < rPositionYDisappear * ScreenHalves().y) object->SetActive(false);
}

}  // namespace game::side
