// The picture of one piece of gear on the background of its rarity: "chapter/gear/cell".
#pragma once

#include "engine/ui/image.h"
#include "game/state/chapter/gear/gear_draws.h"

namespace game::chapter {

class GearCell : public engine::Component {
 public:
  engine::Ref<engine::Image> imgBackground, imgIcon, imgType, imgSet;

  void ShowItem(EItemName name, EItemRarity rarity);
  void ShowRecipe(EItemType type);
  void ShowEmpty(EItemType slot);
};

}  // namespace game::chapter
