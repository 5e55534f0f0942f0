// "campaign/parts/booster_video": the button that gives a booster for a video, once a day.
#pragma once

#include "game/state/progress/campaign/preparation.h"

namespace game::campaign {

class BoosterVideoOffer : public engine::Component {
 public:
  engine::Event<> onWatched;  // whoever listens grants the booster

  void LoadUI(BoosterType type);
  void LoadButtonWatch();
  void BuyByWatch();

 private:
  BoosterType boosterType = BoosterType::Power;
};

}  // namespace game::campaign
