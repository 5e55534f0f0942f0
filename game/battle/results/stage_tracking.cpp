// Tells analytics which stage begins, and with which ship.
#include "game/battle/results/in_game_progress_manager.h"
#include "game/services/analytics/tracking_manager.h"

namespace game {

class StageTracking : public engine::Component {
 public:
  // Reads mode, level and ship as InGameProgressManager set them in Created, so that must have
  // run. The tutorial sends its own event alone; a heroic stage sends its own and the two general
  // ones.
  void Start() override {
    const progress::StageResult& stage = InGameProgressManager::Instance()->result;
    services::TrackingManager& tracking = *services::TrackingManager::Instance();
    if (stage.mode == GamePlayMode::Tutorial) return tracking.PlayTutorial();
    if (stage.mode == GamePlayMode::Heroic) tracking.HeroicPlay(stage.level);
    tracking.PlayMode(stage.mode);
    tracking.PlayShipLevel(stage.level, stage.ship);
  }
};
DESCRIBE(StageTracking);

}  // namespace game
