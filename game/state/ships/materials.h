// The chapter mode's revive items, which are apart from the account's currency of that name, and what the
// chapter's currencies and materials look like.
#pragma once

#include "engine/value/ordered_map.h"
#include "game/state/rewards/reward_looks.h"

namespace game::ships {

// Counts of the open account, kept on this device.
namespace BrinMaterialData {

using rewards::OtherMaterial;

void GetData();  // reads the file again, and makes it if there is none
const engine::OrderedMap<OtherMaterial, int>& DictMaterialData();
int GetMaterial(OtherMaterial material);
bool CheckEnoughMaterial(OtherMaterial material, int consume);  // false for one that the player never had
void ChangeMaterial(OtherMaterial material, int num);           // not below 0

}  // namespace BrinMaterialData

// assets/config/BrinCAMManager.json. A key without an entry throws std::out_of_range.
struct BrinCAMManager {
  using Info = rewards::SO_ItemInfo;

  engine::OrderedMap<rewards::CurrencyType, Info> currencies;
  engine::OrderedMap<rewards::ChestRarity, Info> chestKeys;
  engine::OrderedMap<rewards::EItemType, Info> recipes;
  engine::OrderedMap<rewards::OtherMaterial, Info> others;

  static const Info* GetItemInfo(const rewards::GiftData& gift);  // nullptr for a piece of gear
  static const Info& GetCurrencyInfo(rewards::CurrencyType currency);
  static const Info& GetChestKeyInfo(rewards::ChestRarity key);
  static const Info& GetRecipeInfo(rewards::EItemType type);
  static const Info& GetOtherMaterialInfo(rewards::OtherMaterial material);
};

}  // namespace game::ships
