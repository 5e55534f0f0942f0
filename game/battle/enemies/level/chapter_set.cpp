/*
 * Turns pool ids into a chapter's templates and checks level files against them. Both MissingIn
 * functions walk their turns with a Search, which works out the pool ids and asks TemplateOf for
 * them; bosses are checked by index instead. The first miss is kept as a finished message and
 * later ones are ignored, so the place has to be set before a turn is searched.
 */
#include "game/battle/enemies/level/chapter_set.h"

#include "engine/value/format.h"
#include "game/battle/enemies/level/enemy_utils.h"

namespace game {

DESCRIBE(EnemyChapterRuntimeDataSO, baseEnemies, specialEnemies, captainEnemies, traps, bosses, bossesHard,
         bossesCrazy, goldenEnemies, diamondEnemies, chapterFiles, autoSpawnPathFiles, extensionLevelFiles,
         dailyChallengeLevelFiles, others);
DESCRIBE(GameModeDataSO, fury, isAddTrap, addHp, addAtk, isExplosion, explosionRate, isTwinNightmare);

// Id 205 is captainEnemies[5] and 10003 is traps[3]. Negative ids and 300 to 4999 belong to no
// list and give nullptr. The pointer leads into the vector, so it holds only until that list
// changes.
const engine::TemplateRef* EnemyChapterRuntimeDataSO::TemplateOf(int poolId) const {
  const Templates* list = nullptr;
  int index = poolId % 100;
  // The highest range comes first, since a trap id would also pass the test for golden ones.
  if (poolId >= EnemyUtils::kTraps) {
    list = &traps, index = EnemyUtils::RevertToTrap(poolId);
  } else if (poolId >= EnemyUtils::kGolden) {
    list = &goldenEnemies;
    // Families beyond the list share its last template: with 3 golden ones, 5007 gives index 2. An
    // empty list gives -1, which the check below turns down.
    index = std::min(poolId - EnemyUtils::kGolden, static_cast<int>(goldenEnemies.size()) - 1);
  } else if (poolId >= 0 && poolId < 300) {
    list = std::array{&baseEnemies, &specialEnemies, &captainEnemies}[poolId / 100];
  }
  // A listed but empty reference counts as missing too.
  const bool isListed = list && index >= 0 && index < static_cast<int>(list->size()) && (*list)[index];
  return isListed ? &(*list)[index] : nullptr;
}

namespace {

// Looks through a level and stops at the first thing that is missing.
struct Search {
  const EnemyChapterRuntimeDataSO& chapter;
  std::string place, missing = {};

  void Need(int poolId, std::string_view what, int index) {
    if (missing.empty() && !chapter.TemplateOf(poolId)) Miss(what, index);
  }
  void Miss(std::string_view what, int index) {
    if (missing.empty()) missing = engine::Format("{0}: the chapter has no {1} {2}", place, what, index);
  }
  void Enemies(const std::vector<EnemyData>& enemies, std::string_view what) {
    for (const EnemyData& enemy : enemies) {
      const int index = enemy.baseData.skinIndex;
      if (index < 0 || index >= 100) return Miss(what, index);  // its id would be one of another type
      // A golden enemy is looked up by its family, skin 9 as 5002, while the message names the
      // skin index.
      Need(EnemyUtils::GetEnemyID(enemy), what, index);
      if (const EnemyBaseData& base = enemy.baseData; EnemyExtension::IsBeetleContainerEnemy(base))
        Need(EnemyExtension::BeetleHoldingEnemyID(base), "held enemy",
             EnemyExtension::BeetleHoldingEnemyIndex(base));
      const bool roams = enemy.movementData && enemy.movementData->usingRandomPath;
      // FlyRecord reads number 0 and GetDataFrom numbers 1 to 7; one left out would count as 0.
      if (missing.empty() && roams && enemy.movementData->randomMoveDatas.size() != 8)
        missing = place + ": an enemy roams without its 8 numbers";
    }
  }
  void Turn(const TurnData& turn) {
    Enemies(turn.baseEnemy, "regular enemy");
    Enemies(turn.specialEnemy, "special enemy");
    Enemies(turn.captainEnemy, "captain");
    for (const TrapData& trap : turn.traps) Need(EnemyUtils::GetEnemyID(trap), "trap", int(trap.trapType));
  }
  void Boss(int index) {
    if (index < 0 || index >= static_cast<int>(chapter.bosses.size())) Miss("boss", index);
  }
};

}  // namespace

std::string MissingIn(const ChapterData& level, const EnemyChapterRuntimeDataSO& chapter) {
  if (level.durations.empty()) return "it has no durations";
  Search search{chapter, {}};
  for (size_t i = 0; i < level.durations.size(); ++i) {
    const DurationChapterData& duration = level.durations[i];
    const auto at = [&](std::string_view what, size_t index) {
      search.place = engine::Format("duration {0}, {1} {2}", i, what, index);
    };
    for (size_t k = 0; k < duration.turns.size(); ++k) at("turn", k), search.Turn(duration.turns[k]);
    if (duration.autoSpawnData && duration.autoSpawnData->timeCD > 0) {
      at("loose enemies", 0);
      // The index serves as the pool id as it stands, so 0 to 99 are regular enemies.
      search.Need(duration.autoSpawnData->enemyIndex, "regular enemy", duration.autoSpawnData->enemyIndex);
    }
    for (size_t k = 0; k < duration.warningTurns.size(); ++k) {
      const WarningTurnElementData& warning = duration.warningTurns[k];
      at("warning", k);
      // The times run parallel to the warnings: two warnings with one time in the first duration
      // give "duration 0, warning 1: it has no time".
      if (k >= duration.warningTimes.size()) return search.place + ": it has no time";
      if (warning.customTurnData) search.Turn(*warning.customTurnData);
      if (warning.enemyNum > 0) search.Need(warning.enemyIndex, "regular enemy", warning.enemyIndex);
    }
    if (duration.bossTurnData) at("boss turn", 0), search.Turn(*duration.bossTurnData);
    if (duration.bossData && duration.bossData->hp > 0) {
      at("boss", 0);
      search.Boss(duration.bossData->bossIndex);
    }
    if (!search.missing.empty()) break;
  }
  return search.missing;
}

std::string MissingIn(const LevelData& stage, const EnemyChapterRuntimeDataSO& chapter) {
  if (stage.turns.empty()) return "it has no turns";
  Search search{chapter, {}};
  for (const TurnData& turn : stage.turns) {
    // This is the number stored in the turn, not its position in the list.
    search.place = engine::Format("turn {0}", turn.index);
    search.Turn(turn);
    if (turn.turnType == TurnType::Boss && turn.bossData) search.Boss(turn.bossData->bossIndex);
  }
  return search.missing;
}

}  // namespace game
