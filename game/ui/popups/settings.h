// The settings: sounds, music, vibration, language, and for some players a way out of their account.
#pragma once

#include "engine/ui/label.h"
#include "game/ui/notices/waiting.h"
#include "game/ui/popups/base_popup.h"
#include "game/ui/popups/popup_arguments.h"
#include "game/ui/popups/widgets/lever.h"

namespace game {

struct SettingsPlace {
  bool hasLogOut = false;  // where no service menu has it
};

class SettingHome : public BasePopupUI, public SoundLevers, public Takes<SettingsPlace> {
 public:
  Ref<engine::Label> txtLanguage;
  Ref<engine::Button> language;
  Ref<engine::SceneObject> logOut;

  using BasePopupUI::OpenPopup;
  void OpenPopup(float yFrom, float timeAppear) override;
  void ClickLanguage();
  void LogOut() { LogOutPlayer(); }

  void SetUp(const SettingsPlace& place) override { logOut->SetActive(place.hasLogOut); }

  void Created() override;
};

}  // namespace game
