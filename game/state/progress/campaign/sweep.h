// The sweep: a passed level is replayed without a battle. Five a day cost energy, five more a video each.
#pragma once

#include "game/app/game_manager.h"
#include "game/state/rewards/reward_bonus.h"

namespace game::progress::Sweep {

int RemainingAutoPlay();
int RemainingAutoPlayAd();
int ProcessEnergyAuto(TrialModePlay mode);  // the next sweep's price: nothing once it takes a video

// Takes the energy and one allowance, grants what it brings, and reports it, all at once: whoever leaves
// while the sweep is shown loses nothing. The gold comes first.
rewards::Rewards Make(int level, TrialModePlay mode);
int GetDoubleGold(int gold);  // what a video adds to it

}  // namespace game::progress::Sweep
