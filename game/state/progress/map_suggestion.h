// A wish to the campaign map, which lasts over scenes: open the next level's play dialog by yourself.
#pragma once

namespace game::progress {

bool& IsSuggestSelectLevel();
void ClearSuggestion();  // also forgets the level that was passed last

}  // namespace game::progress
