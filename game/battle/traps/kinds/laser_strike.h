// A lane is marked across the play area, then a laser burns along it. The beam runs along the trap's x axis.
#pragma once

#include "engine/collision/collider.h"
#include "engine/draw/line.h"
#include "game/battle/traps/trap_base.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"

namespace game::traps {

// The look of one phase. Its curves run over the phase's progress, 0 to 1.
struct LaserStateConfig {
  bool enableSceneObject = false;  // switches the line's object, not only the line
  Ref<engine::Line> line;          // with the material "emission"
  float widthMultiplier = 1;
  engine::Curve widthCurve = 1, alphaCurve = 1;
  SoundFxToPlay sfxOnStart;
  float baseWidth = 1;

  void Activate(float width);
  void UpdateLook(float progress) const;
  void UpdateWidth(float progress) const;
  void UpdateAlpha(float progress) const { line->own.Set("_ColorMultiplier", alphaCurve(progress)); }
  void Deactivate() const { Show(false); }

 private:
  void Show(bool shown) const;
};

class TrapLaserStrike : public TrapGeneralBase {
 public:
  enum class State { NONE, NOTIFY, SHOOT };
  enum : size_t { FLOAT_WIDTH, FLOAT_NOTIFY_DURATION, FLOAT_SHOOT_DURATION, FLOAT_NUM_PARAMS };

  State currentState = State::NONE;
  float width = 1;
  LaserStateConfig notifyState, shootState;
  float durationNotify = 1, durationShoot = 1;
  TessarShakingTweenConfig shootShaking = TessarShakingTweenConfig::SmallShake;
  TemplateRef prefabEffectAfterShoot;
  Ref<engine::BoxCollider> collider;

  TrapType Type() const override { return TrapType::LaserStrike; }
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override;
  void Disabled() override;

 private:
  void OnExplosion() override { Leave(); }
  Routine Strike();
  Routine PlayPhase(LaserStateConfig& look, float seconds);
};

}  // namespace game::traps
