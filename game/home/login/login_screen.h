// The login screen. A player who was logged in before is logged in automatically.
#pragma once

#include "engine/ui/fade_group.h"
#include "game/app/back_system.h"
#include "game/core/singletons.h"
#include "game/net/login/login.h"

namespace game {

class LoginUI : public Singleton<LoginUI>, public Closable {
 public:
  engine::Ref<engine::FadeGroup> btnCanvas, loadingCanvas;
  engine::Ref<engine::FadeGroup> cancel;  // beside the loading mark, as Facebook or Google may never answer

  void GuestLoginEvent() { Login::Get().AsGuest(); }
  void LoginWithFBEvent() { Login::Get().WithFacebook(); }
  void LoginWithGGEvent() { Login::Get().WithGoogle(); }
  void ShowKovoAccount();
  void ShowButtons(bool on);  // off while a form is open over them
  void PlayOffline() { Login::Get().PlayOffline(); }

  void Close(ClosedBy) override;  // gives up the sign-in that waits
  void Start() override;

 private:
  void Begin(bool waits);
  void Refresh();
  void Tell(const LoginNews& news);
  void GoOn(bool online);

  bool isIdle = false, isLeaving = false;
};

}  // namespace game
