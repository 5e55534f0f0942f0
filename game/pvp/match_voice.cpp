// Shows what the match's state asks for, in whatever scene: its toasts and the versus screen.
#include "game/state/pvp/match/match_events.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::pvp {

class MatchVoice : public engine::Component {
 public:
  void Created() override {
    MatchNews().told.Add(this, [](const MatchNotice& notice) {
      ToastManager::Refuse(notice.text, 1, ToastType::Mid,
                           notice.isRed ? engine::Color{1, 0, 0} : engine::Color{1, 1, 1});
    });
    MatchNews().versusWanted.Add(this, &MatchVoice::WantVersus);
  }

 private:
  void WantVersus(bool wanted) {
    isVersusWanted = wanted;
    if (wanted) {
      CanvasPopup::instance()->Show("ShowPvPWaiting", ShowOptions{.shown = {this, &MatchVoice::VersusShown}});
    } else if (const Ref<BasePopupUI> open = std::exchange(pvpDetail, {}); open && open->IsOpen()) {
      open->ClosePopup();
    }
  }

  // The match may have started while the screen was loading.
  void VersusShown(BasePopupUI* popup) {
    pvpDetail = popup;
    if (!isVersusWanted) WantVersus(false);
  }

  bool isVersusWanted = false;
  Ref<BasePopupUI> pvpDetail;
};
DESCRIBE(MatchVoice);

}  // namespace game::pvp
