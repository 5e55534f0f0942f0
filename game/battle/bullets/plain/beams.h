// Beams: lines that end at what they hit. A line's first point is the muzzle, its second one the far end.
#pragma once

#include "engine/draw/line.h"
#include "engine/particles/effect.h"
#include "game/battle/field/damage.h"

namespace game {

using engine::Ref;

// The player's laser, straight up: flashes to the upper edge if it hits.
class KtLaser : public Component {
 public:
  Ref<engine::Line> line;
  Ref<engine::Effect> hitEff;
  float timeRender = 0.1f;  // seconds that it shines before it draws back
  float damage = 0;
  bool isThrough = false;  // hurts all on its way, not only the first

  void Setup(float dmg, bool through) { damage = dmg, isThrough = through; }
  void Fire();

 private:
  void Hurt(SceneObject& enemy);
};

enum class CastType { RayCast, BoxCast };
ENUM_NAMES(CastType, RayCast, BoxCast);

// A beam that stops at the ship if it hits it. Other components deal the damage.
class LineRendererRaycast : public Component {
 public:
  Ref<engine::Line> line;
  CastType castType = CastType::BoxCast;
  Ref<SceneObject> hitEff;
  float xBoxCast = 0.2f;  // the box's width; or how far two more rays lie beside the first
  float angle = 0;        // of the box
  bool justDownDirect = false;
  engine::Event<> onCastedAction;
  Vec3 castHitPos;  // the far end, in the line's coordinates

  void Created() override;
  void Update() override;

 private:
  std::optional<Vec2> CastBox() const;
  std::optional<Vec2> CastRays() const;
};

// A laser that shows a warning line for a second, then fires.
class LaserAttackBullet : public Component {
 public:
  Ref<engine::Line> lineRendererLaser;
  Ref<SceneObject> notiLaserLine, lightning;
  float speedMat = 1;  // texture scroll speed
  void Enabled() override { Run(Attack()); }
  void Disabled() override { Shine(false); }

 private:
  engine::Routine Attack();
  void Shine(bool on);
};

// Turns its lower side to the ship.
class LaserFollowShip : public Component {
 public:
  float leftSpeed = 1;
  void Update() override;
};

}  // namespace game
