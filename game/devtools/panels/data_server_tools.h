// What a developer may do to the open account: pass campaign levels, and remove it from the server.
#pragma once

#include "engine/time/routine.h"

namespace game::devtools::DataServerTools {

// Raises each of the levels 1 to `lv` by one difficulty and goes home; online once the server has confirmed
// it.
void UnlockToLevel(int lv);
void UnlockAllLevel();
void UnlockCurrentLevel();  // the one that the campaign map opened on

// Starts the removal, which needs the settings' "deletionWord". After it the app ends.
void ClearLevelData();
engine::Routine CreateForceRemoveAccount();
void RemoveDataUserSuccessAction();

}  // namespace game::devtools::DataServerTools
