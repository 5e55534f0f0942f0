// Dialogs whose whole content is in their templates.
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/state/chapter/talents/talent_type.h"
#include "game/ui/popups/base_popup.h"

namespace game::home {

class DialogTalentHow : public BasePopupUI {};
DESCRIBE(DialogTalentHow);

// A bubble that tells of one talent.
class TalentInfoUI : public engine::Component {
 public:
  Ref<engine::Image> imgBubble;
  Ref<engine::Label> labelTitle, labelDes;
  engine::Vec2 vectorOffset;
  engine::Color colorCurr{89 / 255.f, 217 / 255.f, 129 / 255.f, 225 / 255.f};
  engine::Color colorNext{89 / 255.f, 98 / 255.f, 217 / 255.f, 225 / 255.f};
  chapter::TalentType lastTalentSelect = chapter::TalentType::None;

  void Close() { object->SetActive(false); }
};
DESCRIBE(TalentInfoUI, imgBubble, labelTitle, labelDes, vectorOffset, colorCurr, colorNext, lastTalentSelect,
         Close);

// A chapter's result is not hidden when its object is switched off, so it is back when that is on again.
class DialogWinChapter : public BasePopupUI {
 public:
  void Disabled() override {}
};
DESCRIBE(DialogWinChapter);

class DialogLoseChapter : public DialogWinChapter {};
DESCRIBE(DialogLoseChapter);

}  // namespace game::home
