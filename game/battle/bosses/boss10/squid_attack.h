// What the four weapon attacks of Vanta Squid share: it opens its arms, shoots, and closes them.
#pragma once

#include "game/battle/bosses/boss10/swim.h"
#include "game/battle/bosses/framework/enemy_attack_base.h"

namespace game::bosses {

class Boss10AttackBase : public EnemyAttackBase {
 public:
  AnimAssetGroupConfig animIdle, animOpen, animShoot, animClose;
  float durationAnimOpen = 1, durationAnimClose = 1;
  SoundFxToPlay sfxOpen, sfxClose;
  Ref<Boss10MoveSwim> bossMove;

 protected:
  RunningRoutine Open() { return PlayAnimAndWait(animOpen, durationAnimOpen, &sfxOpen); }
  RunningRoutine Close() { return PlayAnimAndWait(animClose, durationAnimClose, &sfxClose); }
  int TimesDifficulty(int count) const { return Rounded(static_cast<float>(count) * difficulty); }
};

}  // namespace game::bosses
