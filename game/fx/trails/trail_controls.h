// Components that manage an engine::Trail: one that hits things, and small ones for pooled objects.
#pragma once

#include "engine/collision/collider.h"
#include "engine/collision/contact.h"
#include "game/core/util/effects.h"

namespace game {

// A trail whose points are copied into an edge collider at an interval.
class CollideableTrail : public engine::Component {
 public:
  engine::Ref<engine::EdgeCollider> collider;
  engine::Ref<engine::SceneObject> head;  // the moving tip
  engine::Ref<engine::Trail> trail;
  engine::Ref<Effect> vfxl;
  std::vector<engine::Ref<Effect>> timeControlledVfxs;
  float trailTimeAdditionalOffset = 0.15f, intervalUpdateCollider = 0.1f;

  // Moves the object to the world's origin, where the trail's points are also the collider's.
  void StartEffect(float decayTime, engine::Callback<engine::SceneObject*> touched);
  void StopEffect();

  void Update() override;
  void Touched(const engine::Contact& contact) override { onTriggerEntered(&contact.object); }

 private:
  void SetRunning(bool running);

  engine::Callback<engine::SceneObject*> onTriggerEntered;
  double nextTimeUpdateCollider = 0;
};

// The object's trail begins at the end of the frame, so that a reused object draws no streak from where it
// was before it was placed.
class DelayTrailOneFrame : public engine::Component {
 public:
  void EnableTrails();

  void Enabled() override;
  void Disabled() override { StopRoutines(); }
};

// Base of the two below.
class TrailClearer : public engine::Component {
 public:
  bool clearOnEnable = false, clearOnDisable = false;

  virtual void ClearTrail() = 0;

  void Enabled() override {
    if (clearOnEnable) ClearTrail();
  }
  void Disabled() override {
    if (clearOnDisable) ClearTrail();
  }
};

// Clears the trail of its own object.
class KtClearOneTrail : public TrailClearer {
 public:
  void ClearTrail() override;
};

// Clears the listed trails.
class KtClearTrail : public TrailClearer {
 public:
  std::vector<engine::Ref<engine::Trail>> trails;

  void ClearTrail() override;
};

// Whenever it is enabled, the object's trail becomes as wide as another object is scaled.
class KtSetTrailSizeByScale : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> byOnTransform;
  float scaleDefault = 1;

  void Enabled() override { Get<engine::Trail>()->widthFactor = scaleDefault * byOnTransform->Scale().x; }
};

}  // namespace game
