// The sweep: a passed level is replayed without a battle. Five a day cost energy, five more a video each.
#pragma once

#include "game/app/game_manager.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::progress::Sweep {

int RemainingAutoPlay();
int RemainingAutoPlayAd();
int ProcessEnergyAuto(TrialModePlay mode);  // the next sweep's price: nothing once it takes a video

void Pay(int level, TrialModePlay mode);               // reports it, and takes the energy and one allowance
rewards::Rewards Roll(int level, TrialModePlay mode);  // the gold comes first
int GetDoubleGold(int gold);                           // what a video adds to it

}  // namespace game::progress::Sweep
