// The fleet's home leads to the campaign, and can mark a ship that the last battle has made available.
#include "game/app/game_manager.h"
#include "game/state/ships/upgrade_scene_manager.h"

namespace game::home {

class BrinHomeController : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> newShip, inventoryBtn;

  void Start() override { GameManager::Instance()->modePlay = GamePlayMode::Campaign; }
  // The hangar will open on that ship.
  void SetNewShip() {
    using ships::UpgradeSceneManager;
    const ships::ShipOffer offer = UpgradeSceneManager::IsNewShipAvailable();
    newShip->SetActive(offer.available);
    UpgradeSceneManager::Get().Set(offer.ship);
    if (!offer.available) UpgradeSceneManager::Get().Reset();
  }
};
DESCRIBE(BrinHomeController, newShip, inventoryBtn, SetNewShip);

}  // namespace game::home
