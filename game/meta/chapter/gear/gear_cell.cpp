/*
 * Fills the four pictures of a gear cell for an owned piece, a recipe or an empty slot. Each way
 * sets all four, so a reused cell keeps nothing of what it showed before.
 */
#include "game/meta/chapter/gear/gear_cell.h"

namespace game::chapter {

void GearCell::ShowItem(EItemName name, EItemRarity rarity) {
  imgBackground->picture = GetBackgroundItemRarity(rarity);
  imgIcon->picture = GetIconItem(name);
  imgType->picture = GetIconItemType(GetItemTypeFromName(name));
  imgSet->object->SetActive(IsSetElemental(name));
}

// ShowEmpty comes first for the type picture and the hidden set mark. Called last, it would
// overwrite the recipe's background and icon.
void GearCell::ShowRecipe(EItemType type) {
  ShowEmpty(type);
  imgBackground->picture = GetBackgroundRecipeRarity(EItemRarity::Common);
  imgIcon->picture = GetIconMaterials(type);
}

void GearCell::ShowEmpty(EItemType slot) {
  imgBackground->picture.Set("gear/slot_empty");
  imgIcon->picture.Set("gear/slot_add");
  imgType->picture = GetIconItemType(slot);
  imgSet->object->SetActive(false);
}

DESCRIBE(GearCell, imgBackground, imgIcon, imgType, imgSet);

}  // namespace game::chapter
