// How a level is played: its durations one after the other, the turns of each round and round until its time
// is over, then its boss.
#include "engine/value/format.h"
#include "game/app/game_manager.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/level/enemy_utils.h"
#include "game/battle/enemies/movement/enemy_movement.h"
#include "game/battle/enemies/spawn/difficulty.h"
#include "game/battle/enemies/spawn/enemy_manager.h"
#include "game/battle/enemies/spawn/trap_setup.h"
#include "game/battle/field/event_names.h"
#include "game/battle/field/ship_facts.h"
#include "game/core/game_event_manager.h"

namespace game {

using engine::Seconds;
using engine::Time;
using engine::Until;

namespace {
std::string BattleName() {
  const Ref<GameManager> battle = GameManager::Instance();
  return engine::Format("{0} {1} {2}", battle->modePlay, battle->LevelPlay, battle->trialModePlay);
}
}  // namespace

// The main thread of a level. It sets the state and the current duration, while PlayTurns() and
// SpawnLooseEnemies() run beside it and read both to know when they may act.
Routine EnemyManager::PlayLevel() {
  co_await Until([this] { return IsReadyToPlay(); });
  GameEventManager::TriggerEvent(EventString::StartTurn);
  isPlaying = true;
  chapterState = ChapterState::Playing;
  Run(PlayTurns());
  Run(SpawnLooseEnemies());
  while (!IsLastDuration()) {
    const DurationChapterData& duration = chapterDataCurrent->durations[durationIndex];
    EnterDuration(duration);
    // Being over time is not enough: a duration does not end while canSpawnEnemy is false.
    co_await Until(
        [this] { return canSpawnEnemy && Time().time - enteredDuration > durationDataCurrent->duration; });
    // Raised before the boss fight on purpose: durationDataCurrent still points at the old
    // duration, so Plays() is false, and new turns and loose batches are held back until
    // EnterDuration() makes the two agree again.
    ++durationIndex;
    co_await FightBoss(duration);
    engine::LogInfo(engine::Format("============NEXT DURATION=============== {0} of {1}", durationIndex,
                                   DurationNumber()));
  }
  co_await Win();
}

// True while enemies may come: from EnterDuration() until PlayLevel() raises durationIndex.
// IsLastDuration() must be tested before the last comparison, which uses the index on the list of
// durations.
bool EnemyManager::Plays() const {
  return chapterState == ChapterState::Playing && canSpawnEnemy && !IsLastDuration() &&
         durationDataCurrent == &chapterDataCurrent->durations[durationIndex];
}

void EnemyManager::EnterDuration(const DurationChapterData& duration) {
  enteredDuration = Time().time;
  // Set before the events are raised, so that listeners which ask for the current duration find
  // the new one.
  durationDataCurrent = &duration;
  turnsInDuration = 0;
  onEnterDurationActions.Raise();
  onEnterDurationEvent.Raise(durationIndex, &duration);
  // The two lists run in parallel: warningTimes needs an entry for each of the warningTurns.
  for (size_t i = 0; i < duration.warningTurns.size(); ++i)
    Run(SpawnWarning(duration.warningTurns[i], static_cast<float>(duration.warningTimes[i])));
}

Routine EnemyManager::PlayTurns() {
  co_await Seconds(0.5f);
  while (true) {
    // End wakes it as well, because Plays() stays false from then on and the routine could not
    // finish.
    co_await Until([this] { return Plays() || chapterState == ChapterState::End; });
    if (chapterState == ChapterState::End) {
      engine::LogInfo("==================STOP SPAWN TURN IN DURATION=================== " +
                      std::to_string(durationIndex));
      co_return;
    }
    enteredTurn = Time().time;
    // `order` has one list of turns for each duration, found by the duration's position in the
    // chapter: the third one gives index 2. With an empty list nothing comes, but the waits below
    // still run.
    if (const std::vector<const TurnData*>& turns =
            order[durationDataCurrent - chapterDataCurrent->durations.data()];
        !turns.empty()) {
      GameEventManager::TriggerEvent(KtCommonDatas::EnterTurn);
      engine::LogInfo(engine::Format("=============START TURN {0}============== of duration {1}, {2}",
                                     turnsInDuration, durationIndex, BattleName()));
      const int count = static_cast<int>(turns.size());
      // Starts over when the turns run out: with 3 turns, a turnsInDuration of 4 plays index 1.
      const TurnData& turn = *turns[turnsInDuration % count];
      timeCanNextTurn = turn.timeOutNextTurn;
      if (turn.showWaring) {
        GameEventManager::TriggerEvent(EventString::ShowNormalWarning);
        co_await Seconds(2);
      }
      SpawnTurnEnemy(turn);
    }
    // Enemies join the main list from routines of their own, some after a delay. Read at once, the
    // list could still be empty and the turn would be over. This wait also keeps the loop from
    // spinning when the duration has no turns.
    co_await Seconds(1);
    // The next turn comes when the main list is empty or the time is up, whichever is first. Loose
    // enemies are outside that list and hold nothing up.
    co_await Until([this] { return canSpawnEnemy && (mainList.Count() == 0 || TurnTimeLeft() <= 0); });
    GameEventManager::TriggerEvent(KtCommonDatas::ExitTurn);
    ++turnsInDuration;
  }
}

void EnemyManager::SpawnTurnEnemy(const TurnData& turn) {
  // Clears out finished routines, so that the queue does not grow with each turn.
  std::erase_if(spawnRoutineQueue, [](const Coming& one) { return !one.routine.Running(); });
  // How often this turn was played before, 0 the first time; Scaled() gets it. Turns are told
  // apart by address, as is the boss turn below.
  const int timesPlayed = timesSpawned[&turn]++;
  const bool escorts = durationDataCurrent && durationDataCurrent->bossTurnData &&
                       &turn == &*durationDataCurrent->bossTurnData;
  turnDataCurrent = &turn;
  // Pointers, because a braced list of the vectors themselves would copy them, and the routines
  // keep references to the records.
  for (const auto* enemies : {&turn.baseEnemy, &turn.specialEnemy, &turn.captainEnemy}) {
    for (const EnemyData& enemy : *enemies)
      spawnRoutineQueue.push_back({Run(SpawnEnemy(enemy, timesPlayed, escorts)), escorts});
  }
  for (const TrapData& trap : turn.traps)
    spawnRoutineQueue.push_back({Run(SpawnTrap(trap, timesPlayed)), escorts});
}

Routine EnemyManager::SpawnEnemy(const EnemyData& data, int timesPlayed, bool escorts) {
  // Read before the delay, so that a late enemy still belongs to the turn that called it.
  const int turn = turnCurrentIndex;
  if (data.baseData.spawnDelay > 0) co_await Seconds(data.baseData.spawnDelay);
  // The level's own record picks the pool; the scaled one is only for Setup().
  SceneObject* enemy = poolInstance.GetInstance(data);
  auto* entity = enemy ? enemy->Get<EnemyEntity>() : nullptr;
  if (!entity) co_return;
  if (escorts) escort.emplace_back(enemy);
  entity->spawnByTurnIndex = turn;
  const std::shared_ptr<const EnemyData> scaled = Scaled(data, modeData, timesPlayed, level);
  entity->Setup(scaled);
  // The glow marks an enemy that got this trait from scaling: IsExpBullet() holds for the scaled
  // record but not for the level's own.
  const bool willShoot =
      EnemyExtension::IsExpBullet(scaled->baseData) && !EnemyExtension::IsExpBullet(data.baseData);
  if (willShoot && entity->Movement()) entity->Movement()->ShowGlowVisualEff();
}

Routine EnemyManager::SpawnTrap(const TrapData& data, int timesPlayed) {
  const bool comesByChance = data.trapType == TrapType::ProceduralSpawner;
  // A ProceduralSpawner trap needs the mode's consent, and below it gets its data unscaled even in
  // a trial.
  if (comesByChance && !modeData.HasAddTrap()) co_return;
  // Meteorites vary by a fifth of their delay, so that they don't fall in step: a delay of 5
  // becomes 4 to 6. Other traps keep theirs exactly.
  const float spread = data.trapType == TrapType::Meteorite ? data.delay / 5 : 0;
  const float delay = data.delay + Rules().Range(-spread, spread);
  if (delay > 0) co_await Seconds(delay);
  SceneObject* trap = poolInstance.GetInstance(data);
  auto* setup = trap ? trap->GetBelow<ITrapSetup>() : nullptr;
  if (setup) setup->SetUp(isTrial && !comesByChance ? Scaled(data, modeData, timesPlayed) : data);
}

Routine EnemyManager::Win() {
  // A dead ship never wins: it is revived first, or the level is lost.
  co_await Until([this] { return canSpawnEnemy && !(Ship() && Ship()->IsDead()); });
  engine::LogInfo("================WIN CHAPTER=================== " + BattleName());  // for tools/balance.py
  // Set before the events: End is what makes PlayTurns() and SpawnLooseEnemies() leave their
  // loops.
  chapterState = ChapterState::End;
  StopSpawnEnemies();
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
  co_await Seconds(1.5f);
  GameEventManager::TriggerEvent(KtCommonDatas::LevelWin);
  canSpawnEnemy = false;
}

// The boss still explodes, and the phone may end the game before the player is back.
void EnemyManager::WinAtOnce() {
  // Raises both events without a wait. Unlike Win(), it sets no state here and does not raise
  // LevelWin.
  GameEventManager::TriggerEvent(KtCommonDatas::ExplodeAtOnce);  // with its loot
  GameEventManager::TriggerEvent(KtCommonDatas::LevelEnterWin);
}

}  // namespace game
