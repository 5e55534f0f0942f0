// A rocket that warns at the edge of the play area and then crosses it along its down axis. Its `timeMove`
// is the time of the flight.
#pragma once

#include "game/battle/traps/trap_base.h"
#include "game/fx/sound_fx.h"

namespace game::traps {

class RocketTrap : public TrapBase {
 public:
  float distanceAttack = 0;
  Ref<SceneObject> warningIcon;
  Ref<Effect> linePS, expPS;
  std::vector<Ref<engine::Drawer>> rends;
  SoundFxToPlay sfxExp;

  void Setup(float x, float y, float distance, float angle, TrapCallback onDisappeared);
  void SetRightPos();
  void ShowWarning();  // and then it flies
  void Coll() override;
  void Explosion() override;

  void Enabled() override;
  void Disabled() override;

 private:
  void StartFromLevel(const TrapData& data) override;
  Routine Fly();

  bool isSpent = false;
};

}  // namespace game::traps
