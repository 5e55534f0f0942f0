// Settles a stage of the wave modes that is won or lost: adds what the battle still holds to its result, then
// pays, saves and reports that, also offline and if no end screen follows. The rules are in stage_result.h.
#pragma once

#include "game/state/progress/stages/end_offers.h"
#include "game/ui/kit/dialogs/rewards_shown.h"

namespace game {

// What the end screens show beside the result.
struct StageSettlement {
  struct {
    int level = 1, exp = 0;
    progress::PiggyBankFill piggyBank;
  } before;                                   // the account as the stage ended
  std::optional<int> processClearEnemy = {};  // percent, if the stage's clear-enemy mission was still open
  kit::DronePartChoice dronePart = {};
};

// Adds what the battle has brought since the last call to the result, and counts it for the day's limit of
// stones and the stage's clear-enemy mission. The stage may go on afterwards.
void CountEarnings(progress::StageResult& result, StageSettlement& settlement);
void SettleStage(progress::StageResult& result, StageSettlement& settlement);

}  // namespace game
