// The waiting overlay during server requests, and the handling of a lost connection.
//
//   const engine::Token waiting = WebSocketManager::Get().ShowWaiting();
//
// It is there until all such tokens have ended, or for some seconds.
#pragma once

#include "engine/ui/button.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "game/app/back_system.h"
#include "game/core/singletons.h"

namespace game {

class ServerProcessUI : public OSingeton<ServerProcessUI> {
 public:
  engine::Ref<engine::FadeGroup> waitingUI, disconnectUI;
  bool waitingUIState = false;
  // Timeout in real seconds, longer for accounts with more to load. Set once, when their progress is known.
  float TIME_SHOW_WAITING = 2;
  engine::Event<> onDisconnect;  // the session is to go on offline
  engine::Event<> onReconnect;

  // --- For the session ---
  void ShowWaiting();  // not in a battle
  void HideWaiting();  // however often it was shown
  void ForceShowWaiting() { ShowWaiting(); }
  void ForceHideWaiting() { HideWaiting(); }
  void HideWaitingImmediately() { HideWaiting(); }

  void ShowDisconnectPopup();  // shows nothing: play goes on offline
  void ShowDisconnectPopupImmediately() { ShowDisconnectPopup(); }
  void ShowDisconnectPopupAfter(float time);  // unless the session is back by then
  void HideDisconnectPopup();
  // The panel's buttons. With a stored login the panel stays until a connection has opened, so that a failed
  // try can be repeated.
  void ConnectEvent();
  void SupportEvent();  // opens the community's page

  void Created() override;
  void Update() override;

 private:
  void GoOfflineUnlessBack();
  void GoOffline();

  double lastTimeShowWaiting = 0;
  bool isTimeSet = false;
};

// The player logs out. Offline he is told so, and a login begins, unless his account is lost.
void LogOutPlayer();

// A note with one button. It lies over everything, so the back key closes it before all else.
class NoteLoginUIPopup : public engine::Component, public Closable {
 public:
  engine::Ref<engine::Label> noteText;
  engine::Ref<engine::Button> ok;
  bool isRestartGame = false;

  void SetNote(const std::string& note, bool restartGame, engine::Callback<> CloseAction);
  void ClosePopup();
  void Close(ClosedBy) override { ClosePopup(); }
  void Created() override { ok->onClick.Add(this, &NoteLoginUIPopup::ClosePopup); }
  void Update() override;
  void Disabled() override { BackSystem::Remove(*this); }

 private:
  engine::Callback<> OnCloseAction;
};

}  // namespace game
