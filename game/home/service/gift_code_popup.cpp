// The dialog in which a gift code is typed.
#include "engine/ui/input_field.h"
#include "game/net/login/login.h"
#include "game/net/session/orders.h"
#include "game/state/social/gift_codes.h"
#include "game/ui/kit/claim_flow.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/base_popup.h"

namespace game::home {

// Sends a typed gift code and clears the field at once; Redeem is static and holds its own copy of
// the code, and it turns away codes under way or already used before it asks the server.
class GiftCodePopup : public BasePopupUI {
 public:
  Ref<engine::InputField> giftCodeText;

  void UsingGiftCodeEvent() {
    engine::App().Keep(Redeem(giftCodeText->text));
    giftCodeText->SetText({});
  }

 private:
  static void SayInvalid() { ToastManager::Refuse(engine::Texts::Of("fleet-code-wrong")); }

  static engine::Routine Redeem(std::string code) {
    if (IsOrdered(code)) co_return SayOffline();  // it may still pay
    if (social::IsGiftCodeUsed(code)) co_return SayInvalid();
    const auto answer = social::UseGiftCodeReq(code);
    co_await kit::ClaimFlow::ShowWhatComes(answer, engine::Wording::Key("fleet-code-gift"));
    // Only a refusal by the server proves the code wrong; another end without an answer is shown
    // as being offline.
    if (!answer) answer.End() == RequestEnd::Refused ? SayInvalid() : SayOffline();
  }
};
DESCRIBE(GiftCodePopup, giftCodeText, UsingGiftCodeEvent);

}  // namespace game::home
