// The account's one change of name: "popups/changeNamePopUp".
#include "engine/ui/input_field.h"
#include "game/state/social/chat/player_texts.h"
#include "game/state/social/profile/player_profile.h"
#include "game/ui/kit/view.h"
#include "game/ui/notices/toasts.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::social {

// Checks the typed name, asks for confirmation, and then passes the text on to social::Rename. The
// text waits in the field while the question is open. Both answers empty it, but a yes also closes
// the popup, while a no leaves it open for another try.
class ChangeNamePopUp : public BasePopupUI {
 public:
  void Opened() override { Field().limit = kLongestName; }

  void Rename() {
    using engine::Wording;
    const std::optional<std::string> name = NameFrom(Field().text);
    if (!name) return ToastManager::Refuse(engine::Texts::Of("profile-name-too-short"));
    CanvasPopup::instance()->ShowDialogConfirm(
        Wording::Key("profile-rename"), Wording::Key("profile-rename-sure", WithoutMarkup(*name)),
        {this, &ChangeNamePopUp::ConfirmRename}, {this, &ChangeNamePopUp::DeclineRename});
  }

  void ConfirmRename() {
    // Qualified because plain Rename would find the member, which takes no argument.
    social::Rename(Field().text);
    Field().SetText({});
    ClosePopup();
  }
  void DeclineRename() { Field().SetText({}); }

 private:
  engine::InputField& Field() const { return kit::View(object).Get<engine::InputField>("Field"); }
};
DESCRIBE(ChangeNamePopUp, Rename, ConfirmRename, DeclineRename);

}  // namespace game::social
