// Effects that come by the hundred: all of one kind are shown by one object.
#pragma once

#include "engine/object/template.h"

namespace game {

// Plays an effect whose single instance all callers share, turned so that its top points towards `up`.
// Returns that instance; don't release it.
engine::SceneObject& ShowShared(const engine::TemplateRef& effect, engine::Vec3 at, float scale = 1,
                                engine::Vec2 up = {0, 1});

}  // namespace game
