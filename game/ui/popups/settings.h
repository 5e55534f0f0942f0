// The settings: sounds, music, vibration, language.
#pragma once

#include "engine/ui/label.h"
#include "game/ui/popups/base_popup.h"
#include "game/ui/popups/widgets/lever.h"

namespace game {

class SettingHome : public BasePopupUI, public SoundLevers {
 public:
  Ref<engine::Label> txtLanguage;
  Ref<engine::Button> language;

  using BasePopupUI::OpenPopup;
  void OpenPopup(float yFrom, float timeAppear) override;
  void ClickLanguage();

  void Created() override;
};

}  // namespace game
