// Talents and their cores belong to the device, but an account wins cores, and its quests and achievements
// count talents. Device and account are saved apart, and the game may be killed between the two writes. So
// each side keeps a total that only rises, and the other one catches up with it: at once, and after each
// login.
#pragma once

#include "game/data/deeds.h"

namespace game::chapter {

// Puts the cores that the account has won into the wallet.
void TakeWonCores();
// Tells the server of the unlocked talents that it has not heard of from this account, one after another.
void TellUnlockedTalents();

}  // namespace game::chapter

namespace game::deeds {

// The server has heard of an unlocked talent.
struct TalentUnlocked {
  int level = 1;  // how many of its type are unlocked
};

}  // namespace game::deeds
