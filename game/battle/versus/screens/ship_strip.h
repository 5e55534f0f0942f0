// A lineup as three icons: lost ships are grey, and a marker lies on the one that flies.
// assets/templates/versus/strip.json.
#pragma once

#include "engine/ui/frame.h"
#include "game/state/pvp/match/pvp_config.h"

namespace game::versus {

// A slot of the strip.
class ShipSelectPvPUI : public engine::Component {
 public:
  int shipIndex = 0;  // its place in the lineup
};

class PvPShipSelectUI : public engine::Component {
 public:
  engine::Ref<engine::Frame> selectedImg;  // none on the result screen

  void Setup(const pvp::Lineup& ships, int current);
  void SetShips(int current);
  void SetShips(const std::string& userID);  // follows that opponent
  void NextShip();
  void DisableAllShip() { GreyBefore(pvp::kLineupSize); }

 private:
  void GreyBefore(int first);
  void MoveMarker();
  engine::Routine MoveMarkerNextTick();

  int shipIndex = 0;
};

}  // namespace game::versus
