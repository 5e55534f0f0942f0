// The way into the battle: from the lobby, and after a login back into one that goes on.
#pragma once

namespace game::pvp {

// Sets the next battle to be this match, with the ship of the flying slot, and loads its scene at once.
void LoadMatchScene();

}  // namespace game::pvp
