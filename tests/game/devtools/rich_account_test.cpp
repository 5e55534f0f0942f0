/*
 * Gives an account its riches while online, notes gold, CM and the number of items, then restarts
 * and gives them again: the three figures must not have changed.
 */
#include "game/devtools/rich/rich_account.h"

#include "game/state/progress/level_data_runtime.h"
#include "game/state/ships/equipment/inventory.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/online.h"

namespace {

using RichAccount = OnlineTest;

TEST_F(RichAccount, ReachesTheServerAndDoesNotGrowWithEachStart) {
  const auto wealth = [&] {
    return std::tuple(server.Number("gold"), server.Number("CM"),
                      game::ships::InventoryRuntimeManager::GetAllItems().size());
  };
  ASSERT_TRUE(GoOnline());
  game::RichShare::GiveAll();
  ASSERT_TRUE(Settle());
  const auto first = wealth();
  EXPECT_GT(std::get<0>(first), 1e6);
  EXPECT_GT(std::get<2>(first), 20u);

  Restart();
  ASSERT_TRUE(GoOnline());
  // Checked before the second GiveAll, so these unlocks must have outlived the restart.
  EXPECT_EQ(game::ShipDataManager::GetTotalShipUnlock(), 8);
  EXPECT_EQ(game::progress::LevelDataRuntime::GetLevelPassNormal(), 80);
  game::RichShare::GiveAll();
  ASSERT_TRUE(Settle());
  EXPECT_EQ(wealth(), first);
}

}  // namespace
