// Equipment and recipes that a kill may earn in the campaign, boss mode and heroic stages. A recipe is
// counted and shown at once. Equipment is the server's: it is asked for, joins the inventory when it arrives,
// and is shown at the place of the last kill. What a boss has dropped is seen when it has exploded.
#pragma once

#include <deque>

#include "game/app/catalogs.h"
#include "game/battle/drops/loot/coins_and_gems.h"
#include "game/state/ships/equipment/item.h"

namespace game {

class ItemdropOnGamePlayManager : public Singleton<ItemdropOnGamePlayManager> {
 public:
  int itemDropCapping = 1, recipeDropCapping = 4;  // in a battle

  // --- Of this battle ---
  std::vector<ships::ItemData> listEquipCollect;
  std::map<RecipeType, int> dictRecipeCollect;
  engine::Event<> pickedUp;  // the ship has touched one of the pickups

  // Chances in 10,000 for a kill of that kind in the played mode, level and difficulty.
  static int ItemChance(EnemyType type);
  static int RecipeChance(EnemyType type);

  void HandleEnemyDie(EnemyType enemyType, Vec2 posDie);
  void AddItemDrop(const ships::ItemData& item);
  void DropRecipe(RecipeType type);

  void Created() override;
  void Update() override;

 private:
  void Show(const std::string& name);

  std::deque<ItemRarity> toShow;
  Vec2 vPos;                   // of the last kill
  IEnemy* itemBoss = nullptr;  // whose kill has earned the equipment, if it was a boss's
  int frameLive = 0, itemDopCurrent = 0, recipeDropCurrent = 0;
};

}  // namespace game
