// What a developer may do to the open account: pass campaign levels, and remove it from the server.
#pragma once

#include "engine/time/routine.h"

namespace game::devtools::DataServerTools {

// Raises the levels 1 to `lv` by one difficulty and goes home; online once the server has confirmed it.
void UnlockToLevel(int lv);
void UnlockAllLevel();
void UnlockCurrentLevel();  // the one that the campaign map opened on

bool CanAskForRemoval();  // logs an error if the settings have no "deletionWord"
void ClearLevelData();    // starts the removal; after it the app ends
engine::Routine CreateForceRemoveAccount();
void RemoveDataUserSuccessAction();

}  // namespace game::devtools::DataServerTools
