// The chapter mode's gear: what is worn, and what that comes to.
#pragma once

#include "engine/object/template.h"
#include "game/core/singletons.h"
#include "game/state/rewards/gift_data.h"

namespace game::chapter {

using rewards::EItemName;
using rewards::EItemRarity;
using rewards::EItemType;

struct ItemOwner {
  std::string id;
  EItemName eItemName = EItemName::PlasmaBeamer;
  EItemRarity eItemRarity = EItemRarity::Common;
  int level = 1;
};

class EquipmentManager : public TSingleton<EquipmentManager> {
 public:
  engine::Event<EItemType, const std::string&> evtChangeEquipment;  // a slot was filled or emptied

  // Of the character with all that it wears, without talents.
  float GetDamageEquiped() const { return damage; }
  float GetHPEquiped() const { return hp; }
  const ItemOwner* GetItemEquipedSlot(EItemType slot) const { return worn.Find(slot); }  // or none
  // What the character stands on when it wears this board.
  static engine::TemplateRef GetSkateBoardModel(EItemName board);
  // The grade of a rarity: Common 0, Rare, Epic, Mythical, Unique, Legendary 5.
  static int ConvertRarityToInt(EItemRarity rarity);

  engine::OrderedMap<EItemType, ItemOwner> worn;
  float damage = 13, hp = 100;
};

}  // namespace game::chapter
