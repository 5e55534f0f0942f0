// Bullets that bounce: off the camera's edges or the play area's.
#pragma once

#include "engine/collision/probe.h"
#include "engine/particles/effect.h"
#include "game/battle/bullets/shots/zedo_services.h"
#include "game/fx/sound_fx.h"

namespace game {

// Detects when something crosses a screen edge and reflects it: one bounce each time it leaves.
class ScreenEdges {
 public:
  // The reflected `direction` if a bounce is due now; else zero.
  Vec2 Bounced(Vec3 at, Vec2 direction);
  void Reset() { inward = {}; }

 private:
  Vec2 inward;  // while it is outside
};

// Turns a pattern bullet at the edges of the screen.
class MGBouncingBullet : public Component {
 public:
  int maxBounces = 0;  // 0: any number
  engine::Name acBounce;
  Ref<engine::Effect> psBounce;
  engine::TemplateRef onImpactScreenTemplate;
  Ref<SceneObject> ebull;  // if it is inactive, nothing bounces

  // For bouncing off walls: colliders found by a short ray ahead.
  std::string nameFilter = "BoxReflect";  // empty: all
  engine::LayerMask layer;
  float bounceDistance = 0.1f, rayLength = 1, bounceCooldown = 0.1f;
  void CastRay();
  void CheckBounce(const engine::Hit& hit);

  void Init();  // forgets what it was about to bounce off
  void Bounce(Vec2 direction);
  bool IsOffscreen() const;
  void Enabled() override;
  void Update() override;

 private:
  ScreenEdges edges;
  int curBounces = 0;
  float curBounceCooldown = -1, lastDistance = 0;
  std::optional<Vec2> lastHitPoint;
  Vec2 lastResult;
};

// Flies by itself and is gone after its last touch of an edge.
class BounceMove : public Component {
 public:
  Vec2 moveDirection;  // its upper side, once it flies
  float moveSpeed = 0;
  int maxTouchs = 2;
  void Enabled() override { Run(Begin()); }
  void Step() override;
  void Disabled() override { timeTouchEdge = 0; }

 private:
  engine::Routine Begin();
  ScreenEdges edges;
  bool allow = false;
  int timeTouchEdge = 0;
};

// Turns a pattern bullet inside the play area. At its last bounce it flies on and is gone soon after.
class BouncingBullet : public Component {
 public:
  bool startOnEnable = true;
  int existBounces = 0;  // below 0: any number
  float expireHideDelay = 1;
  Ref<engine::Collider> col;
  Ref<engine::Effect> effectCollideBound;
  SoundFxToPlay sfxBounce;

  virtual void StartShoot();
  virtual bool OnHitBoundary();  // whether it turns
  virtual void Expire(bool disableCol);
  virtual void DestroyBullet() { object->SetActive(false); }
  void Enabled() override {
    if (startOnEnable) StartShoot();
  }
  void Update() override;

 private:
  engine::Routine HideAfterDelay();
  engine::Rect boundary;
  int bouncedTimes = 0;
  bool isHiding = false;
};

}  // namespace game
