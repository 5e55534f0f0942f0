// What the fleet's home offers by itself, one after another (home_dialogs.cpp); each can also be asked for.
#pragma once

namespace game::home {

bool CheckShowPack();   // opens the pack that is due; false if there is none, or offline
bool CheckShowPiggy();  // always false: the piggy bank has its button and never opens by itself

bool GetDailogOfflineRewardShowHomeAvailble();  // the player was away for long enough
void CheckShowDialogOfflineReward();            // opens it

}  // namespace game::home
