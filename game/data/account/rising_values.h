// Numbers of the account that only ever rise: levels, stars, highest stages. What was reached offline counts
// only where the player has not come further elsewhere.
#pragma once

#include "engine/value/json.h"

namespace game {

bool OnlyRises(const std::string& key);

// The values of `mine`, of which a rising one is never below that of `theirs`. Experience belongs to its
// level.
engine::Json Higher(const engine::Json& mine, const engine::Json& theirs);

}  // namespace game
