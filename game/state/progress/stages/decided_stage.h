// A stage whose outcome is known before it ends: its last boss explodes for some seconds, or its ship is dead
// and may be revived. If the game ends meanwhile, the next start settles the stage with what is kept here, in
// the account. A chapter's run belongs to the device and has a checkpoint: its outcome is kept in that
// (chapter_saving_manager.h).
#pragma once

#include "game/state/progress/stages/stage_result.h"

namespace game::progress::DecidedStage {

void Keep(const StageResult& result);  // on the disk at once, in place of what this battle has kept before
void Forget();                         // once the ship is revived, and where the battle ends

}  // namespace game::progress::DecidedStage
