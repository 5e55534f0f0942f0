// The choice of an avatar: "popups/dialogavatar".
#include "engine/tween/tween.h"
#include "game/core/ui/ui_extension.h"
#include "game/state/social/avatars.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/canvas_popup.h"

namespace game::social {

// One avatar of the dialog, grey and deaf to touches while it is not available. It stores no
// selection of its own: IsSelected compares avaID with the manager's choice, and changed() tells
// each button to drop its highlight once another is chosen.
class AvatarButton : public engine::Component {
 public:
  std::array<engine::Color, 2> color;  // of its frame: not selected, selected

  void Init(const AvatarConf& avatar) {
    const bool isAvatarAvail = avatar.avatarDefedency.isAvaAvail();
    avaID = avatar.idAva;
    Parts().Get<engine::Image>("Face").picture = avatar.sprAva;
    Tint(IsSelected());
    engine::FadeGroup& group = *Get<engine::FadeGroup>();
    group.grey = isAvatarAvail ? 0 : 1;
    group.catchesTouches = isAvatarAvail;
    engine::Tween(group).To(&engine::FadeGroup::alpha, 1, 0.2f).From(0.f);
  }

  void Select() {
    // A touch on the selected avatar does nothing, and a choice that the manager turns down starts
    // no blinking.
    if (!IsSelected() && AvatarManager::Choose(avaID)) blinking = Run(Blink());
  }
  void DisAppear() { engine::Tween(Get<engine::FadeGroup>()).To(&engine::FadeGroup::alpha, 0, 0.1f); }

  void Created() override { AvatarManager::changed().Add(this, &AvatarButton::FollowChoice); }

 private:
  kit::View Parts() const { return object; }
  bool IsSelected() const { return AvatarManager::avaID() == avaID; }
  // The bool serves as index: false takes color[0], true color[1].
  void Tint(bool selected) { Get<engine::Image>()->color = color[selected]; }

  void FollowChoice() {
    if (IsSelected()) return;  // it lights up as it blinks
    // Blink ends by tinting the frame as selected, so it has to stop before the highlight is
    // removed.
    blinking.Stop();
    Tint(false);
  }

  // Waits 0.4 seconds, flickers through four tints of 0.01 each, and stays lit after about 0.44
  // seconds.
  engine::Routine Blink() {
    co_await engine::Seconds(0.4f);
    for (const bool on : {true, false, true, false}) {
      Tint(on);
      co_await engine::Seconds(0.01f);
    }
    Tint(true);
  }

  int avaID = 0;
  engine::RunningRoutine blinking;
};
DESCRIBE(AvatarButton, color, Select);

class DialogSelectAvatar : public BasePopupUI {
 public:
  Ref<AvatarButton> avatarEx;

  void Opened() override { filling = Run(FillButtons()); }

  void ClosePopup() override {
    // Stopped first, or the routine would go on fading buttons in while the loop below fades them
    // out.
    filling.Stop();
    for (const Ref<AvatarButton>& button : gobAvatars) button->DisAppear();
    BasePopupUI::ClosePopup();
  }

 private:
  // Buttons appear 0.02 seconds apart, so the tenth follows the first after 0.18 seconds. A clone
  // is made when i reaches the end of gobAvatars; a later opening uses the same buttons again and
  // just calls Init.
  engine::Routine FillButtons() {
    const std::vector<AvatarConf> avatars = AvatarManager::avatarConfs();
    for (size_t i = 0; i < avatars.size(); ++i) {
      if (i == gobAvatars.size())
        gobAvatars.push_back(
            engine::Clone(*avatarEx->object, {.parent = avatarEx->object->Parent()}).Get<AvatarButton>());
      gobAvatars[i]->object->name = "Avatar" + std::to_string(avatars[i].idAva);
      gobAvatars[i]->object->SetActive(true);
      gobAvatars[i]->Init(avatars[i]);
      co_await engine::Seconds(0.02f);
    }
  }

  std::vector<Ref<AvatarButton>> gobAvatars;
  engine::RunningRoutine filling;
};
DESCRIBE(DialogSelectAvatar, avatarEx);

}  // namespace game::social
