// A dialog of the heroic map. While it is open, drags do not scroll the map behind it.
#pragma once

#include "game/meta/campaign/heroic/scroll_3d.h"
#include "game/ui/popups/base_popup.h"

namespace game::campaign {

class PopupOverMap : public BasePopupUI {
 public:
  void Opened() override {
    mapBlock = KtScroll3D::isBlock().Ask();
    WhenClosed({this, [this] { mapBlock.End(); }});
  }

 private:
  engine::Token mapBlock;
};

}  // namespace game::campaign
