/*
 * Registers the fields of the skill records and answers questions about a level from them.
 * Passives fill a text pattern with curve values, active skills pick a ready text, and the
 * cooldown is read from the control on the skill's prefab.
 */
#include "game/battle/survivor/skills/skill_assets.h"

#include "game/battle/survivor/skills/skill_control.h"

namespace game {

DESCRIBE(SOSurvivorPlayerPassiveSkill::BuffConfig, survivorBuffType, modifierType, buffValuesByLevel);
DESCRIBE(SOSurvivorPlayerPassiveSkill, id, name, description, availableFromChapter, icon, buffConfigs,
         levelDescriptionFormattedStr);
DESCRIBE(SOSurvivorPlayerActiveSkill, id, name, description, availableFromChapter, icon, levelDescription,
         passiveSkillRequired, prefabSkillControl);
DESCRIBE(SOSurvivorPlayerWeaponSkill, id, name, description, availableFromChapter, icon, levelDescription,
         passiveSkillRequired, itemName, prefabWeaponControl, prefabUIWeaponModel, evolveIcon);
DESCRIBE(SOSurvivorPlayerDroneSkill, id, name, description, availableFromChapter, icon, levelDescription,
         passiveSkillRequired, gemCostRequired, normalSkill, specialSkill, prefabDroneControl);

std::string SOSurvivorPlayerPassiveSkill::GetSkillLevelDescription(int level) const {
  std::vector<engine::FormatArgument> values;
  // Values go in as rounded counts in the order of buffConfigs, so reordering the configs changes
  // what {0} and {1} show.
  for (const BuffConfig& buff : buffConfigs) values.emplace_back(CountAt(buff.buffValuesByLevel, level));
  const engine::Wording& pattern = levelDescriptionFormattedStr;
  return engine::FormatAll(pattern.IsKey() ? engine::Texts::Get().Pattern(pattern.Text()) : pattern.Text(),
                           values);
}

std::string SOSurvivorPlayerActiveSkill::GetSkillLevelDescription(int level) const {
  // Must come before the clamp, whose upper bound would otherwise be 0, below its lower bound of
  // 1.
  if (levelDescription.empty()) return {};
  // Levels start at 1, indices at 0. With five texts, level 6 shows the fifth and level -1 the
  // first.
  return levelDescription[std::clamp(level, 1, static_cast<int>(levelDescription.size())) - 1].Now();
}

float SOSurvivorPlayerActiveSkill::GetCooldown(int level) const {
  // Reads the template's own control, so no skill has to be running. Without a template or a
  // triggered control the answer is 0.
  const auto* control = Control() ? Control()->Get<SurvivorTriggeredControl>() : nullptr;
  return control ? control->GetCooldownByLevel(level) : 0;
}

}  // namespace game
