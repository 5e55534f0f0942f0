// The base of a spawner that plays one wave at a time.
#pragma once

#include "game/battle/modes/side/waves/wave.h"

namespace game::side {

class EnemyProcedualSpawnManagerAbstract : public Component {
 public:
  // A wave that still runs is cleared first.
  void StartWave(WaveStrength strength, engine::Callback<> onWaveFinishedSpawn,
                 engine::Callback<> onWaveClear);

 protected:
  virtual void StartSpawn(WaveStrength strength) = 0;
  virtual void OnStopSpawnAndClearCurrentWave() = 0;

  // Each reports once a wave.
  void NotifyFinishSpawn();
  void NotifyWaveClear();  // throws std::logic_error before the end of spawning

 private:
  WaveReports reports;
  bool hasWave = false, isSpawning = false;
};

}  // namespace game::side
