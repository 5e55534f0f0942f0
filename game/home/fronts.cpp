// The scene "Home" has two fronts side by side: the chapter mode's tabs and the fleet's hub. Each is made
// when it is first shown, and then lives on beside the screen until the scene is left.
#include "engine/file/preferences.h"
#include "engine/input/input.h"
#include "engine/object/template.h"
#include "engine/tween/tween.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fade_group.h"
#include "engine/ui/mask.h"
#include "engine/ui/properties.h"
#include "game/app/back_system.h"
#include "game/app/game_manager.h"
#include "game/app/loading.h"
#include "game/app/progress.h"
#include "game/state/chapter/chapter_hubs.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/progress/home/home_hub.h"
#include "game/state/progress/map_suggestion.h"
#include "game/state/progress/stages/tutorial_manager.h"
#include "game/ui/kit/arrivals_shown.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::home {

// Kept over all scenes: knows which front the player is coming back to.
class WayHome : public OSingeton<WayHome> {
 public:
  Front front = Front::Chapter;
  bool leadsToTalents = false;

  void Created() override {
    OSingeton::Created();
    engine::App().scenes.leaving.Add(this, &WayHome::Leaving);
  }

 private:
  void Leaving(const std::string& scene) {
    const std::optional<SceneName> name = engine::FromName<SceneName>(scene);  // none for a test scene
    const bool wasRun = IsBattle(scene) && IsRun(GameManager::Instance()->modePlay);
    if (name == SceneName::Home) {
      front = FrontInView().value_or(front);
    } else {
      front = !name || name == SceneName::NEW_Init || wasRun ? Front::Chapter : Front::Fleet;
      ShownInVisit().clear();
    }
  }
};
DESCRIBE(WayHome);

class HomeFronts : public engine::Component, public Closable {
 public:
  engine::Ref<engine::SceneObject> sky;  // behind the chapter's front; the fleet's has its own
  engine::TemplateRef chapter, fleet;
  bool opensOnFleet = false;  // wherever the player comes from
  float slideTime = 0.45f;

  void ShowChapter() {
    chapter::ChapterVelmOther::Hubs().evtOpenTabByEvent.Raise(chapter::kHomeTab);
    Run(SlideTo(Front::Chapter));
  }
  // A new player flies the tutorial first. Then the fleet is only a map, until it has a home.
  void ShowFleet() {
    const bool isTaught = progress::TutorialManager::IsFinished();
    const bool hasHome = CampaignProgress::Get().HasFleetHome();
    if (isTaught && hasHome) return void(Run(SlideTo(Front::Fleet)));
    FrontInView().reset();
    WayHome::Instance()->front = Front::Fleet;  // an account that is past the tutorial comes back here
    GameManager::Instance()->modePlay = GamePlayMode::Campaign;
    GameManager::Instance()->trialModePlay = TrialModePlay::NORMAL;
    progress::IsSuggestSelectLevel() = !hasHome;
    isTaught ? WaitScene::Instance()->LoadScene(SceneName::NEW_SelectLevel)
             : WaitScene::Instance()->LoadNextScene();
  }

  // Until the player goes on to another tab, back leads from them to the fleet.
  void ShowTalents() { Run(OpenTalents()); }
  void Close(ClosedBy) override { ShowFleet(); }

  void Created() override {
    const bool leadsToTalents = std::exchange(WayHome::Instance()->leadsToTalents, false);
    const Front last = CampaignProgress::Get().HasFleetHome() && !leadsToTalents ? WayHome::Instance()->front
                                                                                 : Front::Chapter;
    const Front first = opensOnFleet ? Front::Fleet : last;
    FrontInView() = first;
    Made(first);
    sky->SetActive(first == Front::Chapter);
    if (leadsToTalents) ShowTalents();
    chapter::ChapterVelmOther::Hubs().evtChangeTabHome.Add(this, &HomeFronts::TabChanged);
  }
  void Destroyed() override {
    FrontInView().reset();
    BackSystem::Remove(*this);  // else the next scene's first press would be lost
  }

 private:
  engine::Frame& Made(Front front) {
    engine::Ref<engine::Frame>& made = fronts[static_cast<int>(front)];
    if (!made)
      made = Clone(front == Front::Fleet ? *fleet : *chapter, {.parent = object}).Get<engine::Frame>();
    return *made;
  }

  engine::Routine OpenTalents() {
    co_await SlideTo(Front::Chapter);
    co_await UntilInView(Front::Chapter);
    co_await engine::NextTick();  // a new front listens once it has started
    chapter::ChapterVelmOther::Hubs().evtOpenTabByEvent.Raise(chapter::kTalentsTab);
    BackSystem::Instance()->Push(*this);
  }
  void TabChanged(int tab) {
    if (tab != chapter::kTalentsTab) BackSystem::Remove(*this);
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

// The fleet has the chapter's talents, so whoever asks for them is led to their tab.
const BeforeShow talentsAsked("ShowDialogTalent", [](const auto&) {
  if (auto* fronts = engine::Objects().FindFirst<HomeFronts>()) return fronts->ShowTalents();
  WayHome::Instance()->leadsToTalents = true;
  WaitScene::Instance()->LoadScene(SceneName::Home);
});

// The button on a front that leads to the other one.
class FrontButton : public engine::Component {
 public:
  void ShowChapter() { object->GetAbove<HomeFronts>()->ShowChapter(); }
  void ShowFleet() { object->GetAbove<HomeFronts>()->ShowFleet(); }
};
DESCRIBE(FrontButton, ShowChapter, ShowFleet);

// On the way to the fleet: points at it once, when the first run is over, however it ended, and its rewards
// have been taken. The next touch, wherever it is, ends that; a dialog that opens by itself only interrupts
// it.
class FleetInvitation : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> pointer;

  void Start() override {
    if (!progress::TutorialManager::IsFinished() && !engine::Prefs().Has(kGiven)) Run(Invite());
  }

 private:
  static constexpr char kGiven[] = "fleetInvitation";
  static constexpr float kRewardsAreOpen = 1.5f;  // real seconds after the home's start

  engine::Routine Invite() {
    const auto isTouched = [] { return engine::Input::Get().pointer.wentDown; };
    do {
      do co_await engine::RealSeconds(kRewardsAreOpen);
      while (!IsPlayerFree());
      pointer->SetActive(true);
      co_await engine::Until([&] { return isTouched() || !IsPlayerFree(); });
      pointer->SetActive(false);
    } while (!isTouched());
    engine::Prefs().Set(kGiven, 1);
  }
  bool IsPlayerFree() const {
    const bool isOnScreen = std::abs(object->WorldPosition().x) < engine::Canvas::kReference.x / 200;
    return isOnScreen && FrontInView() == Front::Chapter && kit::IsNothingOpen() &&
           !chapter::ChapterSavingManager::GetPlayingData().HoldsRun();
  }
};
DESCRIBE(FleetInvitation, pointer);

}  // namespace game::home
