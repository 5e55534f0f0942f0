// Effects that come by the hundred: all of one kind are shown by one object.
#pragma once

#include "engine/object/template.h"

namespace game {

// The effect's upper side points towards `up`. Returns the shared effect object, which is never released.
engine::SceneObject& ShowShared(const engine::TemplateRef& effect, engine::Vec3 at, float scale = 1,
                                engine::Vec2 up = {0, 1});

}  // namespace game
