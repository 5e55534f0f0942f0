// What the quest window and the newbie event have in common.
#pragma once

#include "engine/object/template.h"
#include "game/state/rewards/reward_bonus.h"
#include "game/ui/kit/widgets.h"

namespace game::liveops {

// A copy of `look` flies from one place in the world to another object, and is gone there.
struct PointFlight {
  const engine::SceneObject& look;
  engine::SceneObject& parent;
  engine::Vec2 from;
  engine::SceneObject& to;

  void Fly(float seconds, float delay = 0) const;
};
engine::Vec2 MiddleOf(engine::SceneObject& part);  // in the world

}  // namespace game::liveops
