// The scene "Home" has two fronts side by side: the chapter mode's tabs and the fleet's hub. Each is made
// when it is first shown, and then lives on beside the screen until the scene is left.
#include "engine/object/template.h"
#include "engine/tween/tween.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/mask.h"
#include "engine/ui/properties.h"
#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/stages/tutorial_manager.h"

namespace game::home {

// Kept over all scenes: knows which front the player is coming back to.
class WayHome : public OSingeton<WayHome> {
 public:
  Front front = Front::Chapter;

  void Created() override {
    OSingeton::Created();
    engine::App().scenes.leaving.Add(this, &WayHome::Leaving);
  }

 private:
  void Leaving(const std::string& scene) {
    const std::optional<SceneName> name = engine::FromName<SceneName>(scene);  // none for a test scene
    const GamePlayMode mode = GameManager::Instance()->modePlay;
    const bool wasRun = IsBattle(scene) && (mode == GamePlayMode::Chapter || mode == GamePlayMode::Trial);
    const bool knowsFleet = progress::TutorialManager::IsFinished() || CampaignProgress::Get().passed > 0;
    if (name == SceneName::Home)
      front = knowsFleet ? FrontInView().value_or(front) : Front::Chapter;
    else
      front = !name || name == SceneName::NEW_Init || wasRun ? Front::Chapter : Front::Fleet;
  }
};
DESCRIBE(WayHome);

class HomeFronts : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> sky;  // behind the chapter's front; the fleet's has its own
  engine::TemplateRef chapter, fleet;
  bool opensOnFleet = false;  // wherever the player comes from
  float slideTime = 0.45f;

  void ShowChapter() { Run(SlideTo(Front::Chapter)); }
  // A new player flies the tutorial first.
  void ShowFleet() {
    if (progress::TutorialManager::IsFinished()) return void(Run(SlideTo(Front::Fleet)));
    FrontInView().reset();
    WayHome::Instance()->front = Front::Fleet;  // an account that is past it comes back here
    WaitScene::Instance()->LoadNextScene();
  }

  void Created() override {
    const Front first = opensOnFleet ? Front::Fleet : WayHome::Instance()->front;
    FrontInView() = first;
    Made(first);
    sky->SetActive(first == Front::Chapter);
  }
  void Destroyed() override { FrontInView().reset(); }

 private:
  engine::Frame& Made(Front front) {
    engine::Ref<engine::Frame>& made = fronts[static_cast<int>(front)];
    if (!made)
      made = Clone(front == Front::Fleet ? *fleet : *chapter, {.parent = object}).Get<engine::Frame>();
    return *made;
  }

  engine::Routine SlideTo(Front front) {
    if (!FrontInView() || FrontInView() == front) co_return;
    const engine::Token block = PreventClick().Ask();
    const engine::Ref<engine::Frame> from = &Made(*std::exchange(FrontInView(), {})), to = &Made(front);
    const float way = (front == Front::Fleet ? 1 : -1) * Get<engine::Frame>()->Width();
    to->Get<engine::FadeGroup>()->Show(true);
    to->SetAnchoredPosition({way, 0});
    Clip(true);
    sky->SetActive(true);
    Slide(*from, -way);
    co_await Slide(*to, 0);
    from->Get<engine::FadeGroup>()->Show(false);
    Clip(false);
    sky->SetActive(front == Front::Chapter);
    FrontInView() = front;
  }

  engine::RunningTween Slide(engine::Frame& frame, float x) const {
    return engine::Tween(frame)
        .To(engine::kAnchoredX, x, slideTime)
        .Ease(engine::Ease::InOutCubic)
        .InRealTime();
  }

  // Glows and scenery reach beyond a front, and must not lie over the other one.
  void Clip(bool on) const {
    for (const auto& front : fronts) front->Get<engine::Mask>()->SetEnabled(on);
  }

  engine::Ref<engine::Frame> fronts[2];
};
DESCRIBE(HomeFronts, sky, chapter, fleet, opensOnFleet, slideTime);

// The button on a front that leads to the other one.
class FrontButton : public engine::Component {
 public:
  void ShowChapter() { object->GetAbove<HomeFronts>()->ShowChapter(); }
  void ShowFleet() { object->GetAbove<HomeFronts>()->ShowFleet(); }
};
DESCRIBE(FrontButton, ShowChapter, ShowFleet);

}  // namespace game::home
