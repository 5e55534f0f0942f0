// One piece of ship equipment. The server owns it; the game keeps a copy under the server's id.
//
//   ItemData preview{.name = ItemName::LaserGun, .type = ItemType::Weapon, .rarity = ItemRarity::Epic};
//   Item(preview).so->GetBaseValueByData(preview, 0).value
#pragma once

#include <span>

#include "engine/draw/picture.h"
#include "engine/event/ref.h"
#include "game/data/ship_id.h"
#include "game/state/ships/equipment/item_name.h"
#include "protocol/item_rules.h"
#include "protocol/messages/item.h"

namespace game::ships {

using protocol::ItemRawData;
using protocol::ModRawData;

struct ItemData {
  std::string id = {};  // empty for a preview
  ItemName name = ItemName::Null;
  ItemType type = ItemType::Weapon;
  ItemRarity rarity = ItemRarity::Common;
  ItemTier tier = ItemTier::TierA;
  int level = 1;
  ShipNumber shipEquipt = kNoShip;  // the ship that wears it
  std::vector<ModRawData> modifiers = {};

  static ItemData Random();  // a test item, which the server does not know
  // Whether every value is in its range, so that tables can be read with it.
  bool IsValid() const;
};

// None, and a warning, for a record with a value out of range.
std::optional<ItemData> Convert(const ItemRawData& raw);
std::vector<ItemData> ConvertItemData(const std::vector<ItemRawData>& records);  // the valid ones

enum class BaseValueItem { AttackDmg, HP, Armor };
ENUM_NAMES(BaseValueItem, AttackDmg, HP, Armor);

// What all items of one name share: assets/config/equipment/items.json.
struct ItemSO {
  struct Info {
    BaseValueItem baseValue = BaseValueItem::AttackDmg;
    int base = 0, add = 0;  // at level 1 and tier A, and for each level
  };
  struct Stat {
    int value = 0;
    BaseValueItem kind = BaseValueItem::AttackDmg;
  };
  struct TierGain {
    float multiplier;  // of the base
    int step;          // more for each level
  };

  ItemName itemName = ItemName::Null;
  std::string itemNameStr;
  ItemType itemType = ItemType::Weapon;
  engine::PictureRef icon;
  std::array<std::vector<Info>, protocol::kRarities> infoContainer;

  ItemName GetItemName() const { return itemName; }
  const std::string& GetItemNameStr() const { return itemNameStr; }
  ItemType GetItemType() const { return itemType; }
  const engine::PictureRef& GetIcon() const { return icon; }
  std::span<const Info> GetInfoByRarity(ItemRarity rarity) const;  // none for an unknown rarity
  int GetBaseValueNumber(ItemRarity rarity) const { return static_cast<int>(GetInfoByRarity(rarity).size()); }
  std::string GetInfoBaseStr() const;  // the label of its first stat
  EquipmentWeaponType GetWeaponType() const { return ships::GetWeaponType(itemName); }

  static TierGain MultiplyBaseValueByTier(ItemTier tier);
  static Stat GetBaseValueByData(const Info& info, int level, ItemTier tier);
  Stat GetBaseValueByData(int level, ItemRarity rarity, ItemTier tier, int index) const;  // 0 past the last
  Stat GetBaseValueByData(const ItemData& item, int index) const {
    return GetBaseValueByData(item.level, item.rarity, item.tier, index);
  }
};

// An item with its definition. The inventory owns the player's items and changes them; a screen holds a
// Ref<Item>, which is empty once the item has been fused or recycled.
class Item : public engine::Referable {
 public:
  explicit Item(ItemData from) { Replace(std::move(from)); }
  void Replace(ItemData newData);
  // Both change only the game's copy. The caller tells the server and calls InventoryRuntimeManager::Changed.
  void ChangeShipHolding(ShipNumber ship) { data.shipEquipt = ship; }
  void ChangeModifier(std::vector<ModRawData> modifiers) { data.modifiers = std::move(modifiers); }
  int GetPropertyValueRuntime() const;

  ItemData data;
  const ItemSO* so = nullptr;  // nullptr for a name without a definition
};

}  // namespace game::ships
