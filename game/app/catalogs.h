// Pictures and texts that menus look up: assets/config/RecipeConfig.json, SpriteSO.json and TipSO.json.
//
//   image->picture = engine::Config<RecipeSO>("RecipeConfig").GetRecipeConfig(RecipeType::Chip).sprRecipe;
#pragma once

#include "engine/asset/config.h"
#include "engine/draw/picture.h"
#include "engine/value/enum_names.h"

namespace game {

enum class RecipeType { Weapon = 1, CoreEnergy, Armor, Chip, Wing };
ENUM_NAMES(RecipeType, Weapon, CoreEnergy, Armor, Chip, Wing);
enum class SpriteEnum { ShopActiveVideo, ShopDeActiveVideo, ShopActiveVideoPart, ShopDeActiveVideoPart };
ENUM_NAMES(SpriteEnum, ShopActiveVideo, ShopDeActiveVideo, ShopActiveVideoPart, ShopDeActiveVideoPart);

struct RecipeConfig {
  RecipeType recipeType = RecipeType::Weapon;
  engine::PictureRef sprRecipe;
};
struct RecipeSO {
  std::vector<RecipeConfig> recipeConfigs;
  const RecipeConfig& GetRecipeConfig(RecipeType type) const;  // throws std::out_of_range
};

struct SpriteElem {
  SpriteEnum spriteEnum = SpriteEnum::ShopActiveVideo;
  engine::PictureRef sprite;
};
struct SpriteSO {
  std::vector<SpriteElem> spriteElems;
  const engine::PictureRef& GetSprite(SpriteEnum which) const;
};

struct TipSO {
  std::vector<std::string> strTips;
};

}  // namespace game
