// A rigid figure of joints and energy lines that crosses the screen in steps, while it may pulse and turn.
// Its edge collider hurts the ship at every new contact, as a bullet does.
#pragma once

#include "engine/asset/config.h"
#include "engine/collision/collider.h"
#include "engine/draw/line.h"
#include "game/battle/traps/trap_base.h"
#include "game/fx/vfx_control.h"

namespace game::traps {

// In all presets a wait of 0 or less is none.
struct TrapDeadlyChainPresetMove {
  engine::Ease moveStepEase = engine::Ease::Linear;
  float moveStepDuration = 1, durationWaitBetweenStep = -1, moveStepDistance = 1;
};
struct TrapDeadlyChainPresetScale {
  engine::Ease easeChangeScale = engine::Ease::Linear;
  std::vector<float> scaleSequence;
  float durationChangeScale = 1, durationWaitChangeScale = -1;
};
struct TrapDeadlyChainPresetRotate {
  engine::Ease easeChangeAngle = engine::Ease::Linear;
  std::vector<float> rotateAngleSequence;
  float durationChangeAngle = 1, durationWaitChangeAngle = -1;
};

class TrapDeadlyChain;

// Its color sweeps through the gradient while the chain waits for a turn, and back while it turns.
class TrapDeadlyChainJoint : public Component {
 public:
  Ref<TessarVfxControl> vfxControl;
  Ref<engine::Trail> trail;
  engine::Gradient gradientWaitRotate;

  void SetUp(TrapDeadlyChain& chain);
  void SetEnableTrail(bool on);
  void Update() override;

 private:
  Ref<TrapDeadlyChain> trapDeadlyChain;
};

// Its color tells whether the chain grows, shrinks or keeps its size.
class TrapDeadlyChainBridge : public Component {
 public:
  Ref<engine::Line> lineRenderer;
  engine::Gradient colorKeepScale, colorScaleUp, colorScaleDown;

  void SetUp(TrapDeadlyChain& chain, const TrapDeadlyChainJoint& start, const TrapDeadlyChainJoint& end);

 private:
  void ChangeColorScaleUp() { lineRenderer->colors = colorScaleUp; }
  void ChangeColorScaleDown() { lineRenderer->colors = colorScaleDown; }
  void ChangeColorKeepScale() { lineRenderer->colors = colorKeepScale; }
};

class TrapDeadlyChain : public TrapGeneralBase {
 public:
  struct MoveConfig {
    float moveDistanceMul = 1, moveSpeedMul = 1, scale = 1, scaleSpeedMul = 1;
    int startScaleIndex = 0;
    float startAngle = 0;
    int rotateAngleMultiplier = 1;
    float rotateSpeedMul = 1;
  };

  engine::ConfigRef<TrapDeadlyChainPresetMove> presetMove;
  engine::ConfigRef<TrapDeadlyChainPresetScale> presetScale;    // optional
  engine::ConfigRef<TrapDeadlyChainPresetRotate> presetRotate;  // optional
  Vec2 trapSize{1, 1};                                          // half its extent
  bool isClosed = false, enableTrails = false;
  std::vector<Ref<TrapDeadlyChainJoint>> joints;  // its children, in the chain's order
  TemplateRef prefabBridge;
  Ref<engine::EdgeCollider> edgeCollider;
  float updateColliderInterval = 0.2f;  // real seconds
  engine::Event<> startedScaleUp, startedScaleDown, startedKeepScale;

  TrapType Type() const override { return TrapType::DeadlyChain; }
  // The record's angle is its way: -90 is down.
  void SetUp(const TrapData& data, TrapCallback onDisabled, bool start) override;
  void StartMove() override { StartMoveWithConfig({}); }
  void StartMoveWithConfig(const MoveConfig& config);

  float ProgressWaitScale() const { return Progress(timeStartScale, durationWaitChangeScale, 1); }
  float ProgressScaling() const { return Progress(timeStartScale, durationChangeScale, 0); }
  bool IsRotating() const { return isRotating; }
  float ProgressWaitRotate() const { return Progress(timeStartRotate, durationWaitChangeAngle, 1); }
  float ProgressRotating() const { return Progress(timeStartRotate, durationChangeAngle, 0); }

  void Disabled() override;

 private:
  static float Progress(double start, float duration, float withoutDuration);
  void OnExplosion() override { Leave(); }
  Routine BuildBridges();
  Routine Travel(float distance, float speed);
  bool Pulses() const;
  bool Turns(const MoveConfig& config) const;
  Routine Pulse(MoveConfig config);
  Routine Turn(MoveConfig config);
  Routine ShowTrails();
  bool HasLeft(Vec2 way) const;
  void UpdateCollider();

  float mainAngle = 0;
  float durationWaitChangeScale = 0, durationChangeScale = 0;
  float durationWaitChangeAngle = 0, durationChangeAngle = 0;
  double timeStartScale = 0, timeStartRotate = 0, lastTimeUpdateCollider = 0;
  bool isRotating = false;
  std::vector<Ref<TrapDeadlyChainBridge>> bridges;  // kept from one life to the next
};

}  // namespace game::traps
