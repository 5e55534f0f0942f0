// The small dialog above a node of the talent tree: what the talent gives, and the button that unlocks it.
#pragma once

#include "game/meta/chapter/talents/talent_button.h"
#include "game/ui/popups/base_popup.h"

namespace game::chapter {

class DialogUpgradeTalent : public BasePopupUI {
 public:
  void Show(const TalentButtonUINew& node);
  void Upgrade();

  void LateUpdate() override;

 private:
  Ref<const TalentButtonUINew> shown;
  bool isButtonUnlockAvail = false;  // off: the button shows its price in red and only closes the dialog
};

}  // namespace game::chapter
