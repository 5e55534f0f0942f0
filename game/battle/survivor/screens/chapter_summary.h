// The run's summary screen: its outcome, its rewards, and a button to go home.
#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/label.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"
#include "game/ui/kit/cells/reward_cell.h"

namespace game {

using engine::FadeGroup;
using engine::Label;
using engine::Ref;

// The panel of rewards, which opens downwards.
struct CollectedRect {
  Ref<engine::Frame> mainRect;
  Ref<kit::RewardRow> rewardContainer;
  float containerStartHieght = 0, containerEndHieght = 0;
  engine::TemplateRef rectChapterReward;  // a badge on what the run's end pays

  void Close() const { mainRect->SetHeight(containerStartHieght); }
  engine::Tween TweenOpen() const;
};

class ChapterSummaryBase : public engine::Component {
 public:
  Ref<FadeGroup> mainCg, figures, nextBtn;
  Ref<engine::SceneObject> logo, rays;
  Ref<Label> logoText, ChapterNumTxt, TimeSurvive, EnemyKilled, BestTimer;
  CollectedRect collected;

  void Next();  // home
  void Created() override;
  void Start() override;

 private:
  void ShowSummary();
  void ShowRewards();
  engine::Routine Reveal();
  bool isShown = false;
  bool wasPassed = false;  // the chapter, before this run
};

}  // namespace game
