#include "game/ui/notices/session_voice.h"

#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/app/restart.h"
#include "game/net/app_facts.h"
#include "game/net/session/orders.h"
#include "game/net/session/web_socket_manager.h"
#include "game/services/ads/ads_manager.h"
#include "game/ui/notices/toasts.h"

namespace game {

void SessionVoice::Start() {
  Login& login = Login::Get();
  login.told.Add(this, &SessionVoice::Tell);
  login.restart.Add(this, [](const std::string& message) {
    using enum ShowInfoWhenRestartType;
    KtSceneSystem::RestartGame(message.empty() ? None : Popup, message);
  });
  services::AdsManager::Instance()->lacking.Add(
      this, [] { ToastManager::Refuse(engine::Texts::Of("kit-no-video")); });
  Orders::GivenUp().Add(this, [this] {
    if (!tellingOfOrders.Running()) tellingOfOrders = Run(TellOfOrders());
  });
  Run(ShowNotes());
  Run(TellOfDamagedSaves());
  Run(TellOfFullDisk());
  if (!ServerProcessUI::Exists()) return;
  ServerProcessUI* overlay = ServerProcessUI::Instance().Get();
  overlay->onDisconnect.Add(&login, &Login::Disconnect);
  overlay->onReconnect.Add(&login, &Login::Reconnect);
  login.connectFailed.Add(overlay, [overlay](float seconds) {
    seconds > 0 ? overlay->ShowDisconnectPopupAfter(seconds) : overlay->ShowDisconnectPopupImmediately();
  });
  WebSocketManager& session = WebSocketManager::Get();
  session.waiting.Add(overlay, [overlay](bool on) { on ? overlay->ShowWaiting() : overlay->HideWaiting(); });
  session.opened.Add(overlay, &ServerProcessUI::HideWaiting);
  session.opened.Add(overlay, &ServerProcessUI::HideDisconnectPopup);
}

// Not in a battle or behind the loading screen.
static bool IsHeard() { return !theApp.isBattleOpen() && !BackSystem::Instance()->isLock(); }

// An arena match may begin while the player reads. Then the note comes again after it.
engine::Routine SessionVoice::ShowNotes() {
  while (true) {
    co_await engine::Until([&] { return !notes.empty() && IsHeard(); });
    note->SetNote(notes.front().text, false, notes.front().closed);
    co_await engine::Until([&] { return !note->object->IsActive() || theApp.isBattleOpen(); });
    note->object->IsActive() ? note->object->SetActive(false) : notes.pop_front();
  }
}

// Once for all that have failed with the same line.
engine::Routine SessionVoice::TellOfOrders() {
  co_await engine::Until(&IsHeard);
  ToastManager::Refuse(engine::Texts::Of("notice-not-done"), 4, ToastType::Top);
}

// What was damaged may be known since before there was a screen.
engine::Routine SessionVoice::TellOfDamagedSaves() {
  std::vector<std::string>& damaged = engine::Files::Get().damaged;
  while (true) {
    co_await engine::Until([&] { return !damaged.empty() && IsHeard(); });
    damaged.clear();
    Note(engine::Texts::Of("notice-save-damaged"));
  }
}

// A note tells it first, unless it would wait for the end of a battle. An order that fails and the screen
// that waits for it may both refuse: what can still be read is not said again.
void SessionVoice::RefuseForRoom() {
  constexpr float kShown = 4;
  const double now = engine::Time().realTime;
  if ((!knowsOfNoRoom && !theApp.isBattleOpen()) || now < nextNoRoom) return;
  nextNoRoom = now + kShown;
  ToastManager::Refuse(engine::Texts::Of("notice-no-room"), kShown);
}

engine::Routine SessionVoice::TellOfFullDisk() {
  const engine::Files& files = engine::Files::Get();
  while (true) {
    co_await engine::Until([&] { return files.IsStuck() && IsHeard(); });
    Note(engine::Texts::Of("notice-no-room"), {this, [this] { knowsOfNoRoom = true; }});
    double lastFull = 0;
    co_await engine::Until([&] {  // room that is gone again within 20 seconds is no news
      if (files.IsStuck()) lastFull = engine::Time().realTime;
      return engine::Time().realTime > lastFull + 20;
    });
    knowsOfNoRoom = false;
  }
}

void SessionVoice::Tell(const LoginNews& news) {
  using enum LoginNews::Kind;
  switch (news.kind) {
    case Toast:
      return ToastManager::Refuse(news.text);
    case TopToast:
      if (GameManager::GameStateCurrent() == GameState::InGameplay) return;  // it goes on without a network
      return ToastManager::Refuse(news.text, 2, ToastType::Top);
    case Note:
      return this->Note(news.text);
    case NoRoom:
      return RefuseForRoom();
    case Forbidden:
    case Outdated:
      return;  // the login screen has dialogs for these
  }
}

DESCRIBE(SessionVoice, note);

}  // namespace game
