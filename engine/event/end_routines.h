// A Referable ends the routines that it owns when it is destroyed. Routines live in a room above, so they say
// here how.
#pragma once

#include "engine/event/ref.h"

namespace engine {

inline void (*endRoutinesOf)(Referable& owner) = nullptr;

}  // namespace engine
