/*
 * Draws a lineup and keeps grey and marker in step with the current index. Setup gives each slot
 * its ship's skeleton, and SetShips and NextShip then change the index. Grey is worked out anew
 * for all slots on each change.
 */
#include "game/battle/versus/screens/ship_strip.h"

#include "engine/value/log.h"
#include "game/app/catalogs.h"
#include "game/fx/looks/colors.h"
#include "game/ui/kit/view.h"

namespace game::versus {

DESCRIBE(ShipSelectPvPUI, shipIndex);
DESCRIBE(PvPShipSelectUI, selectedImg);

void PvPShipSelectUI::Setup(const pvp::Lineup& ships, int current) {
  for (const ShipSelectPvPUI* slot : object->AllBelow<ShipSelectPvPUI>(true)) {
    const ShipIndex ship = ships.at(slot->shipIndex).Index();
    kit::View(slot->object).SetPicture({}, engine::Config<MenuFigures>().ships.at(ship.value).skeleton);
  }
  SetShips(current);
  // SetShips has already placed the marker; this second move corrects it once the layout has run.
  Run(MoveMarkerNextTick());
}

void PvPShipSelectUI::SetShips(int current) {
  shipIndex = current;
  GreyBefore(current);
  MoveMarker();
}

// By then the slots are laid out.
engine::Routine PvPShipSelectUI::MoveMarkerNextTick() {
  co_await engine::NextTick();
  MoveMarker();
}

void PvPShipSelectUI::MoveMarker() {
  for (const ShipSelectPvPUI* slot : object->AllBelow<ShipSelectPvPUI>(true)) {
    if (selectedImg && slot->shipIndex == shipIndex)
      selectedImg->SetAnchoredPosition(slot->Get<engine::Frame>()->AnchoredPosition());
  }
}

// An unknown user or an unchanged index does nothing.
void PvPShipSelectUI::SetShips(const std::string& userID) {
  const auto* other = pvp::KtPvPConfig::Instance()->otherUserDataRuntimeDict.Find(userID);
  if (other && other->shipUsingIndex != shipIndex) SetShips(other->shipUsingIndex);
}

// From index 0 this greys slot 0 and moves the marker to slot 1. On the last ship it greys the
// whole strip, but the index stays, so it never points past the lineup.
void PvPShipSelectUI::NextShip() {
  GreyBefore(shipIndex + 1);
  if (shipIndex + 1 == pvp::kLineupSize) return engine::LogInfo("Error !!!!!!!!!!!!!!!!!! no ship is left");
  ++shipIndex;
  Run(MoveMarkerNextTick());
}

void PvPShipSelectUI::GreyBefore(int first) {
  for (const ShipSelectPvPUI* slot : object->AllBelow<ShipSelectPvPUI>(true))
    slot->Get<KtGrayscaleUI>()->SetValue(slot->shipIndex < first ? 1 : 0);
}

}  // namespace game::versus
