// The bosses' names in the player's language. They are told apart by their English names, in any case; one
// without a text shows that.
#pragma once

#include <string>

namespace game {

std::string NameOfBoss(const std::string& english);   // "Red Falcon"
std::string TitleOfBoss(const std::string& english);  // "RED FALCON"

}  // namespace game
