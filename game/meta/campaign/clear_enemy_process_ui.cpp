/*
 * Draws a stage's clear-enemy mission as goal, reward, bar and percentage, and answers taps from
 * the isDone that Setup stored, which is why Setup has to come first.
 */
#include "game/meta/campaign/clear_enemy_process_ui.h"

#include "engine/tween/tween.h"
#include "game/state/progress/clear_enemy_mission.h"
#include "game/ui/notices/toasts.h"

namespace game::campaign {

DESCRIBE(ClearEnemyProcessUI, processText, rewardText, labelClearEnemies, tickObj, processImg,
         ShowToastEvent);

void ClearEnemyProcessUI::Setup(int process, TrialModePlay difficulty) {
  const int target = progress::ClearEnemyMission::Target(difficulty);
  isDone = process >= target;
  labelClearEnemies->SetText(engine::Wording::Key("lbl-clearenemi", target));
  labelClearEnemies->object->SetActive(!isDone);
  tickObj->SetActive(isDone);
  rewardText->SetText("x" + std::to_string(progress::ClearEnemyMission::Reward(difficulty)));
  // The casts keep the fraction, since 30 / 60 in whole numbers would be 0. The cap keeps the bar
  // at full when the process passes the target: 80 of 60 gives 1, while the label still counts to
  // 80.
  const float share = std::min(static_cast<float>(process) / static_cast<float>(target), 1.f);
  engine::Tween(this).Roll(processImg->Share(), share, 0.2f, &ClearEnemyProcessUI::ShowShare);
  engine::Tween(this).Roll(iCurrProgress, process, 0.2f, &ClearEnemyProcessUI::ShowPercent);
}

// Stores each step of the roll, so another Setup goes on from the number on show.
void ClearEnemyProcessUI::ShowPercent(int percent) {
  iCurrProgress = percent;
  processText->SetText(engine::Wording::Key("percent", percent));
}

void ClearEnemyProcessUI::ShowToastEvent() {
  if (!isDone) return ToastManager::Refuse(engine::Texts::Of("map-clear-goal"));
  ToastManager::ShowWithCustomColor(engine::Texts::Of("map-clear-done"), {0, 1, 0});
}

}  // namespace game::campaign
