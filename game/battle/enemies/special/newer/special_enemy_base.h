// Special enemies of the newer generation. One attack component below the entity gives each its trick, with a
// record of values for each difficulty. The level's `extendDatas` choose among them:
//
//   [ difficulty 0 to 2, seconds before the first attack ]
//
// A subclass writes its attack as one routine. The base plays the cycle around it: fly in, transform,
// wait, then attack and cool down in turn, with plain shots by chance while it cools down.
#pragma once

#include "engine/skeleton/skeleton.h"
#include "game/battle/bullets/patterns/stream_shots.h"
#include "game/battle/enemies/entity/enemy_entity.h"
#include "game/battle/enemies/entity/enemy_stats_config.h"

namespace game {

using engine::Routine;

class NewSpecialEnemyAttackBase;

enum class SpecialEnemyDifficulty { One, Two, Three };
ENUM_NAMES(SpecialEnemyDifficulty, One, Two, Three);

class SpecialEnemyBase : public EnemyEntity {
 public:
  Ref<engine::Skeleton> skeleton;
  Ref<NewSpecialEnemyAttackBase> attackBase;
  float delayCollideDmg = 0.25f;      // seconds between two hits of its body
  float collideDmgMultiplier = 0.5f;  // damage of such a hit, as a share of its bullets'
  int specialIndex = 0;               // stored only

  Floats statsConfig;  // of this life's record
  Event<> finishFlyIn;

  void Setup(std::shared_ptr<const EnemyData> data,
             engine::Callback<EnemyEntity*> onDisappeared = {}) override;
  float PlayAnim(Name name, bool loop, int track);  // returns its seconds
  void EmptyAnim(int track) { skeleton->Fade(track); }
  void EmptyAllAnim() { EmptyAnim(0), EmptyAnim(1); }
  void SetAllowRotateToPlayer(bool allow) { allowRotateToPlayer = allow; }

  void Enabled() override;
  void Update() override;

 protected:
  void TouchBody(const engine::Contact& contact) override;
  void FinishDeath() override;

 private:
  bool allowRotateToPlayer = false;
  double nextCollideDmg = 0;
};

class NewSpecialEnemyAttackBase : public Component, public IGetDamage, public ISetDamage {
 public:
  float bulletSpeed = 5;
  Ref<ZedoLinearShot> linearShot;  // between attacks, if it has one
  Name idleAnim{"idle"}, transformAnim{"transform"};

  int GetDamage() override { return bulletDamage; }
  void SetDamage(int damage) override;  // of all shots below it too
  SpecialEnemyDifficulty Difficulty() const { return difficulty; }
  void ForceEndAttack();                               // breaks off whatever it does, and cools down
  void LocalLinear();                                  // a plain shot, by chance
  void SetupByEditor(const std::vector<int>& values);  // the first is the difficulty, until the next fly-in

  void Created() override;
  void Disabled() override;

 protected:
  struct Habits {
    bool roams = false, facesShip = false;
  };
  virtual Habits AfterFlyIn() const { return {}; }
  virtual Routine WindUp() { co_return; }  // the part of an attack in which plain shots still come
  virtual Routine Attack() = 0;
  // Takes back what an attack has switched on: after each one, and when the enemy is switched off.
  virtual void EndAttack() {}
  virtual float GetCd() const = 0;
  virtual float LinearRepeatRate() const = 0;  // 0: no plain shots

  SceneObject& Body() const { return *base->object; }
  Vec3 Position() const { return object->WorldPosition(); }
  float PlayOver(Name name, bool loop = false) { return base->PlayAnim(name, loop, 1); }
  void Roam(bool on);
  static bool Happens(float percent);  // a draw from 0 to 100 is at most that

  Ref<SpecialEnemyBase> base;
  int bulletDamage = 0;

 private:
  void FinishFlyIn();
  Routine Transform();
  float ReadStats();  // returns the seconds before the first attack
  Routine Cycle();
  Routine CoolDown();
  Routine CoolDownAndCycle();

  SpecialEnemyDifficulty difficulty = SpecialEnemyDifficulty::One;
};

// An attack with its records of values. Records that are a DifficultyConfig add plain shots between attacks.
template <class Record>
class AttackByDifficulty : public NewSpecialEnemyAttackBase {
 public:
  std::array<Record, 3> configs;

 protected:
  const Record& Config() const { return configs[static_cast<size_t>(Difficulty())]; }
  float GetCd() const override { return Config().cooldown; }
  float LinearRepeatRate() const override {
    if constexpr (std::is_base_of_v<DifficultyConfig, Record>) return Config().timeBetweenShots;
    return 0;
  }
};

}  // namespace game
