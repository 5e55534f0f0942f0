// A pooled bomb that flies into an area and wanders there until its thrower sets it off. Its blast hits the
// ship if that is near; else it breaks into bullets. See assets/templates/miniboss/faello/wisp.json.
#pragma once

#include "engine/object/layers.h"
#include "game/battle/bullets/shots/zedo_base_shot.h"
#include "game/battle/field/damage.h"
#include "game/battle/fight/motion/steering.h"
#include "game/fx/sound_fx.h"

namespace game::miniboss {

class MiniBoss003StateAttack3Bomb : public Component, public IAffectedByBoosterBomb {
 public:
  // --- Its way; the thrower sets area, speeds and duration ---
  float durationMoveToArea = 1;
  engine::Easing easeMoveToArea = engine::Ease::OutSine;
  engine::Rect moveArea{0, 0, 1, 1};
  float moveSpeed = 1, accelerate = 1;
  Vec2 destination;
  float distanceTriggerReachDestination = 1;
  bool isAutoChangeDestination = true;

  // --- Its looks ---
  engine::Color normalColor{0, 1, 1}, dangerColor{1, 0, 0};
  float colorTransitionDuration = 0.25f;
  std::vector<Ref<engine::Effect>> particles;

  // --- Its blast ---
  float explosionRange = 1;
  engine::TemplateRef prefabExplosion;
  engine::LayerMask explosionMask;  // where it looks for the ship
  SoundFxToPlay sfxExplosion;
  float damage = 0;  // of a direct hit
  Ref<ZedoBaseShot> shot;
  float bulletDamageScale = 0.25f;
  float numBulletPerAddDifficulty = 2, baseBulletSpeed = 3, baseReleaseTime = 5;  // for SetUpMetric

  void SetUpDamage(float to);
  void SetUpMetric(float newDamage, float speed, float difficulty);  // at difficulty 1 it has no bullets
  void Activate();
  void OnFinishMoveToArea() { isFloating = true; }
  void NotifyDanger();
  void TriggerExplode(float delay);
  void TriggerExplodeFrom(float height, float secondsPerUnit) {  // the later, the farther it is from there
    TriggerExplode(std::abs(height - object->WorldPosition().y) * secondsPerUnit);
  }
  void Vanish() { object->SetActive(false); }  // that ends its tweens, routines and particles too

  void OnBoosterBombExplodeHit() override { Vanish(); }
  void Step() override;

 private:
  engine::Routine Explode(float delay);
  bool HitShip() const;
  void Tint(engine::Color to);
  bool ChangeDestination();

  bool isFloating = false;
  fight::Floating floating;
  engine::Color tint;
};

// One kind of bomb among those that an attack throws.
struct BombConfig {
  engine::TemplateRef prefab;
  engine::IntRange spawnAmountRange;
  engine::FloatRange speedRange, accelerateRange;
  float durationMoveToArea = 0;

  // A bomb from the pool, somewhere in the box; its thrower gives it its damage and activates it.
  MiniBoss003StateAttack3Bomb& Take(Vec3 boxCenter, Vec3 boxSize, const engine::Rect& moveArea) const;
};

}  // namespace game::miniboss
