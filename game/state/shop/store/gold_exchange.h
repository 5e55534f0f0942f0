// Gold in three daily steps: free, for a video, and from then on for gems.
#pragma once

namespace game::shop::GoldExchange {

enum class Step { Free, Video, Gems };

void StartOverOnNewDay();
Step CurrentStep();
int GoldReward();  // of the current step
// Pays the current step and goes on to the next. False, and nothing changes, if it lacks the gems.
bool Take(int gemCost);

}  // namespace game::shop::GoldExchange
