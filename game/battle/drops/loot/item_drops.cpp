/*
 * Rolls each kill for equipment and recipes, up to a cap for each, and puts the pickups on the
 * field. A recipe goes straight from the roll to DropLoot. Equipment takes a longer way: the roll
 * sends a request, the droppedInBattle event brings the item to AddItemDrop, its rarity is queued,
 * and Update shows the queue bit by bit. Both appear at `vPos`, which the callback of each kill
 * moves.
 */
#include "game/battle/drops/loot/item_drops.h"

#include "game/battle/field/kills.h"
#include "game/core/util/random_utility.h"
#include "game/state/ships/equipment/equipment_events.h"
#include "game/state/ships/equipment/equipment_requests.h"

namespace game {

DESCRIBE(ItemdropOnGamePlayManager, itemDropCapping, recipeDropCapping);

namespace {

constexpr int kFirstLevelWithItems = 5;
constexpr int kTicksBetweenItems = 10;

struct DropChance {
  float percentPerLevel = 0, most = 0;  // `most` in 10,000
};
// For regular enemies, special ones, captains, and bosses of both sizes.
using DropChances = std::array<DropChance, 4>;
constexpr DropChances kCampaignItems{{{0.0016f, 7}, {0.007f, 33}, {0.033f, 167}, {0.083f, 666}}};
constexpr DropChances kHeroicItems{{{0.0016f, 6}, {0.006f, 33}, {0.033f, 166}, {0.083f, 666}}};
constexpr DropChances kStageRecipes{{{0.016f, 33}, {0.066f, 100}, {0.2f, 166}, {0.66f, 666}}};
constexpr DropChances kBossModeRecipes{{{}, {}, {}, {0.66f, 833}}};

// Percent times 100 gives parts of 10,000, and the fraction is cut off. In the campaign table the
// first entry at level 10 gives 1.6, so 1; the second at level 50 gives 35, held at 33. Types past
// the table's end, up to Boss, share its last entry.
int ChanceIn(const DropChances& table, EnemyType type) {
  const int level = GameManager::Instance()->LevelPlay;
  if (type > EnemyType::Boss || level < kFirstLevelWithItems) return 0;
  const DropChance& chance = table[std::min(static_cast<size_t>(type), table.size() - 1)];
  return static_cast<int>(std::min(static_cast<float>(level) * chance.percentPerLevel * 100, chance.most));
}

}  // namespace

int ItemdropOnGamePlayManager::ItemChance(EnemyType type) {
  const GameManager& battle = *GameManager::Instance();
  const float byDifficulty = std::array{1.f, 1.25f, 1.5f}.at(static_cast<size_t>(battle.trialModePlay));
  if (battle.modePlay == GamePlayMode::Heroic) return ChanceIn(kHeroicItems, type);
  // Difficulty multiplies after the table's cap, so the result may exceed it: 33 times 1.5 becomes
  // 49. Heroic stages ignore difficulty.
  if (battle.modePlay == GamePlayMode::Campaign)
    return static_cast<int>(static_cast<float>(ChanceIn(kCampaignItems, type)) * byDifficulty);
  if (battle.modePlay != GamePlayMode::BossMode || !IsBoss(type) || battle.LevelPlay < kFirstLevelWithItems)
    return 0;
  return static_cast<int>(
      std::min(std::min(static_cast<float>(battle.LevelPlay) * 0.16f, 666.f) * byDifficulty, 833.f));
}

int ItemdropOnGamePlayManager::RecipeChance(EnemyType type) {
  const GamePlayMode mode = GameManager::Instance()->modePlay;
  if (mode == GamePlayMode::BossMode) return ChanceIn(kBossModeRecipes, type);
  return mode == GamePlayMode::Campaign || mode == GamePlayMode::Heroic ? ChanceIn(kStageRecipes, type) : 0;
}

void ItemdropOnGamePlayManager::Created() {
  Singleton::Created();
  // Gives each type an entry, so that a reader also finds those with no recipe collected.
  for (const RecipeType type : engine::AllValues<RecipeType>()) dictRecipeCollect[type] = 0;
  ships::EquipmentEvents().droppedInBattle.Add(this, &ItemdropOnGamePlayManager::AddItemDrop);
}

void ItemdropOnGamePlayManager::HandleEnemyDie(EnemyType enemyType, Vec2 posDie) {
  // Done for each kill, whether or not it earns anything, and handed over before the recipe's
  // callback, which needs the place.
  DropLoot({posDie.x, posDie.y}, {this, [this](Vec3 at) { vPos = at.XY(); }});
  if (itemDopCurrent < itemDropCapping && Rules().Below(10000) < ItemChance(enemyType)) {
    // Counted at the request, not at the arrival, so that kills made while the answer is pending
    // cannot exceed the cap.
    ++itemDopCurrent;
    itemBoss = KilledBoss();
    const GameManager& battle = *GameManager::Instance();
    // ItemChance is above 0 in three modes only, so the last case is a heroic stage.
    const int mode = battle.modePlay == GamePlayMode::Campaign   ? 0
                     : battle.modePlay == GamePlayMode::BossMode ? 1
                                                                 : 2;
    ships::EquipmentWSExtension::CreateGetItemdop(mode, battle.LevelPlay);
  }
  if (recipeDropCurrent < recipeDropCapping && Rules().Below(10000) < RecipeChance(enemyType))
    DropRecipe(EnumUtil::RandomInsideEnumTo<RecipeType>(4));  // never a wing's
}

// An item without a proper rarity still joins the list; it just has no pickup to show.
void ItemdropOnGamePlayManager::AddItemDrop(const ships::ItemData& item) {
  listEquipCollect.push_back(item);
  if (item.rarity >= ItemRarity::None) return;
  DropLoot({}, {this, [this, rarity = item.rarity](Vec3) { toShow.push_back(rarity); }}, {}, itemBoss);
}

// Does not check the cap itself. A station's drop therefore falls regardless of it, yet uses up
// part of it for later kills.
void ItemdropOnGamePlayManager::DropRecipe(RecipeType type) {
  ++recipeDropCurrent;
  ++dictRecipeCollect[type];
  const std::string name = "Recipe" + std::string(engine::NameOf(type));
  DropLoot({}, {this, [this, name](Vec3) { Show(name); }});
}

void ItemdropOnGamePlayManager::Update() {
  // Lets at most one queued piece appear in ten updates, so that several arriving together are
  // spread out.
  frameLive = (frameLive + 1) % kTicksBetweenItems;
  if (frameLive != 0 || toShow.empty()) return;
  Show("ItemDrop" + std::string(engine::NameOf(toShow.front())));
  toShow.pop_front();
}

void ItemdropOnGamePlayManager::Show(const std::string& name) {
  // The names of the enum values are part of the path, so renaming one requires renaming its
  // prefab.
  SceneObject& shown = engine::Clone(*TemplateRef("VelmRes/Prefabs/ItemDropIngame/" + name),
                                     {.position = Vec3{vPos.x, vPos.y}});
  shown.Get<ItemDropGamePlay>()->onCollected.Add(this, [this] { pickedUp.Raise(); });
}

}  // namespace game
