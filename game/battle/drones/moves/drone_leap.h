// A drone's leap onto a marked place: it charges, jumps out of sight and comes down with an explosion. It
// stands beside the attack, which awaits its routines and deals the damage.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "engine/tween/tweens.h"
#include "game/core/util/effects.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game::drones {

class DroneLeap : public engine::Component {
 public:
  // --- The charge ---
  float chargingDuration = 3;
  Vec3 vfxIndicateExplodeAreaPositonOffset;
  engine::Ref<Effect> vfxIndicateExplodeArea, vfxDroneCharging;
  SoundFxToPlay sfxCharging;
  // --- The leap ---
  float jumpDistance = 1, jumpDuration = 0.1f;
  engine::Ease easeJump = engine::Ease::OutQuad;
  engine::Ref<Effect> vfxJump;
  SoundFxToPlay sfxJump;
  ShakingConfig shakeOnJump;
  // --- The fall ---
  float delayBeforeFall = 0.5f;  // from the leap's start
  float fallDistance = 1, fallDuration = 0.1f;
  engine::Ease easeFall = engine::Ease::InQuad;
  engine::Ref<Effect> vfxFall;
  SoundFxToPlay sfxFall;
  // --- The blast ---
  engine::Ref<Effect> vfxExplode;
  SoundFxToPlay sfxExplode;
  ShakingConfig shakeOnExplode;
  float delayFinishAfterExplode = 1;

  engine::Routine Charge(float radius);  // the mark moves with the drone
  engine::Routine JumpAndFall();         // returns as it explodes; nothing else may move the drone meanwhile
  Vec2 Impact() const { return vfxIndicateExplodeArea->object->WorldPosition().XY(); }
  void Cancel();  // after the attack's routines were stopped

  void Start() override;
  void Destroyed() override;

 private:
  std::vector<engine::Ref<Effect>> EffectsInWorld() const {
    return {vfxIndicateExplodeArea, vfxFall, vfxExplode};
  }
  void ShowDrone(bool isShown) const;

  engine::RunningTween tweenJumpFall;
};

}  // namespace game::drones
