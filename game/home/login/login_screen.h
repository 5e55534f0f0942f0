// The login screen. A player who was logged in before is logged in automatically.
#pragma once

#include "engine/ui/fade_group.h"
#include "game/core/singletons.h"
#include "game/net/login/login.h"

namespace game {

class LoginUI : public Singleton<LoginUI> {
 public:
  engine::Ref<engine::FadeGroup> btnCanvas, loadingCanvas;

  void GuestLoginEvent() { Login::Get().AsGuest(); }
  void LoginWithFBEvent() { Login::Get().WithFacebook(); }
  void LoginWithGGEvent() { Login::Get().WithGoogle(); }
  void ShowKovoAccount();
  void ShowButtons(bool on);  // off while a form is open over them
  void PlayOffline() { Login::Get().PlayOffline(); }

  void Start() override;

 private:
  void Begin(bool waits);
  void Refresh();
  void Tell(const LoginNews& news);
  void GoOn(bool online);

  bool isIdle = false, isLeaving = false;
};

}  // namespace game
