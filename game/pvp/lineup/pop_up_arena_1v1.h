// The screen before a public match, "popups/pvpArena": the lineup, and the button that looks for an opponent.
#pragma once

#include "engine/tween/tween.h"
#include "game/ui/popups/base_popup.h"

namespace game::pvp {

class PopUpArena1v1 : public BasePopupUI {
 public:
  // What the lineup's slots and the icons of its ship list share.
  int slotPicking = -1;                    // the slot that is being edited
  engine::Event<int> selectShipEvent;      // a ship index was chosen for it
  engine::Event<> confirmSelectShipEvent;  // the ship list has closed
  engine::Event<> onSwapSlotShipEvent;

  static Ref<PopUpArena1v1>& Instance();

  void ShowPlayBtn(bool val);
  void SetRoomId(const std::string& text);
  void ResetAll();
  void OnStartBtnClick();
  void OnSwapSlot() { onSwapSlotShipEvent.Raise(); }

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  engine::Routine OfferPlayIfComplete();

  engine::RunningTween sliding;  // of the play button
};

}  // namespace game::pvp
