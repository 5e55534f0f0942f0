// Self-steering bullets: components added to a pattern bullet, or used instead of one.
#pragma once

#include "engine/collision/body.h"
#include "engine/draw/line.h"
#include "engine/particles/effect.h"
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/bullets/shots/zedo_shot_ctrl.h"

namespace game {

// Base of bullet behaviors: a subclass puts what it does on each spawn into the `Delay` routine.
class BrinBullet : public Component {
 public:
  void Disabled() override;

 protected:
  virtual engine::Routine Delay();
  engine::RunningRoutine cor;
};

// In its pause it turns to the ship, draws back and then shoots off.
class FindPlayerBullet : public BrinBullet {
 public:
  float movebackDuration = 0.25f, moveBackDistance = 0.25f;
  ZedoUtil::AXIS defaultAxis = ZedoUtil::AXIS::X_AND_Y;
  Ref<engine::Trail> trailRenderer;
  Ref<engine::Sprite> renderer;
  Ref<engine::Effect> particle, explode;
  float greyBlend = 0;                             // how grey it is until it has found the ship
  float delayMutation = 1, speedMutation = 0.25f;  // stored only

  void Enabled() override;
  void Disabled() override;

 protected:
  engine::Routine Delay() override;
};

// Brakes, and flies back. For shots whose bullets' speed may be changed, see BulletLaunch::mutates.
class BackAndForwBullet : public BrinBullet {
 public:
  float speedMutation1 = 0, speedMutation2 = 0;  // what its speed gains each tick: in the first second, then
  void Enabled() override { cor = Run(Delay()); }
  void Disabled() override;

 protected:
  engine::Routine Delay() override;
};

// Switches its trail on only after a moment: the trail of a reused bullet would begin where its last flight
// ended.
class TrailBullet : public BrinBullet {
 public:
  Ref<engine::Trail> trail;
  void Created() override;
  void Enabled() override { cor = Run(Delay()); }
  void Disabled() override;

 protected:
  engine::Routine Delay() override;

 private:
  float oriTime = 0;
};

// A bullet that a tween scales up; its scale is reset for the next use.
class GrowBullet : public BrinBullet {
 public:
  float startSize = 1, size = 1.5f, time = 2;  // stored only
  void Disabled() override;
};

// Notes how a bullet bounces; other components move it.
class BounceBullet : public BrinBullet {
 public:
  float speedMove = 0;
  engine::LayerMask layer;
  void Disabled() override {}
};

// Carries bullets that a circle-linear shot below it lays around it.
class GroupCircleMoveBullet : public Component {
 public:
  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  Ref<ZedoShotCtrl> shotCtrl;
};

// A homing missile that steers by forces, so that it overshoots and comes round.
class FollowMissile : public Component {
 public:
  float damage = 1;
  float accelerate = 1;  // gained in a second
  float lifeTime = 3;
  float maxSteeringForce = 1;
  LifeRef<SceneObject> followTarget;
  Vec2 followPosition;  // without a target

  void Shoot(Vec2 startPosition, Vec2 initVelocity);
  void TriggerDestruction() { object->SetActive(false); }
  void Step() override;

 private:
  double ends = 0;
  float currentSpeed = 0;
};

}  // namespace game
