// The wheels' counts of a day are numbers of the account, which the server resets.
#pragma once

#include "standin/server/context.h"

namespace standin {

// Before the numbers are read, since the game hears of the reset in no other way.
void ResetSpinsOnNewDay(Context& c);

}  // namespace standin
