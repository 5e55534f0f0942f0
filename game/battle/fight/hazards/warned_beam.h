// Beams that tell beforehand where they will burn. All of them lie along their object's upper side; see
// assets/templates/fight/warning_line.json and warned_beam.json.
//
//   warning->Show(start, direction);  ...  warning->Hide();
//   beam->damagePerSecond = 40;   co_await beam->Shoot(0.8f, 1.2f);        and beam->Stop() if it is cut
//   short
#pragma once

#include "engine/collision/contact.h"
#include "engine/draw/line.h"
#include "engine/object/layers.h"
#include "engine/object/template.h"
#include "engine/particles/effect.h"
#include "engine/tween/tweens.h"
#include "game/battle/field/damage.h"

namespace game::fight {

using engine::Ref;

// A line that fades in and out. It begins hidden.
class Miniboss003LineNotifySlash : public Component {
 public:
  Ref<engine::Line> line;   // default: the first one below
  Ref<engine::Effect> vfx;  // plays while it is shown
  float alphaOnShow = 1, durationShow = 0.5f, durationHide = 0.25f;
  engine::Easing easeShow = engine::Ease::Linear, easeHide = engine::Ease::OutSine;

  void Show(Vec2 position, Vec2 direction, engine::Callback<> onShown = {});
  void ShowHere() { FadeIn({}); }
  void Hide();

  void Enabled() override;

 private:
  void FadeIn(engine::Callback<> onShown);
  engine::RunningTween fade;
};

// The hit area of a beam: knows who is inside it, from EnableCollider to DisableCollider.
class LaserCollisionHandle : public Component {
 public:
  engine::LayerMask interactableLayers;
  Ref<engine::Collider> collider;            // on its own object
  engine::TemplateRef prefabEffectHitLaser;  // one follows everybody inside
  Vec3 effectPositionOffset{0, 0, -1};
  engine::Event<engine::Collider*> collisionEnter, collisionStay, collisionExit;

  void EnableCollider();
  void DisableCollider();
  std::vector<Ref<engine::Collider>> StayingCollisions() const;  // in the order of their entry

  void Touched(const engine::Contact& contact) override;
  void Parted(const engine::Contact& contact) override;
  void Step() override;
  void Disabled() override;

 private:
  struct Inside {
    Ref<engine::Collider> collider;
    engine::LifeRef<SceneObject> effect;
  };
  std::vector<Inside> staying;
};

class WarnedBeam : public Component {
 public:
  Ref<Miniboss003LineNotifySlash> warning;
  Ref<SceneObject> beam;              // what is seen of it; switched off at rest
  Ref<LaserCollisionHandle> hitArea;  // optional: a beam that is judged once by Covers needs none
  Ref<engine::Effect> effectCharge, effectAfterShoot;
  float damagePerSecond = 0;  // to the ship in the hit area

  void Aim(Vec2 from, Vec2 direction);
  void Warn();
  void Fire();
  void Stop();  // warning and beam
  engine::Routine Shoot(float warnSeconds, float fireSeconds);
  // Whether a point is nearer than this to the beam's line, which runs both ways.
  bool IsPointInsideRay(Vec2 point, float halfWidth) const;

  void Start() override;

 private:
  void Burn(engine::Collider* inside);
  float owed = 0;  // damage below a whole point
};

}  // namespace game::fight
