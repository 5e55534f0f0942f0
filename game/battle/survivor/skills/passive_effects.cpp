/*
 * Turns a passive skill's curves into buff sources and hangs them on the run's modifiers. Apply
 * and Remove meet in dictBuffData, where the source at index i belongs to the skill's buff config
 * at index i.
 */
#include "game/battle/survivor/skills/passive_effects.h"

namespace game {

DESCRIBE(ApplySurvivorPassiveEffectToStatsHelper);

namespace {
Modifier* BuffedBy(const PassiveSkill::BuffConfig& buff) {
  return GameplaySurvivorStatsAndBuffs::Instance()->GetModifier(buff.survivorBuffType);
}
}  // namespace

void ApplySurvivorPassiveEffectToStatsHelper::Apply(const PassiveSkill& skill, int level) {
  auto& sources = dictBuffData[&skill];
  for (size_t i = 0; i < skill.buffConfigs.size(); ++i) {
    const PassiveSkill::BuffConfig& buff = skill.buffConfigs[i];
    // Sources are made on the first Apply only; later calls reuse them, so Remove can hand back
    // the same objects.
    if (i == sources.size())
      sources.push_back(std::make_shared<SimpleBuffSource>(buff.modifierType, skill.name.Now(), 0.f));
    // Set before ApplyBuff, so that the modifier receives the source with the new level's value.
    sources[i]->Value = buff.buffValuesByLevel(static_cast<float>(level));
    if (Modifier* modifier = BuffedBy(buff)) modifier->ApplyBuff(sources[i]);
  }
}

void ApplySurvivorPassiveEffectToStatsHelper::Remove(const PassiveSkill& skill) {
  const auto* sources = dictBuffData.Find(&skill);
  // A skill that was never applied has no sources, and the loop does not run.
  for (size_t i = 0; sources && i < sources->size(); ++i) {
    if (Modifier* modifier = BuffedBy(skill.buffConfigs[i])) modifier->RemoveBuff((*sources)[i]);
  }
}

}  // namespace game
