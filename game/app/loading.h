// Scene changes behind the loading screen.
//
//   WaitScene::Instance()->LoadScene(SceneName::Home);
//   WaitScene::Instance()->LoadScene(SceneName::NEW_Gameplay, true);     held: stays until
//   WaitScene::Instance()->HideHoldShowLoading();                        the scene is ready to be seen
//
// A load that fails, and a loading screen that nobody hides within 15 seconds, end with a message; the game
// can be used again then.
#pragma once

#include "engine/event/token.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/app/scene_names.h"
#include "game/core/singletons.h"

namespace game {

// The loading screen.
class LoadingController : public engine::Component {
 public:
  engine::Ref<engine::FadeGroup> cg;
  engine::Ref<engine::Image> bgImg;
  std::vector<engine::PictureRef> bgSprites;  // the background changes every fourth time
  engine::Ref<engine::Frame> imageUi;         // the progress bar; its length is a share of its parent frame
  float filled = 0;
  float dumpProgress = 0;  // added to the bar
  bool isStartLoad = false;

  void Show();  // locks the back key until it is hidden
  void Hide();
  void ForceHideLoadingContent();  // the bar runs to its end first
  bool IsShown() const { return static_cast<bool>(lock); }
  void BeginBar() { shownSince = engine::Time().realTime, isStartLoad = true; }
  float timeLoad() const { return static_cast<float>(engine::Time().realTime - shownSince); }

  void Start() override;
  void LateUpdate() override;  // so that the bar is right in the tick that shows it

 private:
  int changeBGCounter = 0;
  double shownSince = 0;
  engine::Token lock;
};

// Loads scenes behind the loading screen. A singleton that persists across scenes.
class WaitScene : public OSingeton<WaitScene> {
 public:
  static constexpr float kLongest = 15;  // timeout, in real seconds

  engine::Ref<LoadingController> loading;
  bool IsHoldingShowLoading = false;
  engine::Event<std::string> onFailed;  // the message for the player

  // `alwayShowLoading` holds the screen until HideHoldShowLoading. A newer call replaces an older one, whose
  // `OnLoadDone` is not called then.
  void LoadScene(const std::string& name, bool alwayShowLoading = false, bool showLoading = true,
                 engine::Callback<> OnLoadDone = {});
  void LoadScene(SceneName name, bool alwayShowLoading = false, bool showLoading = true,
                 engine::Callback<> OnLoadDone = {}) {
    LoadScene(std::string(engine::NameOf(name)), alwayShowLoading, showLoading, std::move(OnLoadDone));
  }
  void OpenScene(std::string name) { LoadScene(name); }  // for buttons
  void LoadLoginScene() { LoadScene(SceneName::NEW_Login); }
  void HideHoldShowLoading();

  // After start-up or login: loads the scene in which this account continues.
  void LoadNextScene();

 private:
  engine::Routine Load(std::string name, engine::Callback<> done);
  void GiveUp(const std::string& whyKey);

  engine::RunningRoutine running;
  bool showLoading = true;
};

// Calls LoadNextScene when its scene starts.
class SceneChoice : public engine::Component {
 public:
  void Start() override { WaitScene::Instance()->LoadNextScene(); }
};

// Short forms for chapter mode. Without `sceneActivation` the new scene must call HideLoading.
namespace LoadSceneManager {
inline void LoadScene(SceneName name, bool sceneActivation, engine::Callback<> callback = {}) {
  WaitScene::Instance()->LoadScene(name, !sceneActivation, true, std::move(callback));
}
inline void HideLoading() { WaitScene::Instance()->HideHoldShowLoading(); }
}  // namespace LoadSceneManager

}  // namespace game
