// Dialogs whose whole content is in their templates.
#include "engine/tween/tween.h"
#include "game/core/constants.h"
#include "game/ui/popups/base_popup.h"

namespace game::home {

class DialogTalentHow : public BasePopupUI {
 public:
  void Opened() override { ScalePanel(Const::uiScaleNormal); }
  void ClosePopup() override {
    ScalePanel(Const::uiScale90);
    BasePopupUI::ClosePopup();
  }

 private:
  void ScalePanel(engine::Vec3 to) {
    engine::Tween(rectPopup->object).ScaleTo(to, Const::timeUIScale).InRealTime();
  }
};
DESCRIBE(DialogTalentHow);

// A chapter's result is not hidden when its object is switched off, so it is back when that is on again.
class DialogWinChapter : public BasePopupUI {
 public:
  void Disabled() override {}
};
DESCRIBE(DialogWinChapter);

class DialogLoseChapter : public DialogWinChapter {};
DESCRIBE(DialogLoseChapter);

}  // namespace game::home
