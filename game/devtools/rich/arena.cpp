// The rich account's lineup, and a standing for the lobby to show while there is no server.
#include "game/devtools/rich/rich_account.h"
#include "game/state/pvp/match/pvp_config.h"
#include "game/state/pvp/season/pvp_manager.h"

namespace game {
namespace {

const RichShare arenaVeteran([] {
  pvp::KtPvPConfig& match = *pvp::KtPvPConfig::Instance();
  if (match.GetShipInSlot(0) == -1) {
    for (int slot = 0; slot < pvp::kLineupSize; ++slot) match.SetShipInSlot(slot, 7 - 2 * slot);
  }
  pvp::PvPManager::Get().GetSeasonData({.p = 3260, .pa = true, .w = 112, .l = 41, .et = 400'000'000});
  pvp::PvPManager::Get().GetDailyData({.p = 128, .r = {true}});
});

}  // namespace
}  // namespace game
