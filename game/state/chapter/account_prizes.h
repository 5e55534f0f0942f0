// What an account wins for the chapter mode's wallet and profile, which belong to the device.
//
//   WinForDevice(NewCurrency::Gold, 2000);                  in the same tick as the claim or payment
//
// The account keeps it until the end of the tick. Then the device gets it, and both are saved as one.
#pragma once

#include "game/state/rewards/reward_bonus.h"

namespace game::chapter {

void WinForDevice(rewards::NewCurrency currency, int amount);
void PayWhatIsWon();  // the wallet calls it after each login, for a game that was killed

}  // namespace game::chapter
