// Receives hits on a wave enemy: bullets by contact, skills and drones by calls. It blocks or applies the
// damage, rolls for critical hits, shows number and flash, and applies knockback, slow, freeze and burn.
#pragma once

#include "engine/particles/effect.h"
#include "game/battle/enemies/entity/enemy_look.h"
#include "game/battle/field/damage.h"
#include "game/fx/sound_fx.h"

namespace game {

class EnemyEntity;
class EnemyHealth;

class EnemyTakedDamage : public Component, public ITakeDamage, public ITakedElementalEffect {
 public:
  Ref<EnemyEntity> entity;     // whose health it wears down; default: the one beside it
  float takedDamageScale = 1;  // of every hit
  Ref<EnemyLook> look;
  engine::TemplateRef vfxBurning, vfxHit;
  engine::TemplateRef vfxFreeze;  // shown by IEFreeze; other ice is part of the enemy's look
  SoundFxToPlay sfxHit;           // when a bullet hits

  float TakedDamage(Vec3 worldPositionHit, IBulletInfo& bullet);
  float TakedDamage(float damage) override;
  float TakedDamage(float damage, Vec3 worldPositionHit, float critRatio = 0,
                    const engine::Callback<SceneObject*>& onTargetKilled = {},
                    const IDamageSourceInfo* damageSource = nullptr) override;
  float TakedDamageOnEntity(float damage) override;
  bool IsBlockDamage() const override;
  bool IsCanTakeDamage() const;

  void ApplyForce(Vec2 force, float forceDuration) override;
  void ApplySlow(float ratio, float duration);
  void ApplyFreeze(float duration) override;
  // A new burn replaces the running one. With an interval of 0 it is derived from the damage.
  void ApplyBurn(float damagePerSecond, float duration, float interval = 0) override;
  void StopBurn();
  void StopFreeze() { Wear(ice, {}); }  // ends the effect only
  // One burn (its effect and damage) or freeze (its effect only), as a routine that the caller runs.
  engine::Routine IEBurn(float damagePerSecond, float duration, float interval = 0);
  engine::Routine IEFreeze(float duration);

  void Created() override;
  void Disabled() override { StopBurn(), StopFreeze(), isRefusing = false; }
  void Touched(const engine::Contact& contact) override;

 private:
  float Take(float damage, Vec3 at, float critRatio);
  void Wear(engine::LifeRef<SceneObject>& worn, const engine::TemplateRef& effect);

  engine::RunningRoutine burning;
  engine::LifeRef<SceneObject> flames, ice;
  bool isRefusing = false;  // it took no damage from the latest hit, which is logged once
};

// A further collider of an enemy: bullets that pass it take their damage straight off the health.
class EnemyCollier : public Component {
 public:
  Ref<EnemyHealth> health;
  void Touched(const engine::Contact& contact) override;
};

// An area that freezes regular enemies as they enter it.
class KtFreezeEnemyEnterTrigger : public Component {
 public:
  float freezeTime = 2;
  float freezeRatio = 1;   // stored only
  bool isShaking = false;  // the camera, at the first enemy each time the area is switched on

  void Enabled() override { shaked = false; }
  void Touched(const engine::Contact& contact) override;

 private:
  bool shaked = false;
};

}  // namespace game
