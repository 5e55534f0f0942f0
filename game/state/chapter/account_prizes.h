// What an account wins for the chapter mode's wallet and profile, which belong to the device.
//
//   WinForDevice(NewCurrency::Gold, 2000);                  in the same tick as the claim or payment
//
// Account and device are saved apart, and the game may be killed between the two writes. So each keeps totals
// that only rise: the account of what it has won, the device of what it has paid to each account. The device
// pays the difference once the account is on the disk, some ticks later.
#pragma once

#include "game/state/rewards/reward_bonus.h"

namespace game::chapter {

void WinForDevice(rewards::NewCurrency currency, int amount);
void PayWhatIsWon();  // the wallet calls it after each login, for a game that was killed

}  // namespace game::chapter
