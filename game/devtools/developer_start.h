// What `--tools`, `--popup KEY` and `--account rich` do at the start of a developer build.
#pragma once

#include "engine/object/game.h"

namespace game {

// After PrepareApp. Throws std::out_of_range for a popup that no table names.
void PrepareDeveloperStart(engine::Game& game);

}  // namespace game
