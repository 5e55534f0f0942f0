// The catalog of skills, and the weights with which they are offered. A skill joins it by lying in
// assets/config/SkillSO; the weights are assets/config/SurvivorSkillSOLibrary.json.
#pragma once

#include "game/battle/survivor/skills/skill_assets.h"

namespace game {

struct SurvivorSkillSOLibrary {
  static const SurvivorSkillSOLibrary& Get();

  int activeBasePoint = 10;                 // weight of an active skill that is not owned
  std::vector<int> activeAddPoint;          // added by each pick, by the level before it
  std::vector<int> passiveBasePoint;        // of passives, from the second range of run levels on
  std::vector<engine::IntRange> listLevel;  // ranges of run levels; passives join at the end of the first

  // By their ids.
  std::vector<const ActiveSkill*> activeSkillSOs;
  std::vector<const PassiveSkill*> passiveSkillSOs;
  std::vector<const WeaponSkill*> weaponSkillSOs;
  std::vector<const DroneSkill*> droneSOs;

  std::vector<const Skill*> All() const;  // passives, actives, weapons, drones
  // These return nullptr, or an empty list, where there is none.
  const Skill* Find(std::string_view assetName) const;
  const WeaponSkill* GetWeaponSO(rewards::EItemName item) const;
  const PassiveSkill* GetRequiredPassiveSkillForEvolved(const ActiveSkill& skill) const;
  std::vector<const ActiveSkill*> GetActiveSkillsCanEvolved(const PassiveSkill& passive) const;

  int AddPointAt(int level) const;
  // The skills that came with this chapter, or with the last one before it that brought any.
  std::vector<const Skill*> GetSkillsUnlockedOfChapter(int chapter) const;
  std::vector<const Skill*> GetAllSkillsUnlocked(int currentChapter) const;
};

}  // namespace game
