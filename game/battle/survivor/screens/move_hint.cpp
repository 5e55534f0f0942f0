// Shows a new player how to fly, until the ship has been moved. A run that has come to its end ends the need.
#include "engine/tween/tween.h"
#include "game/battle/player/player.h"
#include "game/battle/player/player_controller.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/chapter/player_data_manager.h"

namespace game {
namespace {

class MoveHint : public engine::Component {
 public:
  engine::Ref<engine::FadeGroup> hint;
  engine::Ref<engine::SceneObject> hand;

  void Start() override {
    if (chapter::PlayerDataManager::Instance()->GetTimeLongest() == 0) Run(Teach());
  }

 private:
  engine::Routine Teach() {
    const engine::Ref<PlayerController> ship = Player::Instance()->playerController;
    co_await engine::Until([=] { return ship->isDoneIntroShip && ship->CanMove(); });
    const engine::Vec2 start = ship->object->Position().XY();
    UIExtension::ShowCanvas(hint.Get());
    hint->catchesTouches = false;
    engine::Tween(hand).MoveXTo(-hand->Position().x, 1).BackAndForth();
    co_await engine::Until([=] {
      return Distance(ship->object->Position().XY(), start) > 0.5f || Player::Instance()->IsDead();
    });
    UIExtension::HideCanvas(hint.Get(), 0.2f, 0, true);
  }
};
DESCRIBE(MoveHint, hint, hand);

}  // namespace
}  // namespace game
