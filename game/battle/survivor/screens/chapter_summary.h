// The run's end on one screen: how it went, what it brought, and the way home.
#pragma once

#include "engine/ui/fade_group.h"
#include "engine/ui/frame.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle/survivor/run/chapter_gameplay_manager.h"

namespace game {

using engine::FadeGroup;
using engine::Label;
using engine::Ref;

// One reward: an icon and how many.
class RewardRow : public engine::Component {
 public:
  Ref<engine::Image> icon;
  Ref<Label> amount;
  void Show(NewCurrency currency, int number);
};

class ChapterSummaryBase : public engine::Component {
 public:
  Ref<FadeGroup> mainCg, figures, nextBtn;
  Ref<engine::SceneObject> logo, rays;
  Ref<Label> logoText, ChapterNumTxt, TimeSurvive, EnemyKilled, LevelReached;
  engine::Color winColor, lossColor;
  std::vector<Ref<RewardRow>> rewards;

  void Next();  // home
  void Created() override;

 private:
  void ShowSummary();
  engine::Routine Reveal();
  bool isShown = false;
};

}  // namespace game
