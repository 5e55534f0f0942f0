/*
 * Show passes its work on as a callback, which runs at once if the popup is already held, and
 * otherwise when loading ends.
 */
#include "game/meta/ships/equipment/own_item_detail.h"

#include "game/ui/popups/canvas_popup.h"

namespace game::ships {

void OwnItemDetail::Show(engine::SceneObject& parent, const ItemChoice& choice) {
  // The choice is captured by copy, since loading may end after Show has returned.
  GetItemDetailPopup(parent, {this, [choice](BasePopupUI& popup) {
                                popup.object->SetActive(true);
                                popup.As<Takes<ItemChoice>>()->SetUp(choice);
                                if (!popup.IsOpen()) popup.OpenPopup();
                              }});
}

void OwnItemDetail::GetItemDetailPopup(engine::SceneObject& parent, engine::Callback<BasePopupUI&> then) {
  if (itemDetailPopup) return then(*itemDetailPopup);
  const auto loaded = [this, then](BasePopupUI* made) {
    if (!made) return;
    // The popup that arrives second is destroyed without running its callback, so the first one
    // keeps its choice.
    if (itemDetailPopup) return Destroy(*made->object);  // an earlier touch has loaded one
    itemDetailPopup = made;
    then(*made);
  };
  CanvasPopup::instance()->LoadPopupToOther(parent, "itemDetailPopup", {this, loaded});
}

}  // namespace game::ships
