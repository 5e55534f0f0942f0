// One touch pays once: after a payment nothing can be pressed until the waiting overlay has gone, and for as
// long as a second tap of the same finger may follow. So a double tap does not buy twice, nor press the
// button that a purchase has brought under the finger.
#include "game/app/game_manager.h"
#include "game/data/paid.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/touch_rest.h"

namespace game::kit {

class PayingTouch : public engine::Component {
 public:
  void Created() override { deeds::On<deeds::Paid>().Add(this, &PayingTouch::Rest); }

 private:
  void Rest(const deeds::Paid&) {
    if (GameManager::GameStateCurrent() == GameState::InGameplay) return;  // where boosters are spent
    resting.Stop();
    resting = Run(HoldTouches());
  }

  static bool IsWaiting() { return ServerProcessUI::Exists() && ServerProcessUI::Instance()->waitingUIState; }

  engine::Routine HoldTouches() {
    constexpr float kSecondTap = 0.4f;  // real seconds
    const engine::Token noTouches = TouchRest().Ask();
    do {
      co_await engine::Until([] { return !IsWaiting(); });
      co_await engine::RealSeconds(kSecondTap);
    } while (IsWaiting());
  }

  engine::RunningRoutine resting;
};
DESCRIBE(PayingTouch);

}  // namespace game::kit
