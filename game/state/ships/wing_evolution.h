// Raising a wing's level for gems and wing recipes, once it has been used often enough.
#pragma once

#include "game/state/ships/wings.h"

namespace game::ships {

// What the next level takes; at the last level, what that one took.
struct WingEvolveCost {
  int uses = 0, gems = 0, recipes = 0;
};
WingEvolveCost CostToEvolve(WingType wing);

enum class WingEvolveResult { Evolved, AtLastLevel, LacksExp, LacksGems, LacksRecipes };
WingEvolveResult EvolveWing(WingType wing);  // a refusal changes nothing

// Refuses a wing that is not owned or is on a ship, and a ship that is not owned.
bool EquipFreeWing(WingType wing, ShipIndex ship);

}  // namespace game::ships
