// Lifts a control out of its parent's order and puts it back, for tutorials that darken all the rest.
#pragma once

#include "engine/event/token.h"
#include "engine/object/scene_object.h"

namespace engine {

// Until the token ends the control lies on this sorting layer, with all below it; without a layer it stays
// among its neighbours, above them by its order. The newest raise counts.
Token Raise(SceneObject& control, Name layer = "tutorial", int order = 1);

}  // namespace engine
