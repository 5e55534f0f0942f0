// What screens and phases of a battle hold still. Each holder keeps a token, so nobody ends another's hold:
//
//   engine::Token shipStands = DisableMove().Ask();
#pragma once

#include "engine/event/token.h"

namespace game {

engine::Block& DisableMove();  // the ship does not follow the finger
engine::Block& ControlTime();  // the run's clock stands, as in a boss fight

}  // namespace game
