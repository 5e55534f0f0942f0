// The older generation of scripted enemies: an entity whose states have effects, and which is handed a list
// of numbers after each spawn.
#pragma once

#include "game/battle/enemies/entity/enemy_entity.h"

namespace game {

// Holds the level's damage for an enemy's attacks, and for its body when it touches the ship.
class EnemyAttackController : public Component, public ISetDamage, public IGetDamage {
 public:
  float startDelayAttack = 1;  // seconds before the first attack
  int damage = 1;

  void SetDamage(int to) override { damage = to; }
  int GetDamage() override { return damage; }
};

namespace older {

class Enemy : public EnemyEntity {
 public:
  engine::LayerMask playerLayer;            // stored only
  float damage = 0;                         // stored only: attacks ask the controller
  Event<const Floats&> loadStatsCompleted;  // its stats configuration raises it
  bool areStatsLoaded = false;
  engine::Routine WaitUntilLoadStatComplete() const;
  // With `overrideDieInvoke` a kill raises this in place of the usual end: its listener must end the enemy.
  Event<> overrideOnDieAction;
  bool overrideDieInvoke = false;

  // The usual end without the kill: onDieAction, then the effect of the state Die.
  void DieS();
  void DieSEffect();
  // The state's effect follows, and calls back. That of Die first waits for the tween.
  void ChangeState(EnemyState to, engine::Callback<> callback = {}, engine::RunningTween tween = {});
  // One tick's share of the turn that points its lower side at the target.
  void RotateToPlayerUpdate(Vec3 target, float rotateSpeed);

  void Enabled() override;
  void Start() override;
  void Disabled() override;

 protected:
  DeathHabits HowItDies() const override { return {.isQuiet = true, .endsLater = true}; }
  void FinishDeath() override;
  virtual engine::Routine DelayStateEffect(engine::Callback<> callback, engine::RunningTween tween);  // none
  virtual void CommonStats(const Floats&) { areStatsLoaded = true; }
};

}  // namespace older
}  // namespace game
