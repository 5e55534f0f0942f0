// What follows the outcome of a stage of the wave modes: what the battle still holds joins the result, and
// all of it is paid, saved and reported, whatever the connection does and whether or not any screen follows.
// The rules are in stage_result.h.
#pragma once

#include "game/state/progress/stages/end_offers.h"
#include "game/ui/kit/dialogs/rewards_shown.h"

namespace game {

// What the end screens show beside the result.
struct StageSettlement {
  struct {
    int level = 1, exp = 0, nextStage = 1;
    progress::PiggyBankFill piggyBank;
  } before;                                   // the account as the stage ended
  std::optional<int> processClearEnemy = {};  // percent, if the stage's clear-enemy mission was still open
  kit::DronePartChoice dronePart = {};
};

StageSettlement SettleStage(progress::StageResult& result);

}  // namespace game
