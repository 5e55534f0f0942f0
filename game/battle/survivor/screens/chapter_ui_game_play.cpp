// Where the run stands, in its pause: time, wave, kills, gold, and how much of the level lies behind it.
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/core/time/time_texts.h"
#include "game/ui/kit/widgets/progress.h"

namespace game {

// Fills in its figures once each time it is enabled and does not follow them while it stays open.
// A caller that needs newer numbers has to call the update methods itself.
class ChapterUIGamePlay : public engine::Component {
 public:
  engine::Ref<engine::Label> labelGold, labelMonsterKilled, labelTime, labelWaveNumber;
  engine::Ref<kit::ProgressBar> imgProgress;

  void Enabled() override {
    // Wave and progress come from the enemy manager; without one, the labels and the bar keep what
    // they had.
    if (!EnemyManager::instanceExists()) return;
    ShowTime(Battle().Time);
    UpdateGoldNumber();
    UpdateMonsterNumber();
    UpdateWaveNumber();
    UpdateProgressBar();
  }

  void ShowTime(int seconds) {
    // Splits the time first and turns both parts into text afterwards: 125 seconds are minute 2
    // and second 5.
    const auto [minute, second] = VelmUtil::ConvertSecondToMinute(seconds);
    const auto [minutes, rest] = VelmUtil::GetStringMinuteSeconds(minute, second);
    labelTime->SetText(minutes + ":" + rest);
  }
  void UpdateGoldNumber() { labelGold->SetText(engine::Format("{0:N0}", Battle().Gold)); }
  void UpdateMonsterNumber() { labelMonsterKilled->SetText(engine::Format("{0:N0}", Battle().EnemyKilled)); }
  void UpdateWaveNumber() {
    // The index counts from 0, so index 0 is shown as wave 1.
    labelWaveNumber->SetText(std::to_string(EnemyManager::Instance()->GetTurnCurrentIndex() + 1));
  }
  void UpdateProgressBar() { imgProgress->SetShare(EnemyManager::Instance()->GetProcessChapter()); }

 private:
  static const ChapterGameplayManager& Battle() { return *ChapterGameplayManager::Instance(); }
};
DESCRIBE(ChapterUIGamePlay, labelGold, labelMonsterKilled, labelTime, labelWaveNumber, imgProgress);

}  // namespace game
