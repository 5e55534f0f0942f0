// Oil: bubbles that wander over the screen and pop, and the puddles that some of them leave. A puddle only
// tells whether the ship is in it; its users darken the screen. See assets/templates/fight/oil_*.json.
#pragma once

#include "engine/object/template.h"
#include "engine/particles/effect.h"
#include "game/battle/field/damage.h"
#include "game/battle/fight/motion/steering.h"
#include "game/fx/shake.h"
#include "game/fx/sound_fx.h"
#include "game/fx/vfx_control.h"

namespace game::fight {

using engine::Ref;

class Boss10OilZone : public Component {
 public:
  Ref<EffectOverlayFade> darkOverlay;  // kept for its users
  Ref<engine::Effect> vfxOilPuddle;
  engine::TemplateRef prefabVfxExplode, prefabVfxRemove;
  // Also raised when it vanishes under the ship. Its listeners are dropped when it returns to the pool.
  engine::Event<> onPlayerEnterOrExit;
  ShakingConfig shakeOnSpawn;
  SoundFxToPlay sfxSpawn, sfxRemove;

  // The caller has taken it from the pool and set its scale. `overlay` may be null. Without a duration the
  // puddle is back in the pool when this returns.
  void SpawnZone(Vec2 position, float existDuration, EffectOverlayFade* overlay);
  void Remove();
  bool IsPlayerInside() const { return isPlayerInside; }

  void Touched(const engine::Contact& contact) override;
  void Parted(const engine::Contact& contact) override;
  void Disabled() override;

 private:
  void SetPlayerInside(bool inside);
  void PlayAtOwnScale(const engine::TemplateRef& effect);

  bool isPlayerInside = false;
};

class Boss10BulletOil : public Component, public IAffectedByBoosterBomb {
 public:
  float damage = 1, speed = 1;
  float difficulty = 1;  // multiplies a puddle's life and size, and the flight of a bubble that leaves one
  engine::TemplateRef prefabOilZone;
  engine::Rect moveableArea{-1, -1, 2, 2};  // in shares of the screen
  std::array<int, 2> areaDivision{2, 3};    // columns and rows
  float changeDestinationInterval = 3;
  float maxFlySpeed = 5;
  float maxSteeringForce = 1;            // in a frame
  engine::TemplateRef prefabVfxExplode;  // optional

  void SetUpMetric(float newDamage, float newSpeed, float newDifficulty);
  // A bubble that pops into a puddle.
  void StartShoot(Vec2 startPosition, Vec2 initVelocity, float flyDuration, float puddleDuration,
                  float puddleSize, EffectOverlayFade* overlay, engine::Callback<Boss10OilZone*> onCreated);
  void StartShootWithoutPuddle(Vec2 startPosition, Vec2 initVelocity, float flyDuration);
  void EndBulletLifetime();  // pops it now

  void OnBoosterBombExplodeHit() override { EndBulletLifetime(); }
  void Step() override;
  void Touched(const engine::Contact& contact) override;

 private:
  void ChangeDestination();

  Ref<EffectOverlayFade> darkOverlay;
  int currentDestinationZone = 0;
  float flyDurationCap = 1, puddleExistDuration = 1, puddleScale = 1;
  double timeStartShoot = 0, nextTimeChangeDestination = 0;
  bool isMoving = false, canCreatePuddle = false;
  Vec2 nextDestination;
  Steering steering;
  engine::Callback<Boss10OilZone*> onCreatedPudddle;
};

}  // namespace game::fight
