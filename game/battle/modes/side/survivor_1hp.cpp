/*
 * Turns the seconds played into the share of the run that is done, which paces the waves and traps
 * through WaveProgress and feeds the countdown. It raises an event as each milestone is passed,
 * and the last one clears the field and wins.
 */
#include "game/battle/modes/side/survivor_1hp.h"

#include "engine/value/date_time.h"

namespace game::side {

DESCRIBE(GameplayFlowManagerSurvivor1HP, timeMilestones, onPassTimeMilestone);

void GameplayFlowManagerSurvivor1HP::Update() {
  if (!CanWin()) return;
  const float length = timeMilestones.at(timeMilestones.size() - 1);
  TimeLeft = length - Elapsed();
  TotalProgress = Elapsed() / length;
  // The index starts at -1: passing 300 seconds raises 0, 600 raises 1, and 900 raises 2 and ends
  // the run.
  if (Elapsed() > timeMilestones[CurrentPassedMilestone + 1]) {
    onPassTimeMilestone.Raise(++CurrentPassedMilestone);
    if (CurrentPassedMilestone + 1 == std::ssize(timeMilestones)) return OnPassAllLastMilestone();
  }
  WinAtTimeLimit();
}

// The time that is left, as a shrinking bar and a number.
class UITimeCounterSurvivor1HP : public Component {
 public:
  Ref<GameplayFlowManagerSurvivor1HP> gameplayFlowManager;
  Ref<engine::Label> textCountdown;
  Ref<engine::Frame> imageCountdown;
  float imageCountdownMaxWidth = 500;

  void Update() override {
    if (!gameplayFlowManager->IsPlaying()) return;
    const float width = imageCountdownMaxWidth * (1 - gameplayFlowManager->TotalProgress);
    imageCountdown->SetSize({width, imageCountdown->Size().y});
    // Rounded up, so 59.2 seconds left read 01:00.
    textCountdown->SetText(engine::TimeSpan::Seconds(std::ceil(gameplayFlowManager->TimeLeft)).Text("mm:ss"));
  }
};
DESCRIBE(UITimeCounterSurvivor1HP, gameplayFlowManager, textCountdown, imageCountdown,
         imageCountdownMaxWidth);

}  // namespace game::side
