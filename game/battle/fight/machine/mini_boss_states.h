// The states around a mini-boss's fight: a phase opens, it freezes, it dies.
#pragma once

#include "game/app/game_manager.h"
#include "game/battle/fight/machine/mini_boss_state.h"

namespace game::fight {

// Opens a phase. Nothing hurts the boss meanwhile.
class MiniBossStateEnterPhase : public MiniBossState {
 public:
  // Where two players race, bosses take their short entrances.
  static constexpr std::array ModeUseQuickAppear{GamePlayMode::PVP};
  static bool IsInGameModeUseQuickAppear();

  Actions actionSequences, quickAppearActionSequence;
  Ref<MiniBossState> specificNextState;  // else it goes on to move
  bool stopMovingOnEnter = false;

  void SetUp(MiniBossStateMachine& boss) override;
  void OnStateEnter() override;
  void OnStateExit() override;
  float CalculateDamage(float) override { return 0; }

 private:
  Routine Open();
};

// The pose freezes and the body shakes; then it explodes, and a while later the boss is destroyed.
class MiniBossStateDead : public MiniBossState {
 public:
  std::vector<int> removeTracks;
  float durationDying = 3;
  Ref<Effect> effectDying;
  float shakeStrength = 0.15f;
  int shakeVibrato = 20;
  Name animExplosion;
  int animExplosionTrackIndex = 0;
  float animExplosionSpeed = 1;
  TemplateRef prefabEffectDie;
  Ref<SceneObject> positionSpawnExplosionEffect;           // default: its body
  float vibrateDuration = 0.15f, vibrateStrength = 0.15f;  // of the camera
  int vibrateVibrato = 20;
  float durationDelayDestroyObject = 3;

  void OnStateEnter() override;

 private:
  Routine Dying();
};

// The template binds what follows to `dead`.
class MiniBossStateDeadSimple : public MiniBossState {
 public:
  Event<> dead;
  void OnStateEnter() override;
};

// Lasts as long as its action; without one, until another state is forced.
class MiniBossStateFreeze : public MiniBossState {
 public:
  Event<> freeze, onFinish;
  Ref<MiniBossActionSequence> animSequence;  // default: the one on its object

  void SetUp(MiniBossStateMachine& boss) override;
  void OnStateEnter() override;
  void OnStateExit() override;

 private:
  Routine Recover();
};

}  // namespace game::fight
