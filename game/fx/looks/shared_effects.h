// Effects that come by the hundred: all of one kind are shown by one object.
#pragma once

#include "engine/object/template.h"

namespace game {

// Returns the shared effect object, which is never released.
engine::SceneObject& ShowShared(const engine::TemplateRef& effect, engine::Vec3 at, float scale = 1);

}  // namespace game
