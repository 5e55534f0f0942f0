// The settings: sounds, music, vibration, language.
#pragma once

#include "engine/ui/label.h"
#include "game/ui/popups/base_popup.h"
#include "game/ui/popups/widgets/lever.h"

namespace game {

class SettingHome : public BasePopupUI {
 public:
  std::vector<Ref<LeverButtonUI>> levelButtonUIs;  // effects, music, vibration
  Ref<engine::Label> txtLanguage;
  Ref<engine::Button> language;

  using BasePopupUI::OpenPopup;
  void OpenPopup(float yFrom, float timeAppear) override;
  void LoadDataInSound();
  void TurnOffSound();
  void TurnOffMusic();
  void TurnOffVibrate();
  void ClickLanguage();

  void Created() override;
};

}  // namespace game
