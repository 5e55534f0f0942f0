// The ship that the campaign has paid for, for tests of how hard a fight is.
#pragma once

#include "game/state/progress/reward_bonus_manager.h"
#include "game/state/rewards/claim.h"
#include "game/state/ships/ship_upgrade.h"
#include "tests/game/devtools/piloted_stage.h"

namespace game {

// A player who has won each earlier stage once, has picked up nothing, and spends all on the newest ship.
// Ship 3, the prize of stage 10, stays in the hangar until the prizes bring its stones.
inline ShipIndex EarnShipFor(int stage) {
  ShipIndex newest(0);
  for (int won = 1; won < stage; ++won) {
    rewards::Claim(progress::RewardBonusManager::GetBonusRewardCampaign(won, TrialModePlay::NORMAL, false),
                   ConsumeGemPos::NONE);
    for (const ShipIndex ship : kAllShips) {
      if (ShipDataManager::GetShipUnlock(ship) && (ship != ShipIndex(2) || won >= 20)) newest = ship;
    }
    for (int level = 0; level != ShipDataManager::GetShipLv(newest);) {
      level = ShipDataManager::GetShipLv(newest);
      ships::ShipUpgrades::Upgrade(newest);
    }
  }
  return newest;
}

// Flies with a ship as the account has it, and prints how it went: tools/levels/campaign.py is tuned by it.
inline const StageFlight& Fly(PilotedGame& play, StageChoice choice, ShipIndex ship, float seconds = 420) {
  choice.ship = ship.Number().value;
  choice.shipLevel = ShipDataManager::GetShipLv(ship);
  const StageFlight& flight = StageFlight::Begin(choice);
  play.Until([&] { return flight.IsOver(); }, seconds);
  std::printf("%s pilot, ship %d at level %d: %s\n", engine::NameOf(choice.pilot).c_str(), choice.ship,
              choice.shipLevel, flight.Line().c_str());
  std::fflush(stdout);
  return flight;
}

}  // namespace game
