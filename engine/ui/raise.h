// Lifts a control out of its parent's order and puts it back, for tutorials that darken all the rest.
#pragma once

#include "engine/event/token.h"
#include "engine/object/scene_object.h"

namespace engine {

// Until the token ends the control and its subtree are drawn on this sorting layer; with an empty layer it
// stays in its group, above its siblings by `order`. The newest raise wins.
Token Raise(SceneObject& control, Name layer = "tutorial", int order = 1);

}  // namespace engine
