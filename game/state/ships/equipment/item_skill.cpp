/*
 * Sorts skills into kinds and keeps the values that a loadout collects for them. Passive values of
 * equal skills are summed, active ones are replaced, and a set's skills follow from a count of
 * items. A loadout must clear the passive record before it fills it again, or the old values would
 * be added in twice.
 */
#include "game/state/ships/equipment/item_skill.h"

#include <algorithm>

#include "engine/value/format.h"
#include "engine/value/log.h"

namespace game::ships {

SkillType GetSkillTypeBySkillName(ItemSkill skill) {
  using enum ItemSkill;
  // The ranges rest on the numbers in ItemSkill: a skill inserted between two bounds takes on that
  // range's kind, and one that fits no test here is passive.
  const auto within = [&](ItemSkill first, ItemSkill last) { return skill >= first && skill <= last; };
  if (within(IncreaseArmorWhenRevive, IncreaseDmgWhenKillEnemy) ||
      within(KillSpecialRestoreHP, MakeShieldWhenHPLow) ||
      within(KillImmediatelyNonBossWhenHPLow, IncreaseArmorWhenMeetBoss))
    return SkillType::ActiveByRequire;
  if (within(DropHPBoosterAfterTime, DropRandomShipAfterTime) || skill == SpawnRocket ||
      skill == RestoreHPByTime)
    return SkillType::ActiveByTime;
  return SkillType::Passive;
}

void SkillPassiveInfoProvider::Set(ItemSkill skill, const std::vector<float>& values) {
  std::vector<float>* sum = infoSkillDict.Find(skill);
  if (!sum) {
    infoSkillDict[skill] = values;
    return;
  }
  // The first values fix the length: {5, 2} and then {3} give {8, 2}, but {3} and then {5, 2} give
  // {8}.
  for (size_t i = 0; i < std::min(sum->size(), values.size()); ++i) (*sum)[i] += values[i];
}

float SkillPassiveInfoProvider::GetByIndex(ItemSkill skill, int index) const {
  const std::vector<float>* values = Get(skill);
  if (!values) return 0;
  if (index >= 0 && index < std::ssize(*values)) return (*values)[index];
  engine::LogError(engine::Format("Error when Get Passive Skill DataS! {0} has no value {1}", skill, index));
  return 0;
}

void ActiveSkills::AddSkillToDict(ItemSkill skill, std::vector<float> values) {
  const auto found = std::ranges::find(skills, skill, &SkillDataRuntimeCommon::itemSkill);
  if (found == skills.end()) return skills.push_back({skill, std::move(values)});
  found->infos = std::move(values);
}

const SkillDataRuntimeCommon* ActiveSkills::GetSkillData(ItemSkill skill) const {
  const auto found = std::ranges::find(skills, skill, &SkillDataRuntimeCommon::itemSkill);
  // The pointer leads into the vector, so adding a skill or clearing the list can invalidate it.
  return found == skills.end() ? nullptr : &*found;
}

float ActiveSkills::Value(ItemSkill skill, int index) const {
  const SkillDataRuntimeCommon* data = GetSkillData(skill);
  return data && index >= 0 && index < std::ssize(data->infos) ? data->infos[index] : 0;
}

int SkillActiveBySetItem::GetSetNumber(EquipmentSetName set) const {
  const int* count = setDataDict.Find(set);
  return count ? *count : 0;
}

bool SkillActiveBySetItem::HaveSkill(SkillSetEquipmentName skill) const {
  // With three items of the set, 3 >= 2 grants the first skill and 3 >= 4 denies the second.
  const int needed = skill == SkillSetEquipmentName::WinterWyvernSkill2 ? 4 : 2;
  return GetSetNumber(EquipmentSetName::WinterWyvern) >= needed;
}

}  // namespace game::ships
