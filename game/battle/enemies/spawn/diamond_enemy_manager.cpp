/*
 * Answers whether a diamond enemy may come in the level being played, and adds that level to the
 * account's lists afterwards. Created parses two stored strings into level lists, and the
 * questions compare those with LevelPlay. PushDataToServer appends to the stored strings and
 * leaves the parsed lists as they were, so within one battle it is isAppeared that bars a second
 * diamond.
 */
#include "game/battle/enemies/spawn/diamond_enemy_manager.h"

#include "engine/value/text.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/constants.h"
#include "game/core/util/lists.h"
#include "game/core/util/random_utility.h"
#include "game/data/account/data_manager.h"

namespace game {

DESCRIBE(DiamondEnemyManager::ForceAppearData, stage, turn);
DESCRIBE(DiamondEnemyManager, forceAppearList);

namespace {
constexpr int kFirstByChance = 21;

// "3-7-12"; what is no number passes.
std::vector<int> Levels(const char* key) {
  std::vector<int> levels;
  for (const std::string& part : engine::Split(DataManager::GetDataString(key), "-")) {
    if (const std::optional<int> level = engine::ParseInt(part)) levels.push_back(*level);
  }
  return levels;
}
void AddLevel(const char* key) {
  const std::string stored = DataManager::GetDataString(key);
  // The first level is stored without a dash and later ones follow with one: "3-7" and level 12
  // give "3-7-12", the form that Levels splits again.
  DataManager::SendSetDataStringAsync(
      key, (stored.empty() ? "" : stored + "-") + std::to_string(GameManager::Instance()->LevelPlay));
}
}  // namespace

void DiamondEnemyManager::Created() {
  Singleton::Created();
  levelAppearData = Levels(DBF::DIAMOND_ENEMY);
  levelAppearGoldenTurn = Levels(DBF::GOLD_ENEMY_TURN);
}

bool DiamondEnemyManager::Holds(const std::vector<int>& levels) {
  return MGExtensionMethods::Contains(levels, GameManager::Instance()->LevelPlay);
}

bool DiamondEnemyManager::ForceAppear() const {
  // Turns count from 1 here. Before the first turn the index is -1, which gives 0, the same as
  // without an EnemyManager.
  const int turn = EnemyManager::instanceExists() ? EnemyManager::Instance()->GetTurnCurrentIndex() + 1 : 0;
  return std::any_of(forceAppearList.begin(), forceAppearList.end(), [&](const ForceAppearData& one) {
    return one.stage == GameManager::Instance()->LevelPlay && one.turn == turn;
  });
}

bool DiamondEnemyManager::CanAppearDiamondEnemy() const {
  if (isAppeared || !CanAppearCurrentLevel()) return false;
  // Up to level 20 chance plays no part: only the stage and turn pairs of forceAppearList let one
  // come.
  if (GameManager::Instance()->LevelPlay < kFirstByChance) return ForceAppear();
  return MathExtension::IsRandomRight(KtCommonDatas::APPEAR_RATIO_DIAMOND_ENEMY, 100);
}

void DiamondEnemyManager::PushDataToServer() const {
  if (isAppeared) AddLevel(DBF::DIAMOND_ENEMY);
  if (isAppearedGoldenTurn) AddLevel(DBF::GOLD_ENEMY_TURN);
}

}  // namespace game
