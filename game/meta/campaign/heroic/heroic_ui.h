// The heroic tab: its buttons, and the event that tells when its map comes and goes.
#pragma once

#include "engine/event/event.h"
#include "engine/object/component.h"

namespace game::campaign {

class HeroicUI : public engine::Component {
 public:
  static engine::Event<bool>& OnShowHeroicAction();  // true: the map is shown now; false: it is left

  void ShowHeroicReward();
  void ShowRanking();
  void ShowInfo();

  void Start() override;
  void Enabled() override { OnShowHeroicAction().Raise(true); }
  void Disabled() override { OnShowHeroicAction().Raise(false); }

 private:
  void UpdateNoti();
};

}  // namespace game::campaign
