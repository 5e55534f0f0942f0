// Survivor 1 HP: the first hit destroys the ship, which must last through the milestones.
#pragma once

#include "game/battle/modes/side/wave_flow.h"

namespace game::side {

class GameplayFlowManagerSurvivor1HP : public WaveAndTrapFlow {
 public:
  std::vector<float> timeMilestones{300, 600, 900};  // seconds of play; the last one wins
  Event<int> onPassTimeMilestone;                    // with its index

  int CurrentPassedMilestone = -1;
  float TotalProgress = 0;
  float TimeLeft = 9999;

  GamePlayMode GameMode() const override { return GamePlayMode::Survivor1HP; }
  int WinningSeconds() const override { return static_cast<int>(timeMilestones.back()); }
  void OnPassAllLastMilestone() { ClearFieldAndWin(); }
  void Update() override;

 private:
  float WaveProgress() const override { return TotalProgress; }
};

}  // namespace game::side
