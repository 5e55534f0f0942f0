// What an element puts around its enemy. The effect follows it, acts when the enemy's skill is due or when
// it is killed, and is gone with it.
//
// Its numbers come from the enemy's `extendDatas`:
//   Lightning  speed of its dash, seconds between two, 1: at the ship, seconds before the first
//   Fire       seconds between two bombs, their speed, damage
//   Ice        shards, how fast they turn, fly, circle
//   Poison     speed of its run, seconds between two, orbs, damage, seconds of a puddle, how fast they
//              circle, drop, turn
#pragma once

#include "engine/draw/sprite.h"
#include "engine/object/template.h"
#include "game/battle/enemies/attack/enemy_attack.h"
#include "game/battle/enemies/movement/enemy_movement.h"

namespace game {

class EnemyEntity;

class ElementEffect : public Component, public IElement {
 public:
  float dmg = 1;  // its own damage; only trials use the level's
  Ref<SceneObject> glow;

  virtual void Setup(EnemyEntity& enemy, const Floats& datas, float attackDamage);
  void SkillAction() override {}
  virtual void Killed() { Disable(); }
  void Disable() { object->SetActive(false); }
  bool IsOnItsOwn() const { return onItsOwn; }  // its enemy is gone, but it goes on

  void LateUpdate() override;
  void Disabled() override { onItsOwn = false; }

 protected:
  float Damage(float ofLevel) const;
  void GoOn(float seconds);  // outlives its enemy for so long
  LifeRef<EnemyEntity> enemy;
  bool onItsOwn = false;
};

class ElementLightningEffect : public ElementEffect {
 public:
  Ref<SceneObject> lightningTrailEff, lightningExplodeTrailEff;  // while it dashes
  Ref<SceneObject> lightningStartMoveEff;                        // as it aims
  Ref<SceneObject> lightningNotiLine;                            // shows where it dashes
  engine::Name lightningSFX;

  void Setup(EnemyEntity& enemy, const Floats& datas, float attackDamage) override;
  void SetTrail(bool isShow);
  void TriggerStartEffect();
  void EnterLightningEffect();

 private:
  void GoWithDash(EnemyMovement::DashStep step);
  void ShowLine();
};

class ElementFireEffect : public ElementEffect {
 public:
  engine::TemplateRef bomb, marker;
  void Setup(EnemyEntity& enemy, const Floats& datas, float attackDamage) override;
  void SkillAction() override;  // throws one where the ship is

 private:
  float speed = 4, bombDamage = 0;
};

// Base of ice and poison: orbs circle the enemy and attack on their own when it is killed.
class ElementOrbitEffect : public ElementEffect {
 public:
  engine::TemplateRef orb;
  float distanceOrbToCenter = 0.6f;
  void LateUpdate() override;
  void Disabled() override;

 protected:
  void PlaceOrbs(int count, float first, float between);  // degrees, from its upper side on
  std::vector<LifeRef<SceneObject>> orbs;
  float rotateSpeed = 0;  // degrees a second
};
class ElementIceEffect : public ElementOrbitEffect {
 public:
  void Setup(EnemyEntity& enemy, const Floats& datas, float attackDamage) override;
  void Killed() override;
};
class ElementPoisonEffect : public ElementOrbitEffect {
 public:
  void Setup(EnemyEntity& enemy, const Floats& datas, float attackDamage) override;
  void Killed() override;

 private:
  float poisonTime = 0;  // of a puddle
};

}  // namespace game
