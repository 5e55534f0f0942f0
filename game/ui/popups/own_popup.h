// A screen's own copy of a dialog, beside the registry's: loaded once, and gone with the screen.
//
//   OwnPopup itemDetail{&CanvasPopup::GetItemDetailPopupInInventory};
//   itemDetail.Show(*rectContainer, ItemChoice{item});
#pragma once

#include "game/ui/popups/canvas_popup.h"

namespace game {

class OwnPopup : public engine::Referable {
 public:
  using Getter = void (CanvasPopup::*)(engine::SceneObject& parent, CanvasPopup::Then then);
  explicit OwnPopup(Getter load) : load(load) {}

  template <class Record>
  void Show(engine::SceneObject& parent, Record arguments) {  // nothing, if it can't be loaded
    Get(parent, {this, [arguments = std::move(arguments)](BasePopupUI& loaded) {
                   CanvasPopup::ShowLoaded(loaded, arguments);
                 }});
  }
  void Preload(engine::SceneObject& parent) { Get(parent, {}); }

 private:
  void Get(engine::SceneObject& parent, engine::Callback<BasePopupUI&> then);

  Getter load;
  Ref<BasePopupUI> popup;
  bool isLoading = false;
  engine::Callback<BasePopupUI&> waiting;  // the newest caller while it loads
};

}  // namespace game
