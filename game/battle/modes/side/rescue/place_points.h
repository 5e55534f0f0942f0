// Where cages ride: points on the sky's rocks, and flying platforms for when none of those is free.
// Limits are given in screen halves: 1 is the upper or the right edge of the play area.
#pragma once

#include <deque>

#include "engine/object/math_values.h"
#include "engine/object/scene_object.h"
#include "game/battle/field/damage.h"

namespace game::side {

Vec2 ScreenHalves();  // in world units

class PilotPrisonPlacePointConfig : public Component {
 public:
  std::vector<Vec3> placePointOffsets;
};

struct FollowPoint {
  engine::Ref<SceneObject> carrier;
  Vec3 offset;
  bool isOccupied = false;

  bool IsAvailable() const { return carrier && carrier->Awake(); }
  Vec3 Position() const { return carrier->WorldPosition() + offset; }
};

class PilotPrisonPlacePointReferences : public Component {
 public:
  std::vector<engine::Ref<PilotPrisonPlacePointConfig>> placePointConfigs;
  float rPositionYAboveScreen = 1.05f, rPositionYDivideTopScreen = 0.7f, rPositionXLimit = 0.95f;

  void SetUp();
  void AddFollowPoints(const std::vector<FollowPoint>& points);
  // Each occupies a random free point of its band, and returns it; nullptr if there is none.
  FollowPoint* UseFollowPointAboveScreen() { return Use(rPositionYAboveScreen, INFINITY); }
  FollowPoint* UseFollowPointInsideScreen() { return Use(-rPositionYAboveScreen, rPositionYAboveScreen); }
  FollowPoint* UseFollowPointOnTopScreen() { return Use(rPositionYDivideTopScreen, rPositionYAboveScreen); }
  static void ReleaseFollowPoint(FollowPoint& point) { point.isOccupied = false; }

 private:
  FollowPoint* Use(float above, float upTo);

  std::deque<FollowPoint> followPoints;  // adding keeps the addresses
};

class FlyGroundContainPilotCage : public Component {
 public:
  std::vector<Vec3> placePointOffsets;
  float moveSpeed = 3;
  engine::Rect rSpawnArea{-1, 1.1f, 2, 0.1f};
  float rPositionYDisappear = -1.2f;

  void SetUp();
  FollowPoint GetFollowPoint() const;
  void Update() override;
};

}  // namespace game::side
