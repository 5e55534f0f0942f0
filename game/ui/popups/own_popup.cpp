/*
 * Loads the dialog at the first request and hands the same object to later ones; requests during
 * the load start no second one, and the newest replaces the one waiting.
 */
#include "game/ui/popups/own_popup.h"

namespace game {

void OwnPopup::Get(engine::SceneObject& parent, engine::Callback<BasePopupUI&> then) {
  if (popup) return then(*popup);
  if (then) waiting = std::move(then);  // loading ahead waits for nothing
  if (std::exchange(isLoading, true)) return;
  const auto loaded = [this](BasePopupUI* made) {
    isLoading = false;
    popup = made;
    // Emptied even after a failed load, so that a later Get starts afresh.
    const auto call = std::exchange(waiting, {});
    if (made) call(*made);
  };
  (*CanvasPopup::instance().*load)(parent, {this, loaded});
}

}  // namespace game
