// The trials tab: a row for each passed planet and the next one, with a button for each difficulty.
#include "game/meta/chapter/home/chapter_home_tab_ui.h"
#include "game/meta/chapter/planet_looks.h"
#include "game/meta/chapter/runs/new_run.h"
#include "game/state/chapter/profile_rewards.h"
#include "game/state/chapter/run_start.h"
#include "game/state/rewards/reward_looks.h"
#include "game/ui/kit/dialogs/rewards_shown.h"
#include "game/ui/kit/widgets.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

// What a tapped difficulty hands to the popup. The status is the one read at the tap.
struct TrialChoice {
  int chapterIndex = 0, indexDiff = 0;
  ArenaStatus status = ArenaStatus::Open;
};
DESCRIBE(TrialChoice, chapterIndex, indexDiff, status);

// SetUp fills the popup for one trial and keeps the choice, because the start comes later, through
// ClickStart and StartAnew.
class ChapterArenaPopupPlay : public BasePopupUI, public Takes<TrialChoice> {
 public:
  void SetUp(const TrialChoice& choice) override {
    trial = choice;
    const ChapterArenaConfig& texts = PlayerDataManager::Planets().chapterArenaConfig;
    const kit::View parts(object);
    parts.SetText("Title", TrialName(trial.chapterIndex, trial.indexDiff));
    ShowPlanetOn(parts.Get<engine::Image>("Planet"), trial.chapterIndex);
    parts.SetPicture("Crest", kTrialLooks.at(trial.indexDiff).Crest());
    parts.SetText("About", texts.diffDes[trial.indexDiff]);
    parts.SetText("Reward/Text", texts.rewards[trial.indexDiff]);
    // A Claimed trial can be opened again too, but then without the reward line.
    parts.Show("Reward", trial.status == ArenaStatus::Open);
    parts.Get<kit::PriceButton>("Start").SetPrice(rewards::IconOf(CurrencyType::Energy), kRunEnergy,
                                                  &EnergyToPlay);
  }

  // StartAnew is handed over, not called, so BeginNewRun decides when it runs.
  void ClickStart() { BeginNewRun({this, &ChapterArenaPopupPlay::StartAnew}); }

 private:
  void StartAnew() {
    // On failure the popup stays open under the toast; it is hidden only once the trial has
    // started.
    if (!StartTrial(trial.chapterIndex, trial.indexDiff))
      return ToastManager::Refuse(engine::Texts::Of("trial-no-energy"));
    object->SetActive(false);
  }

  TrialChoice trial;
};
DESCRIBE(ChapterArenaPopupPlay, ClickStart);

class ChapterArenaUI : public engine::Component {
 public:
  Ref<kit::List> planets;

  // For the first half second there are no rows, and nothing listens for evtShowDialogArena.
  void Start() override { After(0.5f, &ChapterArenaUI::Open); }

  // A tap on a difficulty.
  void Click(int chapterIndex, int index) {
    // Read again at the tap, since the row may have been drawn before the status changed. Cleared
    // claims, Locked explains itself, and what is left opens the popup.
    const ArenaStatus status = Player().GetArenaMode(chapterIndex, index).status;
    if (status == ArenaStatus::Cleared) return Claim(chapterIndex, index);
    if (status == ArenaStatus::Locked) return ToastManager::Refuse(WhyLocked(chapterIndex).Now());
    // The event carries the status as an int; EvtShowDialogArena casts it back.
    ChapterVelmOther::Hubs().evtShowDialogArena.Raise(chapterIndex, index, static_cast<int>(status));
  }

  void EvtShowDialogArena(int chapterIndex, int index, int status) {
    CanvasPopup::instance()->Show("ShowArenaPlay",
                                  TrialChoice{chapterIndex, index, static_cast<ArenaStatus>(status)});
  }

  // Nothing happens unless a reward is waiting.
  void Claim(int chapterIndex, int index) {
    const std::vector<rewards::GiftData> gifts = ClaimTrialReward(chapterIndex, index);
    if (gifts.empty()) return;
    CanvasPopup::instance()->Show("ShowChapterDialogReward", kit::GiftsShown{gifts});
    // The claim changes what the row and the tab's badge should show, so both are brought up to
    // date.
    Refresh();
  }

 private:
  static PlayerDataManager& Player() { return *PlayerDataManager::Instance(); }
  // Planets are indexed from 0 and GetChapterPass is compared as a count: with 2 passed, 0 and 1
  // are passed and 2 is the next one.
  static bool IsPassed(int chapterIndex) { return chapterIndex < Player().GetChapterPass(); }
  // On a passed planet a lock can only be about an easier difficulty; otherwise the planet itself
  // has to be passed first.
  static engine::Wording WhyLocked(int chapterIndex) {
    return IsPassed(chapterIndex) ? engine::Wording::Key("play-beat-easier")
                                  : engine::Wording::Key("trial-pass-first", PlanetName(chapterIndex));
  }

  void Open() {
    // One row more than the planets passed, up to the last playable one: 2 passed give 3 rows, the
    // third being the planet still to pass.
    planets->Show(std::min(Player().GetChapterPass() + 1, kPlayableChapters),
                  {this, &ChapterArenaUI::ShowPlanet});
    ChapterVelmOther::Hubs().evtShowDialogArena.Add(this, &ChapterArenaUI::EvtShowDialogArena);
    Refresh();
  }

  void Refresh() {
    planets->Refresh();
    object->GetAbove<ChapterHomeTabUI>()->SetBadge(kTrialsTab, IsTrialRewardWaiting());
  }

  void ShowPlanet(kit::View row, int chapterIndex) {
    const std::string name = PlanetName(chapterIndex);
    const bool isPassed = IsPassed(chapterIndex);
    row.SetText("Name", isPassed ? engine::Wording::Key("trial-planet", chapterIndex + 1, name)
                                 : WhyLocked(chapterIndex));
    row.SetPicture({}, isPassed ? "kit/card" : "kit/card_done");
    engine::Image& picture = row.Get<engine::Image>("Planet");
    ShowPlanetOn(picture, chapterIndex);
    // Set after ShowPlanetOn, so that white stays whatever colour that call chose.
    if (!isPassed) picture.color = {1, 1, 1};
    for (int index = 0; index < kTrialDifficulties; ++index)
      ShowDifficulty(&row.Find(kTrialLooks[index].name), chapterIndex, index);
  }

  // Sets each part both ways, as Refresh draws over buttons that may show an older status. The box
  // stands for a reward to claim, the tick for one already taken.
  void ShowDifficulty(kit::View button, int chapterIndex, int index) {
    const ArenaStatus status = Player().GetArenaMode(chapterIndex, index).status;
    const bool isLocked = status == ArenaStatus::Locked;
    button.Show("Lock", isLocked);
    button.Show("Light", !isLocked);
    button.Show("Box", status == ArenaStatus::Cleared);
    button.Show("Tick", status == ArenaStatus::Claimed);
    button.Get<engine::Image>("Crest").color =
        isLocked ? ChapterVelmOther::ColorBlack : engine::Color{1, 1, 1};
    button.Get<engine::Image>("Line").color =
        isLocked ? ChapterVelmOther::ColorBlack : kTrialLooks[index].line;
    button.Get<engine::Image>("Light").color = kTrialLooks[index].line;
    // The indices are captured by value, because the tap comes long after this call has returned.
    button.OnClick({}, {this, [=, this] { Click(chapterIndex, index); }});
  }
};
DESCRIBE(ChapterArenaUI, planets);

}  // namespace game::chapter
