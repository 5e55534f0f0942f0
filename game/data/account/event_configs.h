// Where the equipment's tutorial stands, for the screens that it leads through; and the daily challenge's
// reset.
#pragma once

#include "game/core/singletons.h"

namespace game {

class KtEventConfigs : public OSingeton<KtEventConfigs> {
 public:
  enum class TutorialType { None, Equipment };
  TutorialType tutorialType = TutorialType::None;
  int tutStep = 0;

  void ResetDailyChallengeData();
};
ENUM_NAMES(KtEventConfigs::TutorialType, None, Equipment);

}  // namespace game
