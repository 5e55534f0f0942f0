// A shield around an enemy, on an object below it with a collider of its own: while it is up, bullets end
// there and nothing hurts the enemy.
#pragma once

#include "engine/collision/collider.h"
#include "engine/draw/sprite.h"
#include "game/battle/enemies/level/chapter_data.h"
#include "game/battle/field/catches_hits.h"
#include "game/fx/sound_fx.h"

namespace game {

using engine::Ref;

class EnemyEntity;

class EnemyShieldBase : public Component, public ICatchesHits {
 public:
  enum class ShieldDamageState { ONE, TWO, THREE, FOUR };  // whole, cracked, nearly gone, broken

  Ref<engine::Sprite> rend;
  Ref<engine::Collider> coll;
  engine::TemplateRef vfxHit, vfxBreak;
  SoundFxToPlay sfxBreak;

  // Null removes the shield. OnAllPath: it stays until the next Setup. HaveCooldown: `configs` are its
  // seconds down and up, in turn. ByDamage: it breaks after so much damage, in three hits at least.
  void Setup(MakeShieldType type, const Floats& configs);
  // Without numbers from Setup the shield is switched off instead.
  void ShowShield();
  void HideShield();
  void ActiveShield(float onTime);
  void BreakShield();  // one that goes down and up in turn comes back at its next turn
  void CatchHit(float damage, Vec3 at) override;
  bool IsUp() const { return up; }
  ShieldDamageState State() const { return state; }

  void Created() override;
  void Disabled() override;
  void Touched(const engine::Contact& contact) override;
  void LateUpdate() override;

 private:
  engine::Routine Cycle(float down, float up);
  void Put(bool on);
  void PutDown() { Put(false); }
  void Refuse(const char* why);  // logs it, and switches the shield off
  void ShowHit(Vec3 at);
  void Wear(float damage);

  Ref<EnemyEntity> entity;
  MakeShieldType type = MakeShieldType::Null;
  Floats configs;
  ShieldDamageState state = ShieldDamageState::ONE;
  float left = 0;  // damage that it still takes
  float upFor = 0, flash = 0, grown = 0;
  bool up = false;
  engine::RunningRoutine cycle;
};
ENUM_NAMES(EnemyShieldBase::ShieldDamageState, ONE, TWO, THREE, FOUR);

}  // namespace game
