/*
 * Draws a day's spins as one slider per milestone, each covering only the stretch since the
 * milestone before it.
 */
#include "game/ui/kit/widgets/spin_bar.h"

namespace game::kit {

void ProgressBarSpin::Set(int spinTimes, const std::array<Status, kMilestones.size()>& statuses) {
  spinTotalTxt->SetText(std::to_string(spinTimes));
  for (size_t i = 0; i < kMilestones.size(); ++i) {
    const int from = i == 0 ? 0 : kMilestones[i - 1];
    // At 5 spins the sliders show 1, 2/3 and 0; the last would be negative without the clamp.
    sliders[i]->SetFilled(
        std::clamp(static_cast<float>(spinTimes - from) / (kMilestones[i] - from), 0.f, 1.f));

    const bool canClaim = statuses[i] == Status::Reached;
    dots[i]->Show(statuses[i] != Status::NotReached);
    rewardDots[i]->SetSprite(canClaim);
    canClaim ? rewardDotsAnimation[i]->Replay() : rewardDotsAnimation[i]->Rewind();
    ticks[i]->SetActive(statuses[i] == Status::Claimed);
    // A claimable reward fills its own and all earlier sliders, even if the spin count falls
    // short.
    for (size_t filled = 0; canClaim && filled <= i; ++filled) sliders[filled]->SetFilled(1);
  }
}

DESCRIBE(ProgressBarSpin, sliders, dots, rewardDots, rewardDotsAnimation, ticks, rewardButtons, spinTotalTxt);

}  // namespace game::kit
