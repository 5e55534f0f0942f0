// The three ships that the player brings into a match. A tap on a slot opens the ship list, and closing that
// stores the lineup; a complete one may be dragged into another order. Ships are indices here, -1 for none.
#pragma once

#include "engine/math/ease.h"
#include "engine/ui/image.h"
#include "game/state/pvp/match/pvp_config.h"
#include "game/ui/kit/view.h"
#include "game/ui/popups/base_popup.h"

namespace game::pvp {

// "arena/slot"
class EachSlotShipInPvp : public engine::Component {
 public:
  std::vector<engine::PictureRef> bgSpr;   // by position
  std::vector<Ref<engine::Image>> change;  // tinted with the position's color
  int index = 0;                           // its position
  int shipUsingThisSlot = -1;

  void OnClick();
  void SelectShip(int ship);  // for the slot that is being edited
  void ForceSelect(int ship);
  void Load(int ship);  // its figure
  void SetStatsDetail(int ship);
  void SetStatsDetailNull();
  void Reset();  // it looks empty, and keeps its ship
  void ConfirmSelectShip();
  void OnSwapListen() { Run(TakePositionAfterDrop()); }
  // While it is edited its ship grows, and it rises above the ship list.
  void DoSkeletonScale(bool focus, float seconds);
  void MoveUp(bool up, float seconds, engine::Ease ease);

  void Created() override;
  void Enabled() override;
  void Disabled() override { Reset(); }

 private:
  kit::View Parts() const { return object; }
  void TakePosition();
  engine::Routine TakePositionAfterDrop();
};

// Stands beside PopUpArena1v1.
class SelectShipArenaPopUp : public engine::Component {
 public:
  using Ships = std::array<int, kLineupSize>;

  std::vector<engine::Color> colors;  // by position
  engine::Vec2 oriSizeDelta;          // of a slot at rest

  const Ships& CurrentShipSelected() const { return currentShipsSelected; }
  Ships GetListShipUsing() const;  // as the slots show them, in their order on the screen
  void Reset();                    // what is stored stays
  void AddShipToList(int slot, int ship);
  void StoreOrder();  // a drag alone stores nothing
  void OnSelectBtnClick(EachSlotShipInPvp& slot);
  engine::Routine OnConfirmSelectShip();  // puts the edited slot back
  void OnSwapSlotListen() { After(0.1f, &SelectShipArenaPopUp::ReadOrder); }

  void Created() override;
  void Enabled() override;

 private:
  std::vector<EachSlotShipInPvp*> Slots() const;
  engine::Routine Focus(Ref<EachSlotShipInPvp> slot);
  void ReadOrder() { currentShipsSelected = GetListShipUsing(); }

  Ships currentShipsSelected{-1, -1, -1};
  engine::Token raised;  // keeps the edited slot above the ship list
};

}  // namespace game::pvp
