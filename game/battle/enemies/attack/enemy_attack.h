// When a regular enemy attacks, and how much it hurts. It fires nothing itself: it asks KtEnemyAttackCommon.
#pragma once

#include "game/battle/enemies/attack/kt_enemy_attack_common.h"
#include "game/battle/enemies/level/chapter_data.h"
#include "game/battle/field/explosion_damage.h"

namespace game {

class EnemyMovement;

// What an element adds to its enemy.
enum class ElementEnemy { None, Lightning, Fire, Ice, Poison };
ENUM_NAMES(ElementEnemy, None, Lightning, Fire, Ice, Poison);
class IElement {
 public:
  virtual ~IElement() = default;
  virtual void SkillAction() = 0;
};

class EnemyAttack : public Component, public ISetDamage, public IGetDamage, public IGetEXPDamage {
 public:
  int damage = 0;     // of its bullets and its body
  int expDamage = 0;  // of its explosion; 0: the same
  bool isBlockAttack = false;
  Ref<SceneObject> forceToDieFX;                    // an effect that ends with the enemy
  engine::Event<> onCustomAction, onLoopDoneEvent;  // for other components: EnemyAttack never raises them
  engine::Event<> onElementSkill;                   // its element's skill begins

  // Sets the attack for the path that begins now; an empty list switches it off.
  //   [1, ways, bullets in all, degrees between ways, seconds between lines, speed, cooldown, first delay]
  //   [3, ...] the same values, aimed at the ship
  //   [2, bullets, speed, factor for the pauses between bullets, cooldown, first delay]
  void SetFireAllPath(const Floats& vars);
  // Sets a periodic attack with a random first delay, in place of the attacks along paths.
  void SetRandomAttackInfo(float timeCD, int wayNumber, int bulletNumber, float bulletSpeed);
  // Repeats an element's skill once the enemy roams. A cooldown of 0 disables it.
  void SetElementAction(ElementEnemy element, const Floats& datas, IElement* skill);

  void RotateToShip();
  engine::Routine ResetRotation(float delay);  // between 0.2 and 0.75 seconds

  void SetDamage(int to) override { damage = to; }
  int GetDamage() override { return damage; }
  int GetEXPDamage() override { return expDamage != 0 ? expDamage : damage; }

  void Created() override;
  void Disabled() override;
  void Update() override;

 private:
  void BeginElementSkill();
  engine::Routine UseElement();

  enum class Mode { None, AlongPath, ByChance } mode = Mode::None;
  KtEnemyAttackCommon::EnemyAttackDataExternal request;
  float every = 0, next = 0;  // seconds
  ElementEnemy element = ElementEnemy::None;
  Floats elementDatas;
  Ref<IElement> elementSkill;
  Ref<EnemyMovement> movement;
  engine::RunningRoutine usesElement;
};

}  // namespace game
