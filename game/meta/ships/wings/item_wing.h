// The cell of one wing: "hangar/wings/cell". A touch opens the wing's dialog.
#pragma once

#include "engine/object/component.h"
#include "game/state/ships/wings.h"

namespace game::ships {

class ItemWing : public engine::Component {
 public:
  static constexpr int kExpPerUse = 10;

  WingType wingType = WingType::WingBase;
  ItemRarity rarity = ItemRarity::Mythical;
  int lv = 1, timeUseWing = 0;

  void Setup(WingType type, bool anim);  // `anim`: the wing moves
  int Exp() const { return timeUseWing * kExpPerUse; }
  const WingSO& GetSO() const { return *WingManager::GetWingSO(wingType); }
  void SetBgLevel(bool show);
  void OnBtnClick();
};

}  // namespace game::ships
