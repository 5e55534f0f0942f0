// The states around a boss's fight: it appears, a phase starts, a phase ends, it dies. Nothing hurts it in
// any of them.
#pragma once

#include "game/battle/bosses/framework/boss_die_fx.h"
#include "game/battle/bosses/framework/enemy_state.h"
#include "game/battle/fight/body/boss_burned_effect.h"
#include "game/battle/fight/body/collider_control.h"

namespace game::bosses {

class BossMainEntity;

class BossStateAppear : public EnemyState {
 public:
  Ref<MiniBossColliderControl> colliderControl;  // off while it lasts; optional
  Ref<Drawer> meshRenderer;                      // shown at its start; optional

  virtual void SetUp() {}
  void FinishAppear();
  bool IsFinished() const { return isFinished; }

  void OnStateEnter() override;
  void OnStateExit() override;
  float CalculateDamageTaked(float) override { return kImmune; }

 protected:
  virtual void OnStartAppear() = 0;
  virtual void OnFinishedAppear() {}

 private:
  bool isFinished = false;
};

class BossStateAppearActionsSequence : public BossStateAppear {
 public:
  EnemyActionSequence actionsSequence, actionsSequenceQuickAppear;
  bool isChangeBGColor = true;
  float delayChangeBgr = 0, fadeDurationBG = 1;
  Color fillColorBG{1, 1, 1}, additiveColorBG{0, 0, 0};

  void SetUp() override { actionsSequence.SetUp(), actionsSequenceQuickAppear.SetUp(); }

 protected:
  void OnStartAppear() override;
};

class BossStateStartPhase : public EnemyStateDoActionSequence {
 public:
  EnemyActionSequence actionsSequenceQuickAppear;
  void SetUp() override { actionsSequence.SetUp(), actionsSequenceQuickAppear.SetUp(); }

 protected:
  EnemyActionSequence& ChooseSequence() override;
};

class BossStateEndPhase : public EnemyStateDoActionSequence {};

class BossStateDie : public EnemyState {
 public:
  Ref<MiniBossColliderControl> colliderControl;  // optional
  Ref<Drawer> meshRenderer;                      // hidden at its end; optional

  virtual void SetUp() {}
  void FinishDying();  // only the first call counts

  void OnStateEnter() override;
  float CalculateDamageTaked(float) override { return kImmune; }

 protected:
  virtual void StartDying() = 0;
  virtual void OnFinishDying() = 0;

 private:
  bool hasFinished = false;
};

// Plays the death show. At its main explosion the level hears of it, and the sky gets its colors back.
class BossStateDieGeneral : public BossStateDie {
 public:
  Ref<SkeletalAnimManager> animManager;
  AnimAssetGroupConfig animDying, animDead;
  Ref<BossMainEntity> bossMainEntity;  // default: the one above
  Ref<BossDieFX> bossDieFX;
  float delayDisableAfterFinishedDie = 1;
  Ref<BossBurnedEffect> burnedEffect;  // optional
  bool isChangeBGColor = true;
  bool isChangeToOriginColor = true;  // on: to the sky's own colors; off: to these, for good:
  Color fillColorBG{1, 1, 1}, additiveColorBG{0, 0, 0};
  float fadeDurationBG = 1;

  void SetUp() override;

 protected:
  void StartDying() override;
  void OnFinishDying() override;
};

}  // namespace game::bosses
