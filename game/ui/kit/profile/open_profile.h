// The way to a player's profile, from wherever a player is shown.
#pragma once

#include <string>

namespace game::social {

// Asks for it behind the waiting overlay; the reply opens it. Offline nothing happens.
void CreateRequestReadProfile(const std::string& userId);

}  // namespace game::social
