// The way into the battle: from the lobby, and after a login back into one that goes on.
#pragma once

namespace game::pvp {

// From the countdown on: the versus screen, the match's price, and its battle once that is on the disk. Else
// a game killed after the match would have its energy back, and its points as well.
void EnterMatch();

// Sets the next battle to be this match, with the ship of the flying slot, and loads its scene at once.
void LoadMatchScene();

}  // namespace game::pvp
