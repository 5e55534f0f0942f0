// The moving part of every pattern bullet. Damage is handled by the other components of its template.
#pragma once

#include "game/battle/bullets/shots/bullet_flight.h"

namespace game {

class ZedoBaseShot;

class ZedoBullet : public Component {
 public:
  Ref<SceneObject> visualContainer;  // spins as the bullet turns
  float visualTurnSpin = 0;          // degrees for each degree of its turn
  float extSpeedAdd = 0;             // units a second on top of its speed
  bool isResetScale = true;          // back to its own size when it is released
  float speedMutation = 0;           // what its speed gains every tick, see BulletLaunch::mutates

  Ref<ZedoBaseShot> owner;                    // the shot that last took it from the pool
  engine::Event<ZedoBullet*> onDisable;       // raised once, then its listeners are cleared
  std::array<float, 2> pauseAndResumeTime{};  // of its last launch
  float oriSpeed = 0;

  // Ignored while it flies.
  virtual void Shot(const BulletLaunch& how);
  bool Shooting() const { return shooting; }
  void Halt();        // it stays where it is until it is released
  void TimeIsOver();  // its shot releases it

  void Created() override;
  void Disabled() override;

 private:
  friend class BulletFlight;
  Vec3 ownScale;
  float ownSpeedAdd = 0;
  int inFlight = -1;  // index of its BulletFlight record
  bool shooting = false;
};

// A bullet that others may stop in flight. It stays where it is until it is released.
class ZedoBullExtMoveWithCondition : public ZedoBullet {
 public:
  bool isMove = false;
  void Shot(const BulletLaunch& how) override;
  void StopMove() { isMove = false, Halt(); }
};

}  // namespace game
