// The piggy bank fills at a stage's end, assets/templates/stage/piggy.json: gems drop into it while its bar
// and counter rise.
//
//   piggy.Setup(inBank, capacity);
//   piggy.gemCollected = totalExpEarned * expToPiggyEarn;
//   piggy.ShowPiggy();
#pragma once

#include "engine/ui/fade_group.h"
#include "game/ui/kit/widgets/progress.h"

namespace game {

class PiggyBankInGameUI : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Frame>> gems;  // in the order in which they drop
  engine::Ref<engine::FadeGroup> mainCG;
  engine::Ref<engine::Label> txt;
  engine::Ref<kit::ProgressBar> slider;
  engine::Ref<engine::Frame> piggy;
  int gemCollected = 0;  // what this stage adds

  void Setup(int current, int max);
  void ShowPiggy();
  void HidePiggy();
  float GetTotalAnimTime() const;

 private:
  engine::Routine Fill();
  void ShowCount(int count);
  int currentGem = 0, maxGem = 1;
};

}  // namespace game
