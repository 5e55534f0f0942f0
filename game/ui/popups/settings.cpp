#include "game/ui/popups/settings.h"

#include "engine/text/texts.h"
#include "game/app/loading.h"
#include "game/core/util/motion.h"
#include "game/fx/sound_manager.h"
#include "game/ui/popups/canvas_popup.h"

namespace game {

void SettingHome::Created() {
  using Operation = void (SettingHome::*)();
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
                if (closedBy == ClosedBy::Player && before != engine::Texts::Get().Language())
                  WaitScene::Instance()->LoadScene(engine::App().scenes.ActiveName());
              }});
}

void SettingHome::LoadDataInSound() {
  levelButtonUIs.at(0)->Setup(!SoundManager::GetSoundPref());
  levelButtonUIs.at(1)->Setup(!SoundManager::GetMusicPref());
  levelButtonUIs.at(2)->Setup(!VibrateManager::AllowVibrate());
}

void SettingHome::TurnOffSound() {
  SoundManager::SetSoundPref(!SoundManager::GetSoundPref());
  LoadDataInSound();
}

void SettingHome::TurnOffMusic() {
  SoundManager::SetMusicPref(!SoundManager::GetMusicPref());
  LoadDataInSound();
}

void SettingHome::TurnOffVibrate() {
  VibrateManager::AllowVibrate() = !VibrateManager::AllowVibrate();
  LoadDataInSound();
}

void SettingHome::ClickLanguage() { CanvasPopup::instance()->ShowDailogLanguage(); }

DESCRIBE(SettingHome, levelButtonUIs, txtLanguage, language);

}  // namespace game
