// The sword that a drone becomes in its special attack: it floats until it is picked up, and then time is
// slow and the sky is tinted until the slashing ends. It stands beside the attack, which awaits its routines
// and lets go of the drone meanwhile. Delays called "unscaled" are real seconds.
#pragma once

#include "engine/collision/collider.h"
#include "engine/object/layers.h"
#include "engine/object/template.h"
#include "engine/tween/tweens.h"
#include "game/battle/field/damage.h"
#include "game/core/util/effects.h"
#include "game/fx/shake.h"
#include "game/fx/skeletal_anim_manager.h"
#include "game/fx/sound_fx.h"

namespace game::drones {

class DroneSword : public Component {
 public:
  enum class State { None, Floating, Slashing };

  // --- Floating. Places are shares of half the play area ---
  bool isFloatingWaitPickUp = true;  // off: it is picked up at once
  AnimAssetGroupConfig animFloating;
  float durationMoveToFloatingPoint = 0.5f;
  Vec2 positionStartFloating, positionEndFloating{0, -1};
  float durationFloating = -1;  // of the drift between them; below 0 it stays, and waits without limit
  float floatingRadius = 1, floatingFrequency = 1, pickUpRadius = 1;
  engine::Ref<Effect> vfxStartFloating, vfxlFloating, vfxPickedUpSword;
  SoundFxToPlay sfxStartFloating, sfxPickedUp;
  // --- Slashing ---
  float timeScaleOnSlash = 0.5f, durationChangeBgrColor = 0.5f;
  engine::Color fillBgrColorOnSlashing{1, 1, 1, 1}, addBgrColorOnSlashing{0, 0, 0, 1};
  engine::Ref<engine::Trail> trailMove;
  engine::Ref<Effect> vfxlUsingSword, vfxEndSlashing;
  engine::TemplateRef prefabSlash;
  SoundFxToPlay sfxHitWhileSlowTime, sfxEndSlashing;
  ShakingConfig shakeHitWhileSlowTime, shakeEndSlashing;
  bool isDelayHitUntilEnd = true;  // slashes add up for each target, and land when the slashing has ended
  float delayToFinished = 1;

  engine::Event<> onStartFloating;
  engine::Event<> onShipGone;  // while it floats; the attack must cancel itself

  bool IsSlashing() const { return currentState == State::Slashing; }
  // Returns when the slashing has begun, or when the sword has drifted away untouched.
  engine::Routine Float();
  void ShowSlash(Vec3 at);
  void EndSlashing();
  void Cancel();  // after the attack's routines were stopped

  void Created() override;
  void Disabled() override;

 protected:
  virtual void OnEnter(State) {}
  void PickUp();  // only while it floats

  engine::Ref<SceneObject> drone;  // the parent of its object
  bool isHitAnything = false;

 private:
  void Enter(State state);
  void BeginSlashing();

  State currentState = State::None;
  engine::RunningTween tweenMoveToFloatingPosition;
};

// A sword that dashes by itself from enemy to enemy, all over the play area.
class FlurrySword : public DroneSword {
 public:
  bool useEnemyPickUp = false;  // an enemy's touch also sets it off
  engine::Ref<engine::Collider> colliderCheckEnemyPickup;
  engine::LayerMask checkTargetLayers;
  float unscaledDelayBeforeSlash = 1, unscaledDelayBetweenSlash = 0.1f, unscaledDelayAfterSlash = 2;
  float targetPositionRadiusVariance = 0.25f;
  Vec2 overshotDistanceRange{1, 2};  // how far past its target it lands
  int maxSlashParticleSpawnEachEnemy = 1;

  // What the attack puts into one flurry.
  struct Flurry {
    int slashes, maxHitEachEnemy;
    std::function<float()> slash;                   // called for each slash; returns its damage
    std::function<void(SceneObject&, float)> deal;  // hurts a target
    std::function<void()> onReturned;               // the drone is back where it was picked up
  };
  float DelayBeforeSlash() const { return unscaledDelayBeforeSlash * timeScaleOnSlash; }
  // Plays the flurry, from the first slash to the end of the attack.
  engine::Routine Perform(Flurry flurry);

  void Touched(const engine::Contact& contact) override;

 private:
  struct Target {
    engine::LifeRef<SceneObject> object;
    int slashes = 0;
    float totalDamage = 0;
  };
  void OnEnter(State state) override;
  std::vector<Target> FindTargets() const;
  void DashThrough(Vec2 target);
};

}  // namespace game::drones
