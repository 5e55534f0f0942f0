// The strip above the battle: clock, gold, kills, level, and the way to the next one.
#pragma once

#include "engine/tween/tweens.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace game {

using engine::Ref;

class ChapterGameplayTopBar : public engine::Component {
 public:
  Ref<engine::SceneObject> GoldRect;
  Ref<engine::Label> GoldTxt, EnemyKilledTxt, LevelTxt, TimeTxt;
  Ref<engine::Image> ExpSlider;

  void UpdateTimeTxt();
  void GoldPunchScale();
  void UpdateEnemyKilled();
  void UpdateExpBar();
  // Full and shining from a new level on, until the player has chosen what it brings.
  void LevelUp();
  void ResetLevelBar();
  void Show();
  void Hide();

  void Created() override;
  void Start() override;

 private:
  bool isLeveling = false;
  engine::RunningTween rainbow;
};

}  // namespace game
