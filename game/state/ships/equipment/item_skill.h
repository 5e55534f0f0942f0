// The skills that an item's modifiers and a set give, and the records in which a ship keeps their values.
// Value 0 of a skill is its main one; a timed skill's is its period in seconds.
#pragma once

#include <vector>

#include "engine/value/ordered_map.h"
#include "game/state/ships/equipment/item_name.h"

namespace game::ships {

enum class ItemSkill {
  Null = 0,
  IncreaseDmgDrone,
  IncreaseHP,
  IncreaseDmg,
  IncreaseArmor,
  IncreaseCritDmg,
  IncreaseCritRate,
  IncreaseDroneDrop,
  IncreaseDmgBoosterBomb,
  IncreaseTimeShieldBooster,
  IncreaseEvesionRate,
  IncreaseDroneTime,
  IncreaseStoneDrop,
  IncreaseBoosterDrop,
  IncreaseEffectivenessHPBooster,
  IncreaseGoldDrop,
  IncreaseStartPower,
  IncreaseDropShipStronger,
  IncreaseArmorWhenRevive,
  IncreaseArmorWhenKillEnemy,
  IncreaseArmorWhenHPLow,
  IncreaseMaxHPWhenRevive,
  IncreaseDmgWhenKillEnemy,
  DropHPBoosterAfterTime = 24,
  DropPowerAfterTime,
  DropSuperAfterTime,
  DropRandomBoosterAfterTime,
  DropRandomShipAfterTime,
  KillSpecialRestoreHP,
  KillBossRestoreHP,
  KillEnemySpawnAOE,
  KillEnemyRestoreHP,
  KillImmediatelyBossWhenHPLow,
  RestoreHPWhenDroneOff,
  RestoreHPWhenPickedPower,
  RestoreHPWhenMeetBoss,
  MakeShieldWhenHPLow,
  MakeVirtualShield,
  SpawnRocket,
  FreezeEnemy,
  LightingStrike,
  BreakShield,
  HeadshotEnemy,
  DecreaseActiveSkillCooldown,
  KillImmediatelyNonBossWhenHPLow,
  IncreaseArmorWhenMeetBoss,
  RestoreHPByTime,
};
ENUM_NAMES(ItemSkill, Null, IncreaseDmgDrone, IncreaseHP, IncreaseDmg, IncreaseArmor, IncreaseCritDmg,
           IncreaseCritRate, IncreaseDroneDrop, IncreaseDmgBoosterBomb, IncreaseTimeShieldBooster,
           IncreaseEvesionRate, IncreaseDroneTime, IncreaseStoneDrop, IncreaseBoosterDrop,
           IncreaseEffectivenessHPBooster, IncreaseGoldDrop, IncreaseStartPower, IncreaseDropShipStronger,
           IncreaseArmorWhenRevive, IncreaseArmorWhenKillEnemy, IncreaseArmorWhenHPLow,
           IncreaseMaxHPWhenRevive, IncreaseDmgWhenKillEnemy, DropHPBoosterAfterTime, DropPowerAfterTime,
           DropSuperAfterTime, DropRandomBoosterAfterTime, DropRandomShipAfterTime, KillSpecialRestoreHP,
           KillBossRestoreHP, KillEnemySpawnAOE, KillEnemyRestoreHP, KillImmediatelyBossWhenHPLow,
           RestoreHPWhenDroneOff, RestoreHPWhenPickedPower, RestoreHPWhenMeetBoss, MakeShieldWhenHPLow,
           MakeVirtualShield, SpawnRocket, FreezeEnemy, LightingStrike, BreakShield, HeadshotEnemy,
           DecreaseActiveSkillCooldown, KillImmediatelyNonBossWhenHPLow, IncreaseArmorWhenMeetBoss,
           RestoreHPByTime);

enum class SkillType { Passive, ActiveByTime, ActiveByRequire, ActiveByUser };
ENUM_NAMES(SkillType, Passive, ActiveByTime, ActiveByRequire, ActiveByUser);
enum class SkillSetEquipmentName { WinterWyvernSkill1 = 1, WinterWyvernSkill2 };
ENUM_NAMES(SkillSetEquipmentName, WinterWyvernSkill1, WinterWyvernSkill2);

SkillType GetSkillTypeBySkillName(ItemSkill skill);

// The passive skills of one ship. The values of equal skills add up.
class SkillPassiveInfoProvider {
 public:
  void Set(ItemSkill skill, const std::vector<float>& values);
  const std::vector<float>* Get(ItemSkill skill) const { return infoSkillDict.Find(skill); }
  float GetByIndex(ItemSkill skill, int index) const;  // 0 without the skill
  bool IsHave(ItemSkill skill) const { return infoSkillDict.Has(skill); }
  void Clear() { infoSkillDict.Clear(); }

 private:
  engine::OrderedMap<ItemSkill, std::vector<float>> infoSkillDict;
};

struct SkillDataRuntimeCommon {
  ItemSkill itemSkill = ItemSkill::Null;
  std::vector<float> infos;
};
using SkillDataByTime = SkillDataRuntimeCommon;

// Active skills of one ship. Of two equal skills the later one counts.
class ActiveSkills {
 public:
  void AddSkillToDict(ItemSkill skill, std::vector<float> values);
  const SkillDataRuntimeCommon* GetSkillData(ItemSkill skill) const;
  float Value(ItemSkill skill, int index) const;  // 0 without the skill or the value
  bool IsHave(ItemSkill skill) const { return GetSkillData(skill); }
  const std::vector<SkillDataRuntimeCommon>& SkillDataList() const { return skills; }
  void Clear() { skills.clear(); }

 private:
  std::vector<SkillDataRuntimeCommon> skills;
};
using SkillActiveByTimeDict = ActiveSkills;

// Skills that a battle's events raise, with what they have counted and gained. Clear keeps those numbers.
struct SkillActiveByRequireDict : ActiveSkills {
  int enemyKillCounter = 0;
  float lastTimeMakeShieldHPLow = 0;  // seconds since the program began
  float damageIncrease = 0, armorIncrease = 0;
};

// What wearing several items of a set gives: the first skill from two items on, the second with all four.
class SkillActiveBySetItem {
 public:
  using Counts = engine::OrderedMap<EquipmentSetName, int>;

  void Setup(Counts counts) { setDataDict = std::move(counts); }
  bool HaveSkill(SkillSetEquipmentName skill) const;
  int GetSetNumber(EquipmentSetName set) const;

 private:
  Counts setDataDict;
};

}  // namespace game::ships
