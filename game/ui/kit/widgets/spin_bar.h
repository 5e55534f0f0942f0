// The lucky spin's progress, with rewards at 3, 6 and 10 spins of a day: "kit/spin_bar".
#pragma once

#include <array>

#include "engine/tween/tween_animation.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "game/core/behaviours/shown.h"

namespace game::kit {

class ProgressBarSpin : public engine::Component {
 public:
  static constexpr std::array kMilestones{3, 6, 10};
  enum class Status { NotReached, Reached, Claimed };

  // One of each for every milestone.
  std::vector<engine::Ref<engine::Image>> sliders;
  std::vector<engine::Ref<engine::Toggle>> dots;
  std::vector<engine::Ref<OnOffSpriteController>> rewardDots;
  std::vector<engine::Ref<engine::TweenAnimation>> rewardDotsAnimation;
  std::vector<engine::Ref<engine::SceneObject>> ticks;
  std::vector<engine::Ref<engine::Button>> rewardButtons;
  engine::Ref<engine::Label> spinTotalTxt;

  void Set(int spinTimes, const std::array<Status, kMilestones.size()>& statuses);
};

}  // namespace game::kit
