// The whole app, online, with the way from the arena's lobby into a battle.
#pragma once

#include "engine/asset/downloads.h"
#include "game/app/loading.h"
#include "game/battle/player/player.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/driver.h"
#include "tests/game/pvp_match.h"
#include "tests/game/whole_app.h"

namespace game::pvp {

struct ArenaBattle : OnlineTest {
  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    for (const char* world : {"Chapter2", "Chapter3", "Chapter4"})
      engine::Downloads::Made().Set(world, {.bytes = 0});
    for (int slot = 0; slot < kLineupSize; ++slot) {
      if (slot > 0) ShipDataManager::UnlockShip(ShipIndex(slot));
      Match().SetShipInSlot(slot, slot);
    }
    LoadScenePvPRoom();
    ASSERT_TRUE(ReachesLobby());
  }

  static KtPvPConfig& Match() { return *KtPvPConfig::Instance(); }
  bool ReachesLobby() { return Reaches(SceneName::PvP_Room) && ui.WaitFor("Mode1v1", 30) && Settle(); }
  bool Reaches(SceneName scene) {
    return ui.Until([scene] { return KtSceneSystem::IsScene(scene); }, 30);
  }
  bool Shows(const std::string& path, const std::string& text) {
    return ui.Until([&] { return Driver::Find(path) && Driver::TextOf(path) == text; }, 20);
  }
  // From the countdown until the first wave flies in.
  bool BattleBegins() {
    return Reaches(SceneName::NEW_Gameplay_PvP) && AwaitStart(server) &&
           ui.Until([] { return !Driver::Find("pvpDetailWaiting"); }) && ui.WaitFor("Top/Own", 20);
  }

  Driver ui{*game, Driver::Pace::WithServer};
};

}  // namespace game::pvp
