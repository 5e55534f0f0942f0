/*
 * Brings a level from its file to the moment it can be played, and answers questions about the
 * running turn. ReadLevel loads the data, SpawnChapterMode checks it and settles turn order, path
 * groups and diamonds, then Prepare fills the pools and starts PlayLevel. Path groups must be
 * chosen before the enemies are counted, since the count looks them up. The order and groups
 * members point into chapterDataCurrent, so that data has to stay while they are used. A level
 * that can't be read or fails the check ends in Refuse.
 */
#include "game/battle/enemies/spawn/enemy_manager.h"

#include "engine/asset/assets.h"
#include "engine/value/text.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"

namespace game {

DESCRIBE(EnemyManager, chapter, modes, whenRefused, level);

// --- Coming up ---

void EnemyManager::Created() {
  OSingeton::Created();
  BossExploded().Add(this, &EnemyManager::OnBossExploded);
  const Ref<GameManager> choice = GameManager::Instance();
  const GamePlayMode mode = choice->modePlay;
  isTrial = mode == GamePlayMode::Trial;
  const auto difficulty = static_cast<size_t>(choice->trialModePlay);
  // A difficulty without an entry in modes leaves modeData at its defaults. As an unsigned number
  // a negative choice would be huge, so one comparison covers both ends.
  if (isTrial && difficulty < modes.size()) modeData = *modes[difficulty];
  // Modes are picked by range, so the order of the GamePlayMode values matters. LevelPlay counts
  // from 1: level 7 becomes index 6. A mode that neither branch covers keeps the level it has.
  if (mode <= GamePlayMode::Campaign ||
      (mode >= GamePlayMode::BossMode && mode <= GamePlayMode::DailyChallenge)) {
    level = choice->LevelPlay - 1;
  } else if (mode == GamePlayMode::Tutorial || mode == GamePlayMode::TryNow) {
    level = mode == GamePlayMode::Tutorial ? 1 : 0;
  }
}

void EnemyManager::Enabled() {
  // The first EnterTurn raises this to 0. GoOnFrom must be called after this point, or its turn
  // index is overwritten.
  turnCurrentIndex = -1;
  GameEventManager::StartListening(KtCommonDatas::EnterTurn, this, &EnemyManager::TurnBegan);
  GameEventManager::StartListening(KtCommonDatas::ShipFinishAnim, this, &EnemyManager::StartShowEnemyLevel);
  GameEventManager::StartListening(KtCommonDatas::LevelEnterLose, this, &EnemyManager::Lost);
}
void EnemyManager::Disabled() {
  GameEventManager::StopListening(KtCommonDatas::LevelEnterLose, this, &EnemyManager::Lost);
  GameEventManager::StopListening(KtCommonDatas::EnterTurn, this, &EnemyManager::TurnBegan);
  GameEventManager::StopListening(KtCommonDatas::ShipFinishAnim, this, &EnemyManager::StartShowEnemyLevel);
}

void EnemyManager::Start() {
  if (IsRun(GameManager::Instance()->modePlay)) Run(ReadLevel());
}

// --- Reading ---

// On the reading thread, while the ship flies in: a level is half a megabyte of JSON.
engine::Routine EnemyManager::ReadLevel() {
  // SpawnChapterMode is inside the try as well, so an exception from the preparation refuses the
  // level just like a failed read.
  try {
    const auto& files = chapter->chapterFiles;
    if (level < 0 || level >= static_cast<int>(files.size()))
      co_return Refuse("the chapter has no level " + std::to_string(level + 1));
    const engine::Loading<ChapterData> load = files[level].Load();
    if (!co_await load) co_return Refuse(load.Error());
    SpawnChapterMode(load.Get(), "assets/levels/" + files[level].Key() + ".json");
  } catch (const std::exception& e) {
    Refuse(e.what());
  }
}

void EnemyManager::SpawnChapterMode(engine::Asset<ChapterData> toPlay, const std::string& file) {
  // Checked before the data is taken over, so that the steps below work only on a level whose
  // references the chapter can meet.
  if (const std::string missing = MissingIn(*toPlay, *chapter); !missing.empty())
    return Refuse("Issue in entity file! " + file + ": " + missing);
  chapterDataCurrent = std::move(toPlay);
  OrderTurns();
  ChoosePathGroups();
  PlanDiamonds();
  Run(Prepare());
}

void EnemyManager::Refuse(const std::string& why) {
  engine::LogError("Error when loading level: " + why);
  // Without data DurationNumber is 0, and with canSpawnEnemy false IsReadyToPlay stays false until
  // the scene changes.
  chapterDataCurrent.reset();
  canSpawnEnemy = false;
  engine::App().scenes.Load(whenRefused);
}

void EnemyManager::OrderTurns() {
  for (const DurationChapterData& duration : chapterDataCurrent->durations) {
    // Lists are appended in the order of the durations, so the first belongs to the first
    // duration. Only pointers are shuffled; the level's own turns stay in place.
    std::vector<const TurnData*>& turns = order.emplace_back();
    for (const TurnData& turn : duration.turns) turns.push_back(&turn);
    if (!duration.isSequenceSpawn) Rules().Shuffle(turns);
  }
}

// Of the path files that a warning names, one by chance.
void EnemyManager::ChoosePathGroups() {
  const auto& files = chapter->autoSpawnPathFiles;
  for (const DurationChapterData& duration : chapterDataCurrent->durations) {
    for (const WarningTurnElementData& warning : duration.warningTurns) {
      // With four files, "0,2.9" yields 0 and 2, and 9 is logged and dropped. An index named twice
      // is in the draw twice.
      std::vector<int> named;
      for (const std::string& piece :
           engine::Words(engine::Replace(engine::Replace(warning.modelStrs, ",", " "), ".", " "))) {
        const std::optional<int> index = engine::ParseInt(piece);
        if (index && *index >= 0 && *index < static_cast<int>(files.size())) {
          named.push_back(*index);
        } else {
          engine::LogWarning("A warning names the path file " + piece + ", which the chapter does not have");
        }
      }
      // Without an entry in groups, CountEnemies falls back on the group inside the warning
      // itself, if it has one.
      if (named.empty()) continue;
      try {
        // The right side is evaluated first, so a file that throws leaves no empty entry behind.
        // The catch sits inside the loop so that one bad file costs only its own group.
        groups[&warning] = files[Rules().Pick(named)].Now();
      } catch (const std::exception& e) {
        engine::LogError("A group stays away: " + std::string(e.what()));
      }
    }
  }
}

namespace {
// Adds up within a turn, but keeps the maximum across turns, because a pool's objects are used
// again: 3 of a kind in one turn and 5 in another need 5, not 8.
void Count(std::map<int, int>& counts, const TurnData& turn) {
  std::map<int, int> ofTurn;
  for (const auto* enemies : {&turn.baseEnemy, &turn.specialEnemy, &turn.captainEnemy}) {
    for (const EnemyData& enemy : *enemies) {
      ++ofTurn[EnemyUtils::GetEnemyID(enemy)];
      const EnemyBaseData& base = enemy.baseData;
      // The carried kind is counted too, so it gets a pool even if no turn lists it by itself.
      if (EnemyExtension::IsBeetleContainerEnemy(base) &&
          EnemyExtension::BeetleHoldingEnemyNumber(base) > 0) {
        ++ofTurn[EnemyExtension::BeetleHoldingEnemyID(base)];
      }
    }
  }
  for (const TrapData& trap : turn.traps) ++ofTurn[EnemyUtils::GetEnemyID(trap)];
  for (const auto& [id, count] : ofTurn) counts[id] = std::max(counts[id], count);
}
}  // namespace

std::map<int, int> EnemyManager::CountEnemies() const {
  std::map<int, int> counts;
  const auto need = [&](int id, int count) { counts[id] = std::max(counts[id], count); };
  for (const DurationChapterData& duration : chapterDataCurrent->durations) {
    for (const TurnData& turn : duration.turns) Count(counts, turn);
    if (duration.bossTurnData) Count(counts, *duration.bossTurnData);
    // Loose enemies count only if their timer is above 0, and then at least one is reserved even
    // if maxEnemy is 0.
    if (const auto& loose = duration.autoSpawnData; loose && loose->timeCD > 0)
      need(loose->enemyIndex, std::max(loose->maxEnemy, 1));
    for (const WarningTurnElementData& warning : duration.warningTurns) {
      if (warning.customTurnData) Count(counts, *warning.customTurnData);
      if (warning.enemyNum > 0) need(warning.enemyIndex, warning.enemyNum);
      std::map<int, int> ofGroup;
      const auto chosen = groups.find(&warning);
      // The group drawn by ChoosePathGroups goes before the warning's own one. With neither, there
      // is nothing more to count.
      const SpawnerGroupData* group = chosen != groups.end()     ? chosen->second.get()
                                      : warning.modelLoadingData ? &*warning.modelLoadingData
                                                                 : nullptr;
      if (!group) continue;
      for (const MilionEnemyMovementData& one : group->datas) ++ofGroup[one.enemyIndex];
      for (const auto& [id, count] : ofGroup) need(id, count);
    }
  }
  return counts;
}

std::map<int, int> EnemyManager::CountEnemies(const LevelData& stage) {
  std::map<int, int> counts;
  for (const TurnData& turn : stage.turns) Count(counts, turn);
  return counts;
}

// The map is taken by value because the routine lives on after the caller's temporary is gone.
// Waiting a tick after each id spreads the cloning over many ticks; an id without a template gets
// no pool.
Routine EnemyManager::FillPools(std::map<int, int> counts) {
  for (const auto& [id, count] : counts) {
    if (const engine::TemplateRef* source = chapter->TemplateOf(id)) poolInstance.AddPool(id, *source, count);
    co_await engine::NextTick();
  }
}

// The callback comes in every case: at once for a null turn, and also after a template has failed.
// The turn is handed on as a pointer, so it must live until then.
Routine EnemyManager::LoadTemplates(const TurnData* turn, engine::Callback<const TurnData*> onComplete) {
  std::map<int, int> counts;
  if (turn) Count(counts, *turn);
  for (const auto& [id, count] : counts) {
    const engine::TemplateRef* source = chapter->TemplateOf(id);
    if (!source) continue;
    const auto load = engine::LoadAsset<engine::Template>(source->Key());
    if (!co_await load) engine::LogError("Error when loading a entity prefab! " + source->Key());
  }
  onComplete(turn);
}

Routine EnemyManager::Prepare() {
  // The pools must be full before PlayLevel runs, or the first spawns would find none.
  // StartPlayLevel is raised after the level's routine has been started.
  co_await FillPools(CountEnemies());
  Run(PlayLevel());
  GameEventManager::TriggerEvent(KtCommonDatas::StartPlayLevel);
}

// --- What others ask ---

int EnemyManager::DurationNumber() const {
  return chapterDataCurrent ? static_cast<int>(chapterDataCurrent->durations.size()) : 0;
}
float EnemyManager::GetProcessChapter() const {
  // The second of four durations has index 1 and gives 0.25. The test avoids a division by zero
  // while no level is loaded.
  return DurationNumber() > 0 ? static_cast<float>(durationIndex) / static_cast<float>(DurationNumber()) : 0;
}

const TurnData* EnemyManager::RunningStageTurn() const {
  // The size is taken as a signed number, because the index may be -1. Without a stage the result
  // is null, and the counts below then answer 0.
  const bool runs =
      levelDataCurrent && turnCurrentIndex >= 0 && turnCurrentIndex < std::ssize(levelDataCurrent->turns);
  return runs ? &levelDataCurrent->turns[turnCurrentIndex] : nullptr;
}
bool EnemyManager::IsLastWave() const {
  // Asking for the running turn first also rules out an empty list, on which back() must not be
  // called.
  return RunningStageTurn() && RunningStageTurn() == &levelDataCurrent->turns.back();
}
int EnemyManager::GetEnemyNumberByTurnCurrent() const {
  const TurnData* turn = RunningStageTurn();
  if (!turn) return 0;
  return static_cast<int>(turn->baseEnemy.size() + turn->specialEnemy.size() + turn->captainEnemy.size());
}
int EnemyManager::GetStoneNumberTurnCurrent() const {
  const TurnData* turn = RunningStageTurn();
  if (!turn) return 0;
  return static_cast<int>(std::ranges::count(turn->traps, TrapType::Meteorite, &TrapData::trapType));
}

void EnemyManager::TurnBegan() {
  ++turnCurrentIndex;
  enteredTurn = engine::Time().time;
}
float EnemyManager::TurnTimeLeft() const {
  // With 20 seconds allowed and 12.5 gone, 7.5 are left; an overdue turn gives 0. The times are
  // subtracted as doubles and only then narrowed, which keeps small differences exact late in a
  // long session.
  return std::max(0.f, timeCanNextTurn - static_cast<float>(engine::Time().time - enteredTurn));
}

bool EnemyManager::IsSpawning() const {
  // Entries can outlast their routine, so a queue that isn't empty does not yet mean that
  // something is coming.
  return std::ranges::any_of(spawnRoutineQueue, [](const Coming& one) { return one.routine.Running(); });
}

void EnemyManager::Lost() {
  canSpawnEnemy = false;
  StopSpawnEnemies();
}

void EnemyManager::StopSpawnEnemies() {
  if (IsSpawning()) engine::LogInfo("===============STOP SPAWN ENEMIES===============");
  // The queue is emptied before the first Stop, so the loop keeps its own list even if stopping a
  // routine changes the queue.
  for (Coming& one : std::exchange(spawnRoutineQueue, {})) one.routine.Stop();
}

void EnemyManager::FreezeAllEnemy(float seconds) {
  for (auto* enemy : engine::Objects().FindAll<ITakedElementalEffect>()) enemy->ApplyFreeze(seconds);
}

}  // namespace game
