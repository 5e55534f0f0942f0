// The dialog in which a gift code is typed.
#include "engine/ui/input_field.h"
#include "game/app/game_manager.h"
#include "game/net/session/orders.h"
#include "game/state/social/gift_codes.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::home {

class GiftCodePopup : public BasePopupUI {
 public:
  Ref<engine::InputField> giftCodeText;

  void UsingGiftCodeEvent() {
    engine::App().Keep(Redeem(giftCodeText->text));
    giftCodeText->SetText({});
  }

 private:
  static void SayInvalid() { ToastManager::Refuse(engine::Texts::Of("fleet-code-wrong")); }
  static void SayNoAnswer() { ToastManager::Refuse(engine::Texts::Of("network-offline")); }

  static engine::Routine Redeem(std::string code) {
    if (IsOrdered(code)) co_return SayNoAnswer();  // it may still pay
    if (social::IsGiftCodeUsed(code)) co_return SayInvalid();
    const auto answer = co_await social::UseGiftCodeReq(code);
    if (answer) {
      // On a slow network a battle may have begun; the gift has been granted all the same.
      co_await engine::Until([] { return GameManager::GameStateCurrent() == GameState::InUI; });
      CanvasPopup::instance()->Show(
          "ShowDialogReward",
          kit::RewardsShown{engine::Wording::Key("fleet-code-gift"), social::ListedRewards(answer->g)});
    } else if (answer.End() == RequestEnd::Refused) {
      SayInvalid();
    } else {
      SayNoAnswer();
    }
  }
};
DESCRIBE(GiftCodePopup, giftCodeText, UsingGiftCodeEvent);

}  // namespace game::home
