// One slash of Faello's: it flies to a start point, winds up, sweeps across the screen and flies back.
#pragma once

#include "game/battle/fight/hazards/warned_beam.h"
#include "game/battle/fight/machine/mini_boss_component.h"

namespace game::miniboss {

// The course that every slash takes. A subclass says how the body moves on each leg.
class SlashPerformer : public fight::MiniBossComponent {
 public:
  Name animAttack;
  int trackIndex = 2;
  float durationMoveToStartPoint = 1;
  engine::Easing easeMoveToStartPoint = engine::Ease::InOutSine;
  SoundFxToPlay sfxStartPrepare, sfxStartSlash;

  // Whoever awaits it calls StopAttack afterwards, also if it was cut short.
  engine::Routine StartAttack(bool fliesBack, engine::Callback<> onStartPrepare = {});
  virtual void StopAttack() { isSlashing = false; }
  bool IsSlashing() const { return isSlashing; }  // from the start of the sweep until it is back

 protected:
  enum class Leg { Prepare, Slash, Return };
  virtual engine::Tween MoveToStart() = 0;
  virtual engine::Tween Move(Leg leg) = 0;
  virtual void Warn() = 0;
  virtual void SetCutting(bool on) = 0;

 private:
  bool isSlashing = false;
};

// Between points of the play area, with a warning line and bullets.
class MiniBoss003StateAttack1SingleSlashV2 : public SlashPerformer {
 public:
  struct MovePath {
    float duration = 0;
    Vec2 relativeDestination;
    engine::Easing positionXEase = engine::Ease::Linear, positionYEase = engine::Ease::Linear;
    float endRotation = 0;
    engine::Easing rotateEase = engine::Ease::Linear;
    float animSpeed = 1;

    engine::Tween Move(SceneObject& body, Vec2 to) const;  // `to` is its destination in the world
  };

  Vec2 relativeStartPosition;
  MovePath prepareMove, slashMove, returnMove;
  std::vector<Ref<Effect>> effectNotifyAttacks;
  std::vector<Ref<engine::Trail>> slashTrails;
  Vec2 slashNotifyDirection{0, -1};

  // The line and the gun may be null.
  void Setup(fight::MiniBossStateMachine& boss, fight::Miniboss003LineNotifySlash* line, ZedoBaseShot* gun);
  void StopAttack() override;

 protected:
  engine::Tween MoveToStart() override;
  engine::Tween Move(Leg leg) override;
  void Warn() override;
  void SetCutting(bool on) override;

 private:
  Vec2 StartPoint() const { return UIPosToWorld::RelativeToWorldPosition(relativeStartPosition); }

  Ref<fight::Miniboss003LineNotifySlash> lineNotifySlash;
  Ref<ZedoBaseShot> shooter;
};

}  // namespace game::miniboss
