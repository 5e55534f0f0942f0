// The run's summary screen: its outcome, its rewards, and a button to go home.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/ui/kit/cells/reward_cell.h"

namespace game {

using engine::FadeGroup;
using engine::Label;
using engine::Ref;

class ChapterSummaryBase : public engine::Component {
 public:
  Ref<FadeGroup> mainCg, figures, nextBtn;
  Ref<engine::SceneObject> logo, rays;
  Ref<Label> logoText, ChapterNumTxt, TimeSurvive, EnemyKilled, BestTimer;
  engine::TemplateRef finishBadge;
  Ref<kit::RewardRow> rewards;

  void Next();  // home
  void Created() override;

 private:
  void ShowSummary();
  void ShowRewards();
  engine::Routine Reveal();
  bool isShown = false;
};

}  // namespace game
