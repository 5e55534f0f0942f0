// Pictures and texts that menus look up: each is a file in assets/config.
//
//   image->picture = engine::Config<RecipeSO>("RecipeConfig").GetRecipeConfig(RecipeType::Chip).sprRecipe;
#pragma once

#include "engine/asset/config.h"
#include "engine/draw/picture.h"
#include "engine/skeleton/skeleton.h"
#include "engine/value/enum_names.h"
#include "game/core/singletons.h"
#include "game/data/currency/booster_type.h"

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

enum class BossName {
  RedFalcon = 1,
  DeathBlader,
  FlashMachine,
  SamuraiZ,
  Faello,
  SpiderQueen,
  SuicideShark,
  DeathEye,
  Zeros,
  CyberFly,
  MetalJoker,
  Lycarus,
  VantaSquid,
  MatrixRay,
  CosmicRider,
  Optobuz
};
ENUM_NAMES(BossName, RedFalcon, DeathBlader, FlashMachine, SamuraiZ, Faello, SpiderQueen, SuicideShark,
           DeathEye, Zeros, CyberFly, MetalJoker, Lycarus, VantaSquid, MatrixRay, CosmicRider, Optobuz);
enum class ShipName { Sonar = 1, Skywarp, Amory, Hawkeye, Aurora, Nemesis, Blizzard, GhostBlader };
ENUM_NAMES(ShipName, Sonar, Skywarp, Amory, Hawkeye, Aurora, Nemesis, Blizzard, GhostBlader);

struct BossAsset {
  std::string name, skeleton;
  void GetBossSData(engine::Skeleton& shown) const;  // shows the boss on it, in its own skin
};
struct ShipsAsset {
  ShipName eName = ShipName::Sonar;
  std::string skeleton;
  void GetShipSData(engine::Skeleton& shown) const;
};
// The skeletons that show bosses and ships in menus.
struct MenuFigures {
  std::vector<BossAsset> bosses;  // in the order of BossName
  std::vector<ShipsAsset> ships;
  const BossAsset& Boss(BossName boss) const { return bosses.at(static_cast<int>(boss) - 1); }
};

// One file for each booster, such as "BombBooster".
struct BoosterDataSO {
  BoosterType boosterType = BoosterType::Power;
  int pricex1 = 0, pricex5 = 0;
  engine::PictureRef sprite;
  int levelUnlock = 0;  // the campaign level from which it may be used
  std::string decs;     // the text key of its description

  BoosterType GetBoosterType() const { return boosterType; }
  int GetPricex1() const { return pricex1; }
  int GetPricex5() const { return pricex5; }
  const engine::PictureRef& GetSprite() const { return sprite; }
  int GetLevelUnlock() const { return levelUnlock; }
  const std::string& GetDecs() const { return decs; }
};

// How many stars in all it takes to play a campaign level on hard and on crazy.
struct StarLevelRequire {
  int hardRequire = 0, crazyRequire = 0;
};
struct StarRequireGameModeSO {
  std::vector<StarLevelRequire> levels;
  const StarLevelRequire& GetStarRequireByLevel(int index) const { return levels.at(index); }
  const std::vector<StarLevelRequire>& GetAll() const { return levels; }
};

// Icons that a scene offers to its widgets.
class SpriteResource : public Singleton<SpriteResource> {
 public:
  std::vector<engine::PictureRef> stones, iconShips;
};

struct TipSO {
  std::vector<std::string> strTips;
};

}  // namespace game
