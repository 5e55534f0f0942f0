// Talents belong to the device, but an account's quests and achievements count them. The two are saved apart,
// and the game may be killed between the two writes. So the account remembers what it has told the server,
// and tells the rest at once and after each login.
#pragma once

#include "game/data/deeds.h"

namespace game::chapter {

// Tells the server of the unlocked talents that it has not heard of from this account, one after another.
void TellUnlockedTalents();

}  // namespace game::chapter

namespace game::deeds {

// The server has heard of an unlocked talent.
struct TalentUnlocked {
  int level = 1;  // how many of its type are unlocked
};

}  // namespace game::deeds
