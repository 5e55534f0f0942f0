// Buttons that pretend campaign progress, so that the drones' parts and their tab can be tried without
// playing.
#include "engine/object/scene_object.h"
#include "game/state/progress/pretended_progress.h"

namespace game {

class DroneTestingTool : public engine::Component {
 public:
  int maxLevelNormal = 1, maxLevelHard = 1, maxLevelCrazy = 1;

  void SetMaxLevelNormal() { progress::PretendMaxLevel(TrialModePlay::NORMAL, maxLevelNormal); }
  void SetMaxLevelHard() { progress::PretendMaxLevel(TrialModePlay::HARD, maxLevelHard); }
  void SetMaxLevelCrazy() { progress::PretendMaxLevel(TrialModePlay::CRAZY, maxLevelCrazy); }
};
DESCRIBE(DroneTestingTool, maxLevelNormal, maxLevelHard, maxLevelCrazy, SetMaxLevelNormal, SetMaxLevelHard,
         SetMaxLevelCrazy);

}  // namespace game
