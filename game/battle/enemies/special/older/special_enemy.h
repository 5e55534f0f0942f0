// Special enemies of the older generation. One attack component below the entity gives each its trick; the
// level's `extendDatas` give it its numbers:
//
//   [ seconds between attacks, seconds before the first, ..., the kind's own values ]
//
// A subclass writes its attack as one routine; the base counts the cooldown, only while the enemy is idle.
#pragma once

#include "game/battle/enemies/entity/enemy_stats_config.h"
#include "game/battle/enemies/older/animation.h"
#include "game/battle/enemies/older/wobble.h"

namespace game {

using engine::Routine;

class SpecialEnemyAttackBase;

class SpecialEnemyAttackController : public EnemyAttackController {
 public:
  std::vector<Ref<SpecialEnemyAttackBase>> listOfAttacks;
  void Created() override;
};

// Lets the enemy go idle when it has flown in.
class SpecialEnemyMovement : public older::EnemyMovement {
 public:
  void BeginMovement() override;  // a fly-in of its own, for one that no level brings
  void StartAttackLogic() override;
  void Enabled() override;

 private:
  Routine BeginWithoutRecord();
};

// Hands the level record's numbers to the enemy, or the
// template's if that list is too short for its attacks.
class SpecialEnemyStatsConfig : public EnemyStatsConfig {
 public:
  void SetDataFromConfig(const Floats& stats) override;
  void SetStats() override { InvokeMainAction(); }
  void InvokeMainAction() override;
  void Created() override { defaults = getStatsFromConfig; }

 private:
  Floats defaults;
};

class SpecialEnemy : public older::Enemy {
 public:
  Ref<SpecialEnemyMovement> specialEnemyMovement;
  Ref<older::EnemyAnimation> enemyAnimation;
  Ref<older::SkeletalAnimation> skeletalAnimation;
  int specialIndex = 0;  // stored only, like the next
  engine::LayerMask playerLayer;

  SpecialEnemyAttackController& Controller() const { return *Get<SpecialEnemyAttackController>(); }
  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  void SpecialDie();

  void Enabled() override;
  void Update() override;  // in developer builds the key A kills it

 protected:
  Routine DelayStateEffect(engine::Callback<> callback, engine::RunningTween tween) override;
  void CommonStats(const Floats& stats) override;

 private:
  void EnableFirstAttack();
};

class SpecialEnemyAttackBase : public Component {
 public:
  // In hard and crazy trials, in Heroic and in PvP.
  static bool IsEmpowerSkill();
  virtual size_t OwnStats() const { return 0; }  // how far it reads from the list's end

  void Created() override { specialEnemy = object->GetAbove<SpecialEnemy>(); }
  void Enabled() override;
  void Update() override;
  void Disabled() override;

 protected:
  // The damage is known by now. FromEnd(stats, 1) is the last number.
  virtual void SpecialStats(const Floats&) {}
  static float FromEnd(const Floats& stats, size_t place) { return stats[stats.size() - place]; }
  static int WholeFromEnd(const Floats& stats, size_t place) {
    return static_cast<int>(FromEnd(stats, place));
  }

  virtual Routine Attack() = 0;
  void StartAttack() { Run(AttackAndRearm()); }
  virtual void ResetToDefaults() {}  // when it is disabled

  bool IsIdle() const { return specialEnemy->state == EnemyState::Idle; }
  int Damage() const { return specialEnemy->Controller().damage; }
  SceneObject& Body() const { return *specialEnemy->object; }
  Vec3 Position() const { return object->WorldPosition(); }
  float Animate(Name state);  // plays it on the enemy's EnemyAnimation, and returns its seconds
  void HoldStill(bool hold);  // stops the roaming, or lets it begin again

  Ref<SpecialEnemy> specialEnemy;
  float attackCd = 0, attackCdOri = 7;
  bool allowAttack = false;

 private:
  void TakeStats(const Floats& stats);
  Routine AttackAndRearm();
};

// Whether the developers' key went down in this tick. Never in a release.
bool SpecialEnemyKeyWentDown();

}  // namespace game
