// How the buttons that start a chapter or a trial treat an unfinished run.
#pragma once

#include "engine/event/callback.h"

namespace game::chapter {

// Calls `begin` unless a run is unfinished. Then the player is asked first, and it is called if he gives that
// run up.
void BeginNewRun(const engine::Callback<>& begin);

}  // namespace game::chapter
