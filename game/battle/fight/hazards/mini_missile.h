// A missile that flies to a waiting place, turns to its aim, shows a warning line and then dashes straight
// on. The BulletEnemy beside it hurts. See assets/templates/fight/mini_missile.json.
#pragma once

#include "engine/collision/collider.h"
#include "engine/draw/line.h"
#include "engine/particles/effect.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game::fight {

using engine::Ref;

class MiniBoss005BulletMiniMissile : public Component {
 public:
  Ref<engine::Collider> collider;
  Ref<engine::Trail> trail;
  Ref<engine::Line> lineNotify;  // optional
  // Seconds; whoever launches it may set them first.
  float durationMoveToIdlePosition = 1, delayBeforeShoot = 0, durationShootStraight = 1;
  engine::Easing easeMoveToIdlePosition = engine::Ease::OutQuad, easeShootStraight = engine::Ease::Linear;
  float lerpRotation = 0.1f;  // share of the remaining turn in a frame; grows to 1 on the way, and stays so
  engine::Easing easeRotationLerp = engine::Ease::Linear;
  float shootStraightDistance = 20;
  Ref<engine::Effect> effectStartShootStraight;
  SoundFxToPlay sfxStartShoot, sfxStartDash;

  bool ActiveCollider() const { return collider->IsEnabled(); }
  void SetActiveCollider(bool on) { collider->SetEnabled(on); }
  bool EnableTrail() const { return trail->IsEnabled(); }
  void SetEnableTrail(bool on) { trail->SetEnabled(on); }
  void SetUpDamage(int damage) { Get<ISetDamage>()->SetDamage(damage); }
  // `speedMultiplier` divides all its times.
  void StartShoot(Vec2 idlePosition, SceneObject& target, float speedMultiplier = 1);
  void StartShoot(Vec2 idlePosition, Vec2 direction, float speedMultiplier = 1);

  void Step() override;
  void Disabled() override;

 private:
  void Launch(Vec2 idlePosition, float speed);
  engine::Routine Fly(Vec2 idlePosition, float speed);
  Vec2 Aim() const;
  void ShowLine(bool on);

  engine::LifeRef<SceneObject> target;
  Vec2 shootDirection{0, -1};  // without a target
  bool isAutoRotate = false;
};

}  // namespace game::fight
