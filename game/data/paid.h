// The deed of paying with anything that is counted: money, energy, tickets, parts. It is raised where the
// number falls.
#pragma once

#include "game/data/deeds.h"

namespace game::deeds {

struct Paid {};

}  // namespace game::deeds
