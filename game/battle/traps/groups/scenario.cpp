/*
 * Turns battle events into calls on the trap manager. The start of a campaign stage starts a
 * routine that asks for loop groups at a fixed interval, and entering a turn starts another that
 * waits and then asks for that turn's group. Both share one manager with one current metric, so
 * each sets its own right before it spawns. Leaving a turn ends what the turn started, and a win
 * stops the loop and the emitting of all live groups. The lookups answer with null or a fallback
 * where the config has no entry.
 */
#include "game/battle/traps/groups/scenario.h"

#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/field/event_names.h"
#include "game/core/game_event_manager.h"
#include "game/core/util/random_utility.h"

namespace game::traps {

DESCRIBE(LoopTrapScenario, spawnerLoopSequence);
DESCRIBE(PerTurnTrapScenario, spawner, delay, startAppearFromMode);
DESCRIBE(LevelTrapScenario, loopTrapScenario, perTurnTrapScenarios);
DESCRIBE(CampaignSpawnTrapScenario, intervalSpawnLoopTrapThroughLevelMedium,
         intervalSpawnLoopTrapThroughLevelHard, intervalSpawnLoopTrapThroughLevelCrazy,
         loopTrapMetricsThroughLevelMedium, loopTrapMetricsThroughLevelHard, loopTrapMetricsThroughLevelCrazy,
         levelTrapScenarios, turnTrapMetricsThroughLevelMedium, turnTrapMetricsThroughLevelHard,
         turnTrapMetricsThroughLevelCrazy);
DESCRIBE(SpawnTrapScenarioControl, trapSpawnManager, spawnTrapScenarioCampaign);

namespace {

template <class T>
const T* EntryOrNone(const std::vector<T>& list, int index) {
  // The pointer leads into the list itself, so it holds only while that list lives unchanged.
  return index >= 0 && index < std::ssize(list) ? &list[index] : nullptr;
}

template <class T>
T OfDifficulty(TrialModePlay difficulty, const std::vector<T>& all, const T& otherwise = {}) {
  // The enum's value is the place in the list, so callers must list their curves in the enum's
  // order. The result is a copy because the callers' lists are locals.
  const T* found = EntryOrNone(all, static_cast<int>(difficulty));
  return found ? *found : otherwise;
}

}  // namespace

const LoopTrapScenario* CampaignSpawnTrapScenario::GetLoopTrapScenario(int level) const {
  const LevelTrapScenario* ofLevel = EntryOrNone(levelTrapScenarios, level);
  return ofLevel ? &ofLevel->loopTrapScenario : nullptr;
}

const PerTurnTrapScenario* CampaignSpawnTrapScenario::GetPerTurnTrapScenario(int level, int turn) const {
  const LevelTrapScenario* ofLevel = EntryOrNone(levelTrapScenarios, level);
  // Null if either the level or the turn is past its list: with three turns listed, 0 to 2 have an
  // entry and turn 3 has none.
  return ofLevel ? EntryOrNone(ofLevel->perTurnTrapScenarios, turn) : nullptr;
}

float CampaignSpawnTrapScenario::GetLoopTrapSpawnInterval(int level, TrialModePlay difficulty) const {
  const std::vector curves{intervalSpawnLoopTrapThroughLevelMedium, intervalSpawnLoopTrapThroughLevelHard,
                           intervalSpawnLoopTrapThroughLevelCrazy};
  // A difficulty without a curve gets a constant -1, which OnStartPlayLevel takes as no loop
  // groups.
  return OfDifficulty(difficulty, curves, engine::Curve(-1)).At(static_cast<float>(level));
}

TrapGroupSpawnerMetric CampaignSpawnTrapScenario::GetLoopTrapMetric(int level,
                                                                    TrialModePlay difficulty) const {
  const std::vector curves{loopTrapMetricsThroughLevelMedium, loopTrapMetricsThroughLevelHard,
                           loopTrapMetricsThroughLevelCrazy};
  // A difficulty without a curve falls back to the default one: a duration of 10 and 1 for the
  // rest.
  return OfDifficulty(difficulty, curves).GetMetric(static_cast<float>(level));
}

TrapGroupSpawnerMetric CampaignSpawnTrapScenario::GetTurnTrapMetric(int level,
                                                                    TrialModePlay difficulty) const {
  const std::vector curves{turnTrapMetricsThroughLevelMedium, turnTrapMetricsThroughLevelHard,
                           turnTrapMetricsThroughLevelCrazy};
  return OfDifficulty(difficulty, curves).GetMetric(static_cast<float>(level));
}

std::array<SpawnTrapScenarioControl::Listener, 4> SpawnTrapScenarioControl::Listeners() {
  using Control = SpawnTrapScenarioControl;
  // Enabled and Disabled both walk this one table, so what is registered and what is removed
  // cannot drift apart.
  return {{{KtCommonDatas::StartPlayLevel, &Control::OnStartPlayLevel},
           {KtCommonDatas::EnterTurn, &Control::OnEnterTurn},
           {KtCommonDatas::ExitTurn, &Control::OnExitTurn},
           {KtCommonDatas::LevelEnterWin, &Control::OnLevelEnterWin}}};
}

void SpawnTrapScenarioControl::Enabled() {
  for (const auto& [name, call] : Listeners()) GameEventManager::StartListening(name, this, call);
}

void SpawnTrapScenarioControl::Disabled() {
  for (const auto& [name, call] : Listeners()) GameEventManager::StopListening(name, this, call);
}

void SpawnTrapScenarioControl::OnStartPlayLevel() {
  const GameManager& battle = *GameManager::Instance();
  if (battle.modePlay != GamePlayMode::Campaign) return;
  const CampaignSpawnTrapScenario& campaign = *spawnTrapScenarioCampaign;
  const LoopTrapScenario* loop = campaign.GetLoopTrapScenario(battle.LevelPlay);
  const float interval = campaign.GetLoopTrapSpawnInterval(battle.LevelPlay, battle.trialModePlay);
  // An empty sequence must not get through: SpawnLoopTraps waits only inside its inner loop and
  // would spin forever without yielding.
  if (!loop || interval <= 0 || loop->spawnerLoopSequence.empty()) return;
  corSpawnTrapFrequently.Stop();
  corSpawnTrapFrequently =
      Run(SpawnLoopTraps(interval, loop->spawnerLoopSequence,
                         campaign.GetLoopTrapMetric(battle.LevelPlay, battle.trialModePlay)));
}

// The parameters are taken by value because the routine outlives the call that started it;
// shuffling its own copy also leaves the config's order alone.
Routine SpawnTrapScenarioControl::SpawnLoopTraps(float interval, std::vector<SpawnerConfigRef> sequence,
                                                 TrapGroupSpawnerMetric metric) {
  while (true) {
    Rules().Shuffle(sequence);
    for (const SpawnerConfigRef& config : sequence) {
      // The wait comes before the check, so an empty entry still takes its time. With an interval
      // of 5 and an empty second entry of three, groups come at 5 and 15 seconds.
      co_await engine::Seconds(interval);
      if (!config) continue;
      // Set anew for each group, since a turn's trap may have put its own metric into the manager
      // meanwhile.
      trapSpawnManager->SetUpMetric(metric);
      trapSpawnManager->SpawnTrapGroup(config);
    }
  }
}

void SpawnTrapScenarioControl::OnEnterTurn() {
  if (!EnemyManager::Exists()) return;
  const GameManager& battle = *GameManager::Instance();
  // Filled before any turn routine can start, because SpawnTurnTrap reads it unchecked. Later
  // turns reuse the first value.
  if (!currentLevelMetricTurnTrap)
    currentLevelMetricTurnTrap =
        spawnTrapScenarioCampaign->GetTurnTrapMetric(battle.LevelPlay, battle.trialModePlay);
  if (battle.modePlay != GamePlayMode::Campaign) return;
  const PerTurnTrapScenario* scenario = spawnTrapScenarioCampaign->GetPerTurnTrapScenario(
      battle.LevelPlay, EnemyManager::Instance()->GetTurnCurrentIndex());
  // The mode is an upper bound: an entry with HARD comes in HARD and in modes of a smaller enum
  // value, not in greater ones.
  if (scenario && scenario->spawner && scenario->startAppearFromMode >= battle.trialModePlay)
    corSpawnTurnTrap = Run(SpawnTurnTrap(*scenario));
}

Routine SpawnTrapScenarioControl::SpawnTurnTrap(PerTurnTrapScenario scenario) {
  co_await engine::Seconds(scenario.delay);
  trapSpawnManager->SetUpMetric(*currentLevelMetricTurnTrap);
  // The id is known only after the delay; until then it stays -1 and OnExitTurn has just the
  // routine to stop.
  spawningTrapIdInTurn = trapSpawnManager->SpawnTrapGroup(scenario.spawner);
}

void SpawnTrapScenarioControl::OnExitTurn() {
  // Stopped first, so that a group still waiting for its delay cannot come after the turn. The
  // exchange then forgets the id, and -1 matches no group because ids start at 1.
  corSpawnTurnTrap.Stop();
  trapSpawnManager->StopSpawnTrapGroup(std::exchange(spawningTrapIdInTurn, -1));
}

void SpawnTrapScenarioControl::OnLevelEnterWin() {
  // The loop ends before the groups are canceled, so it cannot add another one afterwards.
  corSpawnTrapFrequently.Stop();
  trapSpawnManager->StopSpawnAllTrapGroup();
}

}  // namespace game::traps
