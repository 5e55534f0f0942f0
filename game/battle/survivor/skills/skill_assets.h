// What a skill is, as data: one file for each in assets/config/SkillSO. The file's name is the skill's name
// in saves.
#pragma once

#include "engine/asset/config.h"
#include "engine/draw/picture.h"
#include "game/battle/survivor/run/gameplay_survivor_stats_and_buffs.h"
#include "game/core/util/numbers.h"
#include "game/core/util/skill_description.h"
#include "game/state/rewards/gift_data.h"

namespace game {

using engine::Curve;
using engine::LifeRef;
using engine::Ref;
using engine::Routine;
using engine::TemplateRef;

// A count that a curve gives for a level.
inline int CountAt(const Curve& curve, int level) { return Rounded(curve(static_cast<float>(level))); }

template <int kMaxLevel>
struct CurvesOverLevel {
  static constexpr int MAX_LEVEL = kMaxLevel;
  static Curve ConstantCurveOverLevel(float value) { return LinearCurveOverLevel(value, value); }
  static Curve LinearCurveOverLevel(float start, float end) { return Curve{{1, start}, {kMaxLevel, end}}; }
  static Curve EaseCurveOverLevel(float start, float end) {
    return Curve::Smooth({1, start}, {kMaxLevel, end});
  }
};

struct SOSurvivorPlayerSkill {
  enum class SkillType { PASSIVE, ACTIVE, WEAPON, DRONE };
  static constexpr int kNotOwned = -1;  // the level of a skill that is not owned

  int id = 0;
  engine::Wording name, description;
  int availableFromChapter = 0;
  engine::PictureRef icon;
  std::string assetName;  // set by the catalog

  virtual ~SOSurvivorPlayerSkill() = default;
  virtual SkillType Type() const = 0;
  virtual std::string GetSkillLevelDescription(int level) const = 0;
  virtual engine::PictureRef IconAt(int /*level*/) const { return icon; }

  bool IsActiveSkill() const { return Type() != SkillType::PASSIVE; }  // also weapons and drones
  bool IsWeaponSkill() const { return Type() == SkillType::WEAPON; }
  bool IsDroneSkill() const { return Type() == SkillType::DRONE; }
};
ENUM_NAMES(SOSurvivorPlayerSkill::SkillType, PASSIVE, ACTIVE, WEAPON, DRONE);

struct SOSurvivorPlayerPassiveSkill : SOSurvivorPlayerSkill, CurvesOverLevel<5> {
  struct BuffConfig {
    StatAndBuffType survivorBuffType = StatAndBuffType::RegenRatioBaseHPInterval;
    BuffModifierType modifierType = BuffModifierType::ADD_PERCENT;
    Curve buffValuesByLevel = 1;
  };
  std::vector<BuffConfig> buffConfigs;
  engine::Wording levelDescriptionFormattedStr;  // {0} is the first buff's value

  SkillType Type() const override { return SkillType::PASSIVE; }
  std::string GetSkillLevelDescription(int level) const override;
};

// Level 6 is the evolved form.
struct SOSurvivorPlayerActiveSkill : SOSurvivorPlayerSkill, CurvesOverLevel<6> {
  TemplateRef prefabSkillControl;
  std::vector<engine::Wording> levelDescription;
  engine::ConfigRef<SOSurvivorPlayerPassiveSkill> passiveSkillRequired;  // to evolve

  SkillType Type() const override { return SkillType::ACTIVE; }
  std::string GetSkillLevelDescription(int level) const override;
  virtual const TemplateRef& Control() const { return prefabSkillControl; }  // what performs it
  float GetCooldown(int level) const;                                        // without the run's modifiers

  static bool IsEvolved(int level) { return level >= MAX_LEVEL; }
  static float Progress(int level) { return static_cast<float>((level - 1) / (MAX_LEVEL - 1)); }  // 0 or 1
};

struct SOSurvivorPlayerWeaponSkill : SOSurvivorPlayerActiveSkill {
  static constexpr int MAX_RARIRY = 6;
  rewards::EItemName itemName = rewards::EItemName::BigGun;  // the gear that gives it
  TemplateRef prefabWeaponControl, prefabUIWeaponModel;
  engine::PictureRef evolveIcon;

  SkillType Type() const override { return SkillType::WEAPON; }
  const TemplateRef& Control() const override { return prefabWeaponControl; }
  engine::PictureRef IconAt(int level) const override { return IsEvolved(level) ? evolveIcon : icon; }
};

struct SOSurvivorPlayerDroneSkill : SOSurvivorPlayerActiveSkill {
  static constexpr int MAX_RARIRY = 6;
  int gemCostRequired = 0;
  SkillDescription normalSkill, specialSkill;
  TemplateRef prefabDroneControl;

  SkillType Type() const override { return SkillType::DRONE; }
  const TemplateRef& Control() const override { return prefabDroneControl; }
};

using Skill = SOSurvivorPlayerSkill;
using PassiveSkill = SOSurvivorPlayerPassiveSkill;
using ActiveSkill = SOSurvivorPlayerActiveSkill;
using WeaponSkill = SOSurvivorPlayerWeaponSkill;
using DroneSkill = SOSurvivorPlayerDroneSkill;

// The default of a control's curve: straight from level 1 to level 6.
inline Curve OverLevel(float start, float end) { return ActiveSkill::LinearCurveOverLevel(start, end); }

}  // namespace game
