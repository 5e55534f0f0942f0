// The scene "TestCards": the cards of a PvP battle drop without end, and the one that is picked hits the
// picker.
#include "game/app/game_manager.h"
#include "game/battle/player/player.h"
#include "game/battle/versus/cards/card_manager.h"
#include "game/core/game_event_manager.h"

namespace game::versus {
namespace {

class CardRange : public Component {
 public:
  static constexpr int kOrder = -10;  // chooses the mode before the fleet looks at it

  void Start() override {
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    Player::Instance()->playerController->isDoneIntroShip = true;
    Run(Deal());
  }

 private:
  Routine Deal() {
    co_await engine::Seconds(0.05f);
    GameEventManager::TriggerEvent(KtCommonDatas::ShowGameplayUI);
    for (PvpCardManager& cards = *Get<PvpCardManager>();;) {
      cards.DropCards();
      while (!cards.IsEndDropAndSelectCard()) co_await engine::NextTick();
      co_await engine::Seconds(8);
    }
  }
};
DESCRIBE(CardRange);

}  // namespace
}  // namespace game::versus
