/*
 * Builds the catalog of skills once and answers lookups in it. The numbers come from the library's
 * own config, while the four lists are gathered from the skill records in the asset folder, sorted
 * by id. Queries that span all kinds go through All, so its order decides ties.
 */
#include "game/battle/survivor/skills/skill_library.h"

#include "engine/object/scoped.h"

namespace game {

DESCRIBE(SurvivorSkillSOLibrary, activeBasePoint, activeAddPoint, passiveBasePoint, listLevel);

namespace {

constexpr std::string_view kSkillFolder = "SkillSO";

template <class Kind>
void GatherSkills(std::vector<const Kind*>& list) {
  for (const std::string& key : engine::AssetKeys<engine::ConfigRecord>(std::string(kSkillFolder))) {
    const auto config = engine::LoadNow<engine::ConfigRecord>(key);
    // The class must match exactly. Weapons and drones derive from the active skill, and a looser
    // test would put them in the active list as well.
    if (config->info != &engine::ClassOf<Kind>()) continue;
    auto* skill = static_cast<Kind*>(config->record.get());
    // Cuts the folder and the slash: the 7 letters of SkillSO and one more, so "SkillSO/Name"
    // becomes "Name".
    skill->assetName = key.substr(kSkillFolder.size() + 1);
    list.push_back(skill);
  }
  // Skills with equal ids stay in the order of their keys.
  std::ranges::stable_sort(list, {}, &Skill::id);
}

struct GatheredLibrary : SurvivorSkillSOLibrary {
  // Copies the configured numbers first, then fills the lists, which are not among the described
  // fields.
  GatheredLibrary() : SurvivorSkillSOLibrary(engine::Config<SurvivorSkillSOLibrary>()) {
    GatherSkills(activeSkillSOs);
    GatherSkills(passiveSkillSOs);
    GatherSkills(weaponSkillSOs);
    GatherSkills(droneSOs);
  }
};

}  // namespace

const SurvivorSkillSOLibrary& SurvivorSkillSOLibrary::Get() {
  // Gathered at the first call and shared from then on, since it loads every skill record.
  static engine::Scoped<GatheredLibrary> library(engine::Scope::App);
  return *library;
}

std::vector<const Skill*> SurvivorSkillSOLibrary::All() const {
  std::vector<const Skill*> all(passiveSkillSOs.begin(), passiveSkillSOs.end());
  all.insert(all.end(), activeSkillSOs.begin(), activeSkillSOs.end());
  all.insert(all.end(), weaponSkillSOs.begin(), weaponSkillSOs.end());
  all.insert(all.end(), droneSOs.begin(), droneSOs.end());
  return all;
}

// Null for a name that no skill has, such as one in a save whose skill file was since renamed.
const Skill* SurvivorSkillSOLibrary::Find(std::string_view assetName) const {
  for (const Skill* skill : All()) {
    if (skill->assetName == assetName) return skill;
  }
  return nullptr;
}

const WeaponSkill* SurvivorSkillSOLibrary::GetWeaponSO(rewards::EItemName item) const {
  const auto found = std::ranges::find(weaponSkillSOs, item, &WeaponSkill::itemName);
  return found == weaponSkillSOs.end() ? nullptr : *found;
}

const PassiveSkill* SurvivorSkillSOLibrary::GetRequiredPassiveSkillForEvolved(
    const ActiveSkill& skill) const {
  return skill.passiveSkillRequired ? &*skill.passiveSkillRequired : nullptr;
}

std::vector<const ActiveSkill*> SurvivorSkillSOLibrary::GetActiveSkillsCanEvolved(
    const PassiveSkill& passive) const {
  std::vector<const ActiveSkill*> helped;
  for (const Skill* skill : All()) {
    // Passives fail this cast and drop out; weapons and drones pass, as they derive from the
    // active skill.
    const auto* active = dynamic_cast<const ActiveSkill*>(skill);
    // Compares addresses, so the passive must be the catalog's own record, not a copy.
    if (active && GetRequiredPassiveSkillForEvolved(*active) == &passive) helped.push_back(active);
  }
  return helped;
}

int SurvivorSkillSOLibrary::AddPointAt(int level) const {
  if (activeAddPoint.empty()) return 0;
  // Levels past the end use the last entry: with three entries, level 5 reads index 2. The empty
  // check above keeps the clamp's bounds in order.
  return activeAddPoint[std::clamp(level, 1, static_cast<int>(activeAddPoint.size())) - 1];
}

// Gives the newest batch, not just what this very chapter brings. If skills open at chapters 1, 3
// and 5, chapter 7 returns those of 5.
std::vector<const Skill*> SurvivorSkillSOLibrary::GetSkillsUnlockedOfChapter(int chapter) const {
  std::vector<const Skill*> skills = GetAllSkillsUnlocked(chapter);
  // The list is sorted by chapter, so the last skill holds the highest one.
  const int latest = skills.empty() ? 0 : skills.back()->availableFromChapter;
  std::erase_if(skills, [&](const Skill* skill) { return skill->availableFromChapter != latest; });
  return skills;
}

std::vector<const Skill*> SurvivorSkillSOLibrary::GetAllSkillsUnlocked(int currentChapter) const {
  std::vector<const Skill*> skills = All();
  std::erase_if(skills, [&](const Skill* skill) { return skill->availableFromChapter > currentChapter; });
  // Stable, so within a chapter the skills keep the order of All: passives, actives, weapons,
  // drones.
  std::ranges::stable_sort(skills, {}, &Skill::availableFromChapter);
  return skills;
}

}  // namespace game
