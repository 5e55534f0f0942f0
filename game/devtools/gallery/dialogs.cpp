// All dialogs there are, and everything else that lies over the screens for a moment.
#include "engine/ui/cell_list.h"
#include "game/app/restart.h"
#include "game/ui/notices/session_voice.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"
#include "game/ui/popups/highlight.h"

namespace game {

// Fills a list with one row for each entry of the popup table, and a click on a row opens the
// sample of that popup. The methods beside it each set off one dialog, note, toast, waiting layer,
// restart or guide with fixed sample texts, through the same entry points for the whole game.
// Start hooks up Fill before it sets the count, so that no row is asked for while nobody can fill
// it.
class DialogsPage : public engine::Component {
 public:
  engine::Ref<engine::CellList> rows;

  void Start() override {
    rows->onFill.Add(this, &DialogsPage::Fill);
    rows->SetCount(static_cast<int>(Table().size()));
  }

  void Ask() {
    // Either answer only shows a toast, whose text and color tell which of the two callbacks ran.
    CanvasPopup::instance()->ShowDialogConfirm(
        "Leave the battle?", "All that this run has found is lost.",
        {this,
         [] {
           ToastManager::ShowWithCustomColor("You left", {1, 0.3f, 0.3f});
         }},
        {this, [] {
           ToastManager::ShowWithCustomColor("On you go!", {0.3f, 1, 0.5f});
         }});
  }
  void Tell() { CanvasPopup::instance()->ShowDialogConfirmOK("Well done", "Chapter one is behind you."); }
  void Note() { SessionVoice::Instance()->Note("The server is under maintenance, please come back later!"); }
  void Toast() { ToastManager::Show("Copied"); }
  void TopToast() { ToastManager::Refuse("You have lost connection!", 2, ToastType::Top); }
  void Wait() { ServerProcessUI::Instance()->ShowWaiting(); }
  void Restart() {
    KtSceneSystem::RestartGame(ShowInfoWhenRestartType::Popup,
                               "The network connection is not stable. Please log in again.");
  }
  void Guide(engine::SceneObject* control) {
    TutorialHighlight::Instance()->ShowTutorialWithBTNLastStep(*control);
  }

 private:
  static const std::vector<PopupFacts>& Table() { return PopupTable::All(); }

  void Fill(engine::SceneObject* row, int index) {
    const std::string& key = Table()[index].name;
    row->Find("Text")->Get<engine::Label>()->SetText(key);
    engine::Button& button = *row->Get<engine::Button>();
    // A row may be filled again for another index; without this, a click would also open the
    // popups it stood for before.
    button.onClick.Clear();
    // The lambda holds its own copy of the key, so it does not depend on what the row shows later.
    button.onClick.Add(this, [key] { CanvasPopup::instance()->ShowSample(key); });
  }
};
DESCRIBE(DialogsPage, rows, Ask, Tell, Note, Toast, TopToast, Wait, Restart, Guide);

}  // namespace game
