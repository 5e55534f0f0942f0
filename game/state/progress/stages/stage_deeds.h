// What happens in a stage of the wave modes. They are raised and heard like all deeds.
#pragma once

#include "game/app/game_manager.h"
#include "game/data/deeds.h"

namespace game::deeds {

struct CampaignWaveEntered {};

// The result is paid, and the account's progress includes it.
struct StageSaved {
  GamePlayMode mode = GamePlayMode::Campaign;
  TrialModePlay difficulty = TrialModePlay::NORMAL;
  int level = 0;
  bool won = false;
};

}  // namespace game::deeds
