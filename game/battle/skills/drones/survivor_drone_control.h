// A drone as a skill of the run: it follows a point beside the character, and starts its two attacks when
// their cooldowns are over. Its template extends skills/drones/base.
#pragma once

#include "game/battle/skills/drones/survivor_drone_attack.h"
#include "game/battle/survivor/skills/skill_control.h"

namespace game::skills {

// Moves as the fleet's drones do, but after the character has, and looks at the run's target.
class SurvivorDroneMoveControl : public drones::PlayerDroneMoveControl {
 public:
  Ref<BattleAnalyzer> battleAnalyzer;

  void Update() override {}
  void LateUpdate() override { PlayerDroneMoveControl::Update(); }

 private:
  Vec2 LookDirection() const override;
};

class SurvivorDroneControl : public SurvivorSkillControlAbstract {
 public:
  static constexpr const char* STATISTIC_KEY_SUM_SPECIAL_DAMAGE = "SumSAtkDmg";
  static constexpr const char* STATISTIC_KEY_SUM_SPECIAL_KILL = "SumSAtkKill";
  static constexpr const char* STATISTIC_KEY_AVG_SPECIAL_COUNT_DAMAGE = "AvgSAtkDmg";
  static constexpr const char* STATISTIC_KEY_AVG_SPECIAL_COUNT_HIT = "AvgSAtkHit";
  static constexpr const char* STATISTIC_KEY_AVG_SPECIAL_NUM_SAMPLE = "NumAvgSAtk";

  int levelStartAllowPerformSpecial = ActiveSkill::MAX_LEVEL;
  Curve cooldownNormalPerLevel = OverLevel(1, 0.5f), cooldownSpecialPerLevel = OverLevel(1, 0.5f);
  bool isSimulateEvolvedOnSuper = true;
  Ref<SkeletalAnimManager> animManager;
  Ref<SurvivorDroneMoveControl> moveControl;
  bool isLookToTarget = false;                               // between attacks
  Ref<SurvivorDroneAttackBase> attackNormal, attackSpecial;  // optional

  // The level that it acts at, which is 6 in super mode.
  int Level() const { return isInSuperMode && isSimulateEvolvedOnSuper ? ActiveSkill::MAX_LEVEL : level; }
  float LevelProgress() const { return static_cast<float>(level) / ActiveSkill::MAX_LEVEL; }
  bool IsEvolved() const { return ActiveSkill::IsEvolved(Level()); }
  bool IsInSuperMode() const { return isInSuperMode; }

  float GetCooldownNormalByLevel(int at) const { return cooldownNormalPerLevel(static_cast<float>(at)); }
  float GetCooldownSpecialByLevel(int at) const { return cooldownSpecialPerLevel(static_cast<float>(at)); }
  float CooldownNormal() const;  // this one and the next include the run's buffs
  float CooldownSpecial() const;
  float NormalCooldownProgress() const;  // these two are not clamped
  float SpecialCooldownProgress() const;

  bool IsPerformingNormalAttack() const { return attackNormal && attackNormal->IsAttacking(); }
  bool IsPerformingSpecialAttack() const { return attackSpecial && attackSpecial->IsAttacking(); }
  bool IsPerformingAnyAttack() const { return IsPerformingNormalAttack() || IsPerformingSpecialAttack(); }
  void ForceAttackSpecial();  // breaks off the running attack; the special one is due

  void SetLevel(int newLevel) override;
  void StartAutoTriggerSkill() override;
  void StopAutoTriggerSkill() override { isAutoTriggerSkill = false; }
  void CancelSkill() override;
  void EnterSuperMode() override;
  void ExitSuperMode() override;
  void OnBeforeDestroy() override;

  void Update() override;
  void Destroyed() override { OnBeforeDestroy(); }

 protected:
  void OnSetUp() override;
  virtual void OnLevelChanged() {}

 private:
  std::vector<SurvivorDroneAttackBase*> Attacks() const;
  void StartNormalAttack();
  void StartSpecialAttack();
  void OnAttackNormalEnd();
  void OnAttackSpecialEnd();
  void RecordSpecialStatistic();

  Ref<SceneObject> followAnchor;  // until it is handed back
  double nextTimeCanAttackNormal = 0, nextTimeCanAttackSpecial = 0;
  bool canAttack = false, isAutoTriggerSkill = false, isInSuperMode = false;
};

}  // namespace game::skills
