// The search for something to shoot at.
#pragma once

#include "game/battle/field/enemy_facts.h"

namespace game {

struct TargetSearch {
  float radius = 15;
  int side = 0;             // -1 or 1: looked for one unit to the left or right
  bool aheadFirst = false;  // what CastLaser5Rays finds comes first
};

// The nearest living enemy, or other object that can be aimed at, in the play area and within the radius.
// nullptr if there is none. Hold it in a LifeRef: its object may go back to a pool.
SceneObject* FindNearestTarget(const SceneObject& from, const TargetSearch& search = {});
// The first target straight ahead, in a lane that widens with each level of the ship's power. Ahead is the
// ship's upper side, and the right side of everything else.
SceneObject* CastLaser5Rays(const SceneObject& from, float maxDist, float radiusPerLevel, float minRadius);
// Whether an object is still worth shooting at.
bool IsTarget(SceneObject& object);

}  // namespace game
