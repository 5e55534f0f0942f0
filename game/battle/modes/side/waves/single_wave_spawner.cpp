/*
 * Tracks one wave from StartWave through the two notices that a derived spawner must give in
 * order, the end of spawning and then the clearing. A new start clears a wave that still runs
 * before its reports are replaced.
 */
#include "game/battle/modes/side/waves/single_wave_spawner.h"

#include <stdexcept>

namespace game::side {

void EnemyProcedualSpawnManagerAbstract::StartWave(WaveStrength strength,
                                                   engine::Callback<> onWaveFinishedSpawn,
                                                   engine::Callback<> onWaveClear) {
  if (hasWave) OnStopSpawnAndClearCurrentWave();
  reports = {.onWaveFinishedSpawn = std::move(onWaveFinishedSpawn), .onWaveClear = std::move(onWaveClear)};
  hasWave = isSpawning = true;
  StartSpawn(strength);
}

void EnemyProcedualSpawnManagerAbstract::NotifyFinishSpawn() {
  isSpawning = false;
  std::exchange(reports.onWaveFinishedSpawn, {})();
}

void EnemyProcedualSpawnManagerAbstract::NotifyWaveClear() {
  if (isSpawning) throw std::logic_error("Invalid notify! Wave clear before end spawning.");
  // Reset before the callback, or a wave started from there would be cleared at once as still
  // running.
  hasWave = false;
  std::exchange(reports.onWaveClear, {})();  // it may start the next wave
}

}  // namespace game::side
