// Asks whether the run that the continue save holds is to go on.
#include "game/state/chapter/chapter_currency.h"
#include "game/state/chapter/chapter_saving_manager.h"
#include "game/state/chapter/run_start.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::chapter {

class ContinuePlayingPopUp : public PopUpBase {
 public:
  void Opened() override {
    chapter = std::max(ChapterSavingManager::GetPlayingData().levelPlaying, 1);
    kit::View(object).SetText("Question", engine::Wording::Key("run-continue-question", chapter));
    // Without the energy for a new run there is nothing to give this one up for.
    kit::View(object).Show("Decline", ChapterCurrency::isEnough(CurrencyType::Energy, kRunEnergy));
  }

  void Confirm() {
    CloseByBackSystem();
    ContinueChapter(chapter - 1);
  }
  void Decline() {
    ChapterSavingManager::ClearPlayingData();  // first, for whoever waits for the answer
    CloseByBackSystem();
  }

 private:
  int chapter = 1;
};
DESCRIBE(ContinuePlayingPopUp, Confirm, Decline);

}  // namespace game::chapter
