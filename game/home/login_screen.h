// The login screen. Who was logged in before passes through it without a touch.
#pragma once

#include "game/core/singletons.h"
#include "game/net/login/login.h"

namespace game {

class LoginUI : public Singleton<LoginUI> {
 public:
  engine::Ref<engine::SceneObject> buttons, busy;

  void Start() override;
  void LoginGuest() { Login::Get().AsGuest(); }
  void LoginFacebook() { Login::Get().WithFacebook(); }
  void LoginGoogle() { Login::Get().WithGoogle(); }
  void PlayOffline() { Login::Get().PlayOffline(); }

 private:
  void Begin();
  void Refresh();
  void GoOn(bool online);
};

}  // namespace game
