// What the hangar (the scene "Upgrade") opens on, try-outs that lead back to it, and its dialogs' arguments.
//
//   UpgradeSceneManager::Get().Set(ShipIndex(3));
//   WaitScene::Instance()->LoadScene(SceneName::Upgrade);
#pragma once

#include "engine/event/callback.h"
#include "game/app/scene_names.h"
#include "game/data/ship_id.h"

namespace game::ships {

enum class Tab { Spaceship, Inventory, Drone };

struct ShipOffer {
  ShipIndex ship;  // the one in use if there is no offer
  bool available = false;
};

struct UpgradeSceneManager {
  ShipIndex LastShipIndexSelected;
  bool OverrideShipIndex = false;
  ships::Tab Tab = ships::Tab::Spaceship;
  bool BackToSelectSceneAfter = false;

  static UpgradeSceneManager& Get();  // the account's

  void Setup();              // the next visit shows the ship in use
  void Set(ShipIndex ship);  // the next visit shows this ship, on the ships' tab
  void Reset();              // every visit does this: the next shows the ship in use and the inventory
  // After a campaign battle: the ship that the level just played has made available.
  static ShipOffer IsNewShipAvailable();

  // Starts a try-out battle, whose end leads to the scene `backTo`. With a tab, the hangar then opens on it
  // and on the tried ship; without one, it opens as on any visit. `ended` is called however the battle ends.
  static void TryOut(ShipIndex ship, SceneName backTo, std::optional<ships::Tab> tab,
                     engine::Callback<> ended = {});
};

// "ShowNewShipEndGamePopUp" and "ShowUnlockedNewShipEndGame". The caller goes on in `callback`, which the
// first does not run if the player leaves for the hangar.
struct ShipChoice {
  ShipIndex shipIndex;
  engine::Callback<> callback = {};
};

// "ShowWingDetailPopUp".
struct WingChoice {
  int wingIndex = 1;  // a WingType
};

}  // namespace game::ships
