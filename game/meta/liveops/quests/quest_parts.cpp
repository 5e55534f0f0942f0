/*
 * Clones a template under a parent, starts it at a world position and tweens it to another
 * object's middle, where the clone is destroyed.
 */
#include "game/meta/liveops/quests/quest_parts.h"

namespace game::liveops {

engine::Vec2 MiddleOf(engine::SceneObject& part) { return part.Get<engine::Frame>()->WorldArea().Center(); }

void PointFlight::Fly(float seconds, float delay) const {
  engine::SceneObject& point = Clone(look, {.parent = &parent});
  point.SetActive(true);
  point.SetWorldPosition(from);
  engine::Tween(point).InWorld().MoveTo(MiddleOf(to), seconds).Delay(delay).OnEnd(&point, [&point] {
    Destroy(point);
  });
}

}  // namespace game::liveops
