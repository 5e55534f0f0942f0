#include "game/ui/notices/session_voice.h"

#include "engine/platform/device.h"
#include "game/app/game_manager.h"
#include "game/app/restart.h"
#include "game/net/session/web_socket_manager.h"
#include "game/ui/notices/toasts.h"

namespace game {

void SessionVoice::Start() {
  Login& login = Login::Get();
  login.told.Add(this, &SessionVoice::Tell);
  login.restart.Add(this, [](const std::string& message) {
    using enum ShowInfoWhenRestartType;
    KtSceneSystem::RestartGame(message.empty() ? None : Popup, message);
  });
  WebSocketManager::Get().waiting.Add(this, [](bool on) {
    if (!ServerProcessUI::Exists()) return;
    ServerProcessUI& overlay = *ServerProcessUI::Instance();
    on ? overlay.ShowWaiting() : overlay.HideWaiting();
  });
}

void SessionVoice::Tell(const LoginNews& news) {
  using enum LoginNews::Kind;
  const bool isPassing = news.kind == Toast || news.kind == TopToast;
  if (isPassing && GameManager::GameStateCurrent() == GameState::InGameplay)
    return;  // a battle goes on without a network
  switch (news.kind) {
    case Toast:
      return ToastManager::Show(news.text);
    case TopToast:
      return ToastManager::Show(news.text, 2, ToastType::Top);
    case Note:
      return this->Note(news.text);
    case Forbidden:
      return this->Note("This account is locked. Please write to our support.");
    case Outdated:
      return this->Note("A new version of Starveil is there. Please update the game.",
                        {this, &SessionVoice::OpenStore});
  }
}

void SessionVoice::OpenStore() {
  if (!storePage.empty()) engine::Device::Get().Open(storePage);
}

DESCRIBE(SessionVoice, note, storePage);

}  // namespace game
