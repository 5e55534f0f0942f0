// Effects that come by the hundred: all of one kind are shown by one object.
#pragma once

#include "engine/object/template.h"
#include "game/battle/field/damage.h"

namespace game {

// Returns the shared effect object, which is never released.
SceneObject& ShowShared(const engine::TemplateRef& effect, Vec3 at, float scale = 1);

}  // namespace game
