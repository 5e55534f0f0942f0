// More energy for the chapter mode, for crystals or for a video.
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/currency_converter.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::kit {

// Both ways end in ShowGain. BuyByGem knows its result at once and closes the popup, while Watch
// leaves it open and waits for the callback.
class ChapterPopupBuyEnergy : public BasePopupUI {
 public:
  void Opened() override {
    using namespace chapter::ChapterCurrency;
    // The labels use the same constants that ShowGain gets later, so the offer and the reward
    // dialog can't differ.
    const View parts(object);
    parts.SetText("ByGem/Amount", "+" + std::to_string(kRefillByGem));
    parts.SetText("ByVideo/Amount", "+" + std::to_string(kRefillByVideo));
    parts.Get<PriceButton>("Buy").SetPrice(kCrystal, kRefillPrice);
  }

  void BuyByGem() {
    // On a refusal the popup stays open beneath the toast, and no gain is shown.
    if (!chapter::ChapterCurrency::BuyEnergyByGem())
      return ToastManager::Refuse(engine::Texts::Of("energy-no-gem"));
    ClosePopup();
    ShowGain(chapter::ChapterCurrency::kRefillByGem);
  }

  void Watch() {
    // The gain is shown from the callback, since this call only starts the video.
    chapter::ChapterCurrency::WatchVideoForEnergy(
        {this, [] { ShowGain(chapter::ChapterCurrency::kRefillByVideo); }});
  }

 private:
  static constexpr rewards::CurrencyType kCrystal = rewards::CurrencyType::Crystal;

  static void ShowGain(int energy) {
    CanvasPopup::instance()->Show("ShowChapterDialogReward",
                                  GiftsShown{{chapter::CurrencyGift(rewards::CurrencyType::Energy, energy)}});
  }
};
DESCRIBE(ChapterPopupBuyEnergy, BuyByGem, Watch);

}  // namespace game::kit
