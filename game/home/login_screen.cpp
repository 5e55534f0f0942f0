/*
 * Shows either the login buttons or a busy mark, and loads the next scene when the login ends.
 * Start subscribes first and opens the login through Begin, at once or after a restart's popup.
 */
#include "game/home/login_screen.h"

#include "game/app/loading.h"
#include "game/app/restart.h"
#include "game/ui/notices/session_voice.h"
#include "game/ui/notices/toasts.h"

namespace game {

void LoginUI::Start() {
  Login& login = Login::Get();
  login.changed.Add(this, &LoginUI::Refresh);
  login.ended.Add(this, &LoginUI::GoOn);
  Refresh();
  // What a restart has to say comes first.
  const ClearSceneControl::Message message = ClearSceneControl::Buffer();
  // Emptied before use, so the message is shown once.
  ClearSceneControl::ClearBuffer();
  if (message.showType == ShowInfoWhenRestartType::Popup && SessionVoice::Exists()) {
    // Hidden so that no login can be started under the popup; Begin's Refresh restores them.
    buttons->SetActive(false);
    return SessionVoice::Instance()->Note(message.bufferStr, {this, &LoginUI::Begin});
  }
  if (message.showType == ShowInfoWhenRestartType::Toast) ToastManager::Show(message.bufferStr);
  Begin();
}

void LoginUI::Begin() {
  Refresh();
  Login::Get().Open(*this);
}

void LoginUI::Refresh() {
  const bool isBusy = Login::Get().Busy();
  busy->SetActive(isBusy);
  buttons->SetActive(!isBusy);
}

// Online or not, the way leads to LoadStart.
void LoginUI::GoOn(bool) { WaitScene::Instance()->LoadScene(SceneName::LoadStart); }

DESCRIBE(LoginUI, buttons, busy, LoginGuest, LoginFacebook, LoginGoogle, PlayOffline);

}  // namespace game
