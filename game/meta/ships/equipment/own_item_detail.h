// A screen's own item detail popup, beside the registry's: made at its first use, and gone with the screen.
#pragma once

#include "game/state/ships/equipment/item_choice.h"
#include "game/ui/popups/base_popup.h"

namespace game::ships {

class OwnItemDetail : public engine::Referable {
 public:
  void Show(engine::SceneObject& parent, const ItemChoice& choice);  // nothing, if it can't be loaded

 private:
  void GetItemDetailPopup(engine::SceneObject& parent, engine::Callback<BasePopupUI&> then);

  Ref<BasePopupUI> itemDetailPopup;
};

}  // namespace game::ships
