// A mine with a countdown. Its blast hurts the ship and halts its guns; in a ring around the blast the ship
// is pushed away. Blasts that clear bullets defuse it.
#pragma once

#include "engine/object/layers.h"
#include "game/battle/traps/trap_base.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game::traps {

class TrapEMP : public TrapGeneralBase, public IAffectedByBoosterBomb {
 public:
  enum class State { NONE, NOTIFY, EXPLODE };
  enum : size_t {
    FLOAT_EXPLODE_RADIUS,
    FLOAT_NOTIFY_DURATION,
    FLOAT_HALT_SHOOT_DURATION,
    FLOAT_MAX_PUSH_FORCE,
    FLOAT_NUM_PARAMS
  };

  State currentState = State::NONE;
  engine::LayerMask hitLayers;  // not used: the blast looks for the ship only
  Ref<Effect> vfxTimeCounter, vfxlNotify;
  TemplateRef prefabVfxExplode, prefabVfxHaltShootOnShip;
  ShakingConfig shakeOnExplode;
  SoundFxToPlay sfxNotify, sfxExplode;
  float pushForceRadiusRatio = 2;     // the ring's outer radius, in blast radii
  float delayExplosionEffect = 0.5f;  // from the blast's effect until it acts
  float maxPushDistance = 0;          // at the ring's outer edge
  float pushDuration = 0.5f;
  float explodeRadius = 1, durationNotify = 1, durationHaltPlayerShoot = 0;

  TrapType Type() const override { return TrapType::EMP; }
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  void OnBoosterBombExplodeHit() override { Leave(); }
  void Disabled() override;

 private:
  void OnExplosion() override;
  void ApplyBlast();
  void HaltGuns(SceneObject& ship) const;
};

}  // namespace game::traps
