// The game's first scene, and components that fit it to the device.
#pragma once

#include "engine/platform/device.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "game/app/scene_names.h"
#include "game/core/singletons.h"

namespace game {

class AppInitialize : public Singleton<AppInitialize> {
 public:
  engine::Ref<engine::Label> appVersionText, totalDownloadText, downloadedText;
  engine::Ref<engine::Slider> slider;
  engine::Ref<engine::FadeGroup> cgText;                    // the parts that tell of a download
  engine::Ref<engine::SceneObject> checkStatusGO, errorGO;  // "looking for data", "it failed"
  float totalDownload = 0;                                  // in megabytes
  SceneName firstTime = SceneName::Home;  // where the very first start leads to, with the first level chosen

  void Start() override;
  void NextScene();
  void UpdateProgressUI(float progress);
  void CloseApp() { engine::App().Quit(); }
};

class SetFps : public engine::Component {
 public:
  int fps = 60;
  void Start() override { engine::Device::Get().picturesASecond = fps; }
};
class FR : public engine::Component {
 public:
  void Created() override { engine::Device::Get().picturesASecond = 60; }
};

// Fits a screen to the device's shape: its canvases, and a background made for tall screens, which has to
// cover wide ones too. Without canvases it does nothing.
class FitScreenManager : public engine::Component {
 public:
  std::vector<engine::Ref<engine::Canvas>> listCanvas;
  bool isScaleIpad = false;
  std::vector<int> listScale;  // those of listCanvas that keep their height on a tablet
  engine::Ref<engine::SceneObject> bgHome;
  engine::Vec3 scale34{9.7f, 17.24f, 1}, scale169{7.2f, 12.83f, 1};
  void Created() override;
};

}  // namespace game
