// The root of templates/battle/gear.json: puts equipment and wings on the ship, in the modes in which one
// flies.
#include "engine/ui/fade_group.h"
#include "game/app/game_manager.h"
#include "game/battle/player/player.h"

namespace game::gear {

class ShipGear : public Component {
 public:
  // Both are inactive in the template.
  engine::Ref<SceneObject> onShip, hud;

  void Start() override {
    if (IsRun(GameManager::Instance()->modePlay) || !Player::Exists()) return;
    Player& ship = *Player::Instance();
    onShip->SetParent(ship.object, engine::KeepPlace::Local);
    onShip->SetActive(true);
    hud->SetParent(nullptr);  // only a canvas without a parent fills the view
    hud->SetActive(true);
    ship.DieAction.Add(this, &ShipGear::FollowShipsFate);
    ship.ReviveAction.Add(this, &ShipGear::FollowShipsFate);
  }

 private:
  void FollowShipsFate() { onShip->GetOrAdd<engine::FadeGroup>().Show(!Ship()->IsDead()); }
};
DESCRIBE(ShipGear, onShip, hud);

}  // namespace game::gear
