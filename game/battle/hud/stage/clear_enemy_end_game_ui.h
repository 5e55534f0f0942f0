// The clear-enemy mission's result on an end screen, assets/templates/stage/clear_enemy_result.json. It only
// shows: progress::ClearEnemyMission::Settle records and pays.
#pragma once

#include "engine/object/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace game {

// The mission's gems among the stage's rewards.
class RewardClearEnemyElement : public engine::Component {
 public:
  engine::Ref<engine::Label> numberText, clearText;
  void SetNumber(int num, int clearNum);
};

class ClearEnemyEndGameUI : public engine::Component {
 public:
  std::vector<engine::PictureRef> sprites;  // the target is met; it is not
  engine::Ref<engine::Image> mainImg;
  engine::Ref<engine::Label> processText, processDoneText;
  engine::Ref<engine::SceneObject> doneText;
  engine::TemplateRef rewardElement;

  // Stamps itself on; with the target met, the reward then appears under `parent`.
  void Setup(int process, int processTarget, engine::SceneObject& parent);
  static int GetReward();
  void ShowReward(engine::SceneObject& parent, int clearNum);
};

}  // namespace game
