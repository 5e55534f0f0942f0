// Advances many skeletons together, every few ticks, by the rule of SkeletonAnimationOptimize.
#pragma once

#include "game/core/singletons.h"
#include "game/fx/skeletal_events.h"

namespace game {

class SkeletonAnimationManager : public OSingeton<SkeletonAnimationManager> {
 public:
  int updateFrame = 1;

  void AddEntity(SkeletonAnimationOptimize& entity) { animationList.emplace_back(&entity); }
  void RemoveEntity(const SkeletonAnimationOptimize& entity) { std::erase(animationList, &entity); }

  void Update() override;

 private:
  std::vector<engine::Ref<SkeletonAnimationOptimize>> animationList;
  int frameCounter = 0;
};

}  // namespace game
