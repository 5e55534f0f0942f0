// The pickups that show a ship: one turns the player into it, the other calls it as a wingman.
#pragma once

#include "engine/draw/sprite.h"
#include "game/battle/drops/bonus_item_object.h"
#include "game/data/ship_id.h"

namespace game {

class BonusItemObjectShip : public BonusItemObject {
 public:
  engine::Ref<engine::Sprite> emblem;
  std::vector<engine::PictureRef> pictures;  // by ship index

  void Offer(ShipIndex ship);

 protected:
  void ShowChange() const;
  ShipIndex offered;
};

class BonusItemObjectChangeShip : public BonusItemObjectShip {
 protected:
  bool GiveBonus() override;
};

class BonusItemObjectCallSupportShip : public BonusItemObjectShip {
 protected:
  bool GiveBonus() override;
};

}  // namespace game
