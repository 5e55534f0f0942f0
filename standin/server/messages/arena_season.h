// A player's standing in the arena: the season's points and pass, and today's points.
#pragma once

#include "standin/server/context.h"

namespace standin {

// Call it once for each player of a finished match, which counts for the season in which the player entered
// it. An id without an account, such as the scripted opponent's, is ignored.
void RecordArenaResult(Context& c, const std::string& id, bool won, DateTime entered);

}  // namespace standin
