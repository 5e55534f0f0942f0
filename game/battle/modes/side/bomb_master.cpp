// Bomb Master: waves by the curves of the run's difficulty, until the time limit. Now and then a kill
// leaves a bomb.
#include "game/battle/field/drops.h"
#include "game/battle/field/kills.h"
#include "game/battle/modes/side/wave_flow.h"

namespace game::side {

// Turns a progress value into wave strength through one set of three curves for each difficulty.
// The flow below supplies both the progress and the difficulty.
class SpawnEnemyControlBombMaster : public Component {
 public:
  struct ProgressByDifficultyMode {
    Curve curveDifficulty{{0, 0}, {1, 1}};
    Curve curveScaleHP{{0, 0}, {1, 1}};
    Curve curveScaleDamage{{0, 0}, {1, 1}};
  };
  ProgressByDifficultyMode progressInNormal, progressInHard, progressInCrazy;

  WaveStrength StrengthAt(float progress, TrialModePlay difficulty) const {
    // Whatever is neither NORMAL nor HARD falls through to the crazy curves, so a new difficulty
    // value would use them too.
    const ProgressByDifficultyMode& curves = difficulty == TrialModePlay::NORMAL ? progressInNormal
                                             : difficulty == TrialModePlay::HARD ? progressInHard
                                                                                 : progressInCrazy;
    return {curves.curveDifficulty(progress), curves.curveScaleHP(progress),
            curves.curveScaleDamage(progress)};
  }
};
DESCRIBE(SpawnEnemyControlBombMaster::ProgressByDifficultyMode, curveDifficulty, curveScaleHP,
         curveScaleDamage);
DESCRIBE(SpawnEnemyControlBombMaster, progressInNormal, progressInHard, progressInCrazy);

class GameplayFlowManagerBombMaster : public WaveFlow {
 public:
  Ref<SpawnEnemyControlBombMaster> spawnControl;

  GamePlayMode GameMode() const override { return GamePlayMode::BombMaster; }
  void Update() override { WinAtTimeLimit(); }

 private:
  static constexpr int kKillsPerBomb = 12;

  void SetUpMode() override { EnemyKilled().Add(this, &GameplayFlowManagerBombMaster::OnKill); }
  void OnKill(IEnemy*, Vec3 at) {
    // The count rises before the test, so bombs fall at kills 12, 24, 36 and so on. Counting after
    // the test would leave one at the very first kill, since 0 % 12 is 0.
    if (++kills % kKillsPerBomb == 0) DropBonus()->DropItem(DropBoosterType::Bomb, at, 100);
  }
  WaveStrength StrengthAt(float progress) const override {
    // The difficulty is read from the prepared data at each call instead of being kept, so this
    // class holds no copy that could go stale.
    return spawnControl->StrengthAt(progress, gameplayDataPrepare->CurrentDifficultyMode);
  }

  int kills = 0;
};
DESCRIBE(GameplayFlowManagerBombMaster, spawnControl);

}  // namespace game::side
