// The form of the makers' own accounts. On the login screen it registers or logs in; whoever is online links
// the open account. The device remembers the user name only.
#include "engine/file/preferences.h"
#include "engine/ui/input_field.h"
#include "game/core/ui/ui_extension.h"
#include "game/home/login/login_screen.h"
#include "game/net/login/login.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/base_popup.h"

namespace game {

class KovoAccountPopup : public BasePopupUI {
 public:
  Ref<engine::InputField> usernameInput, passwordInput;
  Ref<FadeGroup> waitingKovoPopup;

  // Both captions of the confirm button lead to this one call. It passes no success key, so
  // success closes the form without a toast.
  void LoginWithKOVOAccountEvent() { Run(Send(&Login::RegisterKovoAccount)); }
  void LinkToKOVOAccountEvent() { Run(Send(&Login::LinkKovoAccount, "login-linked")); }

  void Opened() override {
    // The name is stored only after a success, so an empty one means that no account has been used
    // on this device and the form offers to register. Being online outweighs that in the title and
    // swaps the confirm button for the link button.
    const std::string known = engine::Prefs().Text(kUserName);
    const bool isRegister = known.empty(), isLink = Login::Get().IsOnline();
    const kit::View view(object);
    view.SetText("Title", engine::Wording::Key(isLink       ? "login-kovo"
                                               : isRegister ? "login-kovo-register-title"
                                                            : "login-kovo-login-title"));
    view.SetText("Confirm", engine::Wording::Key(isRegister ? "login-kovo-register" : "login-kovo-login"));
    view.Show("Confirm", !isLink);
    view.Show("Link", isLink);
    view.Show("LinkHint", isLink);
    usernameInput->SetText(known);
    passwordInput->SetText({});
    UIExtension::HideImmedialyCanvas(waitingKovoPopup.Get(), true);
    ShowLoginButtons(false);
  }
  void ClosePopup() override {
    // The password is emptied on closing as well as on opening, so it does not stay in the hidden
    // form.
    passwordInput->SetText({});
    ShowLoginButtons(true);
    BasePopupUI::ClosePopup();
  }

 private:
  static constexpr char kUserName[] = "_kovoAccount";

  static void ShowLoginButtons(bool on) {
    // When an account is linked from elsewhere there may be no login screen, and nothing is done
    // then.
    if (auto* screen = engine::Objects().FindFirst<LoginUI>()) screen->ShowButtons(on);
  }

  engine::Routine Send(engine::Outcome (Login::*way)(const std::string&, const std::string&),
                       const char* successKey = nullptr) {
    // Copied before the wait, so that the name stored on success is the one that was sent, even if
    // the field has changed meanwhile.
    const std::string user = usernameInput->text;
    const engine::Outcome outcome = (Login::Get().*way)(user, passwordInput->text);
    if (outcome.Ended()) co_return;  // refused before anything was sent
    UIExtension::ShowCanvas(waitingKovoPopup.Get());
    if (co_await outcome) {
      engine::Prefs().Set(kUserName, user);
      if (successKey) ToastManager::Show(engine::Texts::Of(successKey, "kovo"));
      ClosePopup();
    } else {
      // After a failure the form stays open with its input, so the player can correct it and try
      // again.
      UIExtension::HideCanvas(waitingKovoPopup.Get(), 0.2f, 0, true);
    }
  }
};
DESCRIBE(KovoAccountPopup, usernameInput, passwordInput, waitingKovoPopup, LoginWithKOVOAccountEvent,
         LinkToKOVOAccountEvent);

}  // namespace game
