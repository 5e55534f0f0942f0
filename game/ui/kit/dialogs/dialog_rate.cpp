// Asks for one to five stars. Four or five lead to the game's page in the store.
#include "engine/object/game.h"
#include "engine/platform/device.h"
#include "engine/ui/properties.h"
#include "game/data/settings.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/base_popup.h"

namespace game::kit {

// Opened and StartSelect stop a running answer before they light the stars, so the last press
// counts: five stars changed to two within a second open no store page.
class DialogRate : public BasePopupUI {
 public:
  std::vector<Ref<engine::Button>> btnStars;

  void Opened() override {
    answering.Stop();
    LightStars(0);
    // Noted on opening, so a player who closes the dialog without an answer is marked too.
    engine::Prefs().Set("israte", 1);
    engine::Prefs().Flush();
  }
  void StartSelect(int sIndex) {
    answering.Stop();
    LightStars(sIndex);
    answering = Run(Answer(sIndex));
  }

 private:
  void LightStars(int count) {
    // `count` is a number of stars, the index starts at 0: a count of 3 lights indices 0 to 2, and
    // 0 darkens all.
    for (int index = 0; const Ref<engine::Button>& star : btnStars)
      engine::Tween(star->image).To(engine::kSpriteAlpha, index++ < count ? 1 : 0, 0.1f).InRealTime();
  }
  engine::Routine Answer(int stars) {
    const bool likesIt = stars > 3;
    co_await engine::RealSeconds(likesIt ? 1 : 0.5f);
    if (!likesIt) {
      ToastManager::Show(engine::Texts::Of("rate-thanks"));
    } else if (const std::string& store = TheSettings().storePage; !store.empty()) {
      engine::Device::Get().Open(store);
    }
    ClosePopup();
  }

  engine::RunningRoutine answering;
};
DESCRIBE(DialogRate, btnStars, StartSelect);

}  // namespace game::kit
