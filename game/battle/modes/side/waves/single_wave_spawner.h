// The base of a spawner that plays one wave at a time.
#pragma once

#include <stdexcept>

#include "game/battle/modes/side/waves/wave.h"

namespace game::side {

class EnemyProcedualSpawnManagerAbstract : public Component {
 public:
  // A wave that still runs is cleared first.
  void StartWave(WaveStrength strength, engine::Callback<> onWaveFinishedSpawn,
                 engine::Callback<> onWaveClear) {
    if (hasWave) OnStopSpawnAndClearCurrentWave();
    reports = {.onWaveFinishedSpawn = std::move(onWaveFinishedSpawn), .onWaveClear = std::move(onWaveClear)};
    hasWave = isSpawning = true;
    StartSpawn(strength);
  }

 protected:
  virtual void StartSpawn(WaveStrength strength) = 0;
  virtual void OnStopSpawnAndClearCurrentWave() = 0;

  void NotifyFinishSpawn() {
    if (std::exchange(isSpawning, false)) reports.onWaveFinishedSpawn();
  }
  void NotifyWaveClear() {
    if (isSpawning) throw std::logic_error("Invalid notify! Wave clear before end spawning.");
    if (std::exchange(hasWave, false)) reports.onWaveClear();
  }

 private:
  WaveReports reports;
  bool hasWave = false, isSpawning = false;
};

}  // namespace game::side
