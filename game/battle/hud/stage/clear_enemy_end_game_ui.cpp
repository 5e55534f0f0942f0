/*
 * Shows how far the clear-enemy mission got. Setup picks picture and text by whether the target is
 * met, then shrinks the panel into place; only when that ends, and only on success, is a reward
 * element cloned with the gems for the current difficulty.
 */
#include "game/battle/hud/stage/clear_enemy_end_game_ui.h"

#include "engine/object/world.h"
#include "engine/tween/tween.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/progress/clear_enemy_mission.h"

namespace game {

DESCRIBE(RewardClearEnemyElement, numberText, clearText);
DESCRIBE(ClearEnemyEndGameUI, sprites, mainImg, processText, processDoneText, doneText, rewardElement);

void RewardClearEnemyElement::SetNumber(int num, int clearNum) {
  clearText->SetText(engine::Wording::Key("stage-cleared", clearNum));
  numberText->SetText("x" + std::to_string(num));
}

void ClearEnemyEndGameUI::Setup(int process, int processTarget, SceneObject& parent) {
  const bool isMet = process >= processTarget;
  // Needs both pictures, the one for success first.
  mainImg->picture = sprites.at(isMet ? 0 : 1);
  processText->object->SetActive(!isMet);
  doneText->SetActive(isMet);
  (isMet ? processDoneText : processText)
      ->SetText(engine::Wording::Key("percent", std::clamp(process, 0, 100)));
  UIExtension::ShowCanvas(Get<FadeGroup>(), 0.35f);
  object->SetScale(5);
  // The parent is held by a reference that is tested at the end, since the screen may close during
  // these 0.35 seconds.
  engine::Tween(object).ScaleTo(1, 0.35f).OnEnd(this, [=, this, under = engine::Ref<SceneObject>(&parent)] {
    if (isMet && under) ShowReward(*under, processTarget);
  });
}

int ClearEnemyEndGameUI::GetReward() {
  return progress::ClearEnemyMission::Reward(GameManager::Instance()->trialModePlay);
}

void ClearEnemyEndGameUI::ShowReward(SceneObject& parent, int clearNum) {
  engine::Clone(*rewardElement, {.parent = &parent})
      .Get<RewardClearEnemyElement>()
      ->SetNumber(GetReward(), clearNum);
}

}  // namespace game
