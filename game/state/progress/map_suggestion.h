// Asks the campaign map to open the next level's play dialog by itself. The request outlasts scene changes.
#pragma once

namespace game::progress {

bool& IsSuggestSelectLevel();
void ClearSuggestion();  // also forgets the level that was passed last

}  // namespace game::progress
