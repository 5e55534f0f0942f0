// Values of the account that only ever grow: levels, stars, highest stages, what is owned. What was reached
// offline never takes away what the player has reached elsewhere.
#pragma once

#include "engine/value/json.h"

namespace game {

// `mine`, or what both have reached if the value grows.
engine::Json Higher(const std::string& key, const engine::Json& mine, const engine::Json& theirs);
// The same for all values of a map. Experience belongs to its level.
engine::Json Higher(const engine::Json& mine, const engine::Json& theirs);

// Adds to a growing number, which begins with `first`. What several devices add counts in full.
void SendGainAsync(const std::string& key, double gain, double first);

}  // namespace game
