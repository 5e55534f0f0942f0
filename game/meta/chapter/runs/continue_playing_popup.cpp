// Asks whether the run that the continue save holds is to go on.
#include "game/meta/chapter/planet_looks.h"
#include "game/meta/chapter/runs/new_run.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/chapter/run_start.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

class ContinuePlayingPopUp : public PopUpBase {
 public:
  void Opened() override {
    const PlayingSaveData& run = ChapterSavingManager::GetPlayingData();
    const kit::View parts(object);
    parts.SetText("Question", engine::Wording::Key("run-continue-question", std::max(run.levelPlaying, 1)));
    const std::optional<int> trial = run.marks.trial;
    parts.SetPicture("Sign", trial ? kTrialLooks.at(*trial).Crest() : "chapter_home/tab_home");
    parts.Show("Trial", trial.has_value());
    if (trial) parts.SetText("Trial", TrialName(run.levelPlaying - 1, *trial));
    // Without the energy for a new run there is nothing to give this one up for.
    const bool canDecline = ChapterCurrency::isEnough(CurrencyType::Energy, kRunEnergy);
    parts.Show("Decline", canDecline);
    parts.Show("Lost", canDecline);
    parts.SetText("Lost", GoldGivenUp(run.gold));
  }

  void Confirm() {
    CloseByBackSystem();
    ContinueRun();
  }
  void Decline() {
    ChapterSavingManager::ClearPlayingData();  // first, for whoever waits for the answer
    CloseByBackSystem();
  }
};
DESCRIBE(ContinuePlayingPopUp, Confirm, Decline);

void BeginNewRun(const engine::Callback<>& begin) {
  const auto isFree = [] { return !ChapterSavingManager::GetPlayingData().HoldsRun(); };
  if (IsRunStarting()) return;
  if (isFree()) return begin();
  const auto answered = [=] {
    if (isFree()) begin();
  };
  CanvasPopup::instance()->Show("ShowContinuePlayingPopUp", {.closed = {begin.Owner(), answered}});
}

}  // namespace game::chapter
