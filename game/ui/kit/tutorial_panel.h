// The panel that the steps of the equipment's tutorial share.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"

namespace game::kit {

// Darkens the screen and lays a working copy of one button over it, with a pointer.
class KtTutorialPanel : public engine::Component {
 public:
  engine::Ref<engine::Frame> fx;
  engine::Ref<engine::FadeGroup> cg;

  // `OnCompleteStep` runs after what the button does by its template. The offset is the pointer's.
  engine::SceneObject& Setup(engine::Button& btn, engine::Callback<> OnCompleteStep, engine::Vec2 offset = {},
                             bool isCopySize = true);
  void Hide();
  void Clear();
};

}  // namespace game::kit
