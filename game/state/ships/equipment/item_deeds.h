// What the player does with equipment. It is raised and heard like all deeds.
#pragma once

#include "game/data/deeds.h"

namespace game::deeds {

// A list of items was claimed in one request; an ItemGained for each has come before.
struct ItemListClaimed {};

}  // namespace game::deeds
