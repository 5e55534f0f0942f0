#include "game/fx/motion/skeleton_animation_manager.h"

#include "engine/time/clock.h"

namespace game {

DESCRIBE(SkeletonAnimationManager, updateFrame);

void SkeletonAnimationManager::Update() {
  if (frameCounter++ < updateFrame) return;
  frameCounter = 0;
  for (const auto& entity : std::vector(animationList)) {  // a copy: a skeleton's event may change the list
    if (entity) entity->OnUpdate(static_cast<float>(updateFrame) * engine::Clock::kTick);
  }
}

}  // namespace game
