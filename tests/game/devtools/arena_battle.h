// The whole app, online, with the way from the arena's lobby into a battle.
#pragma once

#include "engine/asset/downloads.h"
#include "game/app/loading.h"
#include "game/battle/player/player.h"
#include "game/fx/looks/colors.h"
#include "game/state/pvp/season/pvp_manager.h"
#include "game/state/ships/ship_data_manager.h"
#include "tests/game/driver.h"
#include "tests/game/pvp_match.h"
#include "tests/game/whole_app.h"

namespace game::pvp {

// What a player of the arena sees and waits for.
struct ArenaPlayer {
  ArenaPlayer(engine::Game& game, Driver::Pace pace) : ui(game, pace) {}

  static KtPvPConfig& Match() { return *KtPvPConfig::Instance(); }
  // With 0 bytes to fetch, the worlds of the later chapters count as needing no download.
  static void SkipDownloads() {
    for (const char* world : {"Chapter2", "Chapter3", "Chapter4"})
      engine::Downloads::Made().Set(world, {.bytes = 0});
  }
  static SceneObject* MakePilot() {
    return &engine::Clone(*engine::Templates::Get().Build("Pilot", engine::Json::Parse(R"({"Pilot": {}})")));
  }
  // An x for each grey ship.
  static std::string Strip(const std::string& panel) {
    // The letters follow the order of the slots, so "xxo" means that the first two ships are grey
    // and the third is not.
    std::string ships;
    for (const KtGrayscaleUI* slot : Driver::Find(panel + "/Ships")->AllBelow<KtGrayscaleUI>())
      ships += slot->GetValue() > 0 ? 'x' : 'o';
    return ships;
  }
  // The steps run in order and stop at the first that fails: the scene, its button, then the
  // server's outstanding answers.
  bool ReachesLobby() { return Reaches(SceneName::PvP_Room) && ui.WaitFor("Mode1v1", 30) && Settle(); }
  bool Reaches(SceneName scene) {
    return ui.Until([scene] { return KtSceneSystem::IsScene(scene); }, 30);
  }
  // The text is asked for only once the path exists, since the panel may appear late.
  bool Shows(const std::string& path, const std::string& text) {
    return ui.Until([&] { return Driver::Find(path) && Driver::TextOf(path) == text; }, 20);
  }

  Driver ui;
};

// OnlineTest must stay the first base, because bases are built in this order and ArenaPlayer takes
// the game that OnlineTest holds.
struct ArenaBattle : OnlineTest, ArenaPlayer {
  ArenaBattle() : ArenaPlayer(*game, Driver::Pace::WithServer) {}

  void SetUp() override {
    StartWholeApp(*game);
    ASSERT_TRUE(GoOnline());
    SkipDownloads();
    for (int slot = 0; slot < kLineupSize; ++slot) {
      // Slot n gets ship n. Ship 0 is used without unlocking, the others must be unlocked before
      // they are lined up.
      if (slot > 0) ShipDataManager::UnlockShip(ShipIndex(slot));
      Match().SetShipInSlot(slot, slot);
    }
    LoadScenePvPRoom();
    ASSERT_TRUE(ReachesLobby());
  }

  // From the countdown until the first wave flies in.
  bool BattleBegins() {
    // Each wait builds on the one before: the scene, the server's start, the end of the waiting
    // panel, and last the player's own panel.
    return Reaches(SceneName::NEW_Gameplay_PvP) && AwaitStart(server) &&
           ui.Until([] { return !Driver::Find("pvpDetailWaiting"); }) && ui.WaitFor("Top/Own", 20);
  }
};

}  // namespace game::pvp
