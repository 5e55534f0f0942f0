/*
 * Decides when the next wave and the next trap group come. StartPlay starts the clock behind
 * Elapsed, from which the default progress is taken, and progress sets strengths and delays. The
 * spawner's reports and enemy deaths then restart a single wait for the next wave. Traps run in a
 * loop of their own: a wait, a group, and a new wait once that group has gone.
 */
#include "game/battle/modes/side/wave_flow.h"

#include "game/battle/drops/drop_bonus_manager.h"

namespace game::side {

DESCRIBE(WaveFlow, gameplayDataPrepare, enemySpawnManager, dropTypesAllowedMask, delayBetweenWaveOverProgress,
         waveDifficultyOverProgress, scaleHPOverProgress, scaleDamage, isNextWaveOnAllKeyEntitiesDead,
         longestLull);
DESCRIBE(WaveAndTrapFlow, trapSpawnManager, proceduralTrapAppearDelayOverProgress, metricOverProgress);

Routine WaveFlow::SetUp(engine::Callback<> onFinished) {
  co_await engine::NextTick();
  DropBonusManager::Instance()->SetAllowDropByMask(dropTypesAllowedMask);
  // Before the spawner's set-up, which picks its stages by the MaxLevelPlay that is set here.
  gameplayDataPrepare->SetUp();
  SetUpMode();
  enemySpawnManager->SetUp(onFinished);
}

void WaveFlow::PreloadAssets(engine::Callback<> onFinished) {
  enemySpawnManager->PreloadAssets(std::move(onFinished));
}

// --- Waves ---

void WaveFlow::StartPlay() {
  timeStartPlay = engine::Time().time;
  enemySpawnManager->onEnemyDead.Add(this, [this](EnemyEntity*) { BeginLull(); });
  SpawnWaveEnemy();
}

float WaveFlow::WaveProgress() const { return Elapsed() / static_cast<float>(std::max(TimeMax, 1)); }

WaveStrength WaveFlow::StrengthAt(float progress) const {
  return {.difficulty = waveDifficultyOverProgress(progress),
          .scaleHP = scaleHPOverProgress(progress),
          .scaleDamage = scaleDamage};
}

void WaveFlow::SpawnWaveEnemy() {
  WaveReports reports;
  reports.onAllKeyEntitiesDead = {this, &WaveFlow::OnAllKeyEntitiesDead};
  reports.onWaveClear = {this, &WaveFlow::OnWaveCleared};
  enemySpawnManager->StartWave(StrengthAt(WaveProgress()), std::move(reports));
  BeginLull();
}

void WaveFlow::OnAllKeyEntitiesDead() {
  if (isNextWaveOnAllKeyEntitiesDead) ScheduleWave(delayBetweenWaveOverProgress(WaveProgress()));
}

void WaveFlow::OnWaveCleared() {
  // Traps that are still flying don't hold up the next wave, since IsClear looks at enemies alone.
  const bool isFieldClear = std::ranges::all_of(enemySpawnManager->WaveSpawnThreads(),
                                                [](const auto& wave) { return wave->IsClear(); });
  if (!isNextWaveOnAllKeyEntitiesDead && isFieldClear)
    ScheduleWave(delayBetweenWaveOverProgress(WaveProgress()));
}

// A wave raises onEnemyDead before it reports that it is clear, so after the last death the delay
// between waves replaces this longer wait.
void WaveFlow::BeginLull() {
  if (!isNextWaveOnAllKeyEntitiesDead) ScheduleWave(longestLull);
}

void WaveFlow::ScheduleWave(float delay) {
  // At most one wave is pending; the latest request wins.
  corWaitSpawnWaveEnemy.Stop();
  corWaitSpawnWaveEnemy = Run(WaitSpawnWaveEnemy(delay));
}

Routine WaveFlow::WaitSpawnWaveEnemy(float delay) {
  if (delay > 0) co_await engine::Seconds(delay);
  if (IsPlaying()) SpawnWaveEnemy();
}

// --- Trap groups ---

void WaveAndTrapFlow::StartPlay() {
  WaveFlow::StartPlay();
  StartWaitSpawnTraps();
}

void WaveAndTrapFlow::StartWaitSpawnTraps() {
  timeStartWaitSpawnTrap = Elapsed();
  RescheduleTraps();
}

void WaveAndTrapFlow::RescheduleTraps() {
  corWaitSpawnTraps.Stop();
  corWaitSpawnTraps = Run(WaitSpawnTraps());
}

Routine WaveAndTrapFlow::WaitSpawnTraps() {
  // With a wait begun at 20 seconds, a delay of 60 and 50 seconds elapsed, 30 are left. A
  // reschedule after the delay has shrunk can give less than 0, and the traps then come at once.
  const float left =
      timeStartWaitSpawnTrap + proceduralTrapAppearDelayOverProgress(TrapProgress()) - Elapsed();
  if (left >= 0) co_await engine::Seconds(left);
  if (IsPlaying()) SpawnTraps();
}

void WaveAndTrapFlow::SpawnTraps() {
  trapSpawnManager->SetUpMetric(metricOverProgress.GetMetric(TrapProgress()));
  trapSpawnManager->SpawnTrapGroup(engine::Callback<int>(this, &WaveAndTrapFlow::OnAllTrapDisappeared));
}

void WaveAndTrapFlow::ClearFieldAndWin() {
  enemySpawnManager->StopSpawnAndClearAll();
  trapSpawnManager->StopSpawnAllTrapGroup();
  corWaitSpawnWaveEnemy.Stop();
  corWaitSpawnTraps.Stop();
  WinGame();
}

}  // namespace game::side
