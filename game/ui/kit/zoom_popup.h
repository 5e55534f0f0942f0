// A dialog that grows a little as it opens, and shrinks as it closes.
#pragma once

#include "engine/tween/tween.h"
#include "game/core/constants.h"
#include "game/ui/popups/base_popup.h"

namespace game::kit {

class ZoomPopup : public BasePopupUI {
 public:
  void Opened() override { Zoom(Const::uiScaleNormal); }
  void ClosePopup() override {
    Zoom(Const::uiScale90);
    BasePopupUI::ClosePopup();
  }

 private:
  void Zoom(engine::Vec3 to) {
    engine::Tween(object->Find("Panel")).ScaleTo(to, Const::timeUIScale).InRealTime();
  }
};

}  // namespace game::kit
