/*
 * Runs a trap that works as a timetable: it spawns trap groups through TrapSpawnManager, one per
 * round, and waits until each is over or has timed out. SetUp takes the settings from the record,
 * StartMove picks the numbers for the battle's difficulty and checks that there is something to
 * spawn, and PlaySeries drives the rounds as a coroutine. When the series ends or can't begin, the
 * object is switched off, so the turn can go on.
 */
#include "game/battle/traps/kinds/procedural_spawn.h"

#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/core/util/random_utility.h"

namespace game::traps {

DESCRIBE(TrapProceduralSpawnTrap, spriteRenderer, trapGroupSpawnerLibrary, metricScaleOverProcessNormal,
         metricScaleOverProcessHard, metricScaleOverProcessCrazy, spawnerTimeout, gamePlayModesAllowSpawn,
         isSpawnByTrapType, sequenceSOSpawners, sequenceSpawnTrapTypes, numSpawnTimesNormal,
         numSpawnTimesHard, numSpawnTimesCrazy, delayBetweenSpawnNormal, delayBetweenSpawnHard,
         delayBetweenSpawnCrazy, baseMetric);

namespace {

template <class T>
const T& ForThisBattle(const T& normal, const T& hard, const T& crazy) {
  const TrialModePlay mode = GameManager::Instance()->trialModePlay;
  return mode == TrialModePlay::CRAZY ? crazy : mode == TrialModePlay::HARD ? hard : normal;
}

// The list is shuffled for each pass through it.
template <class T>
T NextOfSeries(std::vector<T>& list, size_t number) {
  // With three entries, numbers 0 and 3 shuffle while 1, 2, 4 and 5 walk on, so each entry comes
  // once in a pass, though the last of one pass may be the first of the next. The list must not be
  // empty, or the remainder divides by zero.
  if (number % list.size() == 0) Rules().Shuffle(list);
  return list[number % list.size()];
}

}  // namespace

void TrapProceduralSpawnTrap::SetUp(const TrapData& data, TrapCallback onDisabled, bool start) {
  TrapGeneralBase::SetUp(data, std::move(onDisabled), false);
  if (HasBlock(data, INT_NUM_PARAMS, FLOAT_NUM_PARAMS)) ReadBlock(data);
  if (start) StartMove();
}

void TrapProceduralSpawnTrap::ReadBlock(const TrapData& data) {
  const auto& ints = data.paramsInt;
  const auto& floats = data.paramsFloat;
  isSpawnByTrapType = ints[INT_IS_SPAWN_BY_TRAP_TYPE] > 0;
  if (isSpawnByTrapType) {
    // Cleared first, because a reused trap still holds the choices of its last record.
    sequenceSpawnTrapTypes.clear();
    EnumMaskUtility::ForeachEnum<TrapType>(ints[INT_FLAG_TRAP_TYPE], [this](TrapType type, bool isSet) {
      if (isSet) sequenceSpawnTrapTypes.push_back(type);
    });
  } else {
    sequenceSOSpawners.clear();
    const std::vector<SpawnerConfigRef>& all = trapGroupSpawnerLibrary->allSpawnerConfigs;
    // Three flag words of 32 bits reach the first 96 configs. Config 40 is bit 8 of the second
    // word, as 40 / 32 is 1 and 40 % 32 is 8.
    for (size_t i = 0; i < std::min<size_t>(all.size(), 96); ++i) {
      const auto word = static_cast<uint32_t>(ints[INT_FLAG_SOSPAWNER_0_31 + i / 32]);
      if (word >> i % 32 & 1) sequenceSOSpawners.push_back(all[i]);
    }
  }
  numSpawnTimesNormal = ints[INT_SPAWN_NUM_NORMAL];
  numSpawnTimesHard = ints[INT_SPAWN_NUM_HARD];
  numSpawnTimesCrazy = ints[INT_SPAWN_NUM_CRAZY];
  delayBetweenSpawnNormal = floats[FLOAT_DELAY_BETWEEN_SPAWN_NORMAL];
  delayBetweenSpawnHard = floats[FLOAT_DELAY_BETWEEN_SPAWN_HARD];
  delayBetweenSpawnCrazy = floats[FLOAT_DELAY_BETWEEN_SPAWN_CRAZY];
  baseMetric = {.duration = floats[FLOAT_METRIC_DURATION],
                .damage = static_cast<float>(data.damage),
                .health = static_cast<float>(data.health),
                .speed = data.timeMove,
                .difficulty = floats[FLOAT_METRIC_DIFFICULTY]};
}

void TrapProceduralSpawnTrap::StartMove() {
  if (spriteRenderer) spriteRenderer->SetEnabled(false);
  const int groups = ForThisBattle(numSpawnTimesNormal, numSpawnTimesHard, numSpawnTimesCrazy);
  // No groups at this difficulty, or a play mode that isn't listed, ends the trap without a
  // warning. An empty mode list allows no mode.
  if (groups <= 0 || std::ranges::count(gamePlayModesAllowSpawn, GameManager::Instance()->modePlay) == 0)
    return Explosion();
  // NextOfSeries divides by the list's size, so an empty choice has to stop here.
  if (isSpawnByTrapType ? sequenceSpawnTrapTypes.empty() : sequenceSOSpawners.empty())
    return Reject("its flags choose no group");
  Run(PlaySeries(groups,
                 ForThisBattle(delayBetweenSpawnNormal, delayBetweenSpawnHard, delayBetweenSpawnCrazy)));
}

Routine TrapProceduralSpawnTrap::PlaySeries(int groups, float pause) {
  for (int countSpawn = 0; countSpawn < groups; ++countSpawn) {
    // The pause begins when the previous group is over or timed out, so it comes on top of that
    // group's own time.
    if (countSpawn > 0) co_await engine::Seconds(pause);
    if (!TrapSpawnManager::Exists()) break;
    const int id = SpawnGroup(countSpawn);
    const double began = engine::Time().time;
    co_await engine::Until([this, id, began] {
      return !TrapSpawnManager::Instance()->IsLive(id) ||
             (spawnerTimeout > 0 && engine::Time().time - began >= spawnerTimeout);
    });
  }
  Explosion();
}

int TrapProceduralSpawnTrap::SpawnGroup(size_t number) {
  const float progress = EnemyManager::Exists() ? EnemyManager::Instance()->GetProcessChapter() : 0;
  const TrapGroupSpawnerMetricCurve& growth =
      ForThisBattle(metricScaleOverProcessNormal, metricScaleOverProcessHard, metricScaleOverProcessCrazy);
  TrapSpawnManager& manager = *TrapSpawnManager::Instance();
  // Scaled afresh for each group, so a later one gets the growth that the chapter has reached by
  // then. Without an enemy manager the progress counts as 0.
  manager.SetUpMetric(baseMetric.Scale(growth.GetMetric(progress)));
  return isSpawnByTrapType ? manager.SpawnTrapGroup(NextOfSeries(sequenceSpawnTrapTypes, number))
                           : manager.SpawnTrapGroup(NextOfSeries(sequenceSOSpawners, number));
}

}  // namespace game::traps
