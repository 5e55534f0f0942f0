// A player's standing in the arena: the season's points and pass, and today's points.
#pragma once

#include "standin/server/context.h"

namespace standin {

// Call it once for each player of a finished match. An id without an account, such as the scripted
// opponent's, is ignored.
void RecordArenaResult(Context& c, const std::string& id, bool won);

}  // namespace standin
