/*
 * Looks up menu pictures by enum key and puts boss and ship skeletons on a shown figure. The
 * recipe and sprite catalogs share one linear search, which throws for a missing key instead of
 * returning a default. The descriptions at the end name the fields of the catalog types for the
 * engine.
 */
#include "game/app/catalogs.h"

namespace game {

namespace {
// With duplicate keys the first entry wins. The result refers into the vector itself, so changing
// the catalog can leave it dangling.
template <class Entry, class Key>
const Entry& Find(const std::vector<Entry>& entries, Key Entry::*key, Key wanted) {
  const auto found =
      std::find_if(entries.begin(), entries.end(), [&](const Entry& entry) { return entry.*key == wanted; });
  if (found == entries.end()) throw std::out_of_range("there is no " + engine::NameOf(wanted));
  return *found;
}
}  // namespace

const RecipeConfig& RecipeSO::GetRecipeConfig(RecipeType type) const {
  return Find(recipeConfigs, &RecipeConfig::recipeType, type);
}
const engine::PictureRef& SpriteSO::GetSprite(SpriteEnum which) const {
  return Find(spriteElems, &SpriteElem::spriteEnum, which).sprite;
}

void BossAsset::GetBossSData(engine::Skeleton& shown) const {
  shown.SetSkeleton({engine::Name(skeleton)});
  shown.SetSkin({});
}
void ShipsAsset::GetShipSData(engine::Skeleton& shown) const { shown.SetSkeleton({engine::Name(skeleton)}); }

DESCRIBE(RecipeConfig, recipeType, sprRecipe);
DESCRIBE(RecipeSO, recipeConfigs);
DESCRIBE(SpriteElem, spriteEnum, sprite);
DESCRIBE(SpriteSO, spriteElems);
DESCRIBE(BossAsset, name, skeleton);
DESCRIBE(ShipsAsset, eName, skeleton);
DESCRIBE(MenuFigures, bosses, ships);
DESCRIBE(BoosterDataSO, boosterType, pricex1, pricex5, sprite, levelUnlock, decs);
DESCRIBE(StarLevelRequire, hardRequire, crazyRequire);
DESCRIBE(StarRequireGameModeSO, levels);
DESCRIBE(SpriteResource, stones, iconShips);
DESCRIBE(TipSO, strTips);

}  // namespace game
