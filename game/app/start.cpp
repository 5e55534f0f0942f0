/*
 * Opens the first scene and adapts screens to the device. Start shows the version and goes
 * straight on to NextScene, which tells a first start from later ones by a stored preference.
 */
#include "game/app/start.h"

#include "engine/draw/screen.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/core/ui/ui_extension.h"

namespace game {

void AppInitialize::Start() {
  if (appVersionText) appVersionText->SetText("Ver." + engine::Device::Get().appVersion);
  NextScene();
}

void AppInitialize::NextScene() {
  SceneName next = SceneName::Home;
  if (!engine::Prefs().Has("FirstOpen")) {
    // Stored and flushed before the scene changes, so that a first start that is cut short later
    // still counts as done.
    engine::Prefs().Set("FirstOpen", 1);
    engine::Prefs().Flush();
    GameManager& choice = *GameManager::Instance();
    choice.modePlay = GamePlayMode::Chapter;
    choice.LevelPlay = 1;
    next = firstTime;
  }
  LoadSceneManager::LoadScene(next, next != SceneName::NEW_Gameplay);  // there the ship hides it
}

void AppInitialize::UpdateProgressUI(float progress) {
  // Shows the amount loaded so far with one decimal: a total of 80 at progress 0.25 gives "20.0".
  if (downloadedText) QExtension::textf(*downloadedText, "{0:0.0}", totalDownload * progress);
  if (slider) slider->Set(progress);
}
DESCRIBE(AppInitialize, appVersionText, totalDownloadText, downloadedText, slider, cgText, checkStatusGO,
         errorGO, totalDownload, firstTime, NextScene, UpdateProgressUI, CloseApp);

DESCRIBE(SetFps, fps);
DESCRIBE(FR);

void FitScreenManager::Created() {
  if (listCanvas.empty() || !listCanvas.front()) return;
  const engine::Screen& screen = engine::Screen::Get();
  // Height over width, so tall screens give large values. 2400 by 1080 is 2.22 and matches the
  // width; 2048 by 1536 is 1.33 and counts as a tablet. 1920 by 1080 is 1.78: the canvases keep
  // their setting, but the background takes scale169.
  const float aspect = static_cast<float>(screen.Height()) / screen.Width();
  if (aspect > 1.8f) {
    for (const auto& canvas : listCanvas) canvas->SetMatch(engine::CanvasMatch::Width);
  } else if (aspect < 1.4f && isScaleIpad) {
    for (const int index : listScale) listCanvas.at(index)->SetMatch(engine::CanvasMatch::Height);
  }
  if (bgHome) bgHome->SetScale(aspect > 1.7f ? scale169 : scale34);
}
DESCRIBE(FitScreenManager, listCanvas, isScaleIpad, listScale, bgHome, scale34, scale169);

}  // namespace game
