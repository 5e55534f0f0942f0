// Leads the StageSpawner beside it through the turns that the match has drawn: from the start push to the
// result, and from the first turn again after the last. It raises OnNextWaveEvent, and reports the kills.
#pragma once

#include "game/battle/modes/stage/stage_spawner.h"
#include "game/state/progress/stages/stage_result.h"

namespace game::versus {

class MatchWaves : public Component {
 public:
  int WaveIndex() const { return waveIndex; }  // from 0, and on beyond the drawn turns

  void Created() override;
  void Start() override;

 private:
  Routine Play();
  void OnResult(bool won);

  int waveIndex = 0;
  progress::StageResult result{.mode = GamePlayMode::PVP};
};

}  // namespace game::versus
