// What the player does with equipment. It is raised and heard like all deeds.
#pragma once

#include "game/data/currency/reward_item.h"
#include "game/data/deeds.h"

namespace game::deeds {

// A list of items was claimed in one request. It stands for their ItemGained.
struct ItemListClaimed {
  std::vector<ItemRarity> rarities;  // of each item
};

}  // namespace game::deeds
