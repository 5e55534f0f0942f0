// All deals.
#pragma once

#include "tests/game/devtools/deals/battles.h"
#include "tests/game/devtools/deals/liveops.h"
#include "tests/game/devtools/deals/seasons.h"
#include "tests/game/devtools/deals/ships.h"
#include "tests/game/devtools/deals/shop.h"
#include "tests/game/devtools/deals/talents.h"
