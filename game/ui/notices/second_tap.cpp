#include "game/ui/notices/second_tap.h"

#include "engine/input/input.h"
#include "engine/ui/touch.h"
#include "game/app/game_manager.h"
#include "game/data/paid.h"
#include "game/ui/notices/waiting.h"

namespace game {

// Lies over everything and catches the touches around one place, for as long as a second tap may come. Its
// dot of a picture gives it its place in front.
class SecondTapCover : public OSingeton<SecondTapCover>, public engine::Catcher {
 public:
  void Created() override {
    OSingeton::Created();
    engine::Input::Get().down.Add(this, [this](const engine::Finger& one) {
      finger = one;
      tapped = engine::Time().realTime;
    });
    deeds::On<deeds::Paid>().Add(this, [](const deeds::Paid&) { ExpectSecondTap(); });
  }

  void CoverFinger() {
    if (engine::Time().realTime - tapped > kSecondTap) return;  // it changed by itself
    place = engine::OnPlaneOf(*object, finger.Pixels());
    covering.Stop();
    covering = Run(Cover());
  }

  bool Catches(engine::Vec2 inWorld) override {
    constexpr float kNear = 0.8f;
    return covering.Running() && !IsSteering() && engine::Distance(inWorld, place) < kNear;
  }

 private:
  static constexpr float kSecondTap = 0.4f;  // real seconds

  // In a battle, while its time runs.
  static bool IsSteering() {
    return GameManager::GameStateCurrent() == GameState::InGameplay && engine::Time().scale.Now() > 0;
  }
  static bool IsWaiting() { return ServerProcessUI::Exists() && ServerProcessUI::Instance()->waitingUIState; }

  // What is paid may change only once the server has answered.
  engine::Routine Cover() {
    do {
      co_await engine::Until([] { return !IsWaiting(); });
      co_await engine::RealSeconds(kSecondTap);
    } while (IsWaiting());
  }

  engine::Finger finger;  // the latest; another one may rest on the screen meanwhile
  double tapped = -1;
  engine::Vec2 place;
  engine::RunningRoutine covering;
};
DESCRIBE(SecondTapCover);

void ExpectSecondTap() {
  if (SecondTapCover::Exists()) SecondTapCover::Instance()->CoverFinger();
}

}  // namespace game
