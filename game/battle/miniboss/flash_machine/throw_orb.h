// Throws pooled orbs to random places. What they do there is their own business.
#pragma once

#include "engine/object/math_values.h"
#include "engine/object/template.h"

namespace game::miniboss {

class MiniBoss002ThrowOrb : public engine::Component {
 public:
  engine::Rect throwAreaLimit{-4, -7, 8, 14};
  engine::TemplateRef prefabOrb;
  engine::Ref<engine::SceneObject> orbSpawnPosition;
  engine::Easing orbFlyEase = engine::Ease::Linear;

  std::vector<engine::LifeRef<engine::SceneObject>> ThrowOrb(int amount, float flyDuration);
};

}  // namespace game::miniboss
