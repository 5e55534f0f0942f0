// Every widget of the kit in each of its states: assets/templates/popups/exampleWidgets.json.
#include "game/ui/kit/widgets.h"
#include "game/data/currency/currency_data.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/base_popup.h"

namespace game {

// Sets each widget by hand to a state worth looking at, with fixed values and no game data behind
// them.
class ExampleWidgets : public BasePopupUI {
 public:
  void Opened() override {
    const kit::View parts(object);
    kit::Tabs& tabs = parts.Get<kit::Tabs>("Tabs");
    tabs.SetBadge(1, 120);
    tabs.SetLock(2, "Reach level 12");
    parts.Get<kit::PriceButton>("Store").SetStorePrice("$4.99");
    // Answers yes at all times, so the button shows as it does when a video is ready.
    parts.Get<kit::VideoButton>("Video").hasVideo = [] { return true; };
    // The children take the values of State in order, from 0 up, so "Claims" may not have more
    // children than State has values.
    for (int state = 0; engine::SceneObject * claim : parts.Find("Claims").Children())
      claim->Get<kit::ClaimButton>()->Set(static_cast<kit::ClaimButton::State>(state++));
    // 53 hours are 2 days and 5 hours, and the 90 seconds below are a minute and a half: one
    // countdown for each scale.
    parts.Get<kit::Countdown>("Days").For(engine::TimeSpan::Hours(53));
    parts.Get<kit::Countdown>("Seconds").For(engine::TimeSpan::Seconds(90));
    parts.Get<kit::ProgressBar>("Progress").Set(7, 10);
    parts.Get<kit::Lock>("Lock").Close("Clear stage 20 to unlock");
    parts.Get<kit::Badge>("News/Badge").Show(true);
    // No rows, so the list shows how it looks when empty and needs no function to fill them.
    parts.Get<kit::List>("Mails").Show(0, {});
  }
  void Say(std::string text) { ToastManager::Show(text); }
  void Refuse(std::string text) { ToastManager::Refuse(text); }
};
DESCRIBE(ExampleWidgets, Say, Refuse);

}  // namespace game
