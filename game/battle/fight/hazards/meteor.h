// A meteor that flies out, hovers, glows and then dashes at its target. It hurts only from the glow on.
// See assets/templates/fight/meteor.json.
#pragma once

#include "engine/collision/collider.h"
#include "engine/draw/line.h"
#include "engine/draw/sprite.h"
#include "engine/object/template.h"
#include "engine/particles/effect.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game::fight {

using engine::Ref;

class Boss10MeteorBullet : public Component, public IAffectedByBoosterBomb {
 public:
  Ref<engine::Sprite> spriteRenderer;
  Ref<engine::Trail> trailRenderer;
  float durationDelayFly = 0.1f;  // the one time that the speed does not divide
  engine::PictureRef spriteOnIdle;
  Ref<engine::Effect> vfxOnIdle;
  float scaleOnIdle = 0.3f, durationFlyToIdle = 1;
  engine::Easing easeFlyToIdle = engine::Ease::OutQuad;
  float prepareDuration = 1;
  engine::TemplateRef vfxPrepare;
  SoundFxToPlay sfxPrepare;
  bool isShootToTarget = true;  // off: straight down
  engine::PictureRef spriteOnShoot;
  float scaleOnShoot = 0.7f, distanceShoot = 10, durationShoot = 3;
  engine::Easing easeShoot = engine::Ease::InExpo;
  SoundFxToPlay sfxStartShoot;
  float damage = 1, speed = 1;
  engine::TemplateRef prefabVfxExplosion;
  SoundFxToPlay sfxExplode;
  Ref<engine::Collider> collider;

  void SetupMetric(float newDamage, float newSpeed);
  // Its whole life; it returns to the pool by itself. `aimedAt` may be null.
  void StartFly(Vec3 startPosition, Vec3 destination, float idleDuration, SceneObject* aimedAt);

  void OnBoosterBombExplodeHit() override { End(); }
  void Touched(const engine::Contact& contact) override;

 private:
  engine::Routine Fly(Vec3 destination, float idleDuration);
  void End();

  engine::LifeRef<SceneObject> target;
};

// Where meteors hover: rectangles in shares of the screen, each as likely as it is large.
struct Boss10MeteorSpawnZone {
  std::vector<engine::Rect> zones;  // at least one with an area
  std::vector<float> zoneAreas;

  void CalculateZoneAreas();
  Vec2 GetRandomPoint();  // in the world
};

}  // namespace game::fight
