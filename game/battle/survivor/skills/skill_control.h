// Skill controls: the components that perform the skills which the character owns.
//
// An active skill or a weapon writes one attack, as a routine. Its base starts that whenever the cooldown has
// passed, and on a cancel stops its routines and takes back all that it launched.
//
//   Routine OnTriggerSkill() override {
//     for (int wave = 0; wave < numWaves; ++wave) {
//       Launch<Shell>(prefabShell, Position(), Aim()).Fly(Damage(), Speed(At(speedPerLevel)));
//       co_await Seconds(0.2f);
//     }
//   }
#pragma once

#include "game/battle/survivor/character/player_model_control.h"
#include "game/battle/survivor/skills/battle_analyzer.h"
#include "game/battle/survivor/skills/damage_dealer.h"
#include "game/battle/survivor/skills/gameplay_statistic.h"

namespace game {

class SurvivorSkillControlAbstract : public DamageDealer {
 public:
  // Called once, right after it was made. It ends with SetLevel(1).
  void SetUp(const ActiveSkill& skill, BattleAnalyzer& analyzer, GameplaySurvivorStatsAndBuffs& stats,
             PlayerModelControl& model);
  int RealLevel() const { return level; }
  void LevelUp() { SetLevel(level + 1); }
  const ActiveSkillStatisticData& StatisticData() const { return *statisticData; }

  virtual void SetLevel(int newLevel) = 0;
  virtual void StartAutoTriggerSkill() = 0;
  virtual void StopAutoTriggerSkill() = 0;
  virtual void CancelSkill() = 0;
  virtual void EnterSuperMode() = 0;
  virtual void ExitSuperMode() = 0;
  virtual void OnBeforeDestroy() {}  // the skill is taken away

  const ActiveSkill* activeSkillSO = nullptr;
  Ref<BattleAnalyzer> battleAnalyzer;
  Ref<GameplaySurvivorStatsAndBuffs> gameplaySurvivorStats;
  Ref<PlayerModelControl> playerModelControl;

  // --- What the run's buffs make of a skill's own numbers ---
  float Range(float own) const { return gameplaySurvivorStats->AllSkillRangeModifier.ApplyModifier(own); }
  float Speed(float own) const {
    return gameplaySurvivorStats->AllSkillBulletSpeedModifier.ApplyModifier(own);
  }
  float PushForce(float own) const {
    return gameplaySurvivorStats->AllSkillPushForceModifier.ApplyModifier(own);
  }
  float Duration(float own) const {
    return gameplaySurvivorStats->AllSkillEffectDurationModifier.ApplyModifier(own);
  }

  Vec2 Position() const { return object->WorldPosition().XY(); }
  // The direction from a place towards a target, as a unit vector; straight up without a target.
  static Vec2 Aim(Vec2 from, const SceneObject* target);

 protected:
  virtual void OnSetUp() {}

  int level = 0;
  std::shared_ptr<ActiveSkillStatisticData> statisticData;
};

// What active skills and weapons share: the cooldown, and numbers by level.
class SurvivorTriggeredControl : public SurvivorSkillControlAbstract {
 public:
  Curve cooldownPerLevel = OverLevel(3, 1);
  bool isCalculateCooldownFromSkillFinished = true;  // off: from the attack's start
  Curve atkPerLevel = OverLevel(1, 2);               // times the run's base damage
  Curve numWavesPerLevel = OverLevel(1, 4);
  bool isSimulateEvolvedOnSuper = true;

  // The level that it acts at, which is 6 in super mode.
  int Level() const { return isInSuperMode && isSimulateEvolvedOnSuper ? ActiveSkill::MAX_LEVEL : level; }
  bool IsEvolved() const { return ActiveSkill::IsEvolved(Level()); }
  float At(const Curve& curve) const { return curve(static_cast<float>(Level())); }
  int Count(const Curve& curve) const { return CountAt(curve, Level()); }
  template <class T>
  const T& ByForm(const T& plain, const T& evolved) const {
    return IsEvolved() ? evolved : plain;
  }

  float Damage() const;
  virtual float Cooldown() const;
  float CooldownProgress() const;  // not clamped
  float GetCooldownByLevel(int at) const { return cooldownPerLevel(static_cast<float>(at)); }
  float GetAtkByLevel(int at) const { return atkPerLevel(static_cast<float>(at)); }
  int NumWaves() const { return numWaves; }
  bool IsPerformingSkill() const { return isPerformingSkill; }
  bool IsInSuperMode() const { return isInSuperMode; }

  void TriggerSkill(engine::Callback<> finished = {});
  void FinishSkill();

  void SetLevel(int newLevel) override;
  void StartAutoTriggerSkill() override;
  void StopAutoTriggerSkill() override { isAutoTriggerSkill = false; }
  // Override it for what is neither a routine nor launched, such as a beam that is a child.
  void CancelSkill() override;
  void EnterSuperMode() override;
  void ExitSuperMode() override;

  void Update() override;
  void Destroyed() override { ReturnAllInFlight(); }

 protected:
  // One attack, whose end begins the cooldown. A control that has only settings keeps this one, which ends at
  // once.
  virtual Routine OnTriggerSkill() { co_return; }
  virtual void OnLevelChanged() {}  // also when super mode begins or ends
  virtual void OnFinishedSkill() {}

  int numWaves = 1;

 private:
  Routine Perform();
  void RecordAttack();

  float baseCooldown = std::numeric_limits<float>::max(), atk = 1;
  double nextTimeTriggerSkill = 0;
  bool isPerformingSkill = false, isAutoTriggerSkill = false, isInSuperMode = false;
  engine::Callback<> onFinished;
};

class SurvivorActiveSkillControlAbstract : public SurvivorTriggeredControl {};

enum class WeaponRarity { COMMON, RARE, EPIC, MYTHICAL, UNIQUE, LEGENDARY };
ENUM_NAMES(WeaponRarity, COMMON, RARE, EPIC, MYTHICAL, UNIQUE, LEGENDARY);

// The character holds the weapon model that lies below the control, for as long as the control exists.
class SurvivorWeaponControlAbstract : public SurvivorTriggeredControl {
 public:
  WeaponRarity rarity = WeaponRarity::COMMON;
  Curve delayBetweenWavesPerLevel = OverLevel(1, 4);

  void SetRarity(WeaponRarity to);
  bool HasPerk(WeaponRarity of) const { return rarity >= of; }  // perks add up
  virtual int LowestLevel() const { return 1; }                 // a perk may start it higher

  void Destroyed() override;

 protected:
  void OnSetUp() override;
  virtual void OnRarityChanged() {}
  float DelayBetweenWaves() const { return At(delayBetweenWavesPerLevel); }

 private:
  Ref<WeaponModelAbstract> weaponModel;
};

// Settings that the second forms of the guns share.
class SkillControlWeaponGunAbstract : public SurvivorWeaponControlAbstract {
 public:
  Curve delayBetweenWavePerLevel = OverLevel(0.2f, 0.1f), animSpeedPerLevel = OverLevel(1, 2);
  bool isUseAnimEvent = true;
  float delayTriggerAltEvent = 0.1f, attackExitTimeout = 5;
};

}  // namespace game
