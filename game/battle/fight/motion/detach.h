// Pieces of a boss that stay in the world while it moves: warnings, beams, thrown things.
#pragma once

#include "engine/object/scene_object.h"

namespace game::fight {

// Takes the piece to the root of the scene, where it is. It is destroyed with its owner.
void Detach(engine::SceneObject& piece, engine::SceneObject& owner);

}  // namespace game::fight
