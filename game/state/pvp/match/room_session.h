// The room's share of the session and of the app: its ping, its refusals, the way back into a battle after a
// login, and what the chat asks of it.
#pragma once

namespace game::pvp {

void TellJoinRefused();

// Sets the next battle to be this match, with the ship of the flying slot, and loads its scene at once.
void LoadMatchScene();

}  // namespace game::pvp
