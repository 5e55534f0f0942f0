/*
 * Connects the levers and the language button once, at creation, and reads the stored settings
 * anew at each opening. It also notes the language then, so that closing can reload the active
 * scene if the player has changed it.
 */
#include "game/ui/popups/settings.h"

#include "engine/text/texts.h"
#include "game/app/loading.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

void SettingHome::Created() {
  using Operation = void (SettingHome::*)();
  // In the order of levelButtonUIs: sounds, music, vibration. The loop pairs them by index, so a
  // change of order must be made in both.
  const Operation operations[] = {&SettingHome::TurnOffSound, &SettingHome::TurnOffMusic,
                                  &SettingHome::TurnOffVibrate};
  for (size_t i = 0; i < levelButtonUIs.size(); ++i) levelButtonUIs[i]->btn->onClick.Add(this, operations[i]);
  if (language) language->onClick.Add(this, &SettingHome::ClickLanguage);
}

void SettingHome::OpenPopup(float from, float timeAppear) {
  LoadDataInSound();
  txtLanguage->SetText(engine::Wording::Key("language"));
  BasePopupUI::OpenPopup(from, timeAppear);
  // The screens below keep names, times and numbers as they wrote them, so another language makes them anew.
  WhenClosed({this, [this, before = engine::Texts::Get().Language()] {
                // `before` is a copy from the opening, so switching away and back again reloads
                // nothing.
                if (closedBy == ClosedBy::Player && before != engine::Texts::Get().Language())
                  WaitScene::Instance()->LoadScene(engine::App().scenes.ActiveName());
              }});
}

void SettingHome::ClickLanguage() { CanvasPopup::instance()->ShowDailogLanguage(); }

DESCRIBE(SettingsPlace, hasLogOut);
DESCRIBE(SettingHome, levelButtonUIs, txtLanguage, language, logOut, LogOut);

}  // namespace game
